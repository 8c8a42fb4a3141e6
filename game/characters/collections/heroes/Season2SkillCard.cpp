/*
 * Counts the cards with which the run mode's skills are learned. Each card stores how many came in
 * and how many were used; what is left is the difference. Loading and GetCard both set the skill's
 * number from the map key, because Fields doesn't store it.
 */
#include "game/characters/collections/heroes/Season2SkillCard.h"

#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/StoredItems.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(Season2SkillCard);

void SkillCard::Fields(StoredFields& stored) {
  stored("total", totalCount);
  stored("used", useCount);
}

// A card doesn't know its collection, so it marks the data for saving through the class.
void SkillCard::AddCost(const BigIntegerExtend& cost) { totalCount += cost, FireBaseStorageControl::UpdateFlagSet(); }
void SkillCard::Calculator(const BigIntegerExtend& cost) { useCount += cost, FireBaseStorageControl::UpdateFlagSet(); }

Season2SkillCard::Season2SkillCard(std::string key, const engine::Map& userData) : Season2SkillCard(std::move(key)) {
  EachStoredItem(userData, [&](int skill, const engine::Map& stored) {
    SkillCard& card = Data[skill];
    card.assetValue = skill;
    StoredFields::Read(stored, card);
  });
}

engine::Map Season2SkillCard::GetAllData() { return StoredItems(Data); }

SkillCard& Season2SkillCard::GetCard(int skill) {
  // An existing card stays untouched; a new one has to be saved.
  auto [card, isNew] = Data.try_emplace(skill);
  if (isNew) {
    card->second.assetValue = skill;
    UpdateFlagSet();
  }
  return card->second;
}

BigIntegerExtend Season2SkillCard::GetHaveCount(int skill) const {
  // Looks without GetCard, since asking must not create a card.
  const SkillCard* card = Data.TryGetValue(skill);
  return card ? card->remainCount() : BigIntegerExtend();
}

void Season2SkillCard::AddCount(int skill, const BigIntegerExtend& count) {
  GetCard(skill).AddCost(count);
  constexpr int finest = 5;
  auto* row = Excel::SheetList::Inst->dic_Active->TryGetValue(skill);
  // Only a gain is announced: a negative count takes cards away, and zero changes nothing.
  if (count.isSigned() > 0 && row && row->SkillActivePasiveType != 0 && row->Grade == finest && FirebaseManager::Inst)
    FirebaseManager::Inst->SendWeaponNoticeGetSkill(*row);
}
