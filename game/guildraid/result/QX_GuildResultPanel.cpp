#include "game/guildraid/result/QX_GuildResultPanel.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(QX_GuildResultPanel);

void QX_GuildResultPanel::created() {
  confirmBtn->SetText(Excel::LanguageEnum::TribeBattle_Result_Success_Button_01);
  confirmBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_GuildResultPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst() || !Account::Inst->Guild->raid->CurrentBattle) return;
  PlayEffectSound(SoundEnum::GAME_STATE_CLEAR);
  GuildRaidControl& raid = *Account::Inst->Guild->raid;
  boss->Show(*raid.CurrentBattle);
  prize->Show(*raid.CurrentBattle);
  // At once: the game may end while the player looks at his prize.
  raid.BookWin();
  Account::Inst->achievement->UpdateQuestData(AchievementManager::Battle_GuildRaid, 1, -1, true);
  raid.SendBattleLog().forget();
  SaveNow();
}

void QX_GuildResultPanel::EndPanel() {
  if (!IsOpen()) return;
  BasePanel::EndPanel();
  if (GameManager::Mode == SceneList::GuildRaid) GameManager::Inst->LoadMainScene(true);
}
