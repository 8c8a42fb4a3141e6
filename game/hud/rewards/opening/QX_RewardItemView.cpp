/*
 * Turns a reward, given as kind, number and amount, into a picture, a count text and a name. The
 * kind picks a table and the number a row in it; where there is no such row, the picture and name
 * of the kind from dic_rewards stand in. The shorter SetReward overloads all end in the virtual
 * one, so a derived card gets its own filling whichever is called. Views are used again, so a fill
 * must set or clear whatever the last one may have left.
 */
#include "game/hud/rewards/opening/QX_RewardItemView.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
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
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RewardItemView);

using Excel::SheetList;

namespace {

std::string Bonus(const std::string& text) { return fmt::format(" [02DE6F]+{}[-]", text); }

/// The apples that a stat of the account adds to those that are found.
std::string WithAppleBonus(const BigIntegerExtend& count) {
  // Without an account there is no bonus. The stat is a factor on what was found: with a stat of
  // 2, 100 apples show 100 and a bonus of 200.
  BigIntegerExtend more = Account::Inst ? Account::Inst->AccountState[App::Enum::STATS::AC_FIRST_APPLE_GET_UP] : 0;
  return count.ToOriginString(true) + (more > 0 ? Bonus((count * more).ToOriginString(true)) : std::string());
}

/// Anybody may have written how much there is.
std::string CountText(REWARD_TYPE type, const BigIntegerExtend& count) {
  // A larger amount is cut to this before ToLong, so that the number of seconds fits the
  // conversion.
  constexpr std::int64_t longest = 1'000'000'000'000;  // seconds
  switch (type) {
    using enum REWARD_TYPE;
    case STONE:
    case DIAMOND:
    case WEAPON:
    case RAID_COIN:
      return count.ToOriginString(true);
    case SHOP_BUFF:
      // Zero and less must be caught before the conversion to a time, which would show them as a
      // span of no length.
      if (count <= 0) return LocalizationUI::GetUiText("UI_ETC_120");  // for ever
      return TimeControl::ConvertSecToTimeTypeString(double((count > longest ? longest : count).ToLong()), 0);
    case FirstApple:
      return WithAppleBonus(count);
    default:
      return count.ToDisplay();
  }
}

/// Calls `use` with the row of the very thing, when there is one.
template <class F>
bool WithRow(REWARD_TYPE type, int value, F use) {
  // Gives false without calling `use` both for a kind that has no table here and for a number that
  // is not in its table. A kind that gets its own pictures or names needs a case below.
  const SheetList& sheets = *SheetList::Inst;
  auto of = [&](const auto& table) {
    auto* row = table->TryGetValue(value);
    // The comma runs `use` for its effect and makes the result true, whatever `use` returns.
    return row && (use(*row), true);
  };
  switch (type) {
    using enum REWARD_TYPE;
    case ARMS:
    case WEAPON:
      return of(sheets.dic_Arms);
    case CHARACTER:
      return of(sheets.dic_Character);
    case SHOP_BUFF:
    case TurboMode_Update:
      return of(sheets.dic_ShopBuff);
    case COSTUME:
      return of(sheets.dic_Costume);
    case CONVER_STONE_PACK:
    case CONVER_STONE:
      return of(sheets.dic_Stone);
    case PartyPassive_Piece:
      return of(sheets.dic_PartyPassive);
    case ACCESSORY_COST:
      return of(sheets.dic_AccessoryCost);
    case S2_SKILL_CARD:
    case S2_SKILL_CARD_SET:
      return of(sheets.dic_Active);
    case ARMS_BOX:
      return of(sheets.dic_ArmsBoxDesc);
    default:
      return false;
  }
}

// Overload resolution prefers the plain functions to the template, so rows that keep their picture
// in columns of their own get their own way, and the others go to the SetNewImg that takes the row
// itself.
struct ShowIcon {
  Sprite& sprite;
  template <class Row>
  void operator()(const Row& row) const {
    MyExtensions::SetNewImg(sprite, row);
  }
  void operator()(const Excel::Character& row) const {
    MyExtensions::SetNewImg(sprite, "Atlas/Portrait01/Portrait01", row.CharacterIcon);
  }
  void operator()(const Excel::PartyPassive& row) const {
    MyExtensions::SetNewImg(sprite, row.ShardImageAtlas, row.ShardImage);
  }
  void operator()(const Excel::Active& row) const { MyExtensions::SetNewImg(sprite, "Atlas/skill", row.SkillIcon); }
};

// Works like ShowIcon: the template reads Name, and rows that call it otherwise have an overload.
// A new kind of row without a Name column will not compile until it gets one.
struct TakeName {
  std::string& name;
  template <class Row>
  void operator()(const Row& row) const {
    name = std::string(row.Name);
  }
  void operator()(const Excel::ShopBuff& row) const { name = std::string(row.BuffName); }
  void operator()(const Excel::PartyPassive& row) const { name = std::string(row.ShardName); }
};

}  // namespace

bool QX_RewardItemView::GetItemIcon(REWARD_TYPE assetType, int value, Sprite& sprite) {
  return WithRow(assetType, value, ShowIcon{sprite});
}

std::string QX_RewardItemView::GetItemName(REWARD_TYPE assetType, int value) {
  std::string name;
  // The result is not needed: the name stays empty when there is no row, just as when the row has
  // an empty name.
  WithRow(assetType, value, TakeName{name});
  return name;
}

std::string QX_RewardItemView::NameOf(REWARD_TYPE type, int value) {
  std::string own = GetItemName(type, value);
  // The kind is looked up only when the thing has no name of its own. If the kind is unknown too,
  // the empty name is returned.
  auto* kind = own.empty() ? SheetList::Inst->dic_rewards->TryGetValue(int(type)) : nullptr;
  return kind ? kind->name.ToString() : own;
}

