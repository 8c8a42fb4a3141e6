/*
 * Shows a chosen player large, adding portrait, guild and stage progress to what the base class
 * displays. SetRankingItem goes through SetUserInfo first and then writes the two info lines.
 */
#include "game/hud/ranking/QX_TopRankUserInfo.h"

#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_TopRankUserInfo);

void QX_TopRankUserInfo::RankingInfoClear() {
  QX_RankingItemInfo::RankingInfoClear();
  CharacterProfile->node().setActive(false);
  guild->Hide();
}

void QX_TopRankUserInfo::SetUserInfo(const RankingSummary* summary) {
  QX_RankingItemInfo::SetUserInfo(summary);
  if (!summary) return;
  MyExtensions::GetAccountIcon(*CharacterProfile, summary->iconNum);
  CharacterProfile->node().setActive(true);
  guild->Show(summary->tribeName, summary->tribeFlag);
}

void QX_TopRankUserInfo::SetRankingItem(const StageRanking* summary) {
  SetUserInfo(summary);
  // A null summary and a wave that the table lacks both end as null here and empty the first line.
  // The second line needs only the summary, so the tries still show for an unknown wave.
  auto* wave = summary ? Excel::SheetList::Inst->dic_StageData->TryGetValue(summary->NowMax) : nullptr;
  auto text = [](std::string_view key, auto... values) {
    return FormatText(LocalizationUI::GetUiText(key), values...);
  };
  // Either label may be absent, so each is checked before its use.
  if (rankingInfo1) rankingInfo1->setText(wave ? text("UI_RANKING_MY_STG_01", wave->STAGE_ID(), wave->WAVE_ID()) : "");
  if (rankingInfo2) rankingInfo2->setText(summary ? text("UI_RANKING_MY_STG_02", summary->StageTry) : "");
}
