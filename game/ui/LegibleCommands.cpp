// Draws what a screen holds beyond its first look, its lists, tabs and bubbles, and tells which texts cannot be read
// there. Whoever translates looks at these pictures.
#include "game/ui/LegibleCommands.h"

#include <unordered_set>

#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/QX_ToolTipTouchControl.h"

void GatherFaults(Driver& driver, const std::string& command, std::vector<std::string>& lines,
                  const std::string& where) {
  std::string faults = driver.run(command);  // a line each, and a full stop
  // Only what ends in a line break is taken: an answer of "a\nb\n." adds two lines and drops the
  // full stop, and a lone "." adds none.
  for (std::size_t at = 0, end; (end = faults.find('\n', at)) != faults.npos; at = end + 1)
    lines.push_back(where + faults.substr(at, end - at));
}

namespace {

using Lines = std::vector<std::string>;

// Takes the picture before looking for faults, and puts its name before each fault so that a
// reader knows which file to open.
void Draw(Driver& driver, const std::string& picture, Lines& lines) {
  driver.run("shot " + picture + ".png");
  GatherFaults(driver, "legible", lines, picture + ": ");
}

/// A text without its numbers and without what is put into it.
std::string WordsOf(const std::string& text) {
  std::string words;
  // "Level {0}: 25%" becomes "Level:", so a label with its values filled in can match the text in
  // the table. A brace that is never closed moves the index to the last character, which ends the
  // loop.
  for (std::size_t i = 0; i < text.size(); i++) {
    if (text[i] == '{')
      i = std::min(text.find('}', i), text.size() - 1);
    else if (!std::isdigit(static_cast<unsigned char>(text[i])) && !std::strchr(" .,%", text[i]))
      words += text[i];
  }
  return words;
}

// Kept from one command to the next, so a text seen on one screen does not cause a further picture
// on another.
std::unordered_set<std::string> drawn;  // what pictures say
FORGET([] { drawn.clear(); });

/// Whether the screen has a text of the game that was on no picture before: names of players are none.
class News {
 public:
  // Reads the table without a test, so Localization must be loaded before a News is made;
  // legible-pages returns early otherwise.
  News() {
    for (auto& [id, text] : *Excel::SheetList::Localization) texts_.insert(WordsOf(text));
  }
  bool Are(World& world) {
    // Does not stop at the first new text, because every text on the screen has to enter the set.
    // Leftovers of two bytes or less are ignored, as they say too little to count as news.
    bool are = false;
    for (auto& one : engine::allShown(world))
      if (auto* label = one.node->get<Label>())
        if (std::string words = WordsOf(label->text()); words.size() > 2 && texts_.contains(words))
          are |= drawn.insert(words).second;
    return are;
  }

