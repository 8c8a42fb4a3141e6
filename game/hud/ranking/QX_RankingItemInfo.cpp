/*
 * Writes one ranked player into labels, medal and cover colours. SetRankingItem builds on
 * SetUserInfo and adds the progress; a null summary empties the texts, while RankingInfoClear puts
 * "-" there.
 */
#include "game/hud/ranking/QX_RankingItemInfo.h"

#include "game/hud/ranking/RankingRow.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

REGISTER_COMPONENT(QX_RankingItemInfo);

static void Write(const Ref<Label>& label, std::string text) {
  if (label) label->setText(std::move(text));
}

void QX_RankingItemInfo::SetUserInfo(const RankingSummary* summary) {
  Write(RankingLabel, summary ? std::to_string(summary->ranking) : "");
  Write(UserName, summary ? summary->nick : "");
  // Nobody counts as place 0, which lies before the first place.
  std::int64_t place = summary ? std::int64_t(summary->ranking) : 0;
  ShowMedal(*iconSprite, place);
  for (auto& cover : CoverSprite) cover->setColor(ColorOf(place, TopColor, SecondColor, BaseColor));
}

void QX_RankingItemInfo::RankingInfoClear() {
  iconSprite->node().setActive(false);
  for (auto* label : {&RankingLabel, &UserName, &rankingInfo1, &rankingInfo2}) Write(*label, "-");
}

void QX_RankingItemInfo::SetRankingItem(const StageRanking* summary) {
  // A virtual call, so a derived row adds its own part here.
  SetUserInfo(summary);
  auto* wave = summary ? Excel::SheetList::Inst->dic_StageData->TryGetValue(summary->NowMax) : nullptr;
  // Stage 12 and wave 3 read "12 - 3"; a NowMax that the table does not know leaves the label
  // empty.
  Write(rankingInfo1, wave ? fmt::format("{} - {}", wave->STAGE_ID(), wave->WAVE_ID()) : "");
  Write(rankingInfo2, summary ? std::to_string(summary->StageTry) : "");
}
