/*
 * Edits one line of UTF-8 text at a cursor counted in bytes, and shows the part of it that fits
 * into a label. Typing and erasing build a new value and hand it to put(), which stores it with
 * the cursor, refreshes the label and calls onChange if the value differs. show() joins the value
 * and the composed text and notes in before_ what stands before the cursor, and draw() puts the
 * blinking line behind that. The cursor must stand at the start of a letter or at the end, because
 * the value is cut there. Which field is selected is known to the Pointer alone.
 */
#include "engine/widgets/controls/InputField.h"

#include "engine/device/Device.h"
#include "engine/frame/World.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {

REGISTER_ELEMENT(InputField, "input");

namespace {

// Counts the bytes that do not continue a UTF-8 letter, so "é" with its two bytes is one.
size_t lettersIn(std::string_view text) {
  return size_t(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}

// The end counts as a beginning too, which stops the loop in after().
bool begins(const std::string& text, size_t at) { return at >= text.size() || (text[at] & 0xC0) != 0x80; }
// In "aé" it goes from 1 to 3, over both bytes of the second letter. At the end it stays.
size_t after(const std::string& text, size_t at) {
  if (at < text.size()) at++;
  while (!begins(text, at)) at++;
  return at;
}
size_t before(const std::string& text, size_t at) {
  if (at > 0) at--;
  while (at > 0 && !begins(text, at)) at--;
  return at;
}

}  // namespace

InputField::InputField() {
  setting<&InputField::setValueSilently>(*this, "value");
  setting<&InputField::setEnabled>(*this, "enabled");
}

Label& InputField::make(const char* name, float alpha) {
  Node& place = world().make(name, &node());
  Label& label = place.add<Label>();
  Vec2 room = size();
  // Half the height within limits: a field 40 high gets letters of 20.
  label.setLetterSize(std::clamp(room.y * 0.5f, 12.f, 28.f));
  label.setSize({room.x - 24, room.y});
  label.setAlign(Place::left);
  label.setInlineColors(false);
  label.setColor(Color::white().withAlpha(alpha));
  Vec2 middle = area().centre();
  place.setPosition({middle.x, middle.y, 0});
  return label;
}

void InputField::created() {
  if (!textLabel) textLabel = make("text", 1);
  if (!placeholder) {
    placeholder = make("placeholder", 0.5f);
    placeholder->setText(hint);
  }
  // A value set while there was no label was only stored, since show() returns without one. Now it
  // gets to the label.
  show();
}

void InputField::draw(Canvas& canvas, float alpha) {
  Sprite::draw(canvas, alpha);
  // The line shows during the first half of each second of real time.
  if (!selected() || !textLabel || std::fmod(time().real, 1.0) > 0.5) return;
  // The blinking line at the cursor.
  Rect room = textLabel->area();
  Vec2 letters = textLabel->text().empty() ? Vec2{} : textLabel->textSize();
  // Starts where the aligned text starts: centred text 100 wide in a room of 200 begins 50 from
  // its left side. The width of before_ leads from there to the cursor.
  float x = room.x + textLabel->align().x * (room.w - letters.x) + textLabel->widthOf(before_) + 2,
        high = textLabel->letterSize() * 0.6f;
  Color color = textLabel->color().withAlpha(alpha);
  float low = room.centre().y - high, top = room.centre().y + high;
  Vertex line[] = {{{x, low}, {}, color}, {{x + 2, low}, {}, color}, {{x + 2, top}, {}, color}, {{x, top}, {}, color}};
  static constexpr std::uint16_t corners[] = {0, 1, 2, 0, 2, 3};
  canvas.triangles(nullptr, textLabel->node().transform(), line, corners);
}

void InputField::setValueSilently(std::string text) {
  composing_.clear();
  value_ = std::move(text);
  // The old cursor could lie behind the end of a shorter text or inside a letter.
  cursor_ = value_.size();
  show();
}

void InputField::put(std::string value, size_t cursor) {
  // Compared before the move, which leaves nothing to rely on in the parameter.
  bool same = value == value_;
  composing_.clear();
  value_ = std::move(value);
  cursor_ = cursor;
  show();
  // Comes last, so that listeners find value, cursor and label in agreement.
  if (!same) onChange();
}

void InputField::setValue(std::string text) {
  bool same = text == value_;
  setValueSilently(std::move(text));
  if (!same) onChange();
}

void InputField::show() {
  if (!textLabel) return;
  // Whoever reads sees the beginning.
  size_t cursor = selected() ? cursor_ : 0;
  std::string behind = value_.substr(cursor);
  before_ = value_.substr(0, cursor);
  if (password) {
    // One star for each letter, not for each byte.
    behind.assign(lettersIn(behind), '*');
    before_.assign(lettersIn(before_), '*');
  }
  before_ += composing_;
  // Composed text hides the placeholder as well, although the value may still be empty.
  if (placeholder) placeholder->node().setActive(before_.empty() && behind.empty());
  textLabel->setLines(1);
  // One line stays one line, however long it gets: whoever types sees the cursor, and what fits behind it.
  before_ = lastThatFit(std::move(before_));
  // The text before the cursor has taken its room first. What follows loses whole letters from its
  // end until the rest fits.
  if (textLabel->fit() != Fit::grow)
    while (!behind.empty() && textLabel->widthOf(before_ + behind) > textLabel->width())
      behind.resize(before(behind, behind.size()));
  textLabel->setText(before_ + behind);
}

std::string InputField::lastThatFit(std::string text) const {
  if (textLabel->fit() == Fit::grow || textLabel->widthOf(text) <= textLabel->width()) return text;
  std::vector<size_t> letters;
  for (size_t i = 0; i < text.size(); i++)
    if ((text[i] & 0xC0) != 0x80) letters.push_back(i);
  // The later the start, the narrower the rest, so a binary search finds the first start that fits
  // with few measurements. If not even the last letter fits, the text stays whole.
  auto first = std::partition_point(letters.begin(), letters.end(), [&](size_t from) {
    return textLabel->widthOf(std::string_view(text).substr(from)) > textLabel->width();
  });
  return first == letters.end() ? text : text.substr(*first);
}

void InputField::setEnabled(bool on) {
  on_ = on;
  if (!on) select(false);
}

bool InputField::selected() const { return world().part<Pointer>().selected() == this; }

void InputField::select(bool on) {
  // Only selecting needs an enabled and active field. Deselecting must work without, since
  // setEnabled() calls it when on_ is already false.
  if (on == selected() || (on && (!on_ || !active()))) return;
  world().part<Pointer>().select(on ? this : nullptr);
}

void InputField::invite() {
  if (world().device().kind() == "Desktop") select(true);
}

void InputField::pointer(PointerEvent event) {
  if (event == PointerEvent::click) select(true);
}

void InputField::type(std::string_view text) {
  std::string fresh;
  size_t count = lettersIn(value_);
  for (size_t i = 0; i < text.size();) {
    size_t end = i + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) end++;
    std::string_view letter = text.substr(i, end - i);
    i = end;
    // Drops control characters such as tab and line break, which keeps the value to one line.
    if (std::uint8_t(letter[0]) < ' ' || letter[0] == 0x7F) continue;
    if (digits && (letter[0] < '0' || letter[0] > '9')) continue;
    // Counted in letters: with a limit of 5 and the value "abc", typing "xyz" adds "xy".
    if (limit > 0 && count >= size_t(limit)) break;
    fresh += letter;
    count++;
  }
  std::string next = value_;
  next.insert(cursor_, fresh);
  put(std::move(next), cursor_ + fresh.size());
}

