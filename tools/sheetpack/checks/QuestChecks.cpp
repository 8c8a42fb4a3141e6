// Achievements, the quests of a day, the steps of the guide, and gifts for those who come back.
#include <algorithm>
#include <numeric>
#include <optional>

#include "game/core/UnitID.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/attendance/Attendance.h"
#include "game/quests/counting/Quests.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/stages/StageData.h"
#include "tools/sheetpack/Rewards.h"

using Excel::AchievementDic;
using Excel::DailyQuestDic;
using sheetpack::CheckReward;
using sheetpack::Refuse;

namespace {

/// As far as anybody can come.
struct Ends {
  // The last three begin at 0 because the constructor adds to them or takes a maximum over rows.
  // An empty sheet therefore leaves an end of 0, and whatever asks for 1 or more is refused.
  int stages, accountLevel, heroes = 0, heroLevel = 0, grade = 0;

  // The row that Stage_Max names supplies its STAGE_ID as the last stage, or 0 if there is no such
  // row. The account level is a count of rows, so it equals the highest level only while that
  // sheet has one row for each level from 1.
  explicit Ends(const Excel::SheetList& sheets)
      : stages(sheets.dic_StageData->TryGetValue(int(sheets.dic_CONST->Stage_Max))
                   ? sheets.dic_StageData->TryGetValue(int(sheets.dic_CONST->Stage_Max))->STAGE_ID()
                   : 0),
        accountLevel(int(sheets.dic_AccountLv->Count())) {
    // The barricade has a row among the characters but is no hero, so it adds 0 where the others
    // add 1.
    for (int id : sheets.dic_Character->Keys()) heroes += id != Excel::CharacterDic::BarricadeIndex;
    // The two caps are maxima taken apart from each other; they may come from different rows.
    for (auto& limit : sheets.dic_LvUpLimit->Values()) {
      heroLevel = std::max(heroLevel, limit.LvLimit_Char);
      grade = std::max(grade, limit.LvLimit_CharGrade);
    }
  }
};

/// What an achievement can count to; none when there is no end.
std::optional<int> EndOf(const Excel::SheetList& sheets, const Ends& ends, const Excel::Achievement& row) {
  // No value and 0 mean different things to the caller: without a value the row is skipped, while
  // 0 refuses each demand above it.
  switch (row.Type) {
    case AchievementDic::AccountLevelUp:
      return ends.accountLevel;
    case AchievementDic::Stage_50_100_Clear:
      return ends.stages;
    case AchievementDic::ADD_CHARACTER:
      return ends.heroes;
    case AchievementDic::CharacterLevelUpNew:
      // A count of rows again, not the heroLevel cap by which the guide is measured.
      return int(sheets.dic_CharLvUp->Count());
    case AchievementDic::CharacterGradeUpNew:
      return ends.grade;
    // Type_2 names the weapon, its grade picks the row of costs, and the last Lv_Cap there is the
    // end. If a link is missing the end is 0, so an achievement for an unknown weapon is refused
    // rather than passed over.
    case AchievementDic::Legendary_Weapon_Upgrade: {
      auto* weapon = sheets.dic_Arms->TryGetValue(row.Type_2);
      auto* costs = weapon ? sheets.dic_ArmsLvUp->TryGetValue(weapon->Grade) : nullptr;
      return costs && !costs->Lv_Cap.empty() ? costs->Lv_Cap.back() : 0;
    }
    default:
      return {};
  }
}

}  // namespace

// Compares what the whole chain of levels asks for with the end from EndOf. Rows without an end or
// without levels are skipped here; achievementsCanBeClaimed looks at the length of the lists.
CHECK(achievementsCanBeReached) {
  const Ends ends(sheets);
  for (auto& row : sheets.dic_Achievement->Values()) {
    auto end = EndOf(sheets, ends, row);
    if (!end || row.Ach_Level.empty()) continue;
    // Totals count from the start of the account, so only the last entry matters; otherwise each
    // level counts afresh and the entries add up. With 10, 20, 30 a total asks for 30, the other
    // kind for 60.
    bool isTotal = AchievementDic::IsAbsolute(row.Type) && !AchievementDic::IsStep(row.Type);
    int asked = isTotal ? row.Ach_Level.back() : std::accumulate(row.Ach_Level.begin(), row.Ach_Level.end(), 0);
    if (asked > *end)
      refuse("Achievement", row.ID, "Ach_Level", fmt::format("asks for {}, but nobody gets beyond {}", asked, *end));
  }
}

