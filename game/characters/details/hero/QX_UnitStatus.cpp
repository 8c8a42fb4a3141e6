/*
 * Shows one value of a hero beside the value it would have one grade higher, and the bonus on top.
 * The configured type picks the path: the grade itself, the touch hero's attack, or a stat from
 * the grade table. All paths end in the same four labels.
 */
#include "game/characters/details/hero/QX_UnitStatus.h"

#include "game/characters/collections/heroes/Character.h"
#include "game/characters/details/hero/GradeStats.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_UnitStatus);

void QX_UnitStatus::Show(std::string title, std::string present, std::string upgrade, std::string added) {
  LB_Title->setText(std::move(title));
  LB_Present->setText(std::move(present));
  LB_Upgrade->setText(std::move(upgrade));
  LB_New->setText(std::move(added));
}

void QX_UnitStatus::BlankAllText() { Show("", "", "", ""); }

void QX_UnitStatus::SetUnitGradeStatus(const Character& hero) {
  // The type is a plain number from the settings; this check also keeps the table index below
  // within 0 to 2.
  if (!hero.Tag || type < Grade || type > HP) return BlankAllText();
  const AppDataPc& record = *hero.Tag;
  int grade = hero.Grade();
  bool hasNext = GradeUp::Of(hero).end != GradeUp::End::max;
  // At the highest grade the arrow and the next value are hidden, though the text is still set.
  Arrow->setActive(hasNext);
  LB_Upgrade->node().setActive(hasNext);
  if (type == Grade) {
    // With an original grade of 5 and a present one of 7, the texts are made from 5 and 2, then 6
    // and 2.
    int own = hero.OriginGrade, bonus = grade - own;
    std::string text = bonus ? LocalizationUI::GetUiText("GradeEnhanceLabelText") : "{0}";
    return Show(LocalizationUI::GetUiText("UI_StatName_064"), FormatText(text, own, bonus),
                FormatText(text, own + 1, bonus), LocalizationUI::GetUiText("StatNameText_AddStat"));
  }
  int level = record.GetLevel(hero.Level);
  auto* touchHero = dynamic_cast<const AppDataTouchAttack*>(&record);
  if (type == Atk && touchHero)
    return Show(GradeStats::Name(App::Enum::STATS::ATK), touchHero->Final_Origin_ATK().ToDisplay(),
                record.Calc_ATK(level, grade + 1, false).ToDisplay(), "(+" + touchHero->CalcAdditionATK() + ")");
  const GradeStats& stat = GradeStats::All[std::size_t(type) - 1];
  // The factor applies to both grades: base 100, next base 120 and 0.5 in the bag give 150 and
  // 180.
  BigIntegerExtend base = (record.*stat.value)(level, grade), own = 1 + record.GameStats()[stat.own];
  Show(GradeStats::Name(stat.own), (base * own).ToDisplay(), ((record.*stat.value)(level, grade + 1) * own).ToDisplay(),
       "(+" + (base * stat.Bonus(record)).ToDisplay() + ")");
}
