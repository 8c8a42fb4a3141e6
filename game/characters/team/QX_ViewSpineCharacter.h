#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "game/core/Prelude.h"

namespace engine {
struct Picture;
class Puppet;
class Skin;
}  // namespace engine
namespace Excel {
struct Ani;
struct Character;
}  // namespace Excel
class BasePanel;
class Character;

/// A living figure in a panel: <node id="IconCharacters" class="QX_ViewSpineCharacter" CharacterScale="64"/>. It is
/// drawn above all widgets of its panel, and no scroll view cuts it.
///
/// Its static operations say how heroes wear their weapon, in the battle as here, and what of it flies with their
/// shots.
class QX_ViewSpineCharacter : public Component {
 public:
  enum class SpineAni : int { Idle, Run, Damaged, Die, Die2, Back, YAttack, Stun, Pose };

  /// A hero as he is dressed now. Nothing happens when he shows already.
  void SetSkeletonAni(BasePanel& parentPanel, const Character& PcNetData);
  /// In another costume (a skin's name; empty: his own). Whoever is still away holds what he will bring along.
  void SetSkeletonAni(BasePanel& parentPanel, const Excel::Character& desc, std::string costumeName);
  /// And with another weapon.
  void SetSkeletonAni(BasePanel& parentPanel, const Excel::Character& desc, std::string costumeName, int weaponIdx);
  /// Whoever has a row of Ani: monsters, as they look in a battle.
  void SetSkeletonAni(BasePanel& parentPanel, int animIndex);
  void HideSkeletonAni();
  void SetAnimation(SpineAni eanim);

  void disabled() override { HideSkeletonAni(); }

  SETTING(float, CharacterScale, 80);
  SETTING(Vec3, CharacterPosition, {});

  using WeaponSprites = std::array<const engine::Picture*, 2>;  ///< either may be missing
  using SkinPtr = std::shared_ptr<const engine::Skin>;

  /// Dresses a puppet of a template with the skin, if any, and a weapon, whose pictures it hands back. False, and
  /// nothing changed, when there is no such weapon or it has no pictures.
  static bool EquipWeapon(int idx, const SkinPtr& skin, engine::Puppet& skeleton, std::string_view prefab,
                          WeaponSprites& weaponSprite);
  /// The same with the pictures of a weapon that somebody holds.
  static void EquipWeapon(const SkinPtr& skin, engine::Puppet& skeleton, std::string_view prefab,
                          const WeaponSprites& weaponSprite);
  /// Shows or hides the hand of war that some buffs give.
  static void SetWarhandMask(engine::Puppet& skeleton, bool isSet);

 private:
  Node* Load(const Excel::Ani& row, const std::string& costumeName, int weaponIdx);
  void Show(BasePanel& parentPanel, Node& figure, Vec3 scale);

  Ref<Node> UnitResource;
  const Excel::Ani* ani = nullptr;
  int LasetSetCharIdx = -1, LasetSelectWeapon = -1;
  std::string LasetSelectCostume;
};
