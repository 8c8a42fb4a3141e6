#pragma once
// What a player does with all that piles up: takes what is free, watches an ad a day, spends diamonds, karma and stones
// on whatever brings him farthest, and follows the dots on the heroes' pages.
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/time/DateTime.h"

namespace engine {
class Driver;
}
namespace Excel {
enum class ShopType : int;
}

class Spender {
 public:
  /// `inShops`: he enters them, and watches ads.
  Spender(engine::Driver& playing, bool inShops) : driver(playing), shops(inShops) {}

  /// All diamonds go into this product; 0: into none. Without a value they go where they bring most.
  static inline std::optional<int> Favourite;

  /// Now and then. `isStuck`: a boss has beaten him more than once. `savesKarma`: for what the guide asks.
  void Look(bool isStuck, bool savesKarma);
  /// At each look at the screen: some things stay for seconds only.
  void Glance(double played);
  void DoubleTheNight();  ///< his ad of the day, where the time away is paid
  /// What he has bought, and what he has no use for.
  std::vector<std::string> Rows() const;

 private:
  void TakeGifts();
  void WatchAnAd();
  void OpenMemorials();
  void SpendDiamonds(bool isStuck);
  void LearnSkills();
  void LearnTogether();
  void RaiseMemorials();
  void ForgeWeapons();
  void ReinforceAccessories();
  void FillAbilityPlaces(bool pays);
  void RollAbilities();
  bool Buy(Excel::ShopType shop, int product, const char* name);

  engine::Driver& driver;
  bool shops;
  DateTime adDay;
  double lastCoin = 0;
  std::map<std::string, int> bought;
  std::vector<std::string> gifts;  // of gold and karma, and what they buy
};
