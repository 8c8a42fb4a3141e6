// What the driver knows of panels: ./drive opens and closes any screen without the way to it.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

namespace {

// Turns both failures into a DriverError, and tests for the interface first, so that a correct
// name is not blamed when there is no UICtrl yet.
UI_PANEL panelOf(const std::string& name) {
  if (!UICtrl::Inst) throw DriverError("there is no interface yet");
  if (auto panel = PanelOf(name)) return *panel;
  throw DriverError(name + " is no panel");
}

/// As a script writes it: a number, on or off, the name of a tab, or a text.
PanelData::One valueOf(const std::string& word) {
  // The order of the tests decides the kind: on and off, then tabs, then numbers, then texts. A
  // truth value is kept as 1 or 0, so a panel can read it as a bool or as an int.
  if (word == "on" || word == "off") return word == "on";
  if (TabItemList tab = TabOf(word); tab != TabItemList::NONE) return tab;
  try {
    double number = Words(word).number();
    // "3" is kept as a whole number, which a panel can read as an int or a float. "2.5" stays a
    // double, and Get<int> would answer it with its fallback.
    return number == std::floor(number) ? PanelData::One(std::int64_t(number)) : PanelData::One(number);
  } catch (const DriverError&) {
    // The usual way for plain texts: whatever does not parse as a number is handed over as it was
    // written.
    return word;
  }
}

/// Panels that cannot stand without what the game has prepared for them.
void refuseAlone(UI_PANEL panel) {
  if (panel == UI_PANEL::QX_RewardReceivePanel) throw DriverError("it shows what comes out of a box: open one");
  if (panel == UI_PANEL::QX_StageMapSeason2 && !Account::isSetInst()) throw DriverError("nobody is signed in");
}

/// Why a panel did not open.
[[noreturn]] void explain(World& world, UI_PANEL panel) {
  std::string name(nameOf(panel)), path(PanelControl::GetDescription(panel)->path);
  // Tells two causes apart, a path without a template and a template with problems. Both branches
  // throw, as [[noreturn]] demands.
  if (!world.part<Templates>().has(path)) throw DriverError(name + " does not open: there is no template " + path);
  auto problems = world.part<Templates>().check(path);
  throw DriverError(fmt::format("{} does not open: {}", name, fmt::join(problems, "; ")));
}

/// One that has no id, by its template.
std::string openTemplate(const std::string& path, const PanelData& values) {
  Node* made = Resource::LoadResource(path, ResourceState::Popup, &UICtrl::Inst->node());
  auto* panel = made ? made->get<BasePanel>() : nullptr;
  if (!panel) throw DriverError(path + " is no panel");
  // ShowPanel is not involved here, so Init and the entry for the back key are done by hand. The
  // panel runs as NONE, which leaves `close` no name for it; the true lets the back key close it.
  panel->Init(UI_PANEL::NONE, true, values);
  UICtrl::Inst->AddBackButton(panel);
  return "opened " + path;
}

const DriverCommand panelCommands[] = {
    {"open PANEL [VALUE...]\na screen without the way to it, with what it is opened with: numbers, on, off, tabs, "
     "texts; one that has no name, by its file (open UI/QX_VillagePanel)",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       // Gives the interface one frame to appear when the command comes very early; for a named
       // panel, panelOf reports if it is still not there.
       if (!UICtrl::Inst) driver.frames(1);
       if (!Excel::SheetList::Localization) ReadLocalJsonData::CreateSheetList();  // the game has not come there yet
       PanelData values;
       while (!words.empty()) values.Add(valueOf(words.next()));
       // A slash marks a template path. It is tested before panelOf, which would refuse a path as
       // an unknown name.
       if (name.find('/') != name.npos) return openTemplate(name, values);
       UI_PANEL panel = panelOf(name);
       if (UICtrl::Inst->IsActivePanel(panel)) throw DriverError(name + " is open already");
       refuseAlone(panel);
       // ShowPanel only says that it failed, so explain looks for the cause and throws; the lines
       // below run only for an open panel.
       if (!UICtrl::Inst->ShowPanel(panel, values)) explain(driver.world(), panel);
       driver.frames(1);
       return "opened " + name;
     }},
    {"say message|toast|tip [NAME] TEXT\na message, a short one, or a bubble at a widget, as the game shows them",
     [](Driver& driver, Words words) -> Answer {
       std::string how = words.next();
       if (!UICtrl::Inst) throw DriverError("there is no interface yet");
       if (how == "message") {
         QX_NoticePanel::ViewPopupPanel(words.rest());
       } else if (how == "toast") {
         ToastMessage::ShowMessage(words.rest(), 2);
       } else if (how == "tip") {
         // The first word names the widget and the rest is the text: "say tip Title Not yet" shows
         // "Not yet" at Title. The other two kinds take everything after their own word as the
         // text.
         std::string name = words.next();
         auto found = findShown(driver.world(), name);
         if (found.empty()) throw DriverError(name + " is not visible");
         QX_ToolTip::SetUpdateToolTIpData(words.rest(), found[0].node->worldPosition(), true);
       } else {
         throw DriverError("it says a message, a toast or a tip");
       }
       // Lets a frame pass before the answer, so that a picture taken by the next command can show
       // what was said.
       driver.frames(1);
       return "said";
     }},
    {"close PANEL\ncloses a screen",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       // Closing what is not open is an error, so that a script notices when its screen is not the
       // one it expected.
       if (!UICtrl::Inst->IsActivePanel(panelOf(name))) throw DriverError(name + " is not open");
       UICtrl::Inst->EndPanel(panelOf(name));
       driver.frames(1);
       return "closed " + name;
     }},
};

}  // namespace
