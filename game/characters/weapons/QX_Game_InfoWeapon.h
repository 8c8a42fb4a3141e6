#pragma once
// One weapon as cards and pages show it: picture, grade, level, and how far it is from the next one.
#include <optional>
#include <string>
#include <string_view>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/tables/heroes/WeaponGrade.h"

class WeaponItem;
class BigIntegerExtend;
namespace Excel {
struct Arms;
struct ArmsLvUp;
struct ArmsLvUp_God;
}  // namespace Excel

class QX_Game_InfoWeapon : public Component {
 public:
  using WEAPON_GRADE = App::Enum::WEAPON_GRADE;

  // How a grade is named and coloured on weapon pages. No colour when the texts have none for it.
  static std::string GetGradeText(WEAPON_GRADE grade);
  static std::optional<Color> SetGradeTextColor(WEAPON_GRADE grade);
  static std::optional<Color> SetGradeBGColor(WEAPON_GRADE grade);
  static Color GetGradeColor(WEAPON_GRADE grade, std::string_view fallback);

  // Holy weapons rise by what the legendary ones of their hero have learned. Nothing is ever taken: what is held is the
  // sum of their levels, less the needs of the levels that the holy one has passed. Both are 0 when it is not owned.
  static void GetHolyWeaponExp(int weapon, int& held, int& needed);
  /// The step up from a level; none from the last one.
  static const Excel::ArmsLvUp_God* GetHolyArmsLvUpTable(int weapon, int level);
  static bool IsHoly(const Excel::Arms& row);
  /// Closed until each legendary weapon of its hero has come to level 15.
  static bool IsHolyLocked(const Excel::Arms& row);
  /// What the account's bonuses leave of the stones that levels cost: 1 is all.
  static BigIntegerExtend StoneShare();

  /// Shows a weapon and answers the player's own, or none. Without a row of that id it hides itself, and `row` is none.
  WeaponItem* SetWeaponInfo(int weapon, const Excel::Arms*& row);
  /// `nextTranscendencdLv`: as it will be a step of transcendence further.
  WeaponItem* SetWeaponInfo(const Excel::Arms& row, bool nextTranscendencdLv);
  WeaponItem* SetHolyWeaponInfo(const Excel::Arms& row);
  void SetCharacterIcon(int character);  ///< whose it is; 0: nobody's
  static void ShowFace(Sprite& face, int character);

  bool IsHolyWeapon() const { return armsInfo && IsHoly(*armsInfo); }
  bool IsHolyWeaponLock() const { return armsInfo && IsHolyLocked(*armsInfo); }
  /// A holy weapon that has opened meanwhile is given to the player. Answers whether it was.
  bool CheckHolyWeaponHave();
  bool IsUpgradeWeapon() const { return isUpgradeWeapon; }  ///< there are copies, or experience, for the next level
  const Excel::Arms* Row() const { return armsInfo; }

  void OnClick_HolyWeaponInfo();
  CLICK(QX_Game_InfoWeapon, OnClick_HolyWeaponInfo);
  void disabled() override;

 private:
  void ShowGauge(Sprite* gauge, Node* up, int held, int needed);

  // The card of every weapon up to the legendary ones.
  LINK_OPTIONAL(Node, ItemNomalObj);
  LINK_OPTIONAL(Widget, GradeWidget);
  LINK_OPTIONAL(Widget, GradeBGWidget);
  LINK_OPTIONAL(Label, WeaponName);
  LINK_OPTIONAL(Label, LBGrade);
  LINK(Sprite, Icon_Weapon);
  LINK_OPTIONAL(Sprite, Icon_Weapon_shadow);
  LINK_OPTIONAL(Label, weaponLevel);
  LINKS(Node, UpGradeFlag);  ///< one for each step of transcendence
  LINK_OPTIONAL(Sprite, weaponUpGuage);
  LINK_OPTIONAL(Label, MinimumCount);
  LINK_OPTIONAL(Label, MaximumCount);
  LINK_OPTIONAL(Sprite, UpgradeWeapon);
  LINK_OPTIONAL(Sprite, UnitFaceIcon);
  // That of the holy ones; without it they are shown like the others.
  LINK_OPTIONAL(Node, ItemGradeHolyObj);
  LINK_OPTIONAL(Widget, Holy_GradeWidget);
  LINK_OPTIONAL(Widget, Holy_GradeBGWidget);
  LINK_OPTIONAL(Node, Holy_LockLabel);
  LINK_OPTIONAL(Node, Holy_ToolTip);
  LINK_OPTIONAL(Sprite, Holy_IconWeapon);
  LINK_OPTIONAL(Sprite, Holy_IconShadow);
  LINK_OPTIONAL(Label, Holy_ItemTitle);
  LINK_OPTIONAL(Label, Holy_Level);
  LINK_OPTIONAL(Node, Holy_Gauge);
  LINK_OPTIONAL(Sprite, Holy_UpGuage);
  LINK_OPTIONAL(Node, Holy_IconUpgrade);
  LINK_OPTIONAL(Label, Holy_HaveCount);
  LINK_OPTIONAL(Label, Holy_NeedCount);

  int WeaponGrade = 0;  // steps of transcendence that show
  bool isUpgradeWeapon = false;
  const Excel::Arms* armsInfo = nullptr;
};
