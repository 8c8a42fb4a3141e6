/*
 * Keeps a value between 0 and 1 and draws it as a filled picture, a resized bar or a moved thumb.
 * A new value passes through setValueSilently into show, and the subclasses step in at these two
 * virtual calls: a slider rounds the value before it is stored, a scroll bar sizes its thumb
 * before it is placed. Presses and drags become a place along the track in follow, which uses
 * setValue, so that listeners hear of them.
 */
#include "engine/widgets/controls/ProgressBar.h"

#include "engine/widgets/Layout.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {

REGISTER_ELEMENT(ProgressBar, "progress");
REGISTER_ELEMENT(Slider, "slider");
REGISTER_ELEMENT(ScrollBar, "scrollbar");

ProgressBar::ProgressBar() { setting<&ProgressBar::setValueSilently>(*this, "value"); }

void ProgressBar::setValue(float value) {
  float before = value_;
  setValueSilently(value);
  // Compared after clamping and rounding, so a drag within one step of a slider stays silent.
  if (value_ != before) onChange();
}

void ProgressBar::setValueSilently(float value) {
  value = std::clamp(value, 0.f, 1.f);
  // Only a bar drawn by its length sets full_. Until then an unchanged value is drawn again.
  if (value == value_ && full_) return;
  value_ = value;
  show();
}

void ProgressBar::created() { show(); }

void ProgressBar::changed() {
  Sprite::changed();
  if (full_ || !bar) show();
}

void ProgressBar::show() {
  if (!bar) {
    if (fill() != Fill::none) setAmount(value_);
  } else if (auto sprite = dynamic_cast<Sprite*>(bar.get()); sprite && sprite->fill() != Fill::none) {
    sprite->setAmount(value_);
  } else {
    // Taken once, before the first resize: each later length is a share of it, so repeated calls
    // do not shrink the bar further.
    if (!full_) full_ = bar->outerArea();
    Rect now = *full_;
    if (vertical) {
      // A bar with y 0 and height 100 becomes y 75 and height 25 at 0.25: it hangs from its upper
      // end.
      now.h *= value_;
      now.y = full_->top() - now.h;
    } else
      now.w *= value_;
    bar->setOuterArea(now);
  }
  if (thumb) {
    Rect track = area();
    Vec3 at = thumb->node().position();
    Rect own = thumb->area();
    // The thumb stays inside.
    if (vertical)
      at.y = track.top() - own.top() - value_ * std::max(track.h - own.h, 0.f);
    else
      at.x = track.x - own.x + value_ * std::max(track.w - own.w, 0.f);
    thumb->node().setPosition(at);
  }
}

void ProgressBar::destroyed() {
  onChange.clear();
  Sprite::destroyed();
}

// --- moved by hand ---------------------------------------------------------------------------------------------------

Slider::Slider() { setting<&Slider::setEnabled>(*this, "enabled"); }

void Slider::setValueSilently(float value) {
  // With 5 steps, 0.3 becomes round(1.2) / 4 = 0.25. A single step would divide by zero.
  if (steps > 1) value = std::round(value * float(steps - 1)) / float(steps - 1);
  ProgressBar::setValueSilently(value);
}

void Slider::pointer(PointerEvent event) {
  if (!on_) return;
  if (event == PointerEvent::press) {
    grip_ = 0;
    if (thumb) {
      Vec2 from = node().transform().back(world().part<Pointer>().position());
      Rect own = thumb->outerArea();
      // A press on the thumb keeps its distance from the middle, so the thumb does not jump.
      // Elsewhere the grip stays 0 and the middle comes to the pointer.
      if (own.contains(from)) grip_ = vertical ? from.y - own.centre().y : from.x - own.centre().x;
    }
    follow();
  }
  if (event == PointerEvent::drag) follow();
  if (event == PointerEvent::release) onReleased();
}

void Slider::follow() {
  Vec2 at = node().transform().back(world().part<Pointer>().position());
  Rect track = area();
  float length = thumb ? (vertical ? thumb->height() : thumb->width()) : 0;
  // At least 1, as a thumb that fills the track would leave nothing to divide by.
  float room = std::max((vertical ? track.h : track.w) - length, 1.f);
  // For a thumb of 90 in a track of 300, a pointer 150 below the top gives (150 - 45) / 210 = 0.5.
  setValue(vertical ? (track.top() - length / 2 - (at.y - grip_)) / room
                    : (at.x - grip_ - track.x - length / 2) / room);
}

void Slider::destroyed() {
  onReleased.clear();
  ProgressBar::destroyed();
}

void ScrollBar::setBarSize(float share) {
  share = std::clamp(share, 0.f, 1.f);
  if (share == barSize_) return;
  barSize_ = share;
  show();
}

void ScrollBar::show() {
  if (onlyNeeded) setAlpha(barSize_ < 1 ? 1 : 0);
  if (thumb) {
    constexpr float shortest = 24;
    // At least 24 long, but no longer than the track. This comes before the base class places the
    // thumb, which needs the final length.
    if (vertical)
      thumb->setHeight(std::min(height(), std::max(height() * barSize_, shortest)));
    else
      thumb->setWidth(std::min(width(), std::max(width() * barSize_, shortest)));
  }
  ProgressBar::show();
}

}  // namespace engine
