#include "game/ui/parts/SmallWidgets.h"

#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"

REGISTER_COMPONENT(LabelSpacer);
REGISTER_COMPONENT(IconText);

void LimitWidth(Label& label, float most) {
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
