/*
 * Shows a hero's figure in a panel and puts weapon pictures on puppets. The SetSkeletonAni
 * overloads find out the animation row, costume and weapon, then Load takes a figure from the pool
 * and dresses it, and Show places it and starts it. One figure is held at a time; HideSkeletonAni
 * gives it back before another is loaded. The static EquipWeapon methods need no panel and share
 * the finished skins through WeaponSkinList.
 */
#include "game/characters/team/QX_ViewSpineCharacter.h"

#include <map>
#include <vector>

#include "engine/puppets/Puppet.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/core/UnitID.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_ViewSpineCharacter);

namespace {

using Sprites = QX_ViewSpineCharacter::WeaponSprites;
using SkinPtr = QX_ViewSpineCharacter::SkinPtr;

// By template, skin and pictures. Heroes and shots ask for the same few again and again.
std::map<std::string, SkinPtr, std::less<>> WeaponSkinList;
FORGET([] { WeaponSkinList.clear(); });

// Exactly once: a name that has the part twice does not count, nor does one without it.
bool HasOnce(std::string_view text, std::string_view part) {
  std::size_t at = text.find(part);
  return at != text.npos && text.find(part, at + part.size()) == text.npos;
}

/// The slots in which a weapon is held: not those that only skills fill.
std::vector<std::size_t> WeaponSlots(const engine::PuppetData& data) {
  // Keeps the order of the puppet's slots, which decides in WeaponSkin who gets which picture. A
  // slot without a usual part is left out, as there would be nothing to put the picture on.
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
  // Counts down through the pictures. With A and B the first slot gets B and the second gets A;
  // with A alone the first slot gets A. Then next is -1 and the loop ends, so that test must stand
  // before the index is used.
  int next = sprites[1] ? 1 : 0;
  for (std::size_t slot : WeaponSlots(data)) {
    const std::string& part = data.slots[slot].part;
    auto usual = data.base->find(slot, part);
    // A slot that the base skin does not fill uses up no picture; the next slot gets it.
    if (!usual) continue;
    if (next < 0 || !sprites[std::size_t(next)]) break;
    made->set(slot, part, usual->with(*sprites[std::size_t(next--)]));
  }
  if (skin) made->add(*skin);
  return made;
}

}  // namespace

// False means that the weapon or its pictures were not found; the puppet then keeps its skin, and
// the caller has to put one on.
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
  // The key holds all that the finished skin depends on, such as "template|skin|first|second"; a
  // missing picture leaves its part empty. Whatever else comes to shape the skin must go into it
  // too, or figures would share the wrong one.
  std::string name(prefab);
  if (skin) name += "|" + skin->name();
  for (auto* sprite : weaponSprite) name += "|" + (sprite ? sprite->path : "");
  // A reference into the map: filling it below also stores the skin for the next caller.
  SkinPtr& dressed = WeaponSkinList[name];
  if (!dressed) dressed = WeaponSkin(name, skeleton.data(), skin.get(), weaponSprite);
  skeleton.setSkin(dressed);
}

void QX_ViewSpineCharacter::SetWarhandMask(engine::Puppet& skeleton, bool isSet) {
  // Not every puppet has this slot, and one without it is left alone.
  if (skeleton.data().slot("skill_warhand") < 0) return;
  skeleton.setPart("skill_warhand", isSet ? "images/skill_warhand" : "");
}

// --- the figure in a panel -------------------------------------------------------------------------------------------

void QX_ViewSpineCharacter::SetSkeletonAni(BasePanel& parentPanel, const Character& PcNetData) {
  if (auto* row = PcNetData.PlayerSheet())
    SetSkeletonAni(parentPanel, *row, PcNetData.CostumeName(), PcNetData.weapon);
  else
    HideSkeletonAni();
}

void QX_ViewSpineCharacter::SetSkeletonAni(BasePanel& parentPanel, const Excel::Character& desc,
                                           std::string costumeName) {
  const Character* owned = Account::Inst->characters->TryGetValue(desc.ID);
  // The weapon he holds, or his default one when the account does not have him.
  SetSkeletonAni(parentPanel, desc, std::move(costumeName), owned ? owned->weapon : desc.DefaultArmsID);
}

