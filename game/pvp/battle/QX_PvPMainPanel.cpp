/*
 * Takes the player through a fight's countdown, its gauges and clock, and the ways out of it.
 * PVP_UPDATE fills in the names and starts the animation, whose mark "close" calls GameStart; that
 * sets the battle going, and from then on update writes the clock. Whoever wants to leave passes
 * through Ask, which stops time under this panel's node, and update releases it once the question
 * is gone.
 */
#include "game/pvp/battle/QX_PvPMainPanel.h"

#include "game/account/Account.h"
#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_PvPMainPanel);

using Excel::LanguageEnum;
using enum GameEventType;

static constexpr int blocks = 15;

// Null when no battle runs or when it is one of another kind, so callers have to check.
MainBattle_Pvp* QX_PvPMainPanel::Manager() const { return dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get()); }

void QX_PvPMainPanel::InitChild(const PanelData&) { GameEventSubject::SendGameEvent(ASSETPANEL_UI_EVENT, false); }

void QX_PvPMainPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == PVP_UPDATE) {
    GameEventSubject::SendGameEvent(ASSETPANEL_UI_EVENT, true);
    PvpInterface(ge.ReadString());
    ani->setFlag("isPlay", true);
    ani->play("ani.play");
    for (Animator::Mark& mark : ani->marks())
      if (mark.name == "close") mark.entered = [this](const std::string&) { GameStart(); };
    return;
  }
  if (ge == PC_UNIT_USE_SKILL_SUCESS) return SkillHint->setActive(false);
  // Of the three events in EventTypeList only UNIT_UPDATE_TOTAL_HP gets this far. A side whose
  // full health is 0 shows an empty gauge instead of being divided by zero.
  auto share = [](const BigIntegerExtend& now, const BigIntegerExtend& full) {
    return full > 0 ? (now / full).ToFloat() : 0;
  };
  if (MainBattle_Pvp* fight = Manager())
    ShowHp(share(fight->PlayerCurrentHP, fight->PlayerMaxHP), share(fight->EnemyCurrentHP, fight->EnemyMaxHP));
}

void QX_PvPMainPanel::PvpInterface(std::string nickName) {
  // Cleared so that the next countdown on the same panel can begin a fight again.
  isGameStart = false;
  EndObj->setActive(true);
  AutoPlayObj->setActive(false);
  PlayerName->setText(Account::isSetInst() ? Account::Inst->accountLV->Nick : "");
  EnemyName->setText(std::move(nickName));
  ShowHp(1, 1);
  SkillHint->setActive(false);
}

void QX_PvPMainPanel::ShowHp(float mine, float his) {
  PlayerSlice->SetGuagePosition(mine, blocks, true);
  EnemySlice->SetGuagePosition(his, blocks, false);
}

void QX_PvPMainPanel::GameStart() {
  MainBattle_Pvp* fight = Manager();
  // The flag is exchanged last: a call without a battle or an account does not use up the one
  // start, and a second call after a good one does nothing.
  if (!fight || !Account::isSetInst() || std::exchange(isGameStart, true)) return;
  // Health, cool times and totals are put in order before the state turns to BATTLE, because from
  // that state on the heroes begin to act.
  for (UNIT_GENERIC side : {UNIT_GENERIC::PC_UNIT, UNIT_GENERIC::NPC_UNIT})
    for (GameUnit& unit : fight->ctrlList.GetUnit(side)) unit.setNowHp(unit.Data().Final_MaxHp());
  Account::Inst->characters->ResetCoolTimeBase(SceneList::PvP, Excel::SheetList::Inst->dic_CONST->PvPUserSkillCoolTime);
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE);
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
  fight->SetBattleStatus(STAGE_STATE::BATTLE);
  constexpr std::size_t newcomer = 3;  // fights of this week, with this one
  // The log already holds the present fight, so the hint shows up to the third one and is gone
  // from the fourth.
  SkillHint->setActive(Account::Inst->pvp->battleLogs.size() <= newcomer);
}

void QX_PvPMainPanel::Count() { PlayEffectSound(SoundEnum::PVP_COUNT); }

void QX_PvPMainPanel::Call_Battle() {
  GameEventSubject::SendGameEvent(PVP_BATTLE_START_ANI_END);
  PlayEffectSound(SoundEnum::PVP_START);
}

// --- The way out -----------------------------------------------------------------------------------------------------

/// A fight cannot outlive the account that it was begun with, and that is loaded anew after a lost connection.
void QX_PvPMainPanel::update() {
  // Another message may take the place of the question, and its answers with it.
  if (isAsking && !UICtrl::Inst->IsActivePanel(UI_PANEL::QX_POPUP_PANEL)) {
    isAsking = false;
    // Releases the stop that Ask made under the same node. This also covers a question that
    // vanished without an answer, after which the battle would otherwise stand still.
    if (MainBattle::isOnInst()) MainBattle::Inst->ResetTimeScale(node());
  }
  MainBattle_Pvp* fight = Manager();
  // A lost connection is only noted here. The fight is given up once network control has ended,
  // and the exchange clears the note even if there is no fight by then.
  if (QX_ReachabilityNetwork::isEnableNetWorkControl) {
    isDisconnectMoveLobby = true;
  } else if (std::exchange(isDisconnectMoveLobby, false) && fight) {
    return fight->OnConfirmGiveUp();
  }
  if (fight && fight->State == STAGE_STATE::BATTLE)
    RemainTime->setText(TimeControl::ConvertSecToTimeTypeString(double(fight->RemainTime()), 8));
}

void QX_PvPMainPanel::Ask(LanguageEnum question, std::function<void()> yes) {
  MainBattle_Pvp* fight = Manager();
  // Before the battle plays and after it is over there is nothing to give up, so time is not
  // stopped and no question appears.
  if (!fight || !fight->isBattlePlay() || fight->IsOver()) return;
  fight->StopTimeScale(node());
  isAsking = true;
  QX_NoticePanel::ViewPopupPanelBtn(question, LanguageEnum::UI_Dungeon_052, LanguageEnum::NoticeTitle, std::move(yes));
}

void QX_PvPMainPanel::OnclickEndPanel() {
  // The answer may come when the panel is gone, so it holds a Ref and looks for the battle again
  // instead of keeping a pointer to it.
  Ask(LanguageEnum::UI_PVP_030, [self = Ref<QX_PvPMainPanel>(this)] {
    if (self && self->Manager()) self->Manager()->OnConfirmGiveUp();
  });
}

void QX_PvPMainPanel::AutoPlayStop() {
  Ask(LanguageEnum::UI_Dungeon_051, [self = Ref<QX_PvPMainPanel>(this)] {
    if (!self) return;
    self->AutoPlayObj->setActive(false);
    self->EndObj->setActive(true);
  });
}
