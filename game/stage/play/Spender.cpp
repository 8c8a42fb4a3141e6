#include "game/stage/play/Spender.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/HeroNews.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/characters/details/accessories/QX_Game_AccessoryUpdate.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/characters/details/skills/SkillInterFace.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/attendance/Attendance.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/services/playtime/ConnectedEvent.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/TurboMode.h"
#include "game/stage/play/GiftWorth.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using Excel::ShopType;

namespace {

// Products of the boosts' shop.
enum Product : int {
  SpeedBoost = 3002,
  GoldBoost = 3003,
  TurboHour = 3021,
  TurboForEver = 3022,
  TurboSpeed = 3031,
  TurboGold = 3032,
  TurboKarma = 3033,
};
constexpr int GoldForAnAd = 1701, BoxForDiamonds = 1311;  // of the shop; one of 1311 to 1315 is for him

/// It helps the touch hero in the run mode, and nobody else.
bool IsForRun(const SkillInterFace& skill) {
  using App::Enum::STATS;
  if (skill.acitve)
    return Excel::ActiveDic::IsActiveInPassive4(skill.acitve->ID) ||
           Excel::ActiveDic::IsActiveInPassive5(skill.acitve->ID);
  return skill.passive->Type >= int(STATS::S2_ADDITIONAL_CRIT) && skill.passive->Type <= int(STATS::S2_ADDITIONAL_ATK);
}

const Excel::ShopInfo* ProductOf(ShopType shop, int id) {
  return SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(shop, id);
}

/// Those who fight, and the touch hero.
std::vector<std::shared_ptr<Character>> WhoFights() {
  StringMapCharacter& owned = *Account::Inst->characters;
  std::vector<std::shared_ptr<Character>> fighters;
  for (auto& [id, hero] : owned)
    if (hero->pos >= 0 || id == Excel::CharacterDic::TouchAttackIdx) fighters.push_back(hero);
  return fighters;
}

FORGET([] { Spender::Favourite.reset(); });

}  // namespace

bool Spender::Buy(ShopType shop, int id, const char* name) {
  auto* product = ProductOf(shop, id);
  ShopBoxMap& purchases = *Account::Inst->shopBoxMap;
  if (!product || !IsForPlayer(*product) || !purchases.IsToHave(*product)) return false;
  bool isForDiamonds = product->PriceType() == REWARD_TYPE::DIAMOND;
  if (isForDiamonds && !Purse(REWARD_TYPE::DIAMOND).CheckCost(purchases.GetBuyPrice(*product))) return false;
  if (!purchases.BuyItemRewardGet(shop, id).refusal.empty()) return false;
  bought[name]++;
  return true;
}

void Spender::Look(bool isStuck, bool savesKarma) {
  TakeGifts();
  if (shops) WatchAnAd();
  if (shops || Favourite) SpendDiamonds(isStuck);
  OpenMemorials();
  if (!savesKarma) {
    LearnSkills();
    RaiseMemorials();
  }
  LearnTogether();
  ForgeWeapons();
  ReinforceAccessories();
  FillAbilityPlaces(false);
  RollAbilities();
  Account::Inst->ModifyStats();
}

/// The floating coin, and the blessing that is offered on the road.
void Spender::Glance(double played) {
  if (!shops) return;
  constexpr double often = 4;  // seconds: the coin stays for ten
  if (played - lastCoin < often && played >= lastCoin) return;
  lastCoin = played;
  if (float(Account::Inst->accountLV->todayAdCoinCount) < SheetList::Inst->dic_CONST->CoinAd_Watch_Count) try {
      driver.run("click QX_AssetPanel/OnClickAd");
      bought["a floating coin"]++;
    } catch (const engine::DriverError&) {  // none is there
    }
}

// --- what is free ----------------------------------------------------------------------------------------------------

