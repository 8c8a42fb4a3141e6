#include "engine/Prelude.h"
