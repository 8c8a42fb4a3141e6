#include "game/raid/battle/QX_RaidMainPanel.h"

#include "game/account/Account.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(QX_RaidMainPanel);

using Excel::LanguageEnum;

void QX_RaidMainPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  auto* raid = dynamic_cast<MainBattle_Raid*>(MainBattle::Inst.get());
  auto* boss = raid ? Excel::SheetList::Inst->dic_BossRaidGroup->TryGetValue(raid->Plan().group) : nullptr;
  RaidName->setText(boss ? std::string(boss->BossName) : "");
}

BattleDisplay::Question QX_RaidMainPanel::LeaveQuestion() const {
  return {LanguageEnum::RaidExitPopupBody, LanguageEnum::RaidExitPopupTitle};
}

/// What this attempt has done is forgotten with it.
void QX_RaidMainPanel::Leave() {
  if (Account::isSetInst() && Account::Inst->Raid->CurrentBattleLog)
    Account::Inst->Raid->CurrentBattleLog->ResetRaidBattleData();
  BattleDisplay::Leave();
}

void QX_RaidMainPanel::ConnectionIsBack() {
  if (Account::isSetInst()) Account::Inst->Raid->RaidSheetControl();
}
