#pragma once
#include <array>
#include <memory>
#include <string_view>

namespace engine {
struct Picture;
class Puppet;
class Skin;
}  // namespace engine

/// How heroes wear their weapon, in the battle as in previews, and what of it flies with their shots.
class QX_ViewSpineCharacter {
 public:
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
};
