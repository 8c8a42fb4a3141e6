#pragma once
#include <string>
#include <vector>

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

  // In files: picture="But_Big_Y" of atlas="Atlas/Common", or a path with a slash; flip, fill, amount, gradient,
  // grey="true", keepShape="true" (fits the picture into the rectangle without stretching it). Without a size it has
  // the picture's.
  const std::string& atlas() const { return atlas_; }
  const std::string& picture() const { return name_; }
  void setPicture(std::string name);
  void setPicture(std::string atlas, std::string name);
  void setAtlas(std::string atlas) { setPicture(std::move(atlas), name_); }
  /// Takes the picture's own size, times `scale`.
  void snap(float scale = 1) { setSize(pictureSize() * scale); }
  Vec2 pictureSize() const;  ///< 0 0 without a picture
  Flip flip() const { return flip_; }
  void setFlip(Flip flip) { change(flip_, flip); }
  Fill fill() const { return fill_; }
  void setFill(Fill fill) { change(fill_, fill); }
  float amount() const { return amount_; }
  void setAmount(float amount) { change(amount_, std::clamp(amount, 0.f, 1.f)); }
  void setGradient(Gradient gradient) { change(gradient_, gradient); }
  void setGradient(Color top, Color bottom) { setGradient({top, bottom}); }
  void setKeepShape(bool keep) { change(keepShape_, keep); }
  void setGrey(bool grey) { grey_ = grey; }  ///< without its colours, as what is not to be had

  void check(std::vector<std::string>& problems) override;

 protected:
  void draw(Canvas& canvas, float alpha) override;
  Vec2 naturalSize() const override;
  void changed() override { stale_ = true; }
  void check(std::string_view name, std::vector<std::string>& problems) const;
  /// For a state: multiplied with the colour, and a picture in place of the normal one when there is a name.
  void setState(Color tint, std::string_view picture);

 private:
  template <class T>
  void change(T& field, T value) {
    if (field == value) return;
    field = value;
    changed();
  }
  const Picture* found() const;
  const Picture* find(std::string_view name) const;
  void build(const Picture& picture, float alpha);

  std::string atlas_ = "Atlas/Common", name_, stateName_;
  Flip flip_ = Flip::none;
  Fill fill_ = Fill::none;
  float amount_ = 1;
  Gradient gradient_;
  Color tint_;
  bool keepShape_ = false, grey_ = false;
  mutable const Picture* found_ = nullptr;
  bool stale_ = true;
  float builtAlpha_ = -1;
  std::vector<Vertex> vertices_;
  std::vector<std::uint16_t> corners_;
};

}  // namespace engine
