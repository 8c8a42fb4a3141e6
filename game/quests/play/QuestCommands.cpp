// For scripts: what the player does, without doing it, and the gift of the day.
#include <algorithm>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/EventAttendData.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/attendance/Attendance.h"
#include "game/quests/attendance/QX_EventAttend.h"
#include "game/quests/counting/Quests.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

namespace {

struct Action {
  std::string_view name;
  AchievementManager::State state;
};
// Spelling the name once keeps the typed word and the enumerator the same: ACTION(BossKill)
// becomes {"BossKill", AchievementManager::BossKill}.
#define ACTION(name) {#name, AchievementManager::name}
constexpr Action actions[] = {
    ACTION(MonsterKill),
    ACTION(BossKill),
    ACTION(WaveClear),
    ACTION(StageClear),
    ACTION(GetWeapon),
    ACTION(CharacterLevelup),
    ACTION(CharacterGradeUp),
    ACTION(UseCharacterSkill),
    ACTION(UseTouchSkill),
    ACTION(Battle_PvP),
    ACTION(Battle_Dungeon),
    ACTION(Battle_Elevator),
    ACTION(ADD_CHARACTER),
    ACTION(ADD_COSTUME),
    ACTION(Upgrade_Weapon),
    ACTION(Upgrade_Memorial),
    ACTION(Upgrade_PartyPassive),
    ACTION(CharacterKilled),
    ACTION(AccountLevelUp),
    ACTION(Stage_50_100_Clear),
    ACTION(Battle_GuildRaid),
    ACTION(GuildSupport),
    ACTION(CharacterLevelUpNew),
    ACTION(CharacterGradeUpNew),
    ACTION(UpgradeLegendaryWeapon),
    ACTION(Show_Ad),
    ACTION(Transcendence_LvUp),
    ACTION(Milage_Product_Purchase),
};
#undef ACTION

// Throws rather than dereferencing an account that is not there, so a command that comes through
// here stops with a message before it changes anything.
Account& Live() {
  if (!Account::isSetInst()) throw DriverError("no account is loaded");
  return *Account::Inst;
}

const DriverCommand questCommands[] = {
    {"did ACTION [COUNT] [KIND]\nreports what the player would do (did BossKill 1 2)",
     [](Driver&, Words words) -> Answer {
       std::string name = words.next();
       // The match is exact and minds the case: "BossKill" is found, "bosskill" ends in the error
       // below.
       auto action = std::ranges::find(actions, name, &Action::name);
       if (action == std::end(actions)) throw DriverError("nobody reports " + name);
       // Words are taken in order, so KIND can only follow a COUNT. "did BossKill 1 2" reports
       // count 1 and kind 2, while a bare "did BossKill" reports count 1 and kind -1.
       int count = words.empty() ? 1 : int(words.number());
       Live().achievement->UpdateQuestData(action->state, count, words.empty() ? -1 : int(words.number()), true);
       return {};
     }},
    // Takes the gift of the day, so that its panel lets go.
    {"attend\ntakes the gift of the day",
     [](Driver& driver, Words) -> Answer {
       // Called just for its check: without an account it throws before the gift is touched.
       Live();
       if (QX_EventAttend::HasGift())
         if (auto* day = QX_EventAttend::TakeToday()) RewardAddControl::ApplyRewardItem(Excel::RewardOf(*day));
       // The panel may not be up, or the interface may not exist yet; then there is nothing to
       // close and no frame is run.
       if (UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_EventPanel)) {
         UICtrl::Inst->EndPanel(UI_PANEL::QX_EventPanel);
         driver.frames(1);
       }
       return {};
     }},
    {"quests [STEP]\nhow far the player's goals are; with a step the guide stands there",
     [](Driver& driver, Words words) -> Answer {
       // The step is set by building a whole new guide from a map that holds just "_i". The old
       // control is destroyed with that, so a reference to it must not be kept across this block;
       // the one used for the report is fetched afterwards.
       if (!words.empty()) {
         engine::Map stored;
         stored.set("_i", int(words.number()));
         Live().GuideQuest = std::make_unique<GuideQuestControl>("GuideQuest", stored);
         // Sent after the exchange, so that listeners who look at the account find the new guide.
         GameEventSubject::SendGameEvent(GameEventType::GUIDEQUEST_REFRESH_UI_VIEW);
         driver.frames(1);
       }
       AchievementManager& quests = *Live().achievement;
       auto& sheets = *Excel::SheetList::Inst;
       std::vector<std::string> rows;
       // An achievement whose id has no row in the sheet is left out of the report.
       for (auto& [id, progress] : quests.Achievements())
         if (auto* row = sheets.dic_Achievement->TryGetValue(id))
           rows.push_back(fmt::format("{}: level {}, {}{}", std::string(row->Name), progress.level(),
                                      progress.value(*row), progress.CanReceive(*row) ? ", can be claimed" : ""));
       // Indexed by the number of the quest's state: 0 adds nothing, 1 and 2 add their words. A
       // further state needs an entry here.
       constexpr const char* states[] = {"", ", can be claimed", ", claimed"};
       // Going by the sheet's keys gives the rows the sheet's order; a quest that the player does
       // not have is skipped.
       for (int id : sheets.dic_DailyQuest->KeyList)
         if (auto* quest = quests.DailyQuests().TryGetValue(id))
           rows.push_back(fmt::format("today, {}: {} of {}{}", id, quest->value(),
                                      (*sheets.dic_DailyQuest)[id].QuestParameter, states[int(quest->state())]));
       GuideQuestControl& guide = *Live().GuideQuest;
       if (auto* step = guide.GetCurrentTableData())
         rows.push_back(fmt::format("guide, step {}: {} of {}: {}", step->Idx, guide.ProgressCount(),
                                    step->QuestParameter, std::string(step->QuestName)));
       return rows;
     }},
};

}  // namespace
