#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/Gauges.h"

class MainBattle_Pvp;
namespace Excel {
enum class LanguageEnum : int;
}

/// What shows over a fight in the arena: two names, two gauges that run towards each other, and the clock between them.
/// Its countdown begins the fight.
class QX_PvPMainPanel : public BasePanel {
 public:
  QX_PvPMainPanel() {
    EventTypeList = {GameEventType::UNIT_UPDATE_TOTAL_HP, GameEventType::PVP_UPDATE,
                     GameEventType::PC_UNIT_USE_SKILL_SUCESS};
  }
  bool isTerminated() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  /// Asks whether to give up, and the battle waits. Nothing once it is over.
  void OnclickEndPanel();
  bool BackButtonControl() override { return OnclickEndPanel(), true; }
  /// The same for fights that follow each other by themselves.
  void AutoPlayStop();
  CLICK(QX_PvPMainPanel, OnclickEndPanel);
  CLICK(QX_PvPMainPanel, AutoPlayStop);

  // The steps of the countdown.
  void Call_One() { Count(); }
  void Call_Two() { Count(); }
  void Call_Tree() { Count(); }
  void Call_Battle();
  CLICK(QX_PvPMainPanel, Call_One);
  CLICK(QX_PvPMainPanel, Call_Two);
  CLICK(QX_PvPMainPanel, Call_Tree);
  CLICK(QX_PvPMainPanel, Call_Battle);

 private:
  MainBattle_Pvp* Manager() const;
  void PvpInterface(std::string nickName);
  void GameStart();
  void ShowHp(float mine, float his);
  void Count();
  void Ask(Excel::LanguageEnum question, std::function<void()> yes);

  LINK(Animator, ani);
  LINK(GuageSlice, PlayerSlice);
  LINK(GuageSlice, EnemySlice);
  LINK(Label, PlayerName);
  LINK(Label, EnemyName);
  LINK(Label, RemainTime);
  LINK(Node, AutoPlayObj);
  LINK(Node, EndObj);
  LINK(Node, SkillHint);  ///< for newcomers, until the first skill: on the road they are fired by themselves
  bool isGameStart = false, isDisconnectMoveLobby = false, isAsking = false;
};
