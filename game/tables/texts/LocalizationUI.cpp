/*
 * Finds the text for a key in the Localization table and falls back to the key itself, so an
 * unknown key stays visible on the screen. Ids become keys first and then take the same path, as
 * do the label component and the ranking names.
 */
#include "game/tables/texts/LocalizationUI.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(LocalizationUI);

std::string LocalizationUI::GetUiText(std::string_view key) {
  // Taken once into a local, so that the test and the lookup use the same table even if another
  // thread replaces it in between.
  auto texts = Excel::SheetList::Localization;
  const std::string* text = texts ? texts->TryGetValue(key) : nullptr;
  return text ? *text : std::string(key);
}

std::string LocalizationUI::GetUiText(Excel::LanguageEnum code) { return GetUiText(KeyOf(code)); }

void LocalizationUI::created() {
  auto* label = node().get<engine::Label>();
  if (!label) throw std::runtime_error("not Find UILabel");
  label->setText(GetUiText(code));
}

std::string TextAttribute::GetDescription(int type) {
  using enum Excel::LanguageEnum;
  switch (type) {
    case 1:
      return LocalizationUI::GetUiText(UI_RANKING_TYPE_1);  // PVPRANKING
    case 4:
      return LocalizationUI::GetUiText(UI_RANKING_TYPE_2);  // StageRanking
    case 5:
      return LocalizationUI::GetUiText(UI_RANKING_TYPE_3);  // KingdomRanking
    case 7:
      return LocalizationUI::GetUiText(UI_RANKING_TYPE_4);  // KingdomRankingWeekly
  }
  // A kind without a case, such as 2, gives an empty string and not a key.
  return {};
}
