/*
 * Draws a weapon's card and works out whether the weapon can rise a level. Ordinary weapons rise
 * by copies, holy ones by experience that comes from the levels of the player's legendary weapons
 * of the same type. SetWeaponInfo picks the layout, hands over a holy weapon that has just been
 * earned, and returns the owned weapon or null. On the way it stores armsInfo and isUpgradeWeapon,
 * which describe the weapon shown last. Many links may be absent, so the helpers skip what a card
 * doesn't have.
 */
#include "game/characters/weapons/QX_Game_InfoWeapon.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/weapons/QX_Game_Weapon.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Game_InfoWeapon);

using Excel::SheetList;

namespace {

constexpr int legendary = int(App::Enum::WEAPON_GRADE::Legend), holy = int(App::Enum::WEAPON_GRADE::Holy);
constexpr int holyFineGrade = FirstFineGrade(App::Enum::WEAPON_GRADE::Holy);
constexpr int opensHoly = 15;  // the level that each legendary weapon of a hero must have
constexpr Color enough{0, 1, 0.4862745f, 1}, notEnough{0, 0.63529414f, 0.37254903f, 1};
constexpr Color unowned{0.5f, 0.5f, 0.56f, 1};

// Walks the whole weapon table at each call and returns pointers into it.
std::vector<const Excel::Arms*> LegendaryOf(int type) {
  std::vector<const Excel::Arms*> all;
  for (auto& row : SheetList::Inst->dic_Arms->Values())
    if (row.Type == type && row.Grade == legendary) all.push_back(&row);
  return all;
}

void SetText(const Ref<Label>& label, std::string text) {
  if (label) MyExtensions::SetTextInRow(*label, std::move(text));
}
void Tint(const Ref<Widget>& widget, std::optional<Color> color) {
  if (widget && color) widget->setColor(*color);
}

}  // namespace

// --- grades ----------------------------------------------------------------------------------------------------------

std::string QX_Game_InfoWeapon::GetGradeText(WEAPON_GRADE grade) {
  std::string_view name = NameOf(grade);
  // A grade without a name yields a readable placeholder with its number instead of a text key
  // that can't exist.
  if (name.empty()) return FormatText("missing Grade {0}", int(grade));
  return LocalizationUI::GetUiText(fmt::format("WEAPON_GRADE_{}", name));
}

std::optional<Color> QX_Game_InfoWeapon::SetGradeTextColor(WEAPON_GRADE grade) {
  Color color;
  // No value means that the table has no such colour; Tint then leaves the widget as it was.
  return TakeGradeColor(int(grade), "TextColor", color) ? std::optional(color) : std::nullopt;
}

std::optional<Color> QX_Game_InfoWeapon::SetGradeBGColor(WEAPON_GRADE grade) {
  Color color;
  return TakeGradeColor(int(grade), "BgColor", color) ? std::optional(color) : std::nullopt;
}

Color QX_Game_InfoWeapon::GetGradeColor(WEAPON_GRADE grade, std::string_view fallback) {
  // The grade's own colour comes first, then the fallback if it can be parsed, then white.
  return SetGradeTextColor(grade).value_or(Color::parse(fallback).value_or(Color::white()));
}

// --- holy weapons ----------------------------------------------------------------------------------------------------

bool QX_Game_InfoWeapon::IsHoly(const Excel::Arms& row) { return row.Grade == holy && row.RealGrade == holyFineGrade; }

bool QX_Game_InfoWeapon::IsHolyLocked(const Excel::Arms& row) {
  if (!IsHoly(row)) return false;
  auto weapons = LegendaryOf(row.Type);
  // One weapon short is enough to lock: levels 15, 20 and 14 keep it closed. The test for empty is
  // needed because any_of finds nothing in an empty list, which would open a type that has no
  // legendary weapons.
  return weapons.empty() || std::ranges::any_of(weapons, [](const Excel::Arms* one) {
           WeaponItem* owned = OwnedWeapon(one->ID);
           return !owned || owned->Level < opensHoly;
         });
}

bool QX_Game_InfoWeapon::CheckHolyWeaponHave() {
  // Reads armsInfo, which must be set before. The ownership test keeps the weapon from being given
  // twice.
  if (!IsHolyWeapon() || !Account::Inst || OwnedWeapon(armsInfo->ID) || IsHolyWeaponLock()) return false;
  Account::Inst->weaponInven->AddWeaponInven(armsInfo->ID, 1, false, true);
  return true;
}

