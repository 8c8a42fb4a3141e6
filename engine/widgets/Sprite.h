#pragma once
#include <string>

#include "engine/draw/Pictures.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Widget.h"

namespace engine {

/// Which part of a picture shows while its amount is below 1.
enum class Fill { none, right, left, up, down, ring };  ///< towards there; the ring turns clockwise from the top
bool readSetting(std::string_view text, Fill& fill);
enum class Flip { none, horizontal, vertical, both };
bool readSetting(std::string_view text, Flip& flip);

/// A picture on a panel. One with a border stretches between its corners.
class Sprite : public Widget, public Checked {
 public:
  Sprite();

  // In files: picture="But_Big_Y" of atlas="Atlas/Common", or picture="Illust/Hero/hero_1001" by its path; flip, fill,
  // amount, gradient="#top #bottom", keepShape="true" (fits the picture into the rectangle without stretching it).
  // Without a size it has the picture's own.
  const std::string& atlas() const { return atlas_; }
  const std::string& picture() const { return name_; }
  void setPicture(std::string_view name);
  void setPicture(std::string_view atlas, std::string_view name);
  /// Takes the picture's own size.
  void snap();
  Vec2 pictureSize() const;
  Flip flip() const { return flip_; }
  void setFlip(Flip flip);
  Fill fill() const { return fill_; }
  void setFill(Fill fill);
  float amount() const { return amount_; }
  void setAmount(float amount);  ///< 0 to 1
  void setGradient(Color top, Color bottom);
  void clearGradient() { setGradient(Color::white(), Color::white()); }
  void setKeepShape(bool keep);

  void check(std::vector<std::string>& problems) override;

 protected:
  void draw(Canvas& canvas, float alpha) override;
  Vec2 naturalSize() const override;
  void changed() override { stale_ = true; }
  /// Multiplied with the colour: a button's state.
  void setTint(Color tint);

 private:
  std::string atlas_, name_;
  Flip flip_ = Flip::none;
  Fill fill_ = Fill::none;
  float amount_ = 1;
  Color top_, bottom_, tint_;
  bool keepShape_ = false;
  mutable const Picture* found_ = nullptr;
  bool stale_ = true;
  float drawnAlpha_ = -1;
  std::vector<Vertex> vertices_;
  std::vector<std::uint16_t> corners_;
};

}  // namespace engine