void QX_ViewSpineCharacter::SetSkeletonAni(BasePanel& parentPanel, const Excel::Character& desc,
                                           std::string costumeName, int weaponIdx) {
  // The same hero, costume and weapon again: the figure stays and its animation is not started
  // anew.
  if (UnitResource && LasetSetCharIdx == desc.ID && LasetSelectCostume == costumeName && LasetSelectWeapon == weaponIdx)
    return;
  HideSkeletonAni();
  ani = Excel::SheetList::Inst->dic_Ani->TryGetValue(desc.Ani);
  Node* figure = ani ? Load(*ani, costumeName.empty() ? desc.Skin : costumeName, weaponIdx) : nullptr;
  if (!figure) return;
  // Remembered only after a successful load, so a failed one is tried again next time. The name is
  // moved here because Load still had to read it.
  LasetSetCharIdx = desc.ID;
  LasetSelectCostume = std::move(costumeName);
  LasetSelectWeapon = weaponIdx;
  constexpr int troll = App::Enum::UnitID::NajDoKaeBi;  // is larger than the others
  float scale = CharacterScale * (desc.ID == troll ? 1.1f : 1);
  Show(parentPanel, *figure, {scale, scale, 1});
}

void QX_ViewSpineCharacter::SetSkeletonAni(BasePanel& parentPanel, int animIndex) {
  auto* row = Excel::SheetList::Inst->dic_Ani->TryGetValue(animIndex);
  if (UnitResource && row && ani == row) return;
  HideSkeletonAni();
  ani = row;
  Node* figure = ani ? Load(*ani, ani->Parts, 0) : nullptr;
  if (!figure) return;
  // A negative x scale mirrors the figure: with a CharacterScale of 100 the row gets -100, 100, 1.
  Show(parentPanel, *figure, {ani->Xreverse == 1 ? -CharacterScale : CharacterScale, CharacterScale, 1});
}

void QX_ViewSpineCharacter::Show(BasePanel& parentPanel, Node& figure, Vec3 scale) {
  // Must be set before SetAnimation, which looks for the puppet through it.
  UnitResource = &figure;
  figure.setPosition(CharacterPosition);
  figure.setScale(scale);
  parentPanel.setChildAddParticleDepthControl(figure);
  SetAnimation(SpineAni::Idle);
}

Node* QX_ViewSpineCharacter::Load(const Excel::Ani& row, const std::string& costumeName, int weaponIdx) {
  Node* figure = Resource::LoadResource(row.Prefab, ResourceState::PoolObject, &node());
  Ref<engine::Puppet> puppet = figure ? figure->find<engine::Puppet>() : nullptr;
  if (!puppet) {
    if (figure) Resource::Release(figure);
    return nullptr;
  }
  // A figure from the pool may still carry the effect and speed of its last use.
  puppet->effect = {};
  puppet->speed = 1;
  SkinPtr skin = puppet->data().skinOf(costumeName);
  WeaponSprites sprites;
  // The weapon's skin already contains the costume, so the plain skin is put on only when no
  // weapon was equipped; setting it afterwards would replace the weapon.
  if (!EquipWeapon(weaponIdx, skin, *puppet, row.Prefab, sprites) && skin) puppet->setSkin(skin);
  SetWarhandMask(*puppet, false);
  return figure;
}

void QX_ViewSpineCharacter::HideSkeletonAni() {
  if (UnitResource) Resource::Release(UnitResource.get());
  UnitResource.reset();
  // Forgets what was shown; otherwise the next request for the same hero could be taken for one
  // already fulfilled.
  LasetSetCharIdx = LasetSelectWeapon = -1;
  LasetSelectCostume.clear();
}

void QX_ViewSpineCharacter::SetAnimation(SpineAni eanim) {
  Ref<engine::Puppet> puppet = UnitResource ? UnitResource->find<engine::Puppet>() : nullptr;
  if (!puppet) return;
  // The order must follow the values of SpineAni, because the value is the index. Pose has a fixed
  // name, and a value beyond the list or an empty name in the row falls back to Idle.
  const std::string* names[] = {&ani->Idle, &ani->Run,  &ani->Damaged,  &ani->Die,
                                &ani->Die2, &ani->Back, &ani->Y_attack, &ani->Stun};
  auto index = std::size_t(eanim);
  std::string name = eanim == SpineAni::Pose ? "pose01" : index < std::size(names) ? *names[index] : "";
  puppet->set(0, name.empty() ? ani->Idle : name, true);
}
