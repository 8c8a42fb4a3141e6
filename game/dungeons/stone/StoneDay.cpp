#include "game/dungeons/stone/StoneDay.h"

#include "game/account/StoredFields.h"
#include "game/dungeons/LenientField.h"

void StoneDay::Fields(StoredFields& stored) {
  LenientField(stored, "_dr", StoneRouletteResult);
  LenientField(stored, "_db", BanList);
  LenientField(stored, "_dt", lastUpdateTime);
  LenientField(stored, "_dc", doubleCount);
  LenientField(stored, "_dp", priceBuyCount);
  LenientField(stored, "_da", WeekendRanomArea);
  LenientField(stored, "_ds", spawnList);
}
