/*
 * Owns the heroes of an account and keeps the places of its two parties, S1 and S2. A place list
 * holds hero ids, and each hero stores his own place. After loading, InitPC builds the lists from
 * the heroes; later the lists lead, and UpdateRealSpawnPosition_S1 and _S2 copy them back to the
 * heroes. So whoever changes a list has to call its update, which also recounts the party and asks
 * for new stats.
 */
#include "game/characters/collections/heroes/StringMapCharacter.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/Refund.h"
#include "game/characters/collections/heroes/Greeting.h"
#include "game/characters/collections/heroes/SkillHaveList.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/pvp/PvPInfo.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(StringMapCharacter);

using Excel::SheetList;

namespace {

// Marks an empty place in a list and, as a hero's position, that he stands in none.
constexpr int Nobody = -1;

/// Whether he stands in the places of a party; the touch-controlled hero and the barricade have their own.
bool IsPartyHero(const Character& character) {
  // A hero whose row is missing from the sheets counts as no party hero.
  const Excel::Character* row = character.PlayerSheet();
  return row && row->CharType == 1;
}

int PlaceOf(int id, const std::vector<int>& places) {
  auto found = std::ranges::find(places, id);
  return found == places.end() ? Nobody : int(found - places.begin());
}

/// Whether the place was free.
bool Take(std::vector<int>& places, int place, int id) {
  // The range is tested before the access, since the place comes from stored data and the number
  // of slots from the sheets.
  if (place < 0 || place >= int(places.size()) || places[std::size_t(place)] != Nobody) return false;
  places[std::size_t(place)] = id;
  return true;
}

/// Whether all heroes rise by themselves. Whoever joins does it, too: one who stays behind holds up the others.
bool EverybodyRises(const OrderedMap<int, std::shared_ptr<Character>>& heroes) {
  // True for an empty collection as well.
  return std::ranges::all_of(
      heroes, [](auto& one) { return one.first == Excel::CharacterDic::BarricadeIndex || one.second->isAutoLevelUp; });
}

}  // namespace

// --- making and storing ----------------------------------------------------------------------------------------------

StringMapCharacter::StringMapCharacter(std::string key, Account& inst)
    : FireBaseStorageControl(std::move(key)), Owner(inst) {
  auto& constants = *SheetList::Inst->dic_CONST;
  // The sheet holds the ids as floats. Passing the account marks these as heroes everybody begins
  // with, so AddPC reports no quest and asks for no saving. AddPC may hand out a weapon, so the
  // account's weaponInven must exist before this constructor runs.
  for (float id : {constants.Init_Character_ID, constants.Init_Character_ID_2}) AddPC(int(id), &inst, false);
  InitPC();
}

StringMapCharacter::StringMapCharacter(std::string key, const engine::Map& userData, bool isConverteJson, Account& inst)
    : FireBaseStorageControl(std::move(key)), Owner(inst) {
  for (auto& [id, stored] : isConverteJson ? StoredFields::Opened(userData) : userData) {
    if (!stored.isMap()) throw StoredFields::Error("characters/" + id + " holds no hero");
    auto character = std::make_shared<Character>(this);
    character->SetData(id, stored.map());
    // A hero without a row gets no new skills but stays in Data, so he is stored again and not
    // lost.
    if (const Excel::Character* row = character->PlayerSheet())
      SkillHaveList::SetCharacterSkillSet(*character, *row);  // with the skills that are new in the sheets
    // std::move is only a cast here: the ID is read before the assignment empties the pointer.
    Data[character->ID] = std::move(character);
  }
  InitPC();
}

StringMapCharacter::~StringMapCharacter() {
  // The heroes are shared pointers and may outlive this collection; their Parent must not dangle
  // then.
  for (auto& [id, character] : Data) character->Parent = nullptr;
}

engine::Map StringMapCharacter::GetAllData() {
  engine::Map all;
  for (auto& [id, character] : Data) all.set(std::to_string(id), character->GetAllData());
  return all;
}

std::vector<Character*> StringMapCharacter::Where(int weaponIdx) const {
  std::vector<Character*> carriers;
  for (auto& [id, character] : Data)
    if (std::ranges::find(character->relics, weaponIdx) != character->relics.end()) carriers.push_back(character.get());
  return carriers;
}

// --- a new hero ------------------------------------------------------------------------------------------------------

Character* StringMapCharacter::AddPC(int idx, Account* inst, bool isPurchase) {
  // Returns null for an id that the sheets don't know. A hero already owned is returned as he is,
  // with a refund only if he was bought.
  auto* desc = SheetList::Inst->dic_Character->TryGetValue(idx);
  if (!desc) return nullptr;
  if (Character* owned = TryGetValue(idx)) {
    if (isPurchase)
      SendRefund(Owner, desc->RefundLocalizeTitle, desc->RefundLocalizeBody,
                 RewardItem(int(REWARD_TYPE::DIAMOND), 0, desc->Price_Cash));
    return owned;
  }

  // No account given means that he was won during play.
  bool isLive = !inst;
  // Whom every player begins with, the barricade among them, nobody has won.
  if (isLive) Owner.achievement->UpdateQuestData(AchievementManager::ADD_CHARACTER, 1, -1, true);
  auto character = std::make_shared<Character>(this, desc->ID, desc->DefaultCostume);
  SkillHaveList::SetCharacterSkillSet(*character, *desc);
  character->SetTag(*desc);
  // Asked before he enters Data; otherwise his own flag, still off, would make the answer false.
  character->isAutoLevelUp = isLive && EverybodyRises(Data);
  Data[idx] = character;
  if (desc->DefaultArmsID >= 1) {
    character->SetWeaponId(desc->DefaultArmsID, isLive);
    Owner.weaponInven->AddWeaponInven(desc->DefaultArmsID, 1, true, isLive);
  }
  for (auto* places : {&S1_SpawnPosition, &S2_SpawnPosition})
    if (auto free = std::ranges::find(*places, Nobody); free != places->end()) *free = idx;
  if (isLive && Owner.pvp) Owner.pvp->Welcome(idx);
  SayHello(*desc);
  // The free places were only filled in the lists; these two calls tell the hero where he stands.
  UpdateRealSpawnPosition_S1();
  UpdateRealSpawnPosition_S2();
  if (isLive) UpdateFlagSet();
  if (FirebaseManager::Inst) FirebaseManager::Inst->GetCharacterLog(int(Count()));
  return character.get();
}

