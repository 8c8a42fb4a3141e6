/*
 * Turns a kind of reward, its id and its amount into a picture, a count and a name. FindOwn looks
 * for a row in the sheet that belongs to the kind, and both GetItemIcon and GetItemName draw on
 * it. Where it finds nothing, SetReward falls back on the kind's row in dic_rewards. The static
 * methods work on widgets that the caller passes in and need no view.
 */
#include "game/hud/rewards/QX_RewardItemView.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_RewardItemView);

using Excel::SheetList;

namespace {

/// What a reward with a row of its own shows.
struct Own {
  std::string atlas, picture, name;
  float scale = 0;  // of the sprite from then on; 0: as it is
};

// Keeps the null check in one place: `say` runs only for a row that was found, and an unknown id
// becomes nullopt.
template <class Row, class Say>
std::optional<Own> OwnOf(const Row* row, Say say) {
  return row ? std::optional<Own>(say(*row)) : std::nullopt;
}

// Kinds that are not listed, such as gold, give nullopt just as an unknown id does. Callers cannot
// tell the two apart and treat both as "use the general row".
std::optional<Own> FindOwn(REWARD_TYPE type, int value) {
  const SheetList& tables = *SheetList::Inst;
  auto text = [](const auto& of) { return std::string(of); };
  switch (type) {
    case REWARD_TYPE::ARMS:
    case REWARD_TYPE::WEAPON:
      return OwnOf(tables.dic_Arms->TryGetValue(value), [&](auto& row) {
        // A row may list several icons or none. The first is taken, and an empty list gives an
        // empty picture name.
        return Own{row.Atlas_Name, row.Arm_Icon.empty() ? "" : row.Arm_Icon[0], text(row.Name), row.ThumbnailIconScale};
      });
    case REWARD_TYPE::CHARACTER:
      return OwnOf(tables.dic_Character->TryGetValue(value), [&](auto& row) {
        return Own{"Atlas/Portrait01/Portrait01", row.CharacterIcon, text(row.Name)};
      });
    case REWARD_TYPE::SHOP_BUFF:
    case REWARD_TYPE::TurboMode_Update:
      return OwnOf(tables.dic_ShopBuff->TryGetValue(value), [&](auto& row) {
        return Own{row.BuffIconAtlas_UI, row.BuffIcon_UI, text(row.BuffName)};
      });
    case REWARD_TYPE::COSTUME:
      return OwnOf(tables.dic_Costume->TryGetValue(value), [&](auto& row) {
        return Own{row.CharacterIcon_Atlas, row.CharacterIcon, text(row.Name)};
      });
    case REWARD_TYPE::CONVER_STONE_PACK:
    case REWARD_TYPE::CONVER_STONE:
      return OwnOf(tables.dic_Stone->TryGetValue(value),
                   [&](auto& row) { return Own{row.Atlas_Name, row.Stone_Icon, text(row.Name)}; });
    case REWARD_TYPE::PartyPassive_Piece:
      return OwnOf(tables.dic_PartyPassive->TryGetValue(value),
                   [&](auto& row) { return Own{row.ShardImageAtlas, row.ShardImage, text(row.ShardName)}; });
    case REWARD_TYPE::ACCESSORY_COST:
      return OwnOf(tables.dic_AccessoryCost->TryGetValue(value),
                   [&](auto& row) { return Own{row.iconPath, row.icon, text(row.Name)}; });
    case REWARD_TYPE::S2_SKILL_CARD:
    case REWARD_TYPE::S2_SKILL_CARD_SET:
      return OwnOf(tables.dic_Active->TryGetValue(value),
                   [&](auto& row) { return Own{"Atlas/skill", row.SkillIcon, text(row.Name)}; });
    case REWARD_TYPE::ARMS_BOX:
      return OwnOf(tables.dic_ArmsBoxDesc->TryGetValue(value), [&](auto& row) {
        return Own{row.ItemAtlas, row.ItemIcon.empty() ? "" : row.ItemIcon[0], text(row.Name)};
      });
    default:
      return std::nullopt;
  }
}

BigIntegerExtend AppleBonus() {
  return Account::Inst ? Account::Inst->AccountState[App::Enum::STATS::AC_FIRST_APPLE_GET_UP] : BigIntegerExtend();
}

std::string Bonus(const std::string& text) { return " [02DE6F]+" + text + "[-]"; }

// The bonus is a factor of the amount: 200 with a bonus of 2 is followed by +400 in colour tags.
// The amount itself stays as it was.
std::string Apples(const BigIntegerExtend& count) {
  std::string text = count.ToOriginString(true);
  BigIntegerExtend bonus = AppleBonus();
  return bonus > 0 ? text + Bonus((count * bonus).ToOriginString(true)) : text;
}

/// How many, without the x.
std::string CountOf(REWARD_TYPE type, const BigIntegerExtend& count) {
  switch (type) {
    case REWARD_TYPE::STONE:
    case REWARD_TYPE::DIAMOND:
    case REWARD_TYPE::WEAPON:
    case REWARD_TYPE::RAID_COIN:
      return count.ToOriginString(true);
    // The count of a boost is its length in seconds, so it is written as a time.
    case REWARD_TYPE::SHOP_BUFF:
      return TimeControl::ConvertSecToTimeTypeString(double(count.ToFloat()), 0);
    case REWARD_TYPE::FirstApple:
      return Apples(count);
    default:
      return count.ToDisplay();
  }
}

}  // namespace

