/*
 * Fills a hero's stat list, one row per stat, with his own value, what is added and the total. The
 * list makes its rows on the first call and reuses them afterwards, handing the same record to
 * each. A row takes one of three paths: the touch hero's ATK, a stat found in the grade table, or
 * a plain value picked by a switch. The first two return early, so their order decides which one
 * wins.
 */
#include "game/characters/details/hero/QX_LeftInfoDetail.h"

#include <limits>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/characters/details/hero/GradeStats.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/GameManager.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"

REGISTER_COMPONENT(QX_LeftInfoDetail);
REGISTER_COMPONENT(QX_LeftInfoDetailItem);

using STATS = App::Enum::STATS;

namespace {

// The order here is the order on screen: row i of the list is filled from entry i.
constexpr STATS StatusList[] = {STATS::ATK, STATS::DEF, STATS::HP,       STATS::CRIT,      STATS::CPOW,
                                STATS::HIT, STATS::DOD, STATS::ATTSPEED, STATS::Breakrate, STATS::Breaktime};

// The second one opens a bracket, so whoever uses it has to append ")".
const std::string total = "[A0EEFF]", bonus = "[00FF7C](+";

std::string Percent(const BigIntegerExtend& value) { return FormatText("{0}%", (value * 100).ToDisplay()); }
// Takes a fraction: 0.125 becomes "12.5%".
std::string Percent(float value) { return FormatText("{0:F1}%", value * 100); }

/// Of his own, and what else the hero in the player's hand hits with.
float BagValue(STATS stat, const AppDataPc& record) {
  float value = record.GameStats()[stat].ToFloat();
  auto* touchHero = dynamic_cast<const AppDataTouchAttack*>(&record);
  // Only HIT of a touch hero gets more than the bag holds.
  if (stat != STATS::HIT || !touchHero) return value;
  float account = Account::Inst->AccountState[STATS::AC_TOUCHATTACK_HIT_UP].ToFloat();
  // A negative account value counts as 0: 0.1 in the bag, -0.05 from the account and 0.02 and 0.03
  // from the skills give 0.15.
  return value + std::max(account, 0.f) + touchHero->GetSkillAddVal_BorrowMaxHit() +
         touchHero->GetSkillAddVal_ActiveCollection();
}

}  // namespace

void QX_LeftInfoDetailItem::SetCharacterInfo(STATS stat, const AppDataPc& record) {
  const Character& hero = record.GetCharacter();
  const Excel::Character& row = *record.PlayerSheet;
  const StatusDetail& bag = record.GameStats();
  int level = record.GetLevel(hero.Level), grade = hero.Grade();
  StatName->setText(GradeStats::Name(stat));

  auto* touchHero = dynamic_cast<const AppDataTouchAttack*>(&record);
  // Stands before the table lookup, so that a touch hero's ATK never gets there.
  if (stat == STATS::ATK && touchHero) {
    Present->setText(record.Calc_ATK(level, grade, true).ToDisplay());
    Upgrade->setText(Percent(bag[stat]));
    Total->setText(total + touchHero->Final_Origin_ATK().ToDisplay() + bonus + touchHero->CalcAdditionATK() + ")");
    return;
  }
  for (auto& grown : GradeStats::All) {
    if (grown.own != stat) continue;
    BigIntegerExtend base = (record.*grown.value)(level, grade), more = grown.Bonus(record);
    Present->setText(base.ToDisplay());
    Upgrade->setText(Percent(bag[stat]));
    // The bonus is taken from the bare base, not from the raised one: base 100, bag 0.5 and bonus
    // 0.2 show 150 and (+20). Without a bonus the final value stands alone.
    Total->setText(total + (more.isSigned() > 0
                                ? (base * (1 + bag[stat])).ToDisplay() + bonus + (base * more).ToDisplay() + ")"
                                : (record.*grown.final)().ToDisplay()));
    return;
  }

  const Excel::LanguageDic& words = *Excel::SheetList::Localization;
  float added = BagValue(stat, record), own = 0;
  std::string addedText = Percent(added);
  // No limit unless a case sets one, so the min below leaves the other stats as they are.
  float limit = std::numeric_limits<float>::max();
  switch (stat) {
    case STATS::CRIT:
      own = row.CRIT;
      break;
    case STATS::HIT:
      own = row.HIT;
      break;
    case STATS::DOD:
      own = row.DOD;
      break;
    case STATS::ATTSPEED:
      own = row.ATTSPEED;
      // Caps the total only: own 1.0 and added 0.8 still show in full, while a limit of 1.5 holds
      // the total at 1.5.
      limit = GameManager::IsRun() ? row.Max_ATTSPEED_S2 : row.Max_ATTSPEED;
      break;
    case STATS::CPOW:
      own = row.CPOW;
      addedText = Percent(bag[stat]);
      break;
    case STATS::Breakrate:
      // The record gives the whole, so the own part is what remains: 0.3 with 0.1 added leaves
      // 0.2, and the total comes back to 0.3.
      own = record.Breakrate() - added;
      break;
    case STATS::Breaktime:
      own = record.Breaktime() - added;
      addedText = words.GetStatsString(stat, added);
      break;
    default:
      break;
  }
  Present->setText(words.GetStatsString(stat, own));
  Upgrade->setText(std::move(addedText));
  Total->setText(total + words.GetStatsString(stat, std::min(own + added, limit)));
}

void QX_LeftInfoDetail::SetCharacterInfo(const AppDataPc& record) {
  // Has to be read before the loop, which fills the rows.
  bool isNew = rows.empty();
  for (std::size_t i = 0; i < std::size(StatusList); i++) {
    if (i == rows.size()) {
      Node* made = world().part<Templates>().make("UI/Details/StatRow", &GridView->node());
      // A failed row is kept as an empty entry, so that later rows still match their stats.
      rows.emplace_back(made ? made->get<QX_LeftInfoDetailItem>() : nullptr);
    }
    if (rows[i]) rows[i]->SetCharacterInfo(StatusList[i], record);
  }
  // Later calls change only the texts and leave the scroll position alone.
  if (!isNew) return;
  GridView->arrange();
  statScroll->invalidateBounds();
  statScroll->resetPosition();
}
