#pragma once
// The tables of the game: one for each sheet, read-only, in the order of the sheet.
//
// To add the table of a sheet, write its row type and its table in the header of its topic:
//
//   namespace Excel {
//   struct Reborn {
//     COLUMNS((int, Grade), (BigIntegerExtend, Cost), (int, Karma_Init_Price), (int, CarUpgradeCost))
//   };
//   class RebornDic : public CustomDic<int, Reborn> {};
//   }
//
// and in the .cpp beside it the line
//
//   TABLE(Reborn)
//
// Its name needs a line in SheetNames.inc, and its file stands in content/sheets/. From here on the build checks the
// file's first line and every cell, and the table is Excel::SheetList::Inst->dic_Reborn.
//
// A sheet of two columns needs no row type: CustomDic<int, float> reads key and value.
// What a table derives from its rows it fills in GenerateTableParse, which runs once, when all rows stand. A step that
// needs other tables belongs to SheetList::CustomCreate.
#include <ranges>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include <fmt/format.h>

#include "game/tables/sheets/Columns.h"
#include "game/tables/sheets/SheetText.h"
#include "game/tables/sheets/TableReader.h"

/// A read-only map that keeps the order of its sheet: breakpoints, weighted draws and first matches walk it.
template <class Key, class Value>
class CustomDic {
 public:
  using Entry = std::pair<Key, Value>;
  /// Texts are looked up without a copy.
  using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

  CustomDic() = default;
  CustomDic(const CustomDic&) = delete;
  virtual ~CustomDic() = default;

  /// None when the key is absent.
  const Value* TryGetValue(Lookup key) const {
    auto found = places_.find(key);
    return found == places_.end() ? nullptr : &entries_[found->second].second;
  }
  /// Fails when the key is absent.
  const Value& operator[](Lookup key) const {
    if (const Value* value = TryGetValue(key)) return *value;
    throw std::out_of_range(fmt::format("no row has the key {}", key));
  }
  bool ContainsKey(Lookup key) const { return places_.contains(key); }
  std::size_t Count() const { return entries_.size(); }

  // In the order of the sheet: for (auto& [id, row] : table), for (auto& row : table.Values()).
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  auto Keys() const { return std::views::keys(entries_); }
  auto Values() const { return std::views::values(entries_); }

 protected:
  /// Fills what the table derives from its rows. Other tables and SheetList::Inst are not there yet.
  virtual void GenerateTableParse() {}
  /// For the steps that link tables while the registry is built, and for nothing later.
  auto Rows() { return std::views::values(entries_); }

 private:
  friend class Excel::TableReader;

  static std::vector<Excel::Column> Header() {
    if constexpr (Excel::RowType<Value>) {
      auto columns = Excel::ColumnsOf<Value>();
      return {columns.begin(), columns.end()};
    } else {
      return {{"key", 0, Excel::KindOf<Key>}, {"value", 0, Excel::KindOf<Value>}};
    }
  }

  void Fill(Excel::SheetText text) {
    std::size_t count = text.CellCount() / Header().size();  // cells that fill no whole row are ignored
    entries_.reserve(count);                                 // the places may hold views of the keys: no entry moves
    places_.reserve(count);
    for (std::size_t i = 0; i < count; i++, text.NextRow()) {
      auto& [key, value] = entries_.emplace_back();
      if constexpr (Excel::RowType<Value>) {
        static_assert(std::is_same_v<std::remove_cvref_t<decltype(value.Key())>, Key>, "the first column is the key");
        text.ReadRow(Excel::ColumnsOf<Value>(), &value);
        key = value.Key();
      } else {
        text.ReadCell("key", key);
        text.ReadCell("value", value);
      }
      if (!places_.emplace(key, i).second)
        text.Fail(Header()[0].name, fmt::format("{} stands here a second time", key));
    }
    GenerateTableParse();
  }

  std::vector<Entry> entries_;
  std::unordered_map<Lookup, std::size_t> places_;
};
