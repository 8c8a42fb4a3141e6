// Small services of the application object, which many rooms ask for.
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/tables/sheets/Cell.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// A value that is a text is read like a cell of a sheet.
template <class T>
T parsedText(const Value& value) {
  const std::string* text = value.ifText();
  try {
    return text ? Excel::ReadCell<T>(*text) : 0;
  } catch (const Excel::CellError&) {
    return 0;
  }
}

template <class T>
T parsedWhole(const Value& value) {
  if (!value.isNumber()) return parsedText<T>(value);
  std::int64_t whole = value.integer();
  return std::in_range<T>(whole) && value == Value(whole) ? T(whole) : 0;  // a fraction is no integer
}

}  // namespace

std::int64_t GameManager::GetParse_Long(const Value& objData) { return parsedWhole<std::int64_t>(objData); }
int GameManager::GetParse_Int(const Value& objData) { return parsedWhole<int>(objData); }
float GameManager::GetParse_Float(const Value& objData) {
  if (!objData.isNumber()) return parsedText<float>(objData);
  double number = objData.number();
  return std::abs(number) <= std::numeric_limits<float>::max() ? float(number) : 0;
}

int GameManager::SkillUseLimit(SceneList mode, int skillNumber) {
  constexpr int unlimited = 99'999'999;
  const SkillUses& uses = BattleRules::Of(mode).skillUses;
  auto limit = skillNumber == 1 ? uses.first : skillNumber == 2 ? uses.second : nullptr;
  return limit ? int((*Excel::SheetList::Inst->dic_CONST).*limit) : unlimited;
}

std::string GameManager::RunStageRegionName() {
  using Text = Excel::LanguageEnum;
  constexpr Text names[] = {Text::AcceTapName_01, Text::AcceTapName_02, Text::AcceTapName_03, Text::AcceTapName_04,
                            Text::AcceTapName_05};
  if (!IsRun() || !Account::Inst) return {};
  int area = Account::Inst->accountLV->runAreaStageType;
  return area >= 1 && area <= 5 ? LocalizationUI::GetUiText(names[area - 1]) : std::string();
}

Color GameManager::ActiveGradeColor(int grade, std::string_view orgHexaDecimal) {
  constexpr std::string_view colors[] = {"#FFBB70", "#73FF2D", "#40EBFF", "#FD40FF", "#FF5B00"};
  return Color::parse(grade >= 1 && grade <= 5 ? colors[grade - 1] : orgHexaDecimal).value_or(Color::white());
}