void Spender::TakeGifts() {
  Account& account = *Account::Inst;
  for (auto& product : *SheetList::Inst->dic_ShopProduct->ShopInfo)
    if (shops && product.shopType == ShopType::normalShop && product.PriceType() == REWARD_TYPE::CashPayment)
      Buy(ShopType::normalShop, product.ProductID, "a gift of the shop");
  while (auto* step = account.advert->setNextReward()) {
    RewardAddControl::ApplyRewardItem(step->Reward());
    account.GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_022, 1, 0);
  }
  if (account.mailBox->NewCount > 0) account.mailBox->MailItemGetAllAsync().forget();
  for (auto& [group, days] : SheetList::Inst->dic_EventAttend_7D->Groups())
    for (auto* day : days)
      if (account.eventAttend_7D->CanReceive(group, day->Reward_Day)) {
        account.eventAttend_7D->AttendThisDay(group, day->Reward_Day);
        const GiftWorth gift;
        RewardAddControl::ApplyRewardItem(Excel::RewardOf(*day));
        if (std::string worth = gift.Told(); !worth.empty())
          gifts.push_back(fmt::format("day {} of event {}: {}", day->Reward_Day, group, worth));
      }
}

void Spender::DoubleTheNight() {
  if (!shops) return;
  DateTime today = TimeControl::UTCNOW().Date();
  if (adDay == today) return;
  adDay = today;
  try {
    driver.run("click QX_OfflineReward/DoubleReward");
    bought["a night twice"]++;
  } catch (const engine::DriverError&) {  // the panel is not there yet: tomorrow
  }
}

void Spender::WatchAnAd() {
  DateTime today = TimeControl::UTCNOW().Date();
  if (adDay == today) return;
  if (Buy(ShopType::normalShop, GoldForAnAd, "gold for an ad")) adDay = today;
}

// --- diamonds --------------------------------------------------------------------------------------------------------

void Spender::OpenMemorials() {
  AccountSkill& skills = *Account::Inst->accountSkill;
  if (auto* next = skills.GetCurrentOpen_MemorialIndex();
      next && Purse(REWARD_TYPE(next->OpenType)).CheckCost(next->OpenCount)) {
    Purse(REWARD_TYPE(next->OpenType)).Calculator(next->OpenCount);
    skills.OpenNewSkillMemorial(*next);
    bought["a memorial"]++;
  }
}

/// The turbo first, for hours and then for ever; what lasts before what ends; gold where he is held up.
void Spender::SpendDiamonds(bool isStuck) {
  Account& account = *Account::Inst;
  if (Favourite) {
    if (account.accountSkill->GetCurrentOpen_MemorialIndex()) return;  // they come first, and are saved for
    ShopType shop = ProductOf(ShopType::BuffShop, *Favourite) ? ShopType::BuffShop : ShopType::normalShop;
    const int kinds = *Favourite == BoxForDiamonds ? 5 : 1;
    for (int kind = 0; kind < kinds; kind++)
      while (*Favourite && Buy(shop, *Favourite + kind, "what he likes best")) {
      }
    return;
  }
  TurboMode& turbo = *account.turboMode;
  if (!turbo.IsUnlimited()) Buy(ShopType::BuffShop, TurboForEver, "turbo for ever");
  if (turbo.Current() == TurboMode::Status::NotBuy) Buy(ShopType::BuffShop, TurboHour, "an hour of turbo");
  auto* gold = account.shops->TryGetValue(60);
  if (isStuck && !(gold && gold->IsRunning())) Buy(ShopType::BuffShop, GoldBoost, "half an hour of gold");
  if (!turbo.IsUnlimited()) return;  // the rest is saved for it
  for (int better : {TurboSpeed, TurboGold, TurboKarma}) Buy(ShopType::BuffShop, better, "a level of the turbo");
  FillAbilityPlaces(true);
  for (int box = BoxForDiamonds; box < BoxForDiamonds + 5; box++) Buy(ShopType::normalShop, box, "eleven weapon boxes");
}

// --- karma and stones ------------------------------------------------------------------------------------------------

