#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Geometry.h"

namespace engine {

class World;

/// One picture of the content folder. Its size comes from the file, so a run without a window knows it too.
struct Picture {
  std::string path;  ///< "Atlas/Common/But_B_B"
  Vec2 size;         ///< natural size in units of the design
  Rect border;  ///< for nine-slices: left, bottom, right, top widths that do not stretch (x, y, w, h in this order)
  bool missing = false;                   ///< a visible stand-in
  mutable std::shared_ptr<void> texture;  ///< the renderer's; absent without one
  std::optional<Vec2> pivot =
      {};  ///< data-pivot: where a hand holds it, 0 0 the lower left corner, 1 1 the upper right one
};

/// All pictures of a world: `world.part<Pictures>()`. Pointers stay valid as long as the world.
class Pictures {
 public:
  explicit Pictures(World& world);
  ~Pictures();
  /// By folder and name ("Atlas/Common", "But_B_B"), or by path. A missing one is logged once and shows visibly.
  const Picture& get(std::string_view atlas, std::string_view name);
  const Picture& get(std::string_view path);
  bool has(std::string_view path);
  bool hasAtlas(std::string_view atlas);  ///< whether the folder exists
  /// Reads changed files again. What was handed out stays valid and shows the new picture.
  void reload();

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

/// Everything in a picture's file that would not be drawn, as "path:line: what"; empty when it is fine.
std::vector<std::string> checkPicture(const std::string& file);

}  // namespace engine