 private:
  std::unordered_set<std::string> texts_;
};

/// The lists that a finger reaches, and how far each is moved.
using Lists = std::vector<std::pair<Ref<engine::ScrollView>, Vec2>>;

// Notes each offset before anything moves. Turn compares against it, and legible-pages uses it to
// move the lists back.
Lists ListsOf(World& world) {
  Lists lists;
  for (auto& one : engine::allShown(world))
    if (auto* list = one.node->get<engine::ScrollView>(); list && list->isEnabled() && engine::whatCovers(one).empty())
      lists.emplace_back(list, list->clipOffset());
  return lists;
}

/// Moves every list on by nearly what shows of it. Says whether one of them had more.
bool Turn(Driver& driver) {
  // In a view 600 high a turn moves by 510, so a strip of 90 stays in sight and no row is skipped.
  // A list that ends up within 8 of its start counts as being at its end.
  constexpr float share = 0.85f, least = 8;
  Lists lists = ListsOf(driver.world());
  if (lists.empty()) return false;  // and no time passes
  for (auto& [list, before] : lists) {
    Rect view = list->clip();
    bool across = list->movement == engine::Movement::horizontal;
    list->invalidateBounds();
    list->moveRelative(across ? Vec2{-view.w * share, 0} : Vec2{0, view.h * share});
    list->invalidateBounds();
    list->restrictWithinBounds(true);
  }
  // The offsets are compared after these frames, so a list that was pulled back to its bounds in
  // the meantime does not count as moved.
  driver.frames(20);
  // A list may be gone after those frames, so its reference is tested first.
  return std::ranges::any_of(
      lists, [](auto& one) { return one.first && (one.first->clipOffset() - one.second).length() > least; });
}

const DriverCommand legibleCommands[] = {
    {"turn\nmoves all lists on the screen on by a page, and answers whether one of them had more",
     [](Driver& driver, Words) -> Answer { return Turn(driver) ? "turned" : "at the end"; }},
    {"legible-pages PICTURE [MOST]\n`legible` for the screen and those further pages of its lists that say something "
     "new, with a picture of each: PICTURE.png, PICTURE-p2.png and on",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       // MOST includes the first screen: the default of 40 allows 39 turns, and 1 allows none.
       int most = words.empty() ? 40 : int(words.number());
       Lines lines;
       Draw(driver, picture, lines);
       if (!Excel::SheetList::Localization) return lines;
       News news;
       // The answer is dropped on purpose: the call enters what the first picture shows, so that
       // later pages are measured against it.
       news.Are(driver.world());
       Lists lists = ListsOf(driver.world());
       // Turns and pictures are counted apart. If the second of three turns brings nothing new,
       // the files are still -p2 and -p3, without a gap.
       for (int turned = 1, page = 2; turned < most && Turn(driver); turned++)
         if (news.Are(driver.world())) Draw(driver, fmt::format("{}-p{}", picture, page++), lines);
       // Puts the lists back where they were before the first turn, so that the next command finds
       // the screen as it was.
       for (auto& [list, before] : lists)
         if (list) list->moveRelative(list->clipOffset() - before);
       if (!lists.empty()) driver.frames(20);
       return lines;
     }},
    {"legible-tabs PICTURE\n`legible-pages` for all further tabs on the screen: PICTURE-1.png and on",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       std::vector<TabItemList> tabs;
       // All tabs are gathered before the first switch, since a switch can change what is shown. A
       // tab that appears on several items is taken once.
       for (auto& shown : engine::allShown(driver.world()))
         if (auto item = shown.node->get<QX_Game_TabItem>(); item && std::ranges::count(tabs, item->Tab()) == 0)
           tabs.push_back(item->Tab());
       Lines lines;
       // Begins at 1 and so leaves out the first tab found: three tabs give PICTURE-1 and
       // PICTURE-2.
       for (std::size_t i = 1; i < tabs.size(); i++) {
         GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tabs[i]));
         driver.frames(60);
         // No prefix is passed, because the lines of legible-pages already begin with the name of
         // their picture.
         GatherFaults(driver, fmt::format("legible-pages {}-{}", picture, i), lines);
       }
       return lines;
     }},
    {"legible-tips PICTURE\n`legible` for what buttons on the screen say while they cannot be used, with a picture of "
     "each: PICTURE-1.png and on",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       std::unordered_set<std::string> told;
       Lines lines;
       for (auto& one : engine::allShown(driver.world())) {
         auto* tip = one.node->get<QX_ToolTipTouchControl>();
         if (!tip || !tip->isSetDesc() || !engine::whatCovers(one).empty()) continue;
         // Buttons that say the same share one picture. The size of this set is also the picture's
         // number, so the numbers run on without gaps.
         if (!told.insert(tip->description()).second) continue;
         QX_ToolTip::SetUpdateToolTIpData(tip->description(), one.node->worldPosition(), false);
         driver.frames(20);
         Draw(driver, fmt::format("{}-{}", picture, told.size()), lines);
         // Closed before the next button's turn, so that no picture shows the bubble of the one
         // before.
         UICtrl::Inst->EndPanel(UI_PANEL::QX_ToolTip);
         driver.frames(5);
       }
       return lines;
     }},
    {"legible-texts LABEL KEY\nputs every text whose key begins so on a label: which of them cannot be read there",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next(), key = words.next();
       auto found = engine::findShown(driver.world(), name);
       // Where several visible widgets have this name, the first one found is used.
       auto label = found.empty() ? nullptr : found[0].node->get<Label>();
       if (!label) throw DriverError(name + " is no visible label");
       // A fault of this label begins with its path and a quotation mark. Searching for that start
       // leaves out the faults of all other labels on the screen.
       std::string before = label->text(), line = found[0].path + " \"";
       Lines lines;
       for (auto& [id, text] : *Excel::SheetList::Localization) {
         if (!id.starts_with(key)) continue;
         label->setText(FormatText(text, 10, 10));
         std::string faults = driver.run("legible");
         if (std::size_t at = faults.find(line); at != faults.npos)
           lines.push_back(id + ": " + faults.substr(at, faults.find('\n', at) - at));
       }
       // The label gets its first text back, as the loop has written over it.
       label->setText(before);
       return lines;
     }},
};

}  // namespace
