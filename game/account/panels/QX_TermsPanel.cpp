/*
 * Shows two documents with a check box each and records that the player accepts them. The second
 * item is a copy made once at creation; each opening fills both and clears their checks. Accepting
 * ticks what is still open and closes a moment later.
 */
#include "game/account/panels/QX_TermsPanel.h"

#include "engine/device/Preferences.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_TermsPanelItem);
REGISTER_COMPONENT(QX_TermsPanel);

using Excel::LanguageEnum;

void QX_TermsPanelItem::SetItem(std::string title, std::string url) {
  TitleLabel->setText(std::move(title));
  OpenUrl = std::move(url);
  SetActiveOnOff(false);
}

void QX_TermsPanelItem::SetActiveOnOff(bool on) {
  ActiveOnOff = on;
  CheckBox->setActive(on);
}

/// The text is the document itself, with \n between its paragraphs, or the address of one.
void QX_TermsPanelItem::OnclickDetailView() {
  // Holds for https as well.
  if (OpenUrl.starts_with("http")) {
    FirebaseManager::OpenWebPage(OpenUrl);
    return;
  }
  std::string document = OpenUrl;
  // Each turn replaces a backslash and the letter n, two characters, by one line break, until no
  // pair is left. It works on a copy, so OpenUrl stays as it was set.
  for (std::size_t at; (at = document.find("\\n")) != document.npos;) document.replace(at, 2, "\n");
  QX_NoticePanel::ViewPopupPanel(TitleLabel->text(), std::move(document));
}

void QX_TermsPanel::created() {
  PrivateItem = world().part<Templates>().copy(originItem->node(), &ItemGrid->node())->get<QX_TermsPanelItem>();
}

void QX_TermsPanel::InitChild(const PanelData&) {
  // Accepting switches it on and nothing switches it off before the next opening.
  TouchBlockObj->setActive(false);
  ItemGrid->reposition();
  auto text = [](LanguageEnum id) { return LocalizationUI::GetUiText(id); };
  originItem->SetItem(text(LanguageEnum::UI_ETC_400), text(LanguageEnum::UI_ETC_405));
  PrivateItem->SetItem(text(LanguageEnum::UI_ETC_401), text(LanguageEnum::UI_ETC_406));
}

void QX_TermsPanel::OnclickBtn() {
  world().part<Preferences>().set("UserTermsInit", 1);
  // With both boxes ticked by hand there is nothing new to see, so the panel closes at once.
  if (originItem->ActiveOnOff && PrivateItem->ActiveOnOff) return EndPanel();
  TouchBlockObj->setActive(true);
  originItem->SetActiveOnOff(true);
  PrivateItem->SetActiveOnOff(true);
  start(CloseSoon());
}

/// The player sees what was accepted.
Routine QX_TermsPanel::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}
