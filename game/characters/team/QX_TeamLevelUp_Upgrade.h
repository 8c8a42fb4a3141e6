#pragma once
// A row of the level-up panel: a hero, what he is worth, and the button that raises him.
#include "engine/motion/Particles.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/Gauges.h"

class BasePanel;
class Character;
class PriceAsset;
class QX_ToolTip;

/// Lets gold raise a hero by itself.
class QX_TeamLevelUp_AutoLevelUp : public Component {
 public:
  void SetInit(Character& character);
  void ClickBtn();
  CLICK(QX_TeamLevelUp_AutoLevelUp, ClickBtn);

 private:
  void SetToggle(bool on);
  LINK(Button, toggleBtn);
  LINK(Label, toggleLabel);
  LINK(Label, waitsFor);  ///< the one below him whose switch is off
  int character = 0;
};

class QX_TeamLevelUp_Upgrade : public GameEventHandler {
 public:
  /// The level that screens show: several bought ones make one. How far the next one is: SubLevel, from 0.
  static int UnitLevel(int Level);
  static int SubLevel(int Level);

  /// Whom the row shows: the touch hero, whoever stands in a place of the party, or a hero while he stands in none.
  void UpdateCharacterPosition(UNIT_TYPE charType, int index = -1, int charIdx = -1);

  int Shown() const { return findObj ? shown : -1; }  ///< the hero; -1: nobody
  QX_ToolTip* ExplainHold();                          ///< says beside his button that the others wait for this one
  void OnClickWaits();                                ///< the button, while the others must follow first
  CLICK(QX_TeamLevelUp_Upgrade, OnClickWaits);

  void created() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;

 private:
  int Whom() const;  // -1: nobody
  Character* Hero() const;
  void ShowEmpty();
  void ShowHero(Character& hero);
  void UpdateGuage(const Character& hero);
  void UpdateCharacterLevelUpBtn(bool forced);
  void UpdateUpgradeIsEnable();
  void OnClick_Update();
  void AskForMax(Character& hero);
  void Raise(Character& hero, const LevelUpPrice& bought);
  void OnClickTicketLevelUp();
  void Sound(int sound);

  LINK(Widget, Bg);
  LINK(QX_Press_Upgrade, pressBtn);
  LINK(Node, waitsForOthers);  ///< lies on it then
  LINK(ConfirmBtnControl, ticketBtn);
  LINK(QX_TeamLevelUp_AutoLevelUp, autoLevelUp);
  LINK(Node, heroView);
  LINK(Sprite, Portrait);
  LINK(Sprite, AttackTypeIcon);
  LINK(Widget, QualityRing);
  LINK(Sprite, SkillIcon);
  LINK_OPTIONAL(QX_ToolTipTouchControl, skillToolTip);
  LINK(GuageEffectOn, levelGauge);
  LINK(Label, NameLabel);
  LINK(Label, GradeLabel);
  LINK(Label, LevelLabel);
  LINK(Label, HpLabel);
  LINK(Label, AtkLabel);
  LINK(Label, DefLabel);
  LINK(Node, emptyView);
  LINK(Label, SlotNumber);
  LINK(Particles, levelUpEffect);
  SETTING(Color, touchHeroColor, (Color{86 / 255.f, 115 / 255.f, 148 / 255.f, 1}));
  SETTING(Color, normalColor, (Color{60 / 255.f, 77 / 255.f, 108 / 255.f, 1}));

  UNIT_TYPE unitType = UNIT_TYPE::Car;
  int CurrentIndex = -1;  // the place of the party
  int CharIdx = -1;
  int shown = 0;  // who is shown; counts only while findObj
  bool findObj = false;
  LevelUpPrice::Steps levelUpType = LevelUpPrice::Steps::Basic;
  LevelUpPrice price;
  std::int64_t lastRefreshTime = 0;  // of the last look at all levels that the gold covers; 0: look anew
};
