/*
 * Draws weapons for the player from the sheet rows, evenly or by weight. A weighted offer takes
 * two steps: GetRandomArmsGrade chooses a grade that has something left, then GetArmsId a weapon
 * within it, both through Drawn. The caller keeps what was drawn and passes it in as picked. The
 * even draws go through the lists of TryGetValueRarity, which ask the account on each call, so a
 * newly owned hero counts at once.
 */
#include "game/tables/heroes/Weapons.h"

#include "engine/draw/Pictures.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

TABLE(Arms)
TABLE(ArmsGradeRatio)
TABLE(ArmsListRatio)
TABLE(ArmsCollection)
TABLE(ArmsCollectionExp)
TABLE(ArmsCollectionLv)
TABLE(ArmsCollectionIcon)
TABLE(ArmsCollectionEffect)

namespace Excel {
namespace {

bool IsOwned(int characterID) { return Account::Inst->characters->TryGetValue(characterID) != nullptr; }

int DrawnOf(const ArmsDic::List& list) {
  return list.empty() ? 0 : list[std::size_t(Game::World().random().battle.range(0, int(list.size())))]->ID;
}

/// Draws by weight from pairs of an id and its weight; -1 when nothing has any. A draw on the border between two counts
/// for the first of them.
int Drawn(const std::vector<std::pair<int, int>>& weights) {
  int total = 0;
  for (auto& [id, weight] : weights) total += weight;
  if (total == 0) return -1;
  // The draw lies in 0 to total - 1. With the weights 5, 0 and 5 it is 0 to 9: 0 to 5 end at the
  // first id, while 6 to 9 pass the second, since taking off 0 leaves them above 0, and end at the
  // third.
  int drawn = Game::World().random().looks.range(0, total);
  for (auto& [id, weight] : weights)
    if ((drawn -= weight) <= 0) return id;
  return -1;
}

const std::vector<int>& ListOf(const ArmsOffer& offer, int grade) {
  // Static, because the reference that is returned must outlive the call.
  static const std::vector<int> none;
  auto found = offer.find(grade);
  return found == offer.end() ? none : found->second;
}

}  // namespace

void ArmsDic::GenerateTableParse() {
  // The lists point into the table's own rows and keep their order, so the rows must not move
  // afterwards.
  for (auto& row : Values()) grades[row.Grade].push_back(&row);
}

ArmsDic::List ArmsDic::TryGetValueRarity(int grade, int characterID) const {
  const Character* character = SheetList::Inst->dic_Character->TryGetValue(characterID);
  if (!character || character->CharType == 2 || character->CharType == 3 || !IsOwned(characterID)) return {};
  List list;
  if (auto found = grades.find(grade); found != grades.end())
    std::ranges::copy_if(found->second, std::back_inserter(list),
                         [character](auto* row) { return row->Type == character->UnitType; });
  return list;
}

ArmsDic::List ArmsDic::TryGetValueRarity(int grade) const {
  List list;
  if (auto found = grades.find(grade); found != grades.end())
    std::ranges::copy_if(found->second, std::back_inserter(list), [](auto* row) {
      return row->Type != CharacterDic::TouchAttackUnitType && row->Type != CharacterDic::BarricadeUnitType &&
             IsOwned(SheetList::Inst->dic_Character->GetUnitType(row->Type));
    });
  return list;
}

int ArmsDic::TryGetRandomArmsByCharacterID(int grade, int characterID) const {
  return DrawnOf(TryGetValueRarity(grade, characterID));
}

int ArmsDic::TryGetRandomArms(int grade, int type) const {
  return DrawnOf(type ? TryGetValueRarity(grade, SheetList::Inst->dic_Character->GetUnitType(type))
                      : TryGetValueRarity(grade));
}

bool ArmsDic::TryGetValue(const Arms& row, std::array<const engine::Picture*, 2>& sprites) {
  auto& pictures = Game::World().part<engine::Pictures>();
  for (std::size_t i = 0; i < sprites.size(); i++) {
    std::string path = i < row.Arm_Icon.size() ? row.Atlas_Name + "/" + row.Arm_Icon[i] : "";
    // Each picture keeps the slot of its icon, so the first may be null while the second is there.
    // Check each one, even after a true answer.
    sprites[i] = pictures.has(path) ? &pictures.get(path) : nullptr;
  }
  return sprites[0] || sprites[1];
}

void ArmsGradeRatioDic::GenerateTableParse() {
  std::set<int> seen;
  std::size_t number = 0;
  for (auto& row : Values()) {
    number++;
    if (!seen.insert(row.ArmsGrade).second)
      throw SheetError("ArmsGradeRatio", number, "ArmsGrade",
                       fmt::format("중복된 등급 ArmsGradeRatio {}", row.ArmsGrade));
  }
}

int ArmsGradeRatioDic::GetRandomArmsGrade(const ArmsOffer& picked, const ArmsOffer& candidates) const {
  std::vector<std::pair<int, int>> weights;
  // Only the counts are compared, so picked must hold nothing but ids from candidates, each once.
  // With 2 offered, 1 picked keeps the grade in the draw and 2 picked take it out.
  for (auto& row : Values())
    if (ListOf(picked, row.ArmsGrade).size() < ListOf(candidates, row.ArmsGrade).size())
      weights.emplace_back(row.ArmsGrade, row.Ratio);
  return Drawn(weights);
}

void ArmsListRatioDic::GenerateTableParse() {
  std::size_t number = 0;
  for (auto& row : Values()) {
    number++;
    if (!armsIdForGrade[row.Rarity].emplace(row.ArmsId, row.Ratio).second)
      throw SheetError("ArmsListRatio", number, "ArmsId",
                       fmt::format("{} stands twice in the grade {}", row.ArmsId, row.Rarity));
  }
}

int ArmsListRatioDic::GetArmsId(int grade, const ArmsOffer& candidates, const ArmsOffer& picked) const {
  auto listed = armsIdForGrade.find(grade);
  if (listed == armsIdForGrade.end()) {
    engine::log::error("{} 레어도 목록이 없습니다", grade);
    return -1;
  }
  auto& gone = ListOf(picked, grade);
  std::vector<std::pair<int, int>> weights;
  // An id without a weight in this grade is passed over. GetRandomArmsGrade counts such ids too,
  // so -1 can come back even for a grade that it has just chosen.
  for (int id : ListOf(candidates, grade)) {
    auto weight = listed->second.find(id);
    if (weight != listed->second.end() && std::ranges::find(gone, id) == gone.end())
      weights.emplace_back(id, weight->second);
  }
  return Drawn(weights);
}

}  // namespace Excel
