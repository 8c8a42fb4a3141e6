/*
 * Applies TABLE to the single row type Nickfilter, at global scope.
 */
#include "game/tables/NickfilterDic.h"

TABLE(Nickfilter)
