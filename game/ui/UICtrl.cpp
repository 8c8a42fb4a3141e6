/*
 * Opens panels from templates and keeps two records of them: Control, from id to instance, and
 * backButtons, the receivers of the back key. ShowPanel enters a panel into both once its Init is
 * done, and ClosePanel takes it out of both. The receivers are sorted late: a change of the list
 * or a raised panel sets UpdateBackBtnList, and the next press or query sorts. The manager
 * outlives scenes; ClearAllPopup closes what is open, while stackPanel can carry a panel over to
 * the next mode.
 */
#include "game/ui/UICtrl.h"

#include "engine/draw/Text.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LanguageList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/TouchSounds.h"

REGISTER_COMPONENT(UICtrl);

void UICtrl::created() {
  // A restart brings a second manager. The first one stays, and only shows the first screen again.
  bool first = !Inst;
  if (first) {
    Inst = this;
    node().keepAcrossScenes();
    node().add<TouchSounds>();
  }
  // Goes through Inst, since a second manager destroys its own node right below and would take the
  // first screen with it.
  if (!LogoObject.empty()) Inst->CreateResource(LogoObject);
  if (!first) node().destroy();
}

void UICtrl::destroyed() { Control.clear(); }

/// Whenever other texts are loaded, labels take theirs anew, those of panels in the pool too.
void UICtrl::update() {
  // Compares the identity of the loaded texts, not the language. Holding on to the old ones also
  // keeps new texts from getting the same address and passing for the old.
  if (shownTexts == Excel::SheetList::Localization) return;
  shownTexts = Excel::SheetList::Localization;
  world().part<Fonts>().setLanguage(Excel::AttributeOf(Excel::SheetList::Language()).TargetLanguage);
  world().part<Texts>().setLookup([](const std::string& key) { return LocalizationUI::GetUiText(key); });
}

BasePanel* UICtrl::ShowPanel(UI_PANEL panel, const PanelData& data) { return ShowPanel(panel, PanelType::NONE, data); }

BasePanel* UICtrl::ShowPanel(UI_PANEL panel, PanelType isPanelType, const PanelData& data) {
  const PanelControl* control = PanelControl::GetDescription(panel);
  if (!control || IsActivePanel(panel)) return nullptr;
  std::string_view path = control->path;
  if (!world().part<Templates>().has(path)) {
    log::warning("the panel {} does not open: there is no template {}", nameOf(panel), path);
    return nullptr;
  }
  Node* made = Resource::LoadResource(path, ResourceState::Popup, &node());
  if (!made) return nullptr;  // the log says what is wrong with the file
  auto* opened = made->get<BasePanel>();
  if (!opened) {
    log::error("the template {} of the panel {} is no panel: its root needs a class that derives from BasePanel", path,
               nameOf(panel));
    Resource::Release(made, true);
    return nullptr;
  }
  opened->isPanelType = isPanelType == PanelType::NONE ? control->isPanelType : isPanelType;
  try {
    opened->Init(panel, control->isAutoClose, data);
  } catch (...) {
    opened->SilentEndPanel(true);  // half open, and not among those that anybody could close
    throw;
  }
  // It may have closed while it opened, and may even be open again by now.
  if (opened->IsOpen() && opened->PanelId() == panel && !IsActivePanel(panel)) {
    // A nested opening during Init may have registered this panel already. A second entry in
    // backButtons would have it asked twice for one press.
    Control[panel] = opened;
    AddBackButton(opened);
  }
  // Returned even if the panel has closed again meanwhile, so a result does not prove that it is
  // open.
  return opened;
}

static bool PassesByItself(UI_PANEL panel) {
  return panel == UI_PANEL::QX_ToolTip || panel == UI_PANEL::QX_ToastMessage;
}

bool UICtrl::IsMainScreenFree() const {
  return std::ranges::none_of(Control, [](auto& panel) {
    auto& [id, open] = panel;
    // A tutorial that waits for its moment is open without a trace.
    if (id == UI_PANEL::QX_TutorialPopUpObject && !QX_TutorialObject::IsSpeaking()) return false;
    // Strips on the Bottom layer do not count as covering the main screen.
    return open && !PassesByItself(id) && open->isPanelType > PanelType::Bottom;
  });
}

BasePanel* UICtrl::ShowAboveAll(UI_PANEL panel, const PanelData& data) {
  PanelType layer = PanelType::Normal;
  // Starts from Normal, so with nothing but a Bottom strip open the result is 1000, and with a
  // TopView panel it is 10000. Bubbles are left out, or one on TopView would lift the next one
  // there for no other reason.
  for (auto& [id, open] : Control)
    if (open && !PassesByItself(id)) layer = std::max(layer, open->isPanelType);
  BasePanel* open = GetComponetPanel(panel);
  if (!open) return ShowPanel(panel, layer, data);
  open->Raise(layer);
  UpdateBackBtnList = true;
  return nullptr;
}

