#pragma once
// A button for the skill of each hero who fights. The main screen has five, which stand still (UI/UIContent/SkillBar);
// other modes put a bar that grows with the team into their panel (UI/UIContent/TeamSkillBar). Heroes whom the player
// has set to rise by themselves do so from here, while gold comes in.
#include "engine/widgets/controls/Arrangement.h"
#include "game/hud/QX_AssetPanelContent.h"
#include "game/hud/SkillBarButton.h"

class Character;
class GameUnit;

/// What the buttons of a mode's bar do in their own way.
struct SkillBarManner {
  bool countsFromOpening = false;  ///< uses; otherwise they are counted anew whenever the team changes
  bool darkWhenAway = false;       ///< while somebody has taken the hero away; otherwise his place is locked
};

class QX_AssetPanelBottom_SkillBtn : public SkillBarButton {
 public:
  enum class Status : int { none = 0, idle = 1, SkillCoolTime = 2, Die = 3 };

  /// `wait`: so many seconds later than the first it may fire by itself.
  void CreateBtnInit(int index, float wait, SkillBarManner of);
  /// As often as the mode allows. One that the game itself fires says nothing when it is refused.
  void OnClick_UseSkill(bool isAutoSkill);
  void OnClick() { OnClick_UseSkill(false); }
  CLICK(QX_AssetPanelBottom_SkillBtn, OnClick);
  bool isEnable() const;  ///< ready, and nobody else's skill has the screen

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void update() override;
  void focusLost() override;
  void focusRegained() override;

 private:
  Character* Hero() const;
  int HeroOfPlace() const;  // 0: nobody
  void SetUnitData();
  void ShowReady(Character& hero);
  void ShowFallen();
  void ShowAway();
  void IconLockControl();
  void UpdateShopBuffControl();
  void CallUseSkill(bool isTap);
  bool isSilence() const;
  bool CheckAvailabelUseCount() const;
  void FireBySelf();
  void PassTurn();
  void CoolDown(Character& hero);

  static constexpr float longestPause = 360;  // seconds; after a longer one the cooldown has gone on
  SkillBarManner manner;
  Status status = Status::none;
  bool isAway = false;
  int CurrentIndex = 0, character = 0;
  bool SkillUseAction = false;  // a unit has been asked, and has not answered yet
  bool wasTapped = false;       // by the player
  bool isEnableAutoSkill = false;
  int SkillUserCountInWave[3] = {};  // by the number of the skill
  double pausedAt = 0, refusedAt = 0;
  float cooldownTime = 1;
};

class QX_AssetPanelBottom : public QX_AssetPanelContent {
 public:
  void created() override;
  void update() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

  /// Who has a button, in the order of their places.
  static std::vector<int> Team();

 protected:
  /// How many buttons there are from this opening on: as many as the team has heroes, unless a mode says otherwise.
  virtual int Places() const { return int(Team().size()); }

 private:
  void SetSkillBtn();
  void InitButton(std::size_t place);
  void UpdateShopBuffControl();
  Character* FindLevelUpPc() const;

  LINKS(QX_AssetPanelBottom_SkillBtn, btnList);
  SETTING(int, perLine, 0);  ///< of a bar that grows, upwards; 0: the buttons of the file, where they are
  SETTING(Place, lineUp, Place::bottomRight);  ///< which point of a bar that grows stands at its place
  SETTING(Vec2, cell, (Vec2{104, 112}));
  SETTING(float, firstWait, 0);
  SETTING(float, waitPerPlace, 0.5f);
  SETTING(bool, countsFromOpening, false);
  SETTING(bool, darkWhenAway, false);
  bool AutoUpdateEnable = false;  // somebody rises by himself, and this is a road
  bool isAwake = false;           // there may be something to buy
  double LastupdatTime = 0;
};