/// Skills of those who fight: those that wear a dot, and others as long as they cost little beside the next grade.
void Spender::LearnSkills() {
  constexpr int little = 5;  // part of a grade
  for (auto& hero : WhoFights()) {
    BigIntegerExtend grade = GradeUp::Of(*hero).cost;
    auto learn = [&](SkillInterFace skill) {
      if (skill.level() == Character::NotShown && skill.passive) hero->OpenUpPassiveSkill(*skill.passive);
      SkillPrice price = skill.Price();
      if (skill.level() < 0 || !price.IsCovered()) return;
      if (!skill.acitve || !IsALesson(*hero, *skill.acitve)) {
        if (price.currency != REWARD_TYPE::KARMA || (grade > 0 && price.cost * little > grade)) return;
        if (IsForRun(skill) && !GameManager::IsRun()) return;
      }
      hero->UpdateChracterSkill(skill.acitve, skill.passive);
      price.Pay();
      bought["a level of a skill"]++;
    };
    std::vector<std::string> actives, passives;
    for (auto& [key, level] : hero->active) actives.push_back(key);
    for (auto& [key, level] : hero->passive) passives.push_back(key);
    for (auto& key : actives)
      if (auto* row = SheetList::Inst->dic_Active->TryGetValue(std::stoi(key))) learn({hero, row, nullptr});
    for (auto& key : passives)
      if (auto* row = SheetList::Inst->dic_Passive->TryGetValue(std::stoi(key))) learn({hero, nullptr, row});
  }
}

/// What the party learns together, for its spirit: the lowest first, whose step costs least.
void Spender::LearnTogether() {
  AccountSkill& skills = *Account::Inst->accountSkill;
  skills.OpenNewSkillPartyPassive();
  while (true) {
    int lowest = 0, level = 0;
    for (auto& [id, known] : skills.PartyPassives()) {
      if (known.level < 0) skills.OpenPartyPassiveEffect(id);
      if (known.GetPassiveUpCost() && (!lowest || known.level < level)) lowest = id, level = known.level;
    }
    if (lowest) skills.UpdatePartyPassive(lowest);
    if (!lowest || skills.TryGetValuePartyPassive(lowest)->level == level) return;  // something is missing
    Account::Inst->achievement->UpdateQuestData(AchievementManager::Upgrade_PartyPassive, 1, -1, true);
    bought["something that the party learns"]++;
  }
}

void Spender::RaiseMemorials() {
  constexpr int little = 5;
  AccountSkill& skills = *Account::Inst->accountSkill;
  Character* first = Account::Inst->characters->TryGetValue(Account::Inst->characters->S1_SpawnPosition[0]);
  BigIntegerExtend grade = first ? GradeUp::Of(*first).cost : BigIntegerExtend(-1);
  std::vector<int> owned;
  for (auto& [id, memorial] : skills.Memorials()) owned.push_back(id);
  for (int id : owned) {
    MemorialItem& memorial = *skills.TryGetValueMemorial(id);
    if (memorial.level < 0) skills.OpenMemorialEffect(id);
    BigIntegerExtend cost = memorial.GetPassiveUpCost();
    if (cost.isSigned() < 0 || !Purse(memorial.UpgradeType()).CheckCost(cost)) continue;
    if (grade > 0 && cost * little > grade) continue;
    Account::Inst->achievement->UpdateQuestData(AchievementManager::Upgrade_Memorial, 1, -1, true);
    skills.UpdateMemorial(id);
    bought["a level of a memorial"]++;
  }
}

/// Those that heroes hold, the worst first: its step costs least.
void Spender::ForgeWeapons() {
  for (int id : Account::Inst->characters->S1_SpawnPosition) {
    Character* hero = Account::Inst->characters->TryGetValue(id);
    WeaponItem* weapon = hero ? Account::Inst->weaponInven->TryGetValue(hero->weapon) : nullptr;
    auto* costs =
        weapon && weapon->ArmsData ? SheetList::Inst->dic_ArmsLvUp->TryGetValue(weapon->ArmsData->Grade) : nullptr;
    if (!costs) continue;
    while (weapon->SetUpLevel(costs, QX_Game_InfoWeapon::StoneShare()) == WeaponItem::levelUpSate::Complete) {
      weapon->Init();
      GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_UPGRADE_WEAPON, weapon->Idx);
      bought["a level of a weapon"]++;
    }
  }
}

