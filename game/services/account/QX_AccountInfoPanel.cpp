/*
 * Fills the account panel: the player's id, the bonuses of the account level, and lines of account
 * data under group headings. The first InitChild with an account and sheets copies the template
 * nodes and gathers every line in AccountTextList; later ones find that list filled and only
 * refresh the texts. Each line keeps the index of its row and looks it up again, so its value is
 * taken from the account as it is at that moment.
 */
#include "game/services/account/QX_AccountInfoPanel.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/services/account/UserId.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/AccountLv.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_AccountText);
REGISTER_COMPONENT(QX_AccountCategory);
REGISTER_COMPONENT(QX_AccountInfoPanel);

using App::Enum::STATS;
using Excel::SheetList;

// --- a line ----------------------------------------------------------------------------------------------------------

static bool IsStat(const Excel::AccountData& row) { return row.StatTitle.Text.size() < 2; }

void QX_AccountText::RefrshInfo(const Excel::AccountData& row) {
  // The index is kept rather than the row, as the other RefrshInfo has no argument and must find
  // the row by itself.
  accountData = row.Idx;
  RefrshInfo();
}

void QX_AccountText::RefrshInfo() {
  auto* row = SheetList::Inst->dic_AccountData->TryGetValue(accountData);
  if (!row) return;
  // A title of fewer than two characters marks a row that shows a stat, and its name then comes
  // from the stat's type and target. Other rows bring their own title.
  Title->setText(IsStat(*row) ? LocalizationUI::GetUiText(Excel::LanguageDic::GetStatsName(
                                    App::Enum::STAT_TARGET(row->StatTarget), STATS(row->StatType), true))
                              : row->StatTitle.ToString());
  LB_Present->setText(SetStatus(*row));
}

std::string QX_AccountText::SetStatus(const Excel::AccountData& row) const {
  const Account& account = *Account::Inst;
  if (!IsStat(row)) {
    const std::string& key = row.StatTitle.Text;
    if (key == "AcoountDataStatTitle_001") {
      // A stage that is not in the table gives an empty text.
      auto* stage = SheetList::Inst->dic_StageData->TryGetValue(account.loopStageNum->MaxClearStage);
      return stage ? std::to_string(stage->STAGE_ID()) : "";
    }
    if (key == "AcoountDataStatTitle_002")
      return TimeControl::ConvertSecToTimeTypeString(double(account.loopStageNum->CurrentPlayTime()), 1);
    return key == "AcoountDataStatTitle_003" ? FormatText("{0:P2}", 0) : "";
  }
  auto stat = STATS(row.StatType);
  // What the guild's passive skill gives is added before the value is scaled, so it has to be in
  // the same unit as the account's own.
  BigIntegerExtend value = account.AccountState[stat] + double(account.Guild->PassiveSkillValue(row.StatType));
  bool hasFraction = false;
  std::string unit = SheetList::Localization ? SheetList::Localization->GetStatusType(stat, hasFraction) : "";
  // Percentages are kept as shares: 0.05 is shown as 5 with the sign behind it. Without a
  // localization the unit is empty and the share is shown unscaled.
  if (unit == Excel::LanguageDic::PerStr) value = value * 100;
  switch (stat) {
    case STATS::HP:
    case STATS::ATK:
    case STATS::DEF:
      return FormatText("{0}{1}", value.ToDisplay(), unit);
    case STATS::LEVEL_DOWN:
      return FormatText("{0}{1}", value.ToOriginString(true), unit);
    default:
      // Every other stat goes through a float and gets two decimals.
      return FormatText("{0:F2}{1}", value.ToFloat(), unit);
  }
}

// --- a group ---------------------------------------------------------------------------------------------------------

