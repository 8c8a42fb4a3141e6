#include "game/kingdom/QX_CKShop.h"

REGISTER_COMPONENT(QX_CKShop);
