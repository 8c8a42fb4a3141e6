/*
 * Shows the beaten boss and his prize, both taken from the raid's current battle when the panel is
 * filled. The button is set up at creation, so the panel can be closed even when no battle is
 * known and nothing was filled.
 */
#include "game/guildraid/result/QX_GuildResultPanel.h"

#include "game/account/Account.h"
#include "game/core/SoundEnum.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(QX_GuildResultPanel);

void QX_GuildResultPanel::created() {
  confirmBtn->SetText(Excel::LanguageEnum::TribeBattle_Result_Success_Button_01);
  confirmBtn->SetEventDelegate([this] { EndPanel(); });
  leavesBehindCover = true;
}

void QX_GuildResultPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst() || !Account::Inst->Guild->raid->CurrentBattle) return;
  PlayEffectSound(SoundEnum::GAME_STATE_CLEAR);
  const Excel::GuildBattleMonsterData& beaten = *Account::Inst->Guild->raid->CurrentBattle;
  boss->Show(beaten);
  prize->Show(beaten);
}
