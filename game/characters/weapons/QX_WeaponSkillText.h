#pragma once
// Lines that say what something is worth: a stat's name and value, what it will gain, or from which level on it counts.
// Whoever asks for lines keeps them, and gives them back before it asks anew and when it is hidden:
//
//   QX_WeaponSkillText::Release(lines);
//   lines = QX_WeaponSkillText::CreateWeaponSkillList(weapon, statusGrid->node(), 400, false, false, -1);
//   statusGrid->reposition();
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/characters/collections/heroes/SkillText.h"
#include "game/core/Prelude.h"

class Character;
class WeaponItem;

class QX_WeaponSkillText : public Component {
 public:
  using Lines = std::vector<Ref<Node>>;

  /// What the weapon gives, then what further levels open. With `viewNextLevel` all is as at the next level, and green;
  /// `viewNextTranscendenceLv` adds what the next step of transcendence gains. `fakeTranscendenceLv`: as if it had come
  /// so far; -1: as it is.
  static Lines CreateWeaponSkillList(const WeaponItem& weapon, Node& parent, int width, bool viewNextLevel,
                                     bool viewNextTranscendenceLv, int fakeTranscendenceLv);
  /// The same with what the next level gains.
  static Lines CreateWeaponSkillListLevel(const WeaponItem& weapon, Node& parent, int width, bool viewNextLevel);
  /// Of a weapon that nobody owns yet: what it would give, and from which level on.
  static Lines CreateLockList(int weaponIndex, Node& parent, int width);
  static void CreateLockList(const WeaponItem& weapon, Lines& lines, Node& parent, int width);
  /// What a hero's weapon collection gives, and will give.
  static Lines CreateWeaponSkillList(Character& character, Node& parent, int width);
  /// What a group of costumes (Excel::Costume::Costume_GID) gives; one line for each stat. Without anything a line says
  /// `blankString`, unless that is empty.
  static Lines CreateCostumeInfo(int costumeIdx, Node& parent, int width, const std::string& blankString);

  /// One line: of a stat or, without one, of two texts.
  static void CreateSkillText(Lines& lines, const SkillText* value, Node& parent, int width,
                              const std::string& blankString, bool viewNextLevel, bool isCollection,
                              const std::string& additionalValue);
  static QX_WeaponSkillText* CreateObj(Lines& lines, Node& parent);
  static void Release(Lines& lines);

  void SetSkillTextLabel(const SkillText& skill, int width, bool viewNextLevel, bool isCollection);
  void SetSkillTextLabel(const SkillText& skill, int width, const BigIntegerExtend& additional);
  void SetSkillTextLabel(const std::string& blankString, int width, const std::string& additionalValue);
  void SetSkillTextLabel(const std::string& stateName, int openLevel, int width);

 private:
  void Show(std::string name, std::string value, std::string increase, std::string lock, int width);

  LINK(Widget, BgSprite);
  LINK(Label, Top);
  LINK(Label, LB_LV_Present);
  LINK(Label, additionalValueLabel);
  LINK(Label, LB_Lock);
  LINK(Arrangement, values);
};