// On false the sprite is untouched, and the caller must choose another picture. On true the scale
// may have changed as well, and it stays on the node until somebody sets it again.
bool QX_RewardItemView::GetItemIcon(REWARD_TYPE assetType, int value, Sprite& sprite) {
  auto own = FindOwn(assetType, value);
  if (!own) return false;
  MyExtensions::SetNewImg(sprite, own->atlas, own->picture);
  if (own->scale != 0) sprite.node().setScale({own->scale, own->scale, own->scale});
  return true;
}

std::string QX_RewardItemView::GetItemName(REWARD_TYPE assetType, int value) {
  auto own = FindOwn(assetType, value);
  return own ? own->name : "";
}

void QX_RewardItemView::SetIconSprite(const BigIntegerExtend& bigInt, const Excel::rewards& value, bool useOriginalicon,
                                      Sprite& sprite) {
  // Goes from the last step down and stops at the first that is reached, so OverNum has to rise.
  // With steps 100 and 1000, an amount of 500 fails at index 1 and takes index 0; 50 reaches
  // neither and gets the plain picture. The shortest of the three lists sets the bound, so that no
  // index runs past one of them.
  if (!useOriginalicon)
    for (std::size_t i = std::min({value.OverNum.size(), value.OverIcon.size(), value.OverIconPath.size()}); i-- > 0;)
      if (bigInt >= value.OverNum[i]) return MyExtensions::SetNewImg(sprite, value, int(i));
  MyExtensions::SetNewImg(sprite, value);
}

void QX_RewardItemView::SetNameFontColor(Color color) {
  if (ItemNameLabel) ItemNameLabel->setColor(color);
}

bool QX_RewardItemView::SetReward(const RewardItem& item, bool Snap, bool hideText, bool useOriginalicon) {
  return SetReward(item.Type(), item.value, item.count, Snap, hideText, useOriginalicon, 1, "");
}

bool QX_RewardItemView::SetReward(REWARD_TYPE itemtype, int rewardValue, BigIntegerExtend bigInt, bool Snap,
                                  bool hideText, bool useOriginalicon, float iconScale, const std::string& adder) {
  // Emptied before the row is looked up, so that a view used again does not keep the former name
  // when the kind is unknown.
  if (ItemNameLabel) ItemNameLabel->setText("");
  auto* row = SheetList::Inst->dic_rewards->TryGetValue(int(itemtype));
  if (!row) {
    CountLabel->setText(NameOf(itemtype) + " Find Fail");
    return false;
  }
  // GetItemIcon sets a scale only for rows that have one. Without this reset a view that showed a
  // weapon would pass the weapon's scale on to the next reward.
  iconSprite->node().setScale({1, 1, 1});

  // A boost gets no x, because its count is a time. Five weapons with the adder "3" read "x5
  // [02DE6F]+3[-]".
  std::string count = (itemtype == REWARD_TYPE::SHOP_BUFF ? "" : "x") + CountOf(itemtype, bigInt);
  if (!adder.empty() && adder != "0") count += Bonus(CountOf(itemtype, BigIntegerExtend(adder)));
  // Comes after the bonus is added, so hiding takes both away. The name can still be put in this
  // label below.
  if (hideText) count.clear();

  bool isPerson = itemtype == REWARD_TYPE::COSTUME || itemtype == REWARD_TYPE::CHARACTER;
  // The order of the tests matters: GetItemIcon is reached only with a portrait sprite and a
  // person, and it fills that sprite as it answers. An unknown person gives false and ends up in
  // iconSprite.
  bool isPortrait = CharacterSprite && isPerson && GetItemIcon(itemtype, rewardValue, *CharacterSprite);
  if (CharacterSprite) CharacterSprite->node().setActive(isPortrait);
  iconSprite->node().setActive(!isPortrait);
  if (!isPortrait) {
    // With a portrait sprite the person's row has just been looked for in vain, so the general
    // picture is taken at once. Without one, a person's own picture goes into iconSprite like any
    // other.
    if ((CharacterSprite && isPerson) || !GetItemIcon(itemtype, rewardValue, *iconSprite))
      SetIconSprite(bigInt, *row, useOriginalicon, *iconSprite);
    // Only after the picture is set, since the size is taken from it. iconScale replaces the scale
    // that the row may have given, and portraits are left out of this.
    if (Snap) iconSprite->snap(), iconSprite->node().setScale({iconScale, iconScale, 1});
  }

  std::string name = GetItemName(itemtype, rewardValue);
  // The general name stands in for a missing one unless the setting forbids it; then the name
  // stays empty.
  if (name.empty() && !NotViewEnableItemName) name = std::string(row->name);
  // A label for the name gets it whatever ViewItemName says. Without the label, "Gold" and "x5"
  // become "Gold x5", and a hidden count leaves just "Gold".
  if (ItemNameLabel)
    ItemNameLabel->setText(name);
  else if (ViewItemName && !name.empty())
    count = count.empty() ? name : name + " " + count;
  CountLabel->setText(count);
  return true;
}