void QX_Game_InfoWeapon::GetHolyWeaponExp(int weapon, int& held, int& needed) {
  held = needed = 0;
  auto* row = SheetList::Inst->dic_Arms->TryGetValue(weapon);
  WeaponItem* owned = row ? OwnedWeapon(weapon) : nullptr;
  if (!owned) return;
  auto& worth = *SheetList::Inst->dic_CONST;
  const float ofALevel[] = {worth.LegendWeaponExp_1, worth.LegendWeaponExp_2, worth.LegendWeaponExp_3,
                            worth.LegendWeaponExp_4};
  std::int64_t total = 0;
  for (auto* one : LegendaryOf(row->Type)) {
    constexpr int lowest = FirstFineGrade(WEAPON_GRADE::Legend);
    WeaponItem* teacher = OwnedWeapon(one->ID);
    // A grade below the lowest turns into a huge unsigned number, so the one comparison with the
    // array's size catches both ends.
    std::size_t star = std::size_t(one->RealGrade - lowest);
    if (teacher && star < std::size(ofALevel)) total += std::int64_t(ofALevel[star] * float(teacher->Level));
  }
  // Experience is never stored; it is the sum of all that the legendary weapons give, less what
  // the levels so far have used. With 310 in all, steps of 100 and 150 behind it and 200 ahead,
  // held is 60 and needed 200. The break relies on a weapon's steps standing in rising order.
  for (auto& step : SheetList::Inst->dic_ArmsLvUp_God->Values()) {
    if (step.WeaponID != weapon) continue;
    if (step.WeaponLv > owned->Level) break;
    if (step.WeaponLv < owned->Level)
      total -= step.NeedExp;
    else
      needed = step.NeedExp;
  }
  // Less experience than the levels have used counts as 0, and a sum too large for int stops at
  // its maximum.
  held = int(std::clamp<std::int64_t>(total, 0, std::numeric_limits<int>::max()));
}

const Excel::ArmsLvUp_God* QX_Game_InfoWeapon::GetHolyArmsLvUpTable(int weapon, int level) {
  for (auto& step : SheetList::Inst->dic_ArmsLvUp_God->Values())
    if (step.WeaponID == weapon && step.WeaponLv == level) return &step;
  // Null tells callers that there is no step from this level.
  return nullptr;
}

BigIntegerExtend QX_Game_InfoWeapon::StoneShare() {
  BigIntegerExtend saved = Account::Inst ? Account::Inst->AccountState[App::Enum::STATS::AC_WEAPONSTONE_DECREASE] : 0;
  // A saving of 0.2 leaves a share of 0.8. Without an account or a saving the full price holds.
  return saved > 0 ? 1 - saved : BigIntegerExtend(1);
}

// --- the view --------------------------------------------------------------------------------------------------------

WeaponItem* QX_Game_InfoWeapon::SetWeaponInfo(int weapon, const Excel::Arms*& row) {
  // Cleared before the lookup, so an unknown id doesn't leave the answers of the weapon before.
  // The card hides in that case.
  isUpgradeWeapon = false;
  WeaponGrade = 0;
  armsInfo = row = SheetList::Inst->dic_Arms->TryGetValue(weapon);
  node().setActive(row);
  return row ? SetWeaponInfo(*row, false) : nullptr;
}