void QX_AccountCategory::CreateData(std::vector<Ref<QX_AccountText>>& lines, const QX_AccountText& origin,
                                    const Rows& rows) {
  // The group must have at least one row, since its heading is read from the first.
  CategoryName->setText(rows.front()->SubTitle);
  for (auto* row : rows) {
    Node* made = world().part<Templates>().copy(origin.node(), &StatusTable->node());
    made->setActive(true);
    // The list belongs to the panel and is shared by all groups, which lets a later opening
    // refresh the lines without going through the groups.
    lines.emplace_back(made->get<QX_AccountText>());
    lines.back()->RefrshInfo(*row);
  }
  // Once, after the last line is in, so that the table places them all together.
  StatusTable->arrange();
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_AccountInfoPanel::InitChild(const PanelData&) {
  // The id is set before the check, so it is shown even when there is no account or no sheet.
  LB_PlayerID->setText(UserId::Shown());
  if (!Account::Inst || !SheetList::Inst) return;
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  constexpr int karmaBegins = 100;
  int level = Account::Inst->accountLV->CurrentLV;
  ShowBonus(constants.AccountLv_GoldBonusRate, constants.AccountLv_GoldBonusMaxRate, level, *AccountLvGoldPrev,
            *AccountLvGoldNext, *AccountLvGoldArrow);
  accountLvKarmaObj->setActive(level > karmaBegins);
  // This bonus counts from the level after karmaBegins: at 100 it is hidden, and 101 is worked out
  // as level 1.
  if (level > karmaBegins)
    ShowBonus(constants.AccountLv_TicketBonusRate, constants.AccountLv_TicketBonusMaxRate, level - karmaBegins,
              *accountLvKarmaPrev, *accountLvKarmaNext, *accountlvKarmaArrow);

  // Copying the templates again would show every line twice.
  if (!AccountTextList.empty()) {
    for (auto& line : AccountTextList) line->RefrshInfo();
  } else {
    CreateLines();
  }
  TellGuide(GuideMove::Account);
  Reposition();
  start(RepositionAgain());
}

/// Now and at the next level; at the end of the way only the most. In floats, as the bonus itself is worked out.
void QX_AccountInfoPanel::ShowBonus(float rate, float most, int level, Label& now, Label& next, Node& arrow) {
  auto percent = [](float value) { return FormatText("+{0:F2}%", value * 100); };
  // With a rate of 0.5 and a most of 1.25, level 2 shows +100.00% and then +125.00%, as the 1.5 to
  // come is cut. At level 3 the present 1.5 is past the most, so only +125.00% stays, without an
  // arrow.
  float present = rate * float(level), coming = rate * float(level + 1);
  bool isMost = most <= present;
  now.setText(isMost ? "" : percent(present));
  now.node().setActive(!isMost);  // it would hold its place in the row
  next.setText(percent(isMost ? most : std::min(most, coming)));
  arrow.setActive(!isMost);
}

void QX_AccountInfoPanel::CreateLines() {
  std::vector<QX_AccountCategory::Rows> groups;
  for (auto& row : SheetList::Inst->dic_AccountData->Values()) {
    // Rows of one subtitle come together even when they are apart in the table. The groups stand
    // in the order in which their subtitles first appear.
    auto group = std::ranges::find(groups, row.SubTitle.Text, [](auto& rows) { return rows.front()->SubTitle.Text; });
    if (group == groups.end())
      groups.push_back({&row});
    else
      group->push_back(&row);
  }
  for (auto& rows : groups) {
    Node* made = world().part<Templates>().copy(CategorOrigin->node(), &ScrollGrid->node());
    // The name is the group's place, counted from 0. With three digits 002 sorts before 010, also
    // as text. The subtraction needs rows to be a reference into groups, not a copy.
    made->rename(fmt::format("{:03}", &rows - groups.data()));
    made->setActive(true);
    made->get<QX_AccountCategory>()->CreateData(AccountTextList, *Origin, rows);
  }
}

void QX_AccountInfoPanel::Reposition() {
  ScrollGrid->arrange();
  // The view goes back to its start after the grid has given the groups their places.
  ScrollView->resetPosition();
}

Routine QX_AccountInfoPanel::RepositionAgain() {
  // InitChild does not wait for this; the layout is simply done a second time a tenth of a second
  // later.
  co_await seconds(0.1);
  Reposition();
}

void QX_AccountInfoPanel::OnClickIdCopy() { UserId::Copy(*BtnTF); }
