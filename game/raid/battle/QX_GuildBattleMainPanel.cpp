#include "game/raid/battle/QX_GuildBattleMainPanel.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/Buffs.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildBattleMainPanel);

using Excel::LanguageEnum;
using Excel::SheetList;

void QX_GuildBattleMainPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  ResetUpdateDungeonInfo();
}

void QX_GuildBattleMainPanel::ResetUpdateDungeonInfo() {
  for (auto* label : {atkLabel.get(), attLabel.get(), spdLabel.get()}) label->setText(FormatText("-{0}%", 0));
  if (!Account::isSetInst()) return;
  const Excel::GuildBattleMonsterData* boss = Account::Inst->Guild->raid->CurrentBattle;
  auto* area = boss ? SheetList::Inst->dic_GuildBattleAreaData->TryGetValue(boss->AreaBossGroup) : nullptr;
  DungeonName->setText(FormatText(LocalizationUI::GetUiText(LanguageEnum::TribeBattle_Ingame_Text_02),
                                  area ? area->AreaName.ToString() : ""));
  if (!boss) return;
  DungeonLevel->setText(FormatText(LocalizationUI::GetUiText(LanguageEnum::TribeBattle_Ingame_Text_01), boss->Order));
  leftSprite->setPicture(boss->BossFaceImageTexture);
  MyExtensions::SetNewImg(*rightSprite, boss->AreaMarkAtlas, boss->AreaMarkName);
}

void QX_GuildBattleMainPanel::update() {
  BattleDisplay::update();
  ShowWeakness();
}

/// What has ended stays to be read.
void QX_GuildBattleMainPanel::ShowWeakness() {
  if (!TouchAttack::Ins) return;
  for (auto& buff : TouchAttack::Ins->Data().Buffs) {
    Label* label = nullptr;
    switch (buff.Buff->Index) {
      case 900013:
        label = atkLabel.get();
        break;
      case 900014:
        label = attLabel.get();
        break;
      case 900015:
        label = spdLabel.get();
        break;
    }
    if (label) label->setText(FormatText("{0:P0}", buff.Buff->GetOverlapValue(buff.additionalValue)));
  }
}

BattleDisplay::Question QX_GuildBattleMainPanel::LeaveQuestion() const {
  return {LanguageEnum::UI_Exit_Confirm, LanguageEnum::NoticeTitle};
}
