/*
 * Tells the player that a raid battle was lost and decides which scene comes next. Filling the
 * panel sets that scene to Scenario_Auto, and the restart button changes it to the guild raid
 * while the season is still open. Both buttons then leave through EndPanel, which loads the scene.
 */
#include "game/guildraid/result/QX_GuildFailPanel.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildFailPanel);

using Text = Excel::LanguageEnum;

void QX_GuildFailPanel::created() {
  restartBtn->SetText(Text::TribeBattle_Result_Fail_Button_02);
  restartBtn->SetEventDelegate([this] { OnClickRestart(); });
  endBtn->SetText(Text::TribeBattle_Result_Fail_Button_01);
  endBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_GuildFailPanel::InitChild(const PanelData&) {
  // Set before the early return, so that the choice of an earlier restart is not used again when
  // no battle is known.
  next = SceneList::Scenario_Auto;
  if (!Account::isSetInst() || !Account::Inst->Guild->raid->CurrentBattle) return;
  PlayEffectSound(SoundEnum::GAME_STATE_FAIL);
  const GuildRaidControl& raid = *Account::Inst->Guild->raid;
  LB_stageNum->setText(
      FormatText(LocalizationUI::GetUiText(Text::TribeBattle_Result_Fail_01), raid.CurrentBattle->Order));
  flagSprite->setPicture(raid.CurrentBattle->BossFaceImageTexture);
  constexpr int most = GuildRaidControl::MaxDayBattleCount;
  // The wins still possible today: with a limit of 3 and 1 win it reads 2/3.
  restartBtn->SetTopLabel(fmt::format("{}/{}", most - raid.GetRaidTodayBattleWinCount(), most));
}

/// The season may have ended while the heroes fought.
void QX_GuildFailPanel::OnClickRestart() {
  if (Excel::SheetList::Inst->dic_GuildBattle->GetCurrentSchedule() == GuildRaidPhase::OpenDay)
    next = SceneList::GuildRaid;
  EndPanel();
}

void QX_GuildFailPanel::EndPanel() {
  // A panel that is already closed must not load the scene again.
  if (!IsOpen()) return;
  BasePanel::EndPanel();
  if (GameManager::Mode == SceneList::GuildRaid) GameManager::Inst->LoadScene(next, true);
}
