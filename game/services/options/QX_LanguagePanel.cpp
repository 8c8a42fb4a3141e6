/*
 * Lets the player choose a language and restarts the game in it. A click on a language sends
 * SELECT_LANGUAGE with its number; the panel remembers it and the language buttons redraw
 * themselves, but nothing else changes until the choice is confirmed. Confirming switches the
 * language and opens a notice, whose answer saves the account and goes back to the logo scene.
 */
#include "game/services/options/QX_LanguagePanel.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"

REGISTER_COMPONENT(QX_LanguagePanel);
REGISTER_COMPONENT(LanguageBtn);

using Excel::LanguageList;
using Excel::SheetList;

bool Excel::readSetting(std::string_view text, LanguageList& language) {
  // For an unknown text the language keeps the value it had, and the result is false.
  auto found = LanguageFrom(text);
  if (found) language = *found;
  return found.has_value();
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_LanguagePanel::InitChild(const PanelData&) {
  confirmBtn->SetEventDelegate([this] { OnClickConfirm(); });
  confirmBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  // Starts with the language in use, so confirming without a new choice just closes the panel.
  tmpChangeLang = SheetList::Language();
  grid->arrange();
}

void QX_LanguagePanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::SELECT_LANGUAGE) tmpChangeLang = LanguageList(ge.ReadInt());
}

void QX_LanguagePanel::OnClickConfirm() {
  if (tmpChangeLang == SheetList::Language()) return EndPanel();
  ChangeLanguage(tmpChangeLang);
}

bool QX_LanguagePanel::IsReadable(LanguageList language) {
  return std::ranges::find(ReadLocalJsonData::ReadableLanguage, language) != ReadLocalJsonData::ReadableLanguage.end();
}

static Task<> SaveAndRestart() {
  SmallConnectPanel::ShowSmallConnectingPanel();
  // The restart waits for this save, so that what the player did last is written before the scene
  // is left.
  co_await Account::LastSave();
  SmallConnectPanel::EndSmallConnectingPanel();
  GameManager::Inst->RestartLogoScene();
}

void QX_LanguagePanel::ChangeLanguage(LanguageList language) {
  SheetList::ChangeLanguage(language);
  // Comes after the switch, so the sheets are made for the new language, and before the notice,
  // which can then draw on them.
  ReadLocalJsonData::CreateSheetList();
  using Text = Excel::LanguageEnum;
  auto restart = [] { SaveAndRestart().forget(); };
  // The language is already switched, so the notice gets the restart for two of its actions and
  // nothing for the third: none of them leads back to the old language.
  if (auto* popup = QX_NoticePanel::ViewPopupPanelBtn(Text::LanguageChangeText, Text::UI_ETC_011,
                                                      Text::UI_Option_Btn_06, restart, {}, restart))
    popup->SetFatal();
  // Does not wait for the answer to the notice, and also happens if no popup was returned.
  FirebaseManager::StopBattle();
}

// --- a language ------------------------------------------------------------------------------------------------------

/// The list goes by name: first those that can be chosen.
void LanguageBtn::created() {
  // Names are compared as text, hence the two digits: a readable language numbered 3 begins with
  // "0_03" and stands before an unreadable one with "1_01". Without the padding, 10 would come
  // before 2.
  node().rename(fmt::format("{}_{:02}_{}", QX_LanguagePanel::IsReadable(language) ? 0 : 1, int(language),
                            AttributeOf(language).name));
}

void LanguageBtn::ChildUpdateAllInfo() { RefreshBtn(SheetList::Language()); }
// EventList() asks for SELECT_LANGUAGE alone, so the number in the event is taken as a language
// without a look at its type.
void LanguageBtn::HandleGameEvent(GameEvent& ge) { RefreshBtn(LanguageList(ge.ReadInt())); }
void LanguageBtn::OnClick() { GameEventSubject::SendGameEvent(GameEventType::SELECT_LANGUAGE, int(language)); }

void LanguageBtn::RefreshBtn(LanguageList selected) {
  bool isSelected = language == selected;
  std::string name = LocalizationUI::GetUiText(AttributeOf(language).TitleText);
  // Both labels carry the same name and only one is active, so the look changes with the selection
  // but the text does not.
  langOnLabel->setText(name);
  langOffLabel->setText(name);
  langOnLabel->node().setActive(isSelected);
  langOffLabel->node().setActive(!isSelected);
  langBtn->setPicture(isSelected ? "But_B_B" : "But_Challenge02");
  langBtn->setDisabledPicture("But_B_D");
  langBtn->setEnabled(QX_LanguagePanel::IsReadable(language));
}
