#pragma once
// Ads that a person watches for a reward.
#include <functional>
#include <optional>
#include <string>

#include "engine/frame/Task.h"

namespace engine {
class World;
}

namespace engine::cloud {

class Ads {
 public:
  struct Earned {
    double amount = 1;
    std::string kind = "reward";
  };

  virtual ~Ads() = default;

  /// Before everything else.
  virtual Task<> prepare() = 0;
  /// Fetches the next ad of a unit, which is what the network calls a place for ads. Raises an error when there is
  /// none.
  virtual Task<> load(std::string unit) = 0;
  /// Shows what was loaded last, once, over the whole screen. Answers when the person has left it: none when that was
  /// too early. An error: nothing was shown.
  virtual Task<std::optional<Earned>> show(std::string unit) = 0;
};

/// `world.part<AdPage>()`: what stands in for an ad where no network has any. The engine knows no screens, so the game
/// hands it the page. It answers whether the person has watched to the end.
struct AdPage {
  explicit AdPage(World&) {}
  std::function<Task<bool>()> show;
};

}  // namespace engine::cloud
