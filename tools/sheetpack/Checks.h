#pragma once
// Checks that need several tables, or know what breaks the game. One .cpp a topic in this folder:
//
//   CHECK(skillsExist) {
//     for (auto& row : sheets.dic_Character->Values())
//       for (int id : row.skill)
//         if (!sheets.dic_Active->ContainsKey(id)) refuse("Character", row.ID, "skill", "there is no such skill");
//   }
//
// Cells that hold the key of a text are checked by themselves.
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <string_view>

#include <fmt/format.h>

#include "game/tables/sheets/SheetList.h"

namespace sheetpack {

/// Tells a mistake in a row, which is named by its key; with the key "" the sheet lacks a row.
class Refuse {
 public:
  using Call = std::function<void(std::string_view sheet, std::string_view key, std::string_view column,
                                  std::string_view problem)>;
  explicit Refuse(Call call) : call_(std::move(call)) {}
  template <class Key>
  void operator()(std::string_view sheet, const Key& key, std::string_view column, std::string_view problem) const {
    call_(sheet, fmt::format("{}", key), column, problem);
  }

 private:
  Call call_;
};

using Check = void (*)(const Excel::SheetList& sheets, const Refuse& refuse);
bool AddCheck(Check check);
void RunChecks(const Excel::SheetList& sheets, const Refuse& refuse);

/// Those who fight at the points of the road. Its measures hold for them alone: each mode checks its own in a file of
/// its own (RaidChecks.cpp).
std::set<int> RoadMonsters(const Excel::SheetList& sheets);

inline std::filesystem::path content;   ///< the folder that is being packed, for what rows name in it
bool HasFile(const std::string& name);  ///< in that folder: "spine/hero.xml"
bool HasPicture(std::string_view atlas, std::string_view name);
inline std::set<std::string, std::less<>> textKeys;  ///< those with an English text, for keys that code puts together

}  // namespace sheetpack

#define CHECK(name)                                                                  \
  static void name(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse); \
  [[maybe_unused]] static const bool name##Added = sheetpack::AddCheck(name);        \
  static void name(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse)
