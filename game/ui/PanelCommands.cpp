// What the driver knows of panels: ./drive opens and closes any screen without the way to it.
#include "engine/driver/Driver.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

namespace {

UI_PANEL panelOf(const std::string& name) {
  if (!UICtrl::Inst) throw DriverError("there is no interface yet");
  if (auto panel = PanelOf(name)) return *panel;
  throw DriverError(name + " is no panel");
}

const DriverCommand all[] = {
    {"open PANEL",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       if (!UICtrl::Inst) driver.frames(1);
       if (!Excel::SheetList::Localization) ReadLocalJsonData::CreateSheetList();  // the game has not come there yet
       if (!UICtrl::Inst->ShowPanel(panelOf(name))) throw DriverError(name + " is open already");
       driver.frames(1);
       return "opened " + name;
     }},
    {"close PANEL",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       if (!UICtrl::Inst->IsActivePanel(panelOf(name))) throw DriverError(name + " is not open");
       UICtrl::Inst->EndPanel(panelOf(name));
       driver.frames(1);
       return "closed " + name;
     }},
};

}  // namespace
