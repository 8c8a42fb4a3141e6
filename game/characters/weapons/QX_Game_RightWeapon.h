#pragma once
// All weapons of a hero, from common to holy, and above them what is done with all at once.
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/numbers/BigIntegerExtend.h"

class BasePanel;
class QX_Game_Weapon;
class QX_ToolTip;
namespace Excel {
struct Arms;
}

/// A button for all weapons, with the number of those that it concerns; grey and without a number when there are none.
/// It takes presses then, too: who presses it is told why.
class WeaponListButton : public Component {
 public:
  void Show(int count);

 private:
  SETTING(Color, EnableColor, (Color{0, 1, 0.4862745f, 1}));
  SETTING(Color, DisAbleColor, (Color{0.42745098f, 0.42745098f, 0.42745098f, 1}));
  LINK(Label, badge);
  LINK(Sprite, arrow);
  LINK(Label, caption);
};

class QX_Game_RightWeapon : public GameEventHandler {
 public:
  using List = std::vector<const Excel::Arms*>;
  /// The weapons of a hero in the order in which they show: from weak to strong, as the counts of merges rely on.
  static List ArmsOf(int character);

  /// What raising all weapons would do with the stones that there are: the best ones come first, and the first level
  /// that is too dear ends it. Raising pays whole stones, so it may get further.
  struct Plan {
    std::vector<int> weapons;
    BigIntegerExtend stones;
    bool isTooDear = false;  ///< there were copies for more, but no stones
  };
  static Plan SetWeaponTotalUpgradeList(const List& arms);
  /// Raises the planned weapons, each as far as copies, stones and limits allow. Answers the number of levels.
  static int LevelUp(const Plan& plan);
  /// How many weapons can be merged, those included that merges before them bring.
  struct Merges {
    int count = 0;
    bool isTooDear = false;  ///< the stones do not cover a single one
  };
  static Merges GetSyntheCount(const List& arms);

  void OnClick_LevelUp();
  void OnClick_SynthesisAll();
  void OnClick_GradeUp();
  CLICK(QX_Game_RightWeapon, OnClick_LevelUp);
  CLICK(QX_Game_RightWeapon, OnClick_SynthesisAll);
  CLICK(QX_Game_RightWeapon, OnClick_GradeUp);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { CreateWeaponLIst.clear(); }
  void disabled() override;

 private:
  void SetScrollSetting();
  void CreateWeaponList();
  void ScrollTo(int weapon);
  void UpdateNotifiIcon();
  void UpdateSyntheNoti();
  void UpdateTranscendenceNoti();
  void OnWeaponTotalLvUp();
  void SayWhyNot(const WeaponListButton& button, const char* text);

  OWNER(BasePanel, parentPanel);
  LINK(ScrollView, scrollView);
  LINK(Arrangement, grid);
  LINK(WeaponListButton, LevelUpAll);
  LINK(WeaponListButton, SynthesisAll);
  LINK(Label, TranscendenceNoti);

  List ArmsList;
  Plan UpgradeWaponKeyList;
  int WeponSelectCharacterIndex = 0;
  Ref<QX_ToolTip> whyNot;  ///< the bubble above a grey button; it goes with the list
  std::vector<Ref<QX_Game_Weapon>> CreateWeaponLIst;
};