BasePanel* UICtrl::GetComponetPanel(UI_PANEL panel) const {
  auto found = Control.find(panel);
  return found == Control.end() ? nullptr : found->second.get();
}

void UICtrl::EndPanel(UI_PANEL panel) {
  if (BasePanel* open = GetComponetPanel(panel)) open->EndPanel();
}

void UICtrl::ClosePanel(UI_PANEL panel, BasePanel& closed) {
  auto found = Control.find(panel);
  // Compares the instance too, so that one that closes late cannot remove another that is open
  // under the same id.
  if (found != Control.end() && found->second == &closed) Control.erase(found);
  RemoveBackButton(&closed);
}

void UICtrl::StartStackPanel(UI_PANEL addstackPanel, std::initializer_list<UI_PANEL> panels) {
  for (UI_PANEL panel : panels) ShowPanel(panel);
  for (; !stackPanel.empty(); stackPanel.pop_front())
    if (stackPanel.front() != addstackPanel) ShowPanel(stackPanel.front());  // else the mode begins once more
  // Queued after the loop, or it would open at once. Start with A and {S}: S opens and A waits.
  // Start again with {S}: S opens, then A, and the queue is empty.
  if (addstackPanel != UI_PANEL::NONE) stackPanel.push_back(addstackPanel);
}

// --- the back key ----------------------------------------------------------------------------------------------------

void UICtrl::AddBackButton(BackButton* receiver) {
  backButtons.push_back(receiver);
  UpdateBackBtnList = true;
}

void UICtrl::RemoveBackButton(BackButton* receiver) {
  std::erase(backButtons, receiver);
  UpdateBackBtnList = true;
}

void UICtrl::SortBackButtons() {
  // Highest order first; the stable sort leaves receivers of equal order in the order in which
  // they were added.
  if (std::exchange(UpdateBackBtnList, false))
    std::stable_sort(backButtons.begin(), backButtons.end(),
                     [](auto* a, auto* b) { return a->BackButtonOrder() > b->BackButtonOrder(); });
}

int UICtrl::IndexOfCurrentPosition(BackButton* receiver) {
  SortBackButtons();
  auto found = std::find(backButtons.begin(), backButtons.end(), receiver);
  return found == backButtons.end() ? -1 : int(found - backButtons.begin());
}

/// A bubble is no screen: whoever goes back means what lies below it. Alone it keeps the question whether to quit away.
void UICtrl::BackBtnCtrl() {
  bool hadBubble = false;
  for (UI_PANEL panel : {UI_PANEL::QX_ToolTip, UI_PANEL::QX_ToastMessage})
    if (BasePanel* bubble = GetComponetPanel(panel)) bubble->EndPanel(), hadBubble = true;
  SortBackButtons();
  // Walks over a copy, because a receiver may close panels and so change the list. The search in
  // the real list skips those that went away meanwhile, whose pointers may be dangling. A receiver
  // that returns false passes the press on.
  for (BackButton* receiver : std::vector(backButtons)) {
    bool stillThere = std::find(backButtons.begin(), backButtons.end(), receiver) != backButtons.end();
    if (stillThere && receiver->BackButtonControl()) return;
  }
  if (hadBubble) return;
  using Text = Excel::LanguageEnum;
  QX_NoticePanel::ViewPopupPanelBtn(Text::UI_ETC_079, Text::UI_ETC_055, Text::UI_ETC_080,
                                    [this] { world().device().quit(); });
}

// --- scenes ----------------------------------------------------------------------------------------------------------

void UICtrl::ClearAllPopup(bool returnLogo) {
  // A copy again: closing a panel erases its entry from Control through ClosePanel, which would
  // break the loop over the map itself.
  for (auto& [panel, open] : std::map(Control))
    if (open) open->SilentEndPanel(returnLogo);
  StencilEnabledPanel = UI_PANEL::NONE;
  if (returnLogo) stackPanel.clear();  // somebody else may come in next
}

Node* UICtrl::CreateResource(std::string_view path) {
  Node* made = world().part<Templates>().make(path, &node());
  if (made) made->setTag(nameOf(ResourceState::LeaveSceneAfterRemove));
  return made;
}

void UICtrl::SetStencilEnabledPanel(UI_PANEL panel) {
  // Stored before the event goes out, so that handlers that read it see the new value.
  StencilEnabledPanel = panel;
  GameEventSubject::SendGameEvent(panel == UI_PANEL::NONE ? GameEventType::ENABLE_STENCIL_MASK
                                                          : GameEventType::DISABLE_STENCIL_MASK);
}
