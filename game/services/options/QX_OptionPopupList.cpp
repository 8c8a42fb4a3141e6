/*
 * Shows one option as a button that opens a list of choices: standby, frame rate or language. The
 * first click creates the choices, and later clicks only open or close the list. Picking one
 * writes the setting, disables the chosen button, enables the others that are on offer and closes
 * the list. BtnList, LabelList and isOffered run in parallel, so an index means the same choice in
 * all three.
 */
#include "game/services/options/QX_OptionPopupList.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/SleepTimeoutPanel.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/services/options/GameOption.h"
#include "game/services/options/QX_LanguagePanel.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_OptionPopupList);

using Text = Excel::LanguageEnum;

namespace {

// These values are the tags of the choices and also the indexes into standbyTexts, so both must
// keep the same order.
enum Standby { On = 0, Off = 1, Now = 2 };
constexpr Text standbyTexts[] = {Text::OptionText_SleepMode_Dropdown001, Text::OptionText_SleepMode_Dropdown002,
                                 Text::OptionText_SleepMode_Dropdown003};
constexpr int frameRates[] = {30, 45, 60};

std::string LanguageName(Excel::LanguageList language) {
  return LocalizationUI::GetUiText(Excel::AttributeOf(language).TitleText);
}

}  // namespace

std::string QX_OptionPopupList::Present() const {
  switch (Toggle) {
    case OptionToggle::SleepTimeOutOnOff:
      return LocalizationUI::GetUiText(standbyTexts[GameOption::SleepTimeOut() ? On : Off]);
    case OptionToggle::FrameRate:
      return std::to_string(GameOption::FrameRate());
    case OptionToggle::Language:
      return LanguageName(Excel::SheetList::Language());
    // Other toggles have no list, and their button stays without a text.
    default:
      return {};
  }
}

void QX_OptionPopupList::SetToggle(const OptionbtnAttribute&) {
  ShowInfo();
  Open(false);
  btnLabel->setText(Present());
}

void QX_OptionPopupList::OnClickToggle() {
  // FirstCall is false until the first click, so the choices are made once, and before the list is
  // opened for the first time.
  if (!std::exchange(FirstCall, true)) CreateChoices();
  Open(!TableOnOff);
}

void QX_OptionPopupList::Open(bool on) {
  TableOnOff = on;
  tableOption->node().setActive(on);
  Bg->setActive(on);
  // Arranged after it was activated, and on each opening, so that choices made just before are
  // placed too.
  if (on) tableOption->arrange();
}

void QX_OptionPopupList::CreateChoices() {
  if (Toggle == OptionToggle::SleepTimeOutOnOff) {
    bool isOn = GameOption::SleepTimeOut();
    // The present state is disabled and its opposite enabled, while "Now" can be picked in either
    // state.
    CreateBtn(LocalizationUI::GetUiText(standbyTexts[On]), On, !isOn);
    CreateBtn(LocalizationUI::GetUiText(standbyTexts[Off]), Off, isOn);
    CreateBtn(LocalizationUI::GetUiText(standbyTexts[Now]), Now, true);
  } else if (Toggle == OptionToggle::FrameRate) {
    for (int rate : frameRates) CreateBtn(std::to_string(rate), rate, rate != GameOption::FrameRate());
  } else if (Toggle == OptionToggle::Language) {
    for (auto& attribute : Excel::Languages())
      CreateBtn(LanguageName(attribute.language), int(attribute.language),
                attribute.language != Excel::SheetList::Language());
  }
}

void QX_OptionPopupList::CreateBtn(const std::string& text, int tag, bool enabled) {
  auto& table = tableOption->node();
  Node* made = world().part<Templates>().copy(OriginBtn->node(), &table);
  // The running number keeps the names apart: the third frame rate becomes "002_60".
  made->rename(fmt::format("{:03}_{}", BtnList.size(), text));
  made->setActive(true);
  Button& button = *made->get<Button>();
  Label& label = *made->find<Label>();
  label.setText(text);
  BtnList.emplace_back(&button);
  LabelList.emplace_back(&label);
  // A language without texts would only bring English.
  isOffered.push_back(Toggle != OptionToggle::Language || QX_LanguagePanel::IsReadable(Excel::LanguageList(tag)));
  // The callback holds plain references, so the label and the button have to live as long as it
  // can fire.
  button.onClick.add(this, [this, &label, &button, tag] { SelectBtn(label, button, tag); });
  // Reads the flag that was pushed just above, so the order matters.
  SetIsEnable(label, button, enabled && isOffered.back());
}

void QX_OptionPopupList::SetIsEnable(Label& label, Button& button, bool enabled) {
  button.setEnabled(enabled);
  label.setColor(enabled ? EnableColor : DisableColor);
  label.setShadow(enabled ? Color::clear() : ShadowColor);
}

void QX_OptionPopupList::SelectBtn(Label& label, Button& chosen, int tag) {
  if (Toggle == OptionToggle::SleepTimeOutOnOff) {
    // "Now" is an action and no setting: it leaves before the buttons and the text are updated, so
    // the choice shown before stays and "Now" can be picked again.
    if (tag == Now) {
      Open(false);
      SleepTimeoutPanel::rightnowSleepActive = true;
      node().findUp<BasePanel>()->EndPanel();
      return;
    }
    // Without an account nothing is stored, and the list stays open as it was.
    if (!Account::isSetInst()) return;
    // The tag On is 0, but the option stores 1 for on, so the tag cannot be passed as it is.
    Account::Inst->option->SetSleepTimeOut(tag == On ? 1 : 0);
  } else if (Toggle == OptionToggle::FrameRate) {
    GameOption::FrameRate(tag);
  } else if (Toggle == OptionToggle::Language) {
    QX_LanguagePanel::ChangeLanguage(Excel::LanguageList(tag));
  }
  // After 45 is picked from 30, 45 and 60, only 30 and 60 can be pressed. A language without texts
  // stays disabled whatever is chosen.
  for (std::size_t i = 0; i < BtnList.size(); i++)
    SetIsEnable(*LabelList[i], *BtnList[i], BtnList[i] != &chosen && isOffered[i]);
  btnLabel->setText(label.text());
  Open(false);
}