/// The lowest first, as long as there are threads.
void Spender::ReinforceAccessories() {
  AccessoryControl& owned = *Account::Inst->Accessory;
  auto all = SheetList::Inst->dic_AccessoryList->Values();
  while (true) {
    const Excel::AccessoryList* lowest = nullptr;
    for (auto& row : all)
      if (!lowest || owned.GetLevel(row.ID) < owned.GetLevel(lowest->ID)) lowest = &row;
    if (!lowest) return;
    auto result = QX_Game_AccessoryUpdate::Reinforce(*lowest);
    if (result == QX_Game_AccessoryUpdate::Result::nothing) return;
    if (result == QX_Game_AccessoryUpdate::Result::success) bought["a level of an accessory"]++;
  }
}

// --- abilities -------------------------------------------------------------------------------------------------------

/// The free places, which wear a dot; or also those for diamonds.
void Spender::FillAbilityPlaces(bool pays) {
  for (auto& hero : WhoFights())
    while (auto* place = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(int(hero->abilityPassive.size()) + 1)) {
      const int price = place->Unlock_Price_Count[0];
      PriceAsset& purse = Purse(REWARD_TYPE(place->Unlock_Price_type[0]));
      if (!IsReached(*place) || (price > 0 && !pays) || !purse.CheckCost(price)) break;
      purse.Calculator(price);
      std::vector<int> abilities = hero->abilityPassive;
      abilities.push_back(Account::Inst->GetRandomCharAbilityPassiveIndex());
      hero->UpdateAbilityPassive(std::move(abilities), true);
      bought[price > 0 ? "a place for an ability" : "a free ability"]++;
    }
}

/// Dice for whoever has least to keep, whose roll costs least: he keeps what is rare.
void Spender::RollAbilities() {
  constexpr int rare = 3;  // grade
  auto& rows = *SheetList::Inst->dic_AbilityPassiveList;
  auto isKept = [&](int ability) {
    auto* row = rows.TryGetValue(ability);
    return row && row->AbilityGrade >= rare;
  };
  while (true) {
    std::shared_ptr<Character> next;
    std::vector<int> least;
    for (auto& hero : WhoFights()) {
      std::vector<int> kept;
      for (int ability : hero->abilityPassive)
        if (isKept(ability)) kept.push_back(rows[ability].AbilityGrade);
      if (kept.size() < hero->abilityPassive.size() && (!next || kept.size() < least.size())) next = hero, least = kept;
    }
    const AbilityPrice price = AbilityPrice::Of(least);
    if (!next || !price.IsCovered()) return;
    price.Pay();
    std::vector<int> abilities = next->abilityPassive;
    for (int& ability : abilities)
      if (!isKept(ability)) ability = Account::Inst->GetRandomCharAbilityPassiveIndex();
    next->UpdateAbilityPassive(std::move(abilities), true);
    bought["a roll of abilities"]++;
  }
}

// --- what he tells ---------------------------------------------------------------------------------------------------

std::vector<std::string> Spender::Rows() const {
  std::vector<std::string> rows = gifts;
  for (auto& [what, often] : bought) rows.push_back(fmt::format("bought {} times: {}", often, what));
  Account& account = *Account::Inst;
  for (int id : account.characters->S1_SpawnPosition)
    if (Character* hero = account.characters->TryGetValue(id))
      if (WeaponItem* weapon = account.weaponInven->TryGetValue(hero->weapon); weapon && weapon->ArmsData)
        rows.push_back(fmt::format("hero {} holds a weapon of grade {}, star {}, level {}", id, weapon->ArmsData->Grade,
                                   weapon->ArmsData->Star(), weapon->Level));
  for (auto& [type, asset] : account.assets->Data())
    if (asset.Value() > 0) rows.push_back(fmt::format("left: {} {}", asset.Value().ToDisplay(), NameOf(type)));
  for (REWARD_TYPE type : TicketBaseMap::kinds)
    if (auto* ticket = account.ticket->TryGetValue(type); ticket->Count() > 0)
      rows.push_back(fmt::format("left: {} {}", ticket->Count(), NameOf(type)));
  return rows;
}