void QX_RewardItemView::SetIconSprite(const BigIntegerExtend& count, const Excel::rewards& row, bool useOriginalicon,
                                      Sprite& sprite) {
  // The plain picture is set first and stays when the count is below every step.
  MyExtensions::SetNewImg(sprite, row);
  if (useOriginalicon) return;
  // Runs from the last step down, so the highest one reached wins, provided that OverNum rises.
  // With steps 10 and 100, a count of 50 fails at 100 and takes picture 0, while 100 takes picture
  // 1.
  for (std::size_t i = row.OverNum.size(); i-- > 0;)
    if (count >= BigIntegerExtend(std::int64_t(row.OverNum[i]))) return MyExtensions::SetNewImg(sprite, row, int(i));
}

const Excel::Arms* QX_RewardItemView::WeaponOf(REWARD_TYPE type, int value) {
  bool isWeapon = type == REWARD_TYPE::WEAPON || type == REWARD_TYPE::ARMS;
  return isWeapon ? SheetList::Inst->dic_Arms->TryGetValue(value) : nullptr;
}

const Excel::Active* QX_RewardItemView::SkillCardOf(REWARD_TYPE type, int value) {
  bool isCard = type == REWARD_TYPE::S2_SKILL_CARD || type == REWARD_TYPE::S2_SKILL_CARD_SET;
  return isCard ? SheetList::Inst->dic_Active->TryGetValue(value) : nullptr;
}

int QX_RewardItemView::GradeOf(const RewardItem& item) {
  // A weapon is asked for first, then a skill card; their kinds do not overlap, so at most one of
  // them answers.
  if (auto* weapon = WeaponOf(item.Type(), item.value)) return weapon->Grade;
  auto* skill = SkillCardOf(item.Type(), item.value);
  return skill ? skill->Grade : 1;
}

bool QX_RewardItemView::IsNothing(const RewardItem& item) {
  return item.count == 0 && item.Type() != REWARD_TYPE::SHOP_BUFF;
}

bool QX_RewardItemView::SetReward(const RewardItem& item, bool Snap, bool hideText, bool useOriginalicon) {
  // The overload called below also resets the scale, but not for an unknown kind, where it returns
  // early.
  iconSprite->node().setScale({1, 1, 1});
  return SetReward(item.Type(), item.value, item.count, Snap, hideText, useOriginalicon, 1, {});
}

bool QX_RewardItemView::SetReward(int type, int value, int count) {
  return SetReward(RewardItem(type, value, count), false, false, false);
}

void QX_RewardItemView::SetNameFontColor(Color color) {
  if (ItemNameLabel) ItemNameLabel->setColor(color);
}

void QX_RewardItemView::SetGrayScale(bool OnOff) {
  iconSprite->setGrey(OnOff);
  if (CharacterSprite) CharacterSprite->setGrey(OnOff);
}

bool QX_RewardItemView::SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap,
                                  bool hideText, bool useOriginalicon, float iconScale, const std::string& adder) {
  // Cleared before anything can return, so that a reused view does not keep the name of its last
  // reward.
  if (ItemNameLabel) ItemNameLabel->setText("");
  auto* row = SheetList::Inst->dic_rewards->TryGetValue(int(itemtype));
  if (!row) {
    // The picture is left as it was; only the count label tells that the kind is missing.
    CountLabel->setText(fmt::format("{} Find Fail", ::NameOf(itemtype)));
    return false;
  }
  iconSprite->node().setScale({1, 1, 1});

  // A boost shows a time, so it gets no x in front.
  std::string count = (itemtype == REWARD_TYPE::SHOP_BUFF ? "" : "x") + CountText(itemtype, bigInt);
  // The bonus goes through the same CountText as the count, so both have the same form: 3 weapons
  // with an adder of 2 give x3 and then +2.
  if (!adder.empty() && adder != "0") count += Bonus(CountText(itemtype, BigIntegerExtend(adder)));
  if (hideText) count.clear();
  CountLabel->setText(count);

  bool isPerson = itemtype == REWARD_TYPE::COSTUME || itemtype == REWARD_TYPE::CHARACTER;
  // GetItemIcon does the drawing here, and is reached only for a person on a view with a
  // CharacterSprite. It also fails when the person has no row, and then iconSprite takes over.
  bool isPortrait = CharacterSprite && isPerson && GetItemIcon(itemtype, rewardValue, *CharacterSprite);
  if (CharacterSprite) CharacterSprite->node().setActive(isPortrait);
  iconSprite->node().setActive(!isPortrait);
  if (!isPortrait) {
    // For a person with a CharacterSprite the row was just looked for in vain, so the picture of
    // the kind is used at once. Without that sprite the portrait is tried on iconSprite.
    if ((CharacterSprite && isPerson) || !GetItemIcon(itemtype, rewardValue, *iconSprite))
      SetIconSprite(bigInt, *row, useOriginalicon, *iconSprite);
    if (Snap) {
      iconSprite->snap();
      iconSprite->node().setScale({iconScale, iconScale, 1});
    }
  }

  std::string name = GetItemName(itemtype, rewardValue);
  if (name.empty()) {
    // The count is already in its label and the name label was cleared above, so nothing is left
    // to do.
    if (NotViewEnableItemName) return true;
    name = std::string(row->name);
  }
  // A label for the name wins over ViewItemName. Without one, the count label is written a second
  // time, as in "Gold x3", or with the name alone when hideText emptied the count.
  if (ItemNameLabel)
    ItemNameLabel->setText(name);
  else if (ViewItemName)
    CountLabel->setText(count.empty() ? name : name + " " + count);
  return true;
}
