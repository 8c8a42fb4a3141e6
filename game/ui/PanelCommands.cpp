// What the driver knows of panels: ./drive opens and closes any screen without the way to it.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/lists/TabItemList.h"

namespace {

UI_PANEL panelOf(const std::string& name) {
  if (!UICtrl::Inst) throw DriverError("there is no interface yet");
  if (auto panel = PanelOf(name)) return *panel;
  throw DriverError(name + " is no panel");
}

/// As a script writes it: a number, on or off, the name of a tab, or a text.
PanelData::One valueOf(const std::string& word) {
  if (word == "on" || word == "off") return word == "on";
  if (TabItemList tab = TabOf(word); tab != TabItemList::NONE) return tab;
  try {
    double number = Words(word).number();
    return number == std::floor(number) ? PanelData::One(std::int64_t(number)) : PanelData::One(number);
  } catch (const DriverError&) {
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
  if (!world.part<Templates>().has(path)) throw DriverError(name + " does not open: there is no template " + path);
  auto problems = world.part<Templates>().check(path);
  throw DriverError(fmt::format("{} does not open: {}", name, fmt::join(problems, "; ")));
}

/// One that has no id, by its template.
std::string openTemplate(const std::string& path, const PanelData& values) {
  Node* made = Resource::LoadResource(path, ResourceState::Popup, &UICtrl::Inst->node());
  auto* panel = made ? made->get<BasePanel>() : nullptr;
  if (!panel) throw DriverError(path + " is no panel");
  panel->Init(UI_PANEL::NONE, true, values);
  UICtrl::Inst->AddBackButton(panel);
  return "opened " + path;
}

const DriverCommand panelCommands[] = {
    {"open PANEL [VALUE...]\na screen without the way to it, with what it is opened with: numbers, on, off, tabs, "
     "texts; one that has no name, by its file (open UI/QX_VillagePanel)",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       if (!UICtrl::Inst) driver.frames(1);
       if (!Excel::SheetList::Localization) ReadLocalJsonData::CreateSheetList();  // the game has not come there yet
       PanelData values;
       while (!words.empty()) values.Add(valueOf(words.next()));
       if (name.find('/') != name.npos) return openTemplate(name, values);
       UI_PANEL panel = panelOf(name);
       if (UICtrl::Inst->IsActivePanel(panel)) throw DriverError(name + " is open already");
       refuseAlone(panel);
       if (!UICtrl::Inst->ShowPanel(panel, values)) explain(driver.world(), panel);
       driver.frames(1);
       return "opened " + name;
     }},
    // What the game says, for pictures of it. A tip belongs to the widget that is named first.
    {"say message|toast|tip [NAME] TEXT\na message, a short one, or a bubble at a widget, as the game shows them",
     [](Driver& driver, Words words) -> Answer {
       std::string how = words.next();
       if (!UICtrl::Inst) throw DriverError("there is no interface yet");
       if (how == "message") {
         QX_NoticePanel::ViewPopupPanel(words.rest());
       } else if (how == "toast") {
         ToastMessage::ShowMessage(words.rest(), 2);
       } else if (how == "tip") {
         std::string name = words.next();
         auto found = findShown(driver.world(), name);
         if (found.empty()) throw DriverError(name + " is not visible");
         QX_ToolTip::SetUpdateToolTIpData(words.rest(), found[0].node->worldPosition(), true);
       } else {
         throw DriverError("it says a message, a toast or a tip");
       }
       driver.frames(1);
       return "said";
     }},
    // Opens all tabs that are on the screen, one after another: what cannot be read there, and PICTURE-1.png and on.
    {"legible-tabs PICTURE\n`legible` for all tabs on the screen, with a picture of each",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       std::vector<TabItemList> tabs;
       for (auto& shown : allShown(driver.world()))
         if (auto item = shown.node->get<QX_Game_TabItem>(); item && std::ranges::count(tabs, item->Tab()) == 0)
           tabs.push_back(item->Tab());
       std::vector<std::string> lines;
       for (std::size_t i = 1; i < tabs.size(); i++) {
         GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tabs[i]));
         driver.frames(60);
         driver.run(fmt::format("shot {}-{}.png", picture, i));
         std::string faults = driver.run("legible");  // a line each, and a full stop
         for (std::size_t at = 0, end; (end = faults.find('\n', at)) != faults.npos; at = end + 1)
           lines.push_back(fmt::format("tab {}: {}", i, faults.substr(at, end - at)));
       }
       return lines;
     }},
    // Puts every text whose key begins so on a label, one after another: which of them cannot be read there.
    {"legible-texts LABEL KEY\nputs every text whose key begins so on a label: which of them cannot be read there",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next(), key = words.next();
       auto found = findShown(driver.world(), name);
       auto label = found.empty() ? nullptr : found[0].node->get<Label>();
       if (!label) throw DriverError(name + " is no visible label");
       std::string before = label->text(), line = found[0].path + " \"";
       std::vector<std::string> lines;
       for (auto& [id, text] : *Excel::SheetList::Localization) {
         if (!id.starts_with(key)) continue;
         label->setText(FormatText(text, 10, 10));
         std::string faults = driver.run("legible");
         if (std::size_t at = faults.find(line); at != faults.npos)
           lines.push_back(id + ": " + faults.substr(at, faults.find('\n', at) - at));
       }
       label->setText(before);
       return lines;
     }},
    {"close PANEL\ncloses a screen",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       if (!UICtrl::Inst->IsActivePanel(panelOf(name))) throw DriverError(name + " is not open");
       UICtrl::Inst->EndPanel(panelOf(name));
       driver.frames(1);
       return "closed " + name;
     }},
};

}  // namespace
