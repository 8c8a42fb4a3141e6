#include "game/dungeons/stone/battle/QX_DaeSoongSoongMainPanel.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/battle/AppDataDaeSoongSoongBossNPC.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(Item_BossStat);
REGISTER_COMPONENT(QX_DaeSoongSoongMainPanel);

using Excel::LanguageEnum;
using enum GameEventType;

static constexpr const char* unknown = "-";

// --- a stat ----------------------------------------------------------------------------------------------------------

void Item_BossStat::SetName(std::string text) {
  nameLabel->setText(std::move(text));
  descLabel->setText(unknown);
  node().setActive(false);
}

void Item_BossStat::ChangeDesc(const std::string& text) {
  bool shows = !text.empty() && text != "0" && text != FormatText("{0}%", 0), isFirst = descLabel->text() == unknown;
  node().setActive(shows);
  if (shows && !isFirst && descLabel->text() != text) grow->play("grow", true);
  descLabel->setText(text);
}

// --- the panel -------------------------------------------------------------------------------------------------------

MainBattle_DaeSoongSoong* QX_DaeSoongSoongMainPanel::Manager() {
  return dynamic_cast<MainBattle_DaeSoongSoong*>(MainBattle::Inst.get());
}

void QX_DaeSoongSoongMainPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  ResetUpdateDungeonInfo();
  if (!Manager() || !Account::isSetInst()) return;
  Account::Inst->TryUseTicket(REWARD_TYPE::DaeSoongSoong_Ticket);
  SaveNow();
}

void QX_DaeSoongSoongMainPanel::ResetUpdateDungeonInfo() {
  ShowTime();
  auto text = [](LanguageEnum id, int level) { return FormatText(LocalizationUI::GetUiText(id), level); };
  DungeonLevel->setText(text(LanguageEnum::Dungeon_UI_Book_12, 1));
  DungeonName->setText(LocalizationUI::GetUiText("UI_TAB_STONE_BOSS"));
  using STATS = App::Enum::STATS;
  auto name = [](STATS stat) {
    return LocalizationUI::GetUiText(Excel::LanguageDic::GetStatsName(App::Enum::STAT_TARGET::UNIT, stat, false));
  };
  atk->SetName(name(STATS::ATK));
  def->SetName(name(STATS::DEF));
  dod->SetName(name(STATS::DOD));
  // The usual names of these two are too long to be read here.
  criDod->SetName(LocalizationUI::GetUiText("Stone_CritDodge"));
  criDef->SetName(LocalizationUI::GetUiText("Stone_CritGuard"));
  shield->SetName(LocalizationUI::GetUiText(LanguageEnum::Stone_LargeBoss_DmgDef));
  statTable->arrange();
  currentDmg->setText(unknown);
  currentDmg->node().setActive(false);  // in these letters it looks like a bar
}

void QX_DaeSoongSoongMainPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == DUNGEON_INFOUPDATE) return ResetUpdateDungeonInfo();
  auto* battle = Manager();
  auto* giant = battle ? battle->Giant() : nullptr;
  if (!giant) return;
  const Excel::StoneDungeonBossStat& stat = giant->Record().Stat();
  DungeonLevel->setText(FormatText(LocalizationUI::GetUiText(LanguageEnum::Dungeon_UI_Book_12), stat.BattleGrade));
  auto percent = [](float share) { return FormatText("{0:P0}", share); };
  atk->ChangeDesc(ge.ReadString());
  def->ChangeDesc(ge.ReadString());
  shield->ChangeDesc(ge.ReadString());
  dod->ChangeDesc(percent(stat.DOD));
  criDod->ChangeDesc(percent(stat.CRIDOD));
  criDef->ChangeDesc(percent(stat.CRIDEF));
  animator->play("Dg_phase", true);
  statTable->arrange();
}

void QX_DaeSoongSoongMainPanel::ShowTime() {
  auto* battle = Manager();
  if (!battle) return;
  DungeonLimitedTime->setScale({battle->Clock().Part(), 1, 1});
  DungeonTimeLabel->setText(TimeControl::ConvertSecToTimeTypeString(double(battle->Clock().RemainTime()), 11));
}

void QX_DaeSoongSoongMainPanel::update() {
  BattleDisplay::update();
  auto* battle = Manager();
  if (!battle) return;
  ShowTime();
  if (battle->State != STAGE_STATE::BATTLE) return;
  currentDmg->node().setActive(true);
  currentDmg->setText(battle->TotalDamage().ToDisplay());
}

// --- the way out -----------------------------------------------------------------------------------------------------

BattleDisplay::Question QX_DaeSoongSoongMainPanel::LeaveQuestion() const {
  return {LanguageEnum::Dungeon_UI_Book_16, LanguageEnum::NoticeTitle};
}

/// Whoever leaves gives up all of it: ticket, draw and double.
void QX_DaeSoongSoongMainPanel::Leave() {
  BattleDisplay::Leave();
  if (Account::isSetInst()) Account::Inst->rouletteDungeon->ClearStoneDungeon();
}
