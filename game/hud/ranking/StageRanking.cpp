/*
 * Writes and reads one player's stage row as JSON text, turning his place to the count from 0 and
 * back.
 */
#include "game/hud/ranking/StageRanking.h"

#include "engine/value/Json.h"
#include "game/hud/ranking/RankedPlace.h"

std::string StageRanking::Answer() const {
  engine::Map row = NJson::ToValue(*this).map();
  row.set("ranking", ToJson(PlaceFromZero(std::int64_t(ranking))));
  return engine::toJson(row);
}

std::optional<StageRanking> StageRanking::Of(std::string_view answer) {
  auto told = NJson::Decode<engine::Map>(answer);
  StageRanking one;
  PlaceFromZero place;
  if (!told || !NJson::FromValue(engine::Value(*told), one) || one.account.empty()) return std::nullopt;
  // FromValue has put the raw number into ranking, so it is replaced here: a told 0 becomes place
  // 1.
  if (FromJson((*told)["ranking"], place)) one.ranking = std::uint64_t(place.place);
  return one;
}
