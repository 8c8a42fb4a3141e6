#pragma once
// What battles look up so often that the answers are kept.
#include <string>
#include <string_view>
#include <vector>

namespace Excel {
struct Ani;
struct Character;
struct Effects;
struct Monster;
}  // namespace Excel

class TableExtension {
 public:
  /// What the row says for a key of its clips, such as the sounds to play; none when it says nothing.
  static const std::vector<std::string>* TryGetValue(const Excel::Ani& ani, std::string_view FineKey);
  /// One of the effects of a blow on the unit, drawn anew each time; none when it has none.
  static const Excel::Effects* TryGetValue(const Excel::Character& unit);
  static const Excel::Effects* TryGetValue(const Excel::Monster& unit);
  static void ClearList();  ///< when other tables have taken the place of the old ones
};
