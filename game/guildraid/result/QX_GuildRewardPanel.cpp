/*
 * Lists what the places of one area earn and marks the area if it is overheated. The area is
 * settled first, since the title, the choice of rows and the mark all depend on it.
 */
#include "game/guildraid/result/QX_GuildRewardPanel.h"

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/season/GuildRaidAreas.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildRewardPanel);

void QX_GuildRewardPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst() || !Excel::SheetList::Inst) return;
  const GuildRaidControl& raid = *Account::Inst->Guild->raid;
  // 0 stands for no area: {3} shows area 3, and {0} shows the one that the raid control holds as
  // the guild's choice.
  int chosen = data.Get<int>(0), area = chosen ? chosen : raid.GetRaidChoiceAreaIndex();
  PopupLabel->setText(
      FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::TribeBattle_Text_018), GuildRaidAreas::Name(area)));
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  // CharIdx holds the area's number in this sheet, so the filter keeps the tiers of this area
  // alone.
  rewardList->SetRaidRewardList(*sheets.RewardTiers<RaidRewardStatus>(*sheets.dic_GuildBattleWeeklyReward, area,
                                                                      [&](auto& row) { return row.CharIdx == area; }));
  overHitObj->setActive(raid.IsRaidOverheatArea(area));
}
