/*
 * Applies TABLE to Nickfilter, whose class looks for forbidden words inside names.
 */
#include "game/tables/texts/NickfilterDic.h"

TABLE(Nickfilter)