// --- who stands where ------------------------------------------------------------------------------------------------

void StringMapCharacter::InitPC() {
  // Both lists start empty at the size the sheets give now, and the heroes claim their stored
  // places in the order of Data. With 4 slots, a stored place 4 is out of range and its hero
  // leaves the party.
  auto& constants = *SheetList::Inst->dic_CONST;
  S1_SpawnPosition.assign(std::size_t(constants.nChar_Slot_Travel), Nobody);
  S2_SpawnPosition.assign(std::size_t(constants.nChar_Slot_Travel_S2), Nobody);
  for (auto& [id, character] : Data) {
    const Excel::Character* row = character->PlayerSheet();
    if (!row) continue;
    if (!character->Tag) character->SetTag(*row);
    bool isOfParty = row->CharType == 1;
    // The short circuit keeps those who are not of the party from taking a place. If two heroes
    // claim the same one, the first keeps it and the second is set to Nobody.
    if (!isOfParty || !Take(S1_SpawnPosition, character->pos, id)) character->SetPos_S1(Nobody);
    if (!isOfParty || !Take(S2_SpawnPosition, character->pos_s2_bat, id)) character->SetPos_S2(Nobody);
  }
  auto taken = [](auto& places) { return int(places.size() - std::size_t(std::ranges::count(places, Nobody))); };
  S1_SpawnCount = taken(S1_SpawnPosition);
  S2_SpawnCount = taken(S2_SpawnPosition);

  // A run party without anybody is filled from the S1 party.
  if (S2_SpawnCount == 0) RunLikeTheRoad();
  AskForStats();
}

void StringMapCharacter::RunLikeTheRoad() {
  std::size_t place = 0;
  std::ranges::fill(S2_SpawnPosition, Nobody);
  // Closes the gaps: 1001, nobody, 1002 becomes 1001, 1002, nobody. Heroes beyond the last S2
  // place are left out.
  for (int id : S1_SpawnPosition)
    if (id != Nobody && place < S2_SpawnPosition.size()) S2_SpawnPosition[place++] = id;
  UpdateRealSpawnPosition_S2();
}

void StringMapCharacter::UpdateRealSpawnPosition_S1() {
  S1_SpawnCount = 0;
  for (auto& [id, character] : Data) {
    if (!IsPartyHero(*character)) continue;
    // Not found in the list means Nobody, so this also takes out a hero who has lost his place.
    character->SetPos_S1(PlaceOf(id, S1_SpawnPosition));
    S1_SpawnCount += character->pos != Nobody;
  }
  AskForStats();
}

void StringMapCharacter::UpdateRealSpawnPosition_S2(const std::vector<int>* abiUnitsPos) {
  S2_SpawnCount = 0;
  for (auto& [id, character] : Data) {
    if (!IsPartyHero(*character)) continue;
    character->SetPos_S2(PlaceOf(id, S2_SpawnPosition));
    S2_SpawnCount += character->pos_s2_bat != Nobody;
    // Without a list the ability places stay as they were.
    if (abiUnitsPos) character->SetPos_S2_Ability(PlaceOf(id, *abiUnitsPos));
  }
  AskForStats();
}

std::vector<int> StringMapCharacter::GetS2_AbilityUnits() const {
  // Five places, whatever the sheets say about slots. Positions outside 0 to 4 are skipped, and of
  // two heroes with the same position the later in Data remains.
  std::vector<int> party(5, Nobody);
  for (auto& [id, character] : Data)
    if (IsPartyHero(*character) && character->pos_s2_abi >= 0 && character->pos_s2_abi < int(party.size()))
      party[std::size_t(character->pos_s2_abi)] = id;
  return party;
}

void StringMapCharacter::AskForStats() {
  // While an account is being built it is not yet Account::Inst, and the request is dropped. The
  // same holds for an account that isn't the current one.
  if (Account::isSetInst() && Account::Inst.get() == &Owner) Owner.ModifyStats();
}

void StringMapCharacter::RunCoolTimes() {
  for (auto& [id, character] : Data) character->RunCoolTime();
}

void StringMapCharacter::ResetCoolTimeBase(SceneList currentMode, float addCoolTime) {
  for (auto& [id, character] : Data) character->ResetDumyCoolTime(currentMode, addCoolTime);
}

// Null without an account as well as for a hero who isn't owned.
Character* OwnedHero(int id) { return Account::Inst ? Account::Inst->characters->TryGetValue(id) : nullptr; }