// Steps of the guide are tied to their ends by number, not by a type in the sheet. Whoever moves a
// step or changes what it asks for must change this list too, or it is measured against the wrong
// end.
CHECK(guideCanBeReached) {
  const Ends ends(sheets);
  auto* memorial = sheets.dic_Relic->TryGetValue(1001);
  // Steps about stages stop one short of the last: with 100 stages, 99 passes and 100 is refused.
  // Without relic 1001 the end of step 38 is 0.
  struct {
    std::initializer_list<int> steps;
    int end;
  } const limits[] = {
      {{4, 5, 8, 16, 20, 24}, ends.heroLevel}, {{12, 17, 21, 25}, ends.grade},
      {{30, 31, 43, 44}, ends.heroes},         {{32, 37, 39, 46}, ends.stages - 1},
      {{36, 45}, ends.accountLevel},           {{38}, memorial ? memorial->MaxLevel : 0},
  };
  // A step without a row is passed over, as guideCanBeFollowed reports the gaps.
  for (auto& [steps, end] : limits)
    for (int step : steps)
      if (auto* row = sheets.dic_GuideQuest->TryGetValue(step); row && row->QuestParameter > end)
        refuse("GuideQuest", step, "QuestParameter",
               fmt::format("asks for {}, but nobody gets beyond {}", row->QuestParameter, end));
}

CHECK(achievementsCanBeClaimed) {
  for (auto& row : sheets.dic_Achievement->Values()) {
    CheckReward(sheets, refuse, "Achievement", row.ID, {"RewardType", row.RewardType},
                {"RewardValue", row.RewardValue});
    // Both lists need an entry for each level: MaxLevel 5 with four rewards is refused, while
    // longer lists pass. Testing for less than 1 first keeps a negative MaxLevel from turning into
    // a huge unsigned number.
    for (auto& [column, list] : {std::pair("Ach_Level", &row.Ach_Level), std::pair("Reward", &row.Reward)}) {
      if (row.MaxLevel < 1 || std::size_t(row.MaxLevel) > list->size())
        refuse("Achievement", row.ID, column, "it has no entry for each of MaxLevel");
      if (std::ranges::any_of(*list, [](int entry) { return entry < 1; }))
        refuse("Achievement", row.ID, column, "an entry is below 1");
    }
    // achievementsCanBeReached takes the last total for the largest, which holds only if the list
    // is sorted. Lists that add up may come in any order.
    if (AchievementDic::IsAbsolute(row.Type) && !AchievementDic::IsStep(row.Type) &&
        !std::ranges::is_sorted(row.Ach_Level))
      refuse("Achievement", row.ID, "Ach_Level", "they are totals, so they must rise");
  }
}

CHECK(dailyQuestsCanBeDone) {
  auto& table = *sheets.dic_DailyQuest;
  for (auto& row : table.Values()) {
    // There is no value to hand over, so 0 stands in and carries the name of the kind's column. A
    // kind that has to name a thing, such as a weapon, is thus refused unless its sheet has a row
    // 0.
    CheckReward(sheets, refuse, "DailyQuest", row.Idx, {"QuestRewardType", row.QuestRewardType},
                {"QuestRewardType", 0});
    if (row.QuestParameter < 1) refuse("DailyQuest", row.Idx, "QuestParameter", "it asks for nothing");
    if (row.QuestRewardCount < 1) refuse("DailyQuest", row.Idx, "QuestRewardCount", "it gives nothing");
  }
  // The final quest asks for a number of others and is itself a row, hence the "or equal": of 8
  // rows it may ask for 7 at most. A negative number becomes huge in the cast and is refused as
  // well.
  auto* last = table.FinalDailyQuest;
  if (!last)
    refuse("DailyQuest", "", "QuestType", "there is no final quest, of type 1001");
  else if (std::size_t(last->QuestParameter) >= table.Count())
    refuse("DailyQuest", last->Idx, "QuestParameter", "there are not so many other quests");
}

CHECK(guideCanBeFollowed) {
  namespace UnitID = App::Enum::UnitID;
  // Pairs of a step and the hero it is about.
  constexpr std::pair<int, int> ofHeroes[] = {
      {1, UnitID::BangBaDa}, {6, UnitID::JuSa}, {15, UnitID::JiLyong}, {19, UnitID::SeSe}, {23, UnitID::BaegSeo}};
  auto& table = *sheets.dic_GuideQuest;
  for (int step = 1; step <= GuideQuestControl::CQ_MAX_INDEX; step++)
    if (!table.ContainsKey(step)) refuse("GuideQuest", step, "Idx", "the guide ends before this step");
  for (auto& row : table.Values()) {
    CheckReward(sheets, refuse, "GuideQuest", row.Idx, {"QuestRewardType", row.QuestRewardType},
                {"QuestRewardValue", row.QuestRewardValue});
    if (row.QuestRewardCount < 1) refuse("GuideQuest", row.Idx, "QuestRewardCount", "it gives nothing");
  }
  // A parameter above 0 must go together with a hero who exists. The test works both ways: a hero
  // added to the sheets needs his step switched on, and one taken out needs it set to 0.
  for (auto& [step, hero] : ofHeroes) {
    auto* row = table.TryGetValue(step);
    bool exists = sheets.dic_Character->ContainsKey(hero);
    if (row && (row->QuestParameter > 0) != exists)
      refuse("GuideQuest", step, "QuestParameter",
             exists ? "there is such a hero, so it must ask for him" : "it asks for a hero whom the sheets lack");
  }
}

