#include "game/characters/team/QX_ViewSpineCharacter.h"

#include <map>
#include <vector>

#include "engine/puppets/Puppet.h"
#include "game/core/Game.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

namespace {

using Sprites = QX_ViewSpineCharacter::WeaponSprites;
using SkinPtr = QX_ViewSpineCharacter::SkinPtr;

// By template, skin and pictures. Heroes and shots ask for the same few again and again.
std::map<std::string, SkinPtr, std::less<>> WeaponSkinList;
const Game::Forget forget([] { WeaponSkinList.clear(); });

bool HasOnce(std::string_view text, std::string_view part) {
  std::size_t at = text.find(part);
  return at != text.npos && text.find(part, at + part.size()) == text.npos;
}

/// The slots in which a weapon is held: not those that only skills fill.
std::vector<std::size_t> WeaponSlots(const engine::PuppetData& data) {
  std::vector<std::size_t> slots;
  for (std::size_t i = 0; i < data.slots.size(); i++)
    if (HasOnce(data.slots[i].name, "weapon") && !HasOnce(data.slots[i].name, "skill") && !data.slots[i].part.empty())
      slots.push_back(i);
  return slots;
}

/// The first slot takes the second picture when there is one. What the skin itself says about a slot wins.
SkinPtr WeaponSkin(const std::string& name, const engine::PuppetData& data, const engine::Skin* skin,
                   const Sprites& sprites) {
  auto made = std::make_shared<engine::Skin>(name);
  int next = sprites[1] ? 1 : 0;
  for (std::size_t slot : WeaponSlots(data)) {
    const std::string& part = data.slots[slot].part;
    auto usual = data.base->find(slot, part);
    if (!usual) continue;
    if (next < 0 || !sprites[std::size_t(next)]) break;
    made->set(slot, part, usual->with(*sprites[std::size_t(next--)]));
  }
  if (skin) made->add(*skin);
  return made;
}

}  // namespace

bool QX_ViewSpineCharacter::EquipWeapon(int idx, const SkinPtr& skin, engine::Puppet& skeleton, std::string_view prefab,
                                        WeaponSprites& weaponSprite) {
  weaponSprite = {};
  auto* weapon = Excel::SheetList::Inst->dic_Arms->TryGetValue(idx);
  if (!weapon || !Excel::ArmsDic::TryGetValue(*weapon, weaponSprite)) return false;
  EquipWeapon(skin, skeleton, prefab, weaponSprite);
  return true;
}

void QX_ViewSpineCharacter::EquipWeapon(const SkinPtr& skin, engine::Puppet& skeleton, std::string_view prefab,
                                        const WeaponSprites& weaponSprite) {
  if (!weaponSprite[0] && !weaponSprite[1]) return;
  std::string name(prefab);
  if (skin) name += "|" + skin->name();
  for (auto* sprite : weaponSprite) name += "|" + (sprite ? sprite->path : "");
  SkinPtr& dressed = WeaponSkinList[name];
  if (!dressed) dressed = WeaponSkin(name, skeleton.data(), skin.get(), weaponSprite);
  skeleton.setSkin(dressed);
}

void QX_ViewSpineCharacter::SetWarhandMask(engine::Puppet& skeleton, bool isSet) {
  if (skeleton.data().slot("skill_warhand") < 0) return;
  skeleton.setPart("skill_warhand", isSet ? "images/skill_warhand" : "");
}
