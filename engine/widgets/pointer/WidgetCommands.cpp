// The commands for what a player sees and touches.
#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/controls/InputField.h"
#include "engine/widgets/pointer/Inspect.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {
namespace {

/// "NAME", "NAME:3" for the third of its kind from the top of the tree, or "PANEL/NAME".
std::vector<Shown> matches(World& world, std::string name) {
  // Zero stands for no number, so "NAME:0" gives the same list as "NAME".
  int which = 0;
  // The tail counts as a number only with one to four digits, which keeps std::stoi within range:
  // "Slot:3" becomes "Slot" and 3, while "Slot:12345" and "Slot:" stay whole as names.
  if (size_t colon = name.rfind(':'); colon != name.npos && colon + 1 < name.size() &&
                                      name.find_first_not_of("0123456789", colon + 1) == name.npos &&
                                      name.size() - colon < 6) {
    which = std::stoi(name.substr(colon + 1));
    name.resize(colon);
  }
  auto found = findShown(world, name);
  // The full name is tried first, so a slash in it splits panel from name only when nothing
  // matched.
  if (size_t slash = name.rfind('/'); found.empty() && slash != name.npos) {
    found = findShown(world, name.substr(slash + 1));
    // The slashes on both sides make whole path steps match: "Bag/Close" finds "UI/Bag/Top/Close",
    // with steps between, but not "UI/OldBag/Close".
    std::erase_if(found, [above = "/" + name.substr(0, slash) + "/"](auto& one) {
      return ("/" + one.path).find(above) == std::string::npos;
    });
  }
  if (which == 0) return found;
  // The count follows the order of allShown, not that of the matches: with 3, the first two
  // matching nodes lower it to 1 and the third to 0. Too high a number ends in an empty list,
  // which callers treat like a name that is not there.
  for (auto& one : allShown(world))
    if (std::any_of(found.begin(), found.end(), [&](auto& match) { return match.node == one.node; }) && --which == 0)
      return {one};
  return {};
}

[[noreturn]] void several(const std::vector<Shown>& found) {
  std::string all = "several are visible, name one by its path or by its number (NAME:2):";
  for (auto& one : found) all += " " + one.path;
  throw DriverError(all);
}

[[noreturn]] void notVisible(const std::string& name) { throw DriverError(name + " is not visible"); }

/// As somebody who has looked first.
void touch(Driver& driver, Vec2 at) {
  using Kind = InputEvent::Kind;
  while (driver.world().part<Pointer>().isSecondTap(at)) driver.frames(1);
  // Each event gets a frame of its own, so the game has worked on the press before the release
  // arrives.
  for (Kind kind : {Kind::press, Kind::release}) {
    driver.device().events.push_back({kind, at});
    driver.frames(1);
  }
}

/// Whether a press on what is seen of a mere text reaches something that works: the row in which it stands, or a button
/// behind it. What lies on a panel above it hides it.
bool pressable(const Shown& text) {
  World& world = text.node->world();
  Hit hit = world.part<Pointer>().at(text.rect.centre());
  auto widget = text.node->get<Widget>();
  if (!hit || !widget || !widget->panel()) return false;
  // An iterator further on means a lower panel. With Popup, Menu, Back from the top and the text
  // on Menu, a hit on Menu or Back counts and one on Popup does not.
  auto above = world.part<Layout>().topMostFirst();
  return std::find(above.begin(), above.end(), hit.panel.get()) >=
         std::find(above.begin(), above.end(), widget->panel());
}

/// The one widget of that name that a finger can reach. A text may stand for what it is part of.
Shown reach(Driver& driver, const std::string& name) {
  // The unfiltered list is kept beside the filtered one, because the error messages below have to
  // explain what was found and then ruled out.
  auto found = matches(driver.world(), name), reached = found;
  if (found.empty()) notVisible(name);
  std::erase_if(reached, [](auto& one) { return !one.takesPress || !whatCovers(one).empty(); });
  // The fallback needs a name that equals the words themselves; "NAME:2" or "PANEL/NAME" normally
  // differs from them and stops at the first filter.
  if (reached.empty() && found[0].text == name) {
    reached = found;
    std::erase_if(reached, [](auto& one) { return one.type != "label" || !pressable(one); });
  }
  // Ambiguity is judged after filtering: of two equal names, one of them covered, the other is
  // taken without complaint.
  if (reached.size() > 1) several(reached);
  if (reached.empty()) {
    std::string cover = whatCovers(found[0]);
    throw DriverError(name + (cover.empty() ? " takes no press now" : " is covered by " + cover));
  }
  return reached[0];
}

// The result describes the widget as it stood before the touch, which may have moved or closed it.
Shown click(Driver& driver, const std::string& name) {
  Shown reached = reach(driver, name);
  touch(driver, reached.rect.centre());
  return reached;
}

std::string text(World& world, const std::string& name) {
  auto found = matches(world, name);
  if (found.empty()) notVisible(name);
  // Several matches are fine as long as they say the same; only differing texts make the name
  // ambiguous.
  if (std::any_of(found.begin(), found.end(), [&](auto& one) { return one.text != found[0].text; })) several(found);
  return found[0].text;
}

// A line break becomes a backslash and an n, so a text fits on one line of an answer and can be
// compared with one typed in a command.
std::string onOneLine(const std::string& text) {
  std::string line;
  for (char c : text) c == '\n' ? line += "\\n" : line += c;
  return line;
}

const DriverCommand widgetCommands[] = {
    {"click NAME\ntouches a visible widget, or what lies where a text stands; fails when something is in the way, and "
     "says what",
     [](Driver& driver, Words words) -> Answer { return "clicked " + click(driver, words.rest()).path; }},
    {"press X Y|NAME\na finger goes down, in pixels from the lower left corner, or on a widget",
     [](Driver& driver, Words words) -> Answer {
       std::string what = words.rest();
       Words place(what);
       // Digits, dots, minus signs and spaces alone make it a place: "120 300" is a point, and a
       // widget called "7" cannot be pressed by that name here.
       bool isPlace = what.find_first_not_of("0123456789.- ") == what.npos;
       // The braces matter: they guarantee that X is read before Y, which the arguments of an
       // ordinary call would not.
       Vec2 at = isPlace ? Vec2{float(place.number()), float(place.number())} : reach(driver, what).rect.centre();
       // No release follows, unlike in touch, so the finger is still down when the command
       // answers.
       driver.device().events.push_back({InputEvent::Kind::press, at});
       driver.frames(1);
       return "pressed";
     }},
    {"type NAME TEXT\nfills an input field",
     [](Driver& driver, Words words) -> Answer {
       using Kind = InputEvent::Kind;
       // The click has to come first, since it is what selects the field. The Ref is tested again
       // at the end because the field may vanish in the frame that takes the text.
       Ref<InputField> field(click(driver, words.next()).node->get<InputField>());
       if (!field || !field->selected()) throw DriverError("that is no input field");
       auto& events = driver.device().events;
       // Bytes of the form 10xxxxxx continue a UTF-8 character and are skipped: an "é" of two
       // bytes, c3 a9, gives one erase event.
       for (char c : field->value())
         if ((c & 0xc0) != 0x80) events.push_back({Kind::erase});  // one for each letter
       // Queued behind the erase events and handled in the same frame, so the new text follows the
       // emptying.
       events.push_back({.kind = Kind::text, .text = words.rest()});
       driver.frames(1);
       // The value is read back from the field, so the answer shows what it holds now, not merely
       // what was sent.
       return field ? "typed " + field->value() : "typed";
     }},
    {"key enter|space|left|right|home|end|delete|LETTER\na key of the keyboard",
     [](Driver& driver, Words words) -> Answer {
       using Kind = InputEvent::Kind;
       static const std::map<std::string_view, InputEvent> keys = {
           {"enter", {Kind::enter}},     {"space", {.kind = Kind::text, .text = " "}},
           {"left", {Kind::left}},       {"right", {Kind::right}},
           {"home", {Kind::home}},       {"end", {Kind::end}},
           {"delete", {Kind::eraseNext}}};
       std::string name = words.next();
       auto key = keys.find(name);
       // Outside the table only a single byte goes through, as typed text; longer unknown names
       // are refused.
       if (key == keys.end() && name.size() > 1) throw DriverError("there is no key " + name);
       driver.device().events.push_back(key != keys.end() ? key->second : InputEvent{.kind = Kind::text, .text = name});
       driver.frames(1);
       return "pressed " + name;
     }},
    {"text NAME\nwhat a widget says",
     [](Driver& driver, Words words) -> Answer { return text(driver.world(), words.rest()); }},
    {"tree [NAME]\neverything that is visible, with its rectangles",
     [](Driver& driver, Words words) -> Answer {
       auto shown = allShown(driver.world());
       if (!words.empty()) {
         std::string name = words.rest();
         auto found = matches(driver.world(), name);
         if (found.empty()) notVisible(name);
         // When the name has several matches, the first decides which part of the tree is listed.
         std::erase_if(shown, [&](auto& one) { return !one.node->below(*found[0].node); });
       }
       // Must happen before describe, whose result is cut at line breaks below; a text of two
       // lines would otherwise look like two entries.
       for (auto& one : shown) one.text = onOneLine(one.text);
       std::vector<std::string> lines;
       std::string text = describe(shown);
       for (size_t at = 0, end; (end = text.find('\n', at)) != text.npos; at = end + 1)
         lines.push_back(text.substr(at, end - at));
       return lines;
     }},
    {"expect NAME TEXT\nfails unless the widget says so",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next(), wanted = words.rest(), said = onOneLine(text(driver.world(), name));
       if (said != wanted) throw DriverError(fmt::format("{} says \"{}\"", name, said));
       return "as expected";
     }},
    {"expect-visible NAME\nfails unless it is there to see",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.rest();
       // Being seen is enough here: neither several matches nor something lying over the widget
       // makes it fail.
       if (matches(driver.world(), name).empty()) notVisible(name);
       return "as expected";
     }},
    {"expect-none NAME\nfails when it is there to see",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.rest();
       if (auto found = matches(driver.world(), name); !found.empty()) throw DriverError(found[0].path + " is visible");
       return "as expected";
     }},
    {"until-visible NAME SECONDS\nlets the game run until it is there; fails when that takes longer",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       double seconds = words.number();
       // Sixty frames make a second, so 2.5 seconds allow 150. Clamping comes before the cast
       // because a double too large for an int has no defined result; negative times become 0,
       // which still leaves one look.
       int most = int(std::clamp(seconds * 60, 0.0, 1e9)), frames = 0;
       // It looks before running a frame, so a widget already there answers 0.00 seconds, and it
       // looks once more after the last allowed frame.
       for (; matches(driver.world(), name).empty(); frames++) {
         if (frames >= most) throw DriverError(fmt::format("{} did not show within {} seconds", name, seconds));
         driver.frames(1);
       }
       return fmt::format("visible after {:.2f} seconds", frames / 60.0);
     }},
};

}  // namespace
}  // namespace engine
