#pragma once
// The registry: every table of the game, reached as Excel::SheetList::Inst->dic_Character. Include the header of the
// table that you read; this one only names them.
#include <map>
#include <memory>
#include <string_view>
#include <vector>

enum class SceneList : int;

namespace engine {
class Map;
}

namespace Excel {

#define SHEET(name) class name##Dic;
#include "game/tables/sheets/SheetNames.inc"

class LanguageDic;
struct StageBuffEncounter;
struct BuffEncounterGroup;
enum class LanguageList : int;

class SheetList {
 public:
  /// Builds every table from the packed sheets, by name. It takes long and touches nothing outside of itself: run it on
  /// a worker thread. Throws SheetError. A sheet that is missing becomes an empty table, but for those without which
  /// nothing works.
  explicit SheetList(const engine::Map& pack);
  SheetList();  ///< without any table: a test puts in those that it needs
  ~SheetList();

  // One table a sheet. None only while the sheet's table is not written yet.
#define SHEET(name) std::shared_ptr<name##Dic> dic_##name;
#include "game/tables/sheets/SheetNames.inc"

  // The rest is for the main thread only.

  /// None before the first load, and for seconds after a restart, while the title already draws: what may run then asks
  /// first. Rows stay valid until the load after the next one; whoever keeps them longer holds their table.
  static inline std::shared_ptr<SheetList> Inst;
  /// Replaces the registry; an empty pointer makes it absent.
  static void Publish(std::shared_ptr<SheetList> next);

  /// Draws a buff that a battle meets at a point of its way; mostly none.
  const StageBuffEncounter* TryGetBuffList(SceneList mode, int findIndex) const;
  /// The stat changes of a buff; none when there is no such group.
  const std::vector<const BuffEncounterGroup*>* TryGetBuffGroup(int index) const;

  /// The tiers of a reward table in the order of SortRewardList, made from its rows on the first request:
  ///   sheets.RewardTiers<RaidRewardStatus>(*sheets.dic_BossRaidReward_Fight)
  /// A list that depends on something passes it as `of`, with the test for its rows, and is made again when it differs.
  template <class Tier, class Table, class Test>
  std::shared_ptr<const std::vector<Tier>> RewardTiers(const Table& table, int of, Test&& belongs) const;
  template <class Tier, class Table>
  std::shared_ptr<const std::vector<Tier>> RewardTiers(const Table& table) const {
    return RewardTiers<Tier>(table, 0, [](auto&) { return true; });
  }

  // --- the language of the interface ---

  /// Chosen on the first request: the stored one, else the device's, else English.
  static LanguageList Language();
  /// Stores the choice; English when there are no texts of the language. The caller reloads the texts.
  static void ChangeLanguage(LanguageList lan);
  /// Builds the texts from a packed sheet and shows them from now on. Throws, and leaves the old ones, when it is
  /// unsound.
  static void CreateLocal(std::string_view sheet, std::string_view origin);
  static inline std::shared_ptr<const LanguageDic> Localization;  ///< its texts; none before the first are loaded
  static inline bool isSetLocalLization = false;                  ///< texts were asked for at least once

 private:
  struct BuffList {
    std::vector<const StageBuffEncounter*> rows;
    int ToTalRatio = 0;
  };
  struct KeptTiers {
    int of;
    std::shared_ptr<const void> list;
  };

  void CustomCreate();
  void SerRandomBuffList();

  std::map<SceneList, BuffList> EncountBuffList;
  std::map<int, std::vector<const BuffEncounterGroup*>> EncountBuffGroup;
  mutable std::map<const void*, KeptTiers> tiers;  // by table
  static inline std::shared_ptr<SheetList> retired;
};

/// Fixed ranks first, by rank; then the top percentages, whose FixedLevel is 0.
template <class Tier>
bool SortRewardList(const Tier& a, const Tier& b) {
  bool fixedA = a.FixedLevel >= 1, fixedB = b.FixedLevel >= 1;
  if (fixedA != fixedB) return fixedA;
  return a.FixedLevel != b.FixedLevel ? a.FixedLevel < b.FixedLevel : a.RankingPercent < b.RankingPercent;
}

template <class Tier, class Table, class Test>
std::shared_ptr<const std::vector<Tier>> SheetList::RewardTiers(const Table& table, int of, Test&& belongs) const {
  KeptTiers& kept = tiers[&table];
  if (!kept.list || kept.of != of) {
    auto list = std::make_shared<std::vector<Tier>>();
    for (auto& row : table.Values())
      if (belongs(row)) list->emplace_back(row);
    std::stable_sort(list->begin(), list->end(), SortRewardList<Tier>);
    kept = {of, std::move(list)};
  }
  return std::static_pointer_cast<const std::vector<Tier>>(kept.list);
}

}  // namespace Excel
