#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/characters/collections/heroes/Character.h"

/// The roster: every hero that the player owns, in the order in which they came, and who fights in which place.
class StringMapCharacter : public FireBaseStorageControl {
 public:
  StringMapCharacter(std::string key, Account& inst);  ///< with the start heroes
  StringMapCharacter(std::string key, const engine::Map& userData, bool isConverteJson, Account& inst);
  ~StringMapCharacter() override;
  engine::Map GetAllData() override;

  // for (auto& [id, character] : *account->characters) character->Level
  auto begin() { return Data.begin(); }
  auto end() { return Data.end(); }
  std::size_t Count() const { return Data.size(); }
  bool ContainsKey(int id) const { return Data.contains(id); }
  /// None when the player does not own the hero.
  Character* TryGetValue(int id) const {
    auto found = Data.find(id);
    return found == Data.end() ? nullptr : found->second.get();
  }
  std::vector<Character*> Where(int weaponIdx) const;  ///< those who carry the relic weapon

  /// A new hero, with his weapon, in the first free places, who says hello. None when the sheet has no such hero. Who
  /// is owned already is answered as he is; `isPurchase`: his price comes back by mail. `inst` is the account in the
  /// making, and none for the live one.
  Character* AddPC(int idx, Account* inst, bool isPurchase);

  // The hero in each place, -1 in an empty one. Whoever changes a list calls the operation behind it.
  std::vector<int> S1_SpawnPosition;  ///< UpdateRealSpawnPosition_S1
  std::vector<int> S2_SpawnPosition;  ///< the run mode's; UpdateRealSpawnPosition_S2
  int S1_SpawnCount = 0, S2_SpawnCount = 0;
  void UpdateRealSpawnPosition_S1();
  void UpdateRealSpawnPosition_S2(const std::vector<int>* abiUnitsPos = nullptr);
  std::vector<int> GetS2_AbilityUnits() const;  ///< the five places of the run mode's party of abilities
  void RunLikeTheRoad();                        ///< the run mode's party becomes that of the main stage
  void InitPC();                                ///< makes the lists anew from the places that the heroes remember

  /// Before a battle of a mode: see Character::ResetDumyCoolTime.
  void ResetCoolTimeBase(SceneList currentMode, float addCoolTime);
  void RunCoolTimes();  ///< every frame of a battle

  Account& Owner;  ///< whose heroes they are: of the live account, of one in the making, or of an opponent
  OrderedMap<int, std::shared_ptr<Character>> Data;

 private:
  void AskForStats();  // only the live account's are worked out
};

Character* OwnedHero(int id);  ///< of the player who is signed in; none when nobody is, or he does not own the hero