WeaponItem* QX_Game_InfoWeapon::SetWeaponInfo(const Excel::Arms& row, bool nextTranscendencdLv) {
  armsInfo = &row;
  // Only a card with both layouts switches between them. Others draw holy weapons in the ordinary
  // one, which is why the code below still asks for IsHoly.
  if (ItemNomalObj && ItemGradeHolyObj) {
    bool isHoly = IsHoly(row);
    ItemNomalObj->setActive(!isHoly);
    ItemGradeHolyObj->setActive(isHoly);
    if (isHoly) {
      // Has to precede the drawing, which looks up ownership: a weapon given here already appears
      // as owned.
      CheckHolyWeaponHave();  // tells others, who may look at this very card
      return SetHolyWeaponInfo(row);
    }
  }
  auto grade = WEAPON_GRADE(row.Grade);
  if (UnitFaceIcon) UnitFaceIcon->node().setActive(false);
  MyExtensions::SetNewImg(*Icon_Weapon, row);
  if (Icon_Weapon_shadow) {
    MyExtensions::SetNewImg(*Icon_Weapon_shadow, row);
    Icon_Weapon_shadow->node().setScale({1, 1, 1});
  }
  SetText(LBGrade, GetGradeText(grade));
  auto color = SetGradeTextColor(grade);
  if (LBGrade && color) LBGrade->setColor(*color);
  Tint(GradeWidget, color);
  Tint(GradeBGWidget, SetGradeBGColor(grade));
  SetText(WeaponName, row.Name);

  WeaponItem* owned = OwnedWeapon(row.ID);
  int held = 0, needed = 0;
  bool hasAllLevels = false;
  if (owned) {
    auto* costs = SheetList::Inst->dic_ArmsLvUp->TryGetValue(row.Grade);
    held = owned->Count;
    hasAllLevels = costs && !IsHoly(row) && owned->Level >= owned->LevelCap(*costs);
    // Stays 0 at the level cap, so no "/n" is shown there.
    needed = costs && !hasAllLevels ? owned->UpgradeWeaponNeedCost(*costs) : 0;
    if (IsHoly(row)) GetHolyWeaponExp(row.ID, held, needed);
  }
  // The flag adds one as a number, to preview the next step: level 2 lights three marks with it
  // and two without.
  WeaponGrade = owned ? owned->transcendenceLv + nextTranscendencdLv : 0;
  // At the cap held is never below a need of 0, so hasAllLevels is what keeps the answer false.
  isUpgradeWeapon = owned && !hasAllLevels && held >= needed;
  for (std::size_t i = 0; i < UpGradeFlag.size(); i++) ShowNode(UpGradeFlag[i], int(i) < WeaponGrade);
  SetText(weaponLevel, std::to_string(owned ? owned->Level : 0));
  SetText(MinimumCount, owned ? std::to_string(held) : "");
  SetText(MaximumCount, needed > 0 ? fmt::format("/{}", needed) : "");  // the first levels take none
  // An entry with neither copies nor levels is tinted like a weapon that isn't owned.
  Icon_Weapon->setColor(owned && (held > 0 || owned->Level > 0) ? Color::white() : unowned);
  if (UpgradeWeapon) UpgradeWeapon->setPicture("Icon_Basic_Up");
  ShowGauge(weaponUpGuage.get(), UpgradeWeapon ? &UpgradeWeapon->node() : nullptr, held, needed);
  return owned;
}

void QX_Game_InfoWeapon::ShowGauge(Sprite* gauge, Node* up, int held, int needed) {
  if (up) up->setActive(isUpgradeWeapon);
  if (!gauge) return;
  // 3 of 4 fill it to 0.75. Where nothing is needed it is full with anything held and empty
  // otherwise, which also avoids dividing by zero.
  gauge->setAmount(needed > 0 ? float(held) / float(needed) : held > 0 ? 1.f : 0.f);
  gauge->setColor(isUpgradeWeapon ? enough : notEnough);
}

WeaponItem* QX_Game_InfoWeapon::SetHolyWeaponInfo(const Excel::Arms& row) {
  armsInfo = &row;
  bool isLocked = IsHolyLocked(row);
  WeaponItem* owned = OwnedWeapon(row.ID);
  int held = 0, needed = 0;
  if (owned) GetHolyWeaponExp(row.ID, held, needed);
  // Must be set before ShowGauge, which takes the arrow and the colour from it.
  isUpgradeWeapon = owned && held >= needed;
  auto grade = WEAPON_GRADE(row.Grade);
  if (Holy_IconWeapon) {
    MyExtensions::SetNewImg(*Holy_IconWeapon, row);
    Holy_IconWeapon->setColor(owned ? Color::white() : unowned);
  }
  if (Holy_IconShadow) MyExtensions::SetNewImg(*Holy_IconShadow, row);
  SetText(Holy_ItemTitle, row.Name);
  ShowNode(Holy_LockLabel, isLocked);
  Tint(Holy_GradeWidget, SetGradeTextColor(grade));
  Tint(Holy_GradeBGWidget, SetGradeBGColor(grade));
  SetText(Holy_Level, std::to_string(owned ? owned->Level : 0));
  SetText(Holy_HaveCount, owned ? std::to_string(held) : "");
  SetText(Holy_NeedCount, owned ? fmt::format("/{}", needed) : "");
  ShowGauge(Holy_UpGuage.get(), Holy_IconUpgrade.get(), held, needed);
  ShowNode(Holy_Gauge, owned);
  return owned;
}

void QX_Game_InfoWeapon::ShowFace(Sprite& face, int character) {
  face.node().setActive(character != 0);
  // The picture goes by the last two digits of the id: 1205 gives face_05_01_s. An id of 0 hides
  // the face.
  if (character != 0) face.setPicture("Atlas/Portrait01/Face01", fmt::format("face_{:02}_01_s", character % 100));
}

void QX_Game_InfoWeapon::SetCharacterIcon(int character) {
  if (UnitFaceIcon) ShowFace(*UnitFaceIcon, character);
}

void QX_Game_InfoWeapon::OnClick_HolyWeaponInfo() {
  if (Holy_ToolTip) Holy_ToolTip->setActive(!Holy_ToolTip->activeSelf());
}

// An open tooltip doesn't outlast the card, so it is closed when the card comes back.
void QX_Game_InfoWeapon::disabled() { ShowNode(Holy_ToolTip, false); }
