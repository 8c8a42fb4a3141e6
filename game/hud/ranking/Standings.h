#pragma once
// What the ranking servers inside the local cloud have in common. All of it runs on the store's thread.
//
//   Standings<Entry> all(Rivals(week));
//   all.AddPlayers(records, Folder(week));
//   all.Order([](const Entry& entry) { return entry.damage; });
//   return all;
//
// An `Entry` has the `record` that the games get, and tells whether it `isRival`: no player, but worked out anew at
// each look. Whatever else it holds is the server's own.
#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "game/core/text/NJson.h"
#include "game/hud/ranking/RankedPlace.h"

/// A ranking, the best first.
template <class Entry>
class Standings : public std::vector<Entry> {
 public:
  using Record = decltype(Entry::record);
  Standings() = default;
  explicit Standings(std::vector<Entry> rivals) : std::vector<Entry>(std::move(rivals)) {}

  /// Those whose rows stand in a collection. Whose a row is its place says: in it there may stand another one, or
  /// nobody whom a letter could reach. `take` may read more of a row than the record.
  template <class Take = void (*)(Entry&, const engine::Map&)>
  void AddPlayers(
      engine::cloud::local::Records& records, const std::string& rows, Take take = [](Entry&, const engine::Map&) {}) {
    for (auto& player : records.find(rows)) {
      Entry& entry = this->emplace_back();
      NJson::FromValue(player.fields, entry.record);
      entry.record.account = player.id;
      take(entry, player.fields);
    }
  }
  /// Each player's present guild, whatever it was when he fought last: the stage ranking hears of it with every save.
  void TakeGuilds(engine::cloud::local::Records& records, std::string_view branch) {
    std::map<std::string, engine::Map, std::less<>> rows;
    for (auto& one : records.find(std::string(branch) + "_RANKING")) rows.emplace(one.id, std::move(one.fields));
    for (Entry& entry : *this) {
      auto row = entry.isRival ? rows.end() : rows.find(entry.record.account);
      if (row == rows.end()) continue;
      NJson::FromValue(row->second["tribeName"], entry.record.tribeName);
      NJson::FromValue(row->second["tribeFlag"], entry.record.tribeFlag);
    }
  }
  /// By what each is worth. Who has less than 1 has no place.
  template <class Worth>
  void Order(Worth worth) {
    std::erase_if(*this, [&](const Entry& entry) { return std::invoke(worth, entry) < 1; });
    std::ranges::stable_sort(*this, std::greater(), worth);
  }
  /// Runs `note` with each entry and its place, which its record may want to know.
  template <class Note>
  void Number(Note note) {
    for (std::int64_t place = 1; Entry & entry : *this) note(entry, place++);
  }

  std::int64_t Total() const { return std::ssize(*this); }
  RankedPlace PlaceOf(std::string_view account) const {
    auto found = std::ranges::find(*this, account, [](const Entry& entry) -> auto& { return entry.record.account; });
    return {found == this->end() ? 0 : found - this->begin() + 1, Total()};
  }
  std::vector<Record> Best(std::size_t count) const {
    std::vector<Record> best;
    for (const Entry& entry : *this)
      if (best.size() < count) best.push_back(entry.record);
    return best;
  }
};