void InputField::compose(std::string_view text) {
  composing_ = text;
  show();
}

void InputField::erase(bool next) {
  if (!composing_.empty()) return;  // the input method erases that itself
  // At the beginning or the end both places are equal. Then nothing is erased, and put() gives no
  // onChange.
  size_t from = next ? cursor_ : before(value_, cursor_), to = next ? after(value_, cursor_) : cursor_;
  std::string left = value_;
  put(left.erase(from, to - from), from);
}

void InputField::step(int letters) {
  // show() puts the composed text at the cursor, so a step would carry it to another place.
  if (!composing_.empty()) return;
  cursor_ = letters < 0 ? before(value_, cursor_) : after(value_, cursor_);
  show();
}

void InputField::jump(bool toEnd) {
  if (!composing_.empty()) return;
  cursor_ = toEnd ? value_.size() : 0;
  show();
}

bool InputField::enter() {
  if (!composing_.empty()) select(false), select(true);  // the input method hands over what it had
  if (onSubmit.empty()) return false;
  // Comes after the handover, so that listeners who read the value find the composed text in it.
  onSubmit();
  return true;
}

void InputField::disabled() {
  // The selection is kept in the Pointer, so the field has to give it back there.
  select(false);
  Sprite::disabled();
}

void InputField::destroyed() {
  onChange.clear(), onSubmit.clear();
  Sprite::destroyed();
}

}  // namespace engine
