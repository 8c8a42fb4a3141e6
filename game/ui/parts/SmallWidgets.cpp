/*
 * Helpers that fit small widgets to their text, language or state. They work on widgets that are
 * handed in or linked, and keep nothing between calls. Empty strings carry meaning here: an empty
 * user id gives the fallback text, and an empty reason leaves a button enabled.
 */
#include "game/ui/parts/SmallWidgets.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/controls/Button.h"
#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LanguageList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/parts/QX_ToolTipTouchControl.h"

REGISTER_COMPONENT(LabelSpacer);
REGISTER_COMPONENT(IconText);

std::string UserIdText() {
  using Text = Excel::LanguageEnum;
  if (!Account::Inst || Account::Inst->UID().empty()) return LocalizationUI::GetUiText(Text::UI_ETC_312);
  return fmt::format("{} {}", LocalizationUI::GetUiText(Text::UI_ETC_024), Account::Inst->UID());
}

void LimitWidth(Label& label, float most) {
  // Measured anew before the limit applies, so a label narrowed for a longer text can grow again:
  // with most 200, a text 150 wide keeps 150 and one of 260 gets 200.
  label.setNaturalSize();
  if (label.width() > most) label.setWidth(most);
}

void LabelSpacer::created() {
  bool korean = Excel::SheetList::Language() == Excel::LanguageList::KO;
  if (auto* label = node().get<Label>()) label->setSpacing(float(korean ? space1 : space2));
}

void IconText::SetIconAndLabel(std::string atlas, std::string icon, std::string text) {
  MyExtensions::SetNewImg(*iconSprite, std::move(atlas), std::move(icon));
  labelText->setText(std::move(text));
}

void EnableUnless(engine::Button& button, std::string whyNot) {
  button.setEnabled(whyNot.empty());
  auto* tip = button.node().find<QX_ToolTipTouchControl>();
  if (!tip || tip->description() == whyNot) return;
  // Has to come before the next line, which moves whyNot away.
  tip->node().setActive(!whyNot.empty());
  tip->setDescription(std::move(whyNot));
}