namespace {

/// The days must run from 1 without a gap: lists find them by their place.
template <class Rows>
void CheckDays(const Refuse& refuse, std::string_view sheet, const Rows& rows) {
  // Rows must come sorted by day. Days 1, 2, 4 are reported at the row of day 4 as "day 3 is
  // missing", and so is the second row of a doubled day 2. Only the first break is told, since all
  // later days would be off as well; no rows at all pass.
  int day = 0;
  for (auto* row : rows)
    if (row->Reward_Day != ++day) return refuse(sheet, row->Key(), "Reward_Day", fmt::format("day {} is missing", day));
}

// Serves each sheet of gifts whose rows have EventType, Class_Type, RewardCount and Reward_Day.
template <class Table>
void CheckGifts(const Excel::SheetList& sheets, const Refuse& refuse, std::string_view sheet, const Table& table) {
  for (auto& [id, row] : table) {
    CheckReward(sheets, refuse, sheet, id, {"EventType", row.EventType}, {"Class_Type", row.Class_Type});
    if (row.RewardCount < 1) refuse(sheet, id, "RewardCount", "it gives nothing");
    bool isFixedSum =
        REWARD_TYPE(row.EventType) == REWARD_TYPE::GOLD || REWARD_TYPE(row.EventType) == REWARD_TYPE::KARMA;
    // Gold and karma are allowed on the first day only.
    if (isFixedSum && row.Reward_Day > 1)
      refuse(sheet, id, "EventType", "a fixed sum buys nothing for who has come far: sacks of gold, box 1501, rise");
  }
}

}  // namespace

CHECK(visitsArePaid) {
  CheckGifts(sheets, refuse, "EventAttend", *sheets.dic_EventAttend);
  CheckGifts(sheets, refuse, "CapsuleAttend", *sheets.dic_CapsuleAttend);
  CheckGifts(sheets, refuse, "EventAttend_7D", *sheets.dic_EventAttend_7D);

  // Pointers are sorted instead of rows, so the sheet keeps its own order.
  std::vector<const Excel::EventAttend*> days;
  for (auto& row : sheets.dic_EventAttend->Values()) days.push_back(&row);
  std::ranges::sort(days, {}, &Excel::EventAttend::Reward_Day);
  CheckDays(refuse, "EventAttend", days);

  // Only the group that the constants name for returning players must have unbroken days;
  // CheckGifts has already gone over the rows of all groups.
  std::vector<const Excel::CapsuleAttend*> back;
  for (auto& row : sheets.dic_CapsuleAttend->Values())
    if (row.Reward_Group == int(sheets.dic_CONST->ReturnUserRewardGroupId)) back.push_back(&row);
  std::ranges::sort(back, {}, &Excel::CapsuleAttend::Reward_Day);
  CheckDays(refuse, "CapsuleAttend", back);

  constexpr int lastTab = 90;  // of those with a name
  // The number of a group is also its tab in UIResource. These rows are not sorted here, so a
  // group that does not come in the order of its days is reported as having a gap.
  for (auto& [group, rows] : sheets.dic_EventAttend_7D->Groups()) {
    const Excel::EventAttend_7D& first = *rows.front();
    CheckDays(refuse, "EventAttend_7D", rows);
    if (group <= lastTab) refuse("EventAttend_7D", first.idx, "UI_Resource_id", "this tab belongs to another list");
    if (!sheets.dic_UIResource->ContainsKey(group))
      refuse("EventAttend_7D", first.idx, "UI_Resource_id", "UIResource has no such tab");
    if (first.Attend_Type != Excel::EventAttend_7D::Consecutive && first.Attend_Type != Excel::EventAttend_7D::Calendar)
      refuse("EventAttend_7D", first.idx, "Attend_Type", "must be 1 or 2");
    // The order of the dates is tested only if both could be read, so a bad date is reported once
    // and not compared. An event may end on the day it starts.
    auto start = Excel::EventAttend_7D::DateOf(first.Start_date), end = Excel::EventAttend_7D::DateOf(first.End_date);
    if (!start) refuse("EventAttend_7D", first.idx, "Start_date", "is no date such as 2026-01-31");
    if (!end) refuse("EventAttend_7D", first.idx, "End_date", "is no date such as 2026-01-31");
    if (start && end && *end < *start) refuse("EventAttend_7D", first.idx, "End_date", "is before the start");
    // The tests above read the type and dates from the first row alone, so the other days have to
    // agree with it.
    for (auto* row : rows) {
      if (row->Attend_Type != first.Attend_Type)
        refuse("EventAttend_7D", row->idx, "Attend_Type", "differs from the other days of the event");
      if (row->Start_date != first.Start_date)
        refuse("EventAttend_7D", row->idx, "Start_date", "differs from the other days of the event");
      if (row->End_date != first.End_date)
        refuse("EventAttend_7D", row->idx, "End_date", "differs from the other days of the event");
    }
  }
}
