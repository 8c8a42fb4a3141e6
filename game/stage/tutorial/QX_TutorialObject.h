#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/Hearings.h"
#include "game/stage/tutorial/pointers/TutorialPointer.h"
#include "game/ui/BasePanel.h"

class GameUnit;
class MainBattle;
class QX_AssetPanelBottom_SkillBtn;
class TouchAttack;
namespace Excel {
struct Tutorial;
}

/// What a character of the tutorial says, with its picture.
class QX_TutorialText : public Component {
 public:
  void SetTutorialData(const Excel::Tutorial& step);
  void created() override;
  Node* PlaceOfNext() const { return NextPlace.get(); }  ///< where the mark stands that asks for a tap, if anywhere

 private:
  LINK_OPTIONAL(Sprite, Sprite2D);
  LINK(Label, LabelText);
  LINK_OPTIONAL(Node, Words);
  LINK_OPTIONAL(Node, NextPlace);
  SETTING(float, raised, 0);  ///< so far above their usual place, in speeches about what lies at the lower edge
  SETTING(std::string, atlas, "Atlas/Common");  ///< of the pictures that steps name
};

/// Leads a new player, step by step: somebody speaks, a finger points at a monster, a reward is handed over. The battle
/// stands only while there is something to read, or a finger waits for the first touch.
///
/// Nobody speaks or points while something lies on the main screen: the step waits, and the battle goes on behind it.
/// Only the boss whom a step speaks of waits, too, so that he is seen. Beneath the standby screen nothing waits.
class QX_TutorialObject : public BasePanel {
 public:
  /// The one way to run steps. They join those of an open panel. None when there is nothing to show.
  static BasePanel* ShowTutorialObject(std::vector<const Excel::Tutorial*> steps);
  /// Steps that wait for something in the battle end with it. Those that nobody has followed come again.
  /// After a victory nobody speaks of a defeat either.
  static void BattleIsOver(bool pcWin);
  static bool IsSpeaking();  ///< or pointing; else it only waits for its moment

  static inline bool isStopSaveData = false;  ///< an open tutorial keeps the account from being saved
  static void ResetIsStopSaveData() { isStopSaveData = false; }

  void OnClickTutorialObj();
  CLICK(QX_TutorialObject, OnClickTutorialObj);

  bool isTerminated() const override { return true; }
  bool BackButtonControl() override;
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void update() override;

 private:
  enum class Status {
    idle,
    SpeechGuide_StopGamePlay,
    Touch_Monster,
    Touch_Skill,
    Open_Popup,
    SpeechGuide,
    Call_Event,
    Popup_Close,
    Boss_Appear,
    Receive_Reward,
  };
  using Steps = std::vector<const Excel::Tutorial*>;
  bool CanBeSeen(const Excel::Tutorial& step) const;

  void TuTorialControl();
  bool Begin(const Excel::Tutorial& step);  // false: nobody shows such a step
  bool MoveToLayer(const Excel::Tutorial& step);
  void Speak(const Excel::Tutorial& step, Status next, bool holdsBattle);
  void ShowChildren(std::string_view text, std::string_view target, const Excel::Tutorial* says);
  void Done();
  void CloseTutorialPopup();
  Routine CloseSoon();
  void Hold(bool on);
  void OnStandby(GameEvent&) { Hold(isHolding); }
  void PointAtMonster();
  void PointAtSkill();
  void LeaveSkill();
  void LookForBoss();
  bool TouchFingerSet(bool on);
  void OpenPopup();
  void CallEvent();
  void PopupCloseCall();
  void ReceiveReward();
  void ASSETPANEL_STAGE(GameEvent& ge);

  LINK(Node, BG);              ///< darkens the screen
  LINK(Node, TutorialObject);  ///< holds who speaks and what is pointed at, by their names
  LINK(Node, TouchFinger);     ///< at a monster of the field
  LINK(TutorialPointer, SkillFinger);
  LINK(Label, TouchLabel);
  LINK(Node, NextBtn);  ///< asks for a tap

  Steps TutorialList;  // still to come
  const Excel::Tutorial* SelectSeq = nullptr;
  Status status = Status::idle;
  bool ObjectOnOff = false;            // the finger shows
  bool isFirstOnTouchMonster = false;  // and nobody has followed it yet
  std::int64_t LockTouchTimeContril = 0;
  float TimeScal = 0;  // seconds that a speech stays
  Ref<GameUnit> MonsterObj;
  Ref<QX_AssetPanelBottom_SkillBtn> enableBtn;
  Ref<TutorialMagnetWidget> skillTarget;  // on it
  Ref<Node> CenterText;
  bool isClosing = false;
  bool isHolding = false;  // the battle, for as long as somebody can read
  bool isWaiting = false;  // for the main screen: the next step is still in the list
  Hearings stages{{GameEventType::ASSETPANEL_STAGE, {this, &QX_TutorialObject::ASSETPANEL_STAGE}}};
  Hearings standby{{GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, {this, &QX_TutorialObject::OnStandby}}};
};
