// For scripts: the way along the main stage.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/BattleQueues.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/run/RunStageNum.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/battle/StageBattle.h"
#include "game/stage/play/HeroTrial.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/SimplePlayer.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/stage/tutorial/TutorialGift.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/screens/QX_Cartoon.h"

namespace {

// Reads a number and the letter right after it: "90m" gives 90 * 60 = 5400, "7d" gives 604800.
// Without a letter, or with an unknown one, the number counts as seconds. Whatever follows that
// letter is dropped, so "1h30m" is one hour. A word that does not begin with a number makes
// std::stod throw.
double secondsOf(const std::string& time) {
  std::size_t unit = 0;
  double value = std::stod(time, &unit);
  char kind = unit < time.size() ? time[unit] : 's';
  return value * (kind == 'd' ? 86400 : kind == 'h' ? 3600 : kind == 'm' ? 60 : 1);
}

/// Whom a script has spared the tutorial lacks the hero with whom it begins, and nobody comes far alone.
void TakeFirstHero() {
  auto& heroes = *Account::Inst->characters;
  // One hero of CharType 1 is enough to leave the account as it is. Otherwise the characters among
  // the gifts of all tutorial steps are handed out, while other kinds of gift are passed over.
  if (std::ranges::any_of(heroes, [](auto& one) { return one.second->PlayerSheet()->CharType == 1; })) return;
  for (auto& step : Excel::SheetList::Inst->dic_Tutorial->Values())
    for (const RewardItem& gift : GiftOf(step))
      if (gift.Type() == REWARD_TYPE::CHARACTER) RewardAddControl::ApplyRewardItem(gift);
}

const DriverCommand stageCommands[] = {
    // Menus stay locked as they are.
    {"skip-tutorial [all]\nnobody tells a story, speaks or points any more; with all the modes do not tell theirs, "
     "either",
     [](Driver&, Words words) -> Answer {
       if (!Account::isSetInst()) throw DriverError("no account is loaded");
       MenuNotifi& seen = *Account::Inst->menuNotifi;
       // Any first word other than "all" counts as if it were missing, and then just the first
       // story in Names is marked as seen.
       bool all = !words.empty() && words.next() == "all";
       for (const char* story : QX_Cartoon::Names)
         if (all || story == QX_Cartoon::Names[0]) seen.UpdateMenunotifi(story);
       // Tutorial steps are marked under their ID written as text, stories under their name; both
       // go into the same MenuNotifi.
       for (auto& step : Excel::SheetList::Inst->dic_Tutorial->Values())
         if (!Excel::TutorialDic::Is(step, Excel::TutorialDic::Status::UILock))
           seen.UpdateMenunotifi(std::to_string(step.ID));
       return {};
     }},
    {"stage [WAVE]\nthe road, or the run mode while the player is in that; with a wave he stands there from now on",
     [](Driver& driver, Words words) -> Answer {
       if (!Account::isSetInst()) throw DriverError("no account is loaded");
       auto& way = *Account::Inst->loopStageNum;
       auto& runs = RunStageNum::Of(*Account::Inst, Account::Inst->accountLV->runAreaStageType);
       if (!words.empty()) {
         int wave = int(words.number());
         // Checked before anything moves, so that an unknown wave leaves both tracks and the
         // battle as they were.
         if (!Excel::SheetList::Inst->dic_StageData->TryGetValue(wave)) throw DriverError("there is no such wave");
         // Works on either track, hence the auto parameter. The highest wave can rise but not
         // fall: with 53 reached, `stage 11` puts him at 11 and keeps 53, while `stage 60` raises
         // it to 60.
         auto stand = [wave](auto& track) {
           track.ChangeStage(wave);
           track.MaxClearStage = std::max(track.MaxClearStage, wave);
           track.SetDieRollBackStageId();
         };
         // Only the track of the mode he is in moves; the other keeps its place.
         GameManager::IsRun() ? stand(runs) : stand(way);
         FireBaseStorageControl::UpdateFlagSet();
         // A battle of this kind that is already going on is emptied and loaded again, or it would
         // go on with the wave from before. With no battle, or one of another kind, the cast gives
         // null and this is skipped.
         if (auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get())) {
           battle->RemoveAll();
           battle->Load();
         }
         driver.frames(2);
       }
       // The row of the main road is reported in the run mode, too; the run's own numbers are then
       // appended to it.
       auto& row = (*Excel::SheetList::Inst->dic_StageData)[way.CurrentStage];
       std::string run;
       if (GameManager::IsRun())
         run = fmt::format("; runs in area {}: stage {}-{}, wave {}, the highest {}, {} defeats",
                           Account::Inst->accountLV->runAreaStageType, Road::run.StageOf(runs.CurrentStage),
                           Road::run.PlaceOf(runs.CurrentStage), runs.CurrentStage, runs.MaxClearStage, runs.StageTry);
       return fmt::format("stage {}-{}, wave {}, the highest {}, {} defeats{}", row.STAGE_ID(), row.WAVE_ID(),
                          way.CurrentStage, way.MaxClearStage, way.StageTry, run);
     }},
    // "10h", "90m"; "7d 1h": an hour a day, and away for the rest. Nobody looks meanwhile.
    {"play [guided|thrifty|pair] TIME [TIME_A_DAY] [run|infinity|road] [SEED]\na simple player sits down for 30m or "
     "10h, with a row for each stage; 7d 1h: an hour a day, with a row for each day. guided: follows the guide, takes "
     "all gifts, tries the great boss ahead, watches an ad a day and spends what piles up; thrifty: the same without "
     "shops and ads; pair: cares for two heroes only; run: in the run mode; infinity: also climbs that dungeon; road: "
     "goes into no other mode",
     [](Driver& driver, Words words) -> Answer {
       // The words are taken strictly in order. `play guided 7d 1h run 5` reads as: guided sets
       // the habits, 7d is the time, 1h the time a day, run the mode and 5 the seed. The first
       // word serves as the time itself if it names no habit.
       std::string time = words.next(), daily;
       SimplePlayer::Habits habits{.isGuided = time == "guided" || time == "thrifty",
                                   .shops = time == "guided",
                                   .trained = time == "pair" ? 2 : 0};
       if (habits.isGuided || habits.trained) time = words.next();
       // After a time in days the next word is read as the time a day, whatever it is. A mode or a
       // seed can therefore follow "7d" only once that time has been given.
       if (time.ends_with('d') && !words.empty()) daily = words.next();
       std::string next = words.empty() ? "" : words.next();
       habits.runs = next == "run";
       habits.only = Outing::To(next);
       habits.goesOut = next != "road";
       // A word that names a mode is used up here and the next one becomes the seed; a word that
       // names none is itself the seed.
       if (habits.runs || habits.only || !habits.goesOut) next = words.empty() ? "" : words.next();
       if (!next.empty()) driver.run("seed " + next);
       BattleQueues::SetSeen(false);
       SimplePlayer player(driver, habits);
       TakeFirstHero();
       // One sitting takes its length in seconds. With a time a day, "7d 1h" becomes int(604800 /
       // 86400) = 7 days of 3600 seconds each.
       auto rows = daily.empty() ? player.Play(secondsOf(time))
                                 : player.PlayDays(int(secondsOf(time) / 86400), secondsOf(daily));
       // The diary comes after the rows of play, and the income is added only for a single
       // sitting.
       for (auto& line : player.Diary()) rows.push_back(std::move(line));
       if (daily.empty()) rows.push_back(player.Income());
       BattleQueues::SetSeen(true);
       return rows;
     }},
    // What somebody who is guided does with his diamonds from now on: this product of the shop or of the boosts, or
    // nothing.
    {"spends [PRODUCT]\nbefore `play`: all his diamonds go into one product, or into none",
     [](Driver&, Words words) -> Answer {
       // No word stores 0, which means no product at all; that differs from an empty optional,
       // where the diamonds go wherever they bring most. The value is static, so it also holds for
       // each later `play` until it is set again.
       Spender::Favourite = words.empty() ? 0 : int(words.number());
       return {};
     }},
    // The same party with each hero in its fourth place, against a wave.
    {"compare-heroes WAVE [BATTLES]\nwhat each hero costs the same parties in time and HP; content/README.md says what "
     "to make of it",
     [](Driver& driver, Words words) -> Answer {
       int wave = int(words.number()), battles = words.empty() ? 8 : int(words.number());
       // The trial needs an account, so one is entered if none is loaded. The tutorial is skipped
       // after that, because skip-tutorial throws without an account.
       if (!Account::isSetInst()) driver.run("enter closing");
       driver.run("skip-tutorial");
       driver.run("give SHOP_BUFF 1000000 30");  // skills fire by themselves
       BattleQueues::SetSeen(false);
       auto rows = HeroTrial(driver, wave, battles).Run();
       BattleQueues::SetSeen(true);
       return rows;
     }},
    // Whoever plays the road has a bench far weaker than those who fight.
    {"raise LEVEL GRADE\nmakes all heroes so strong",
     [](Driver& driver, Words words) -> Answer {
       int level = int(words.number()), grade = int(words.number());
       if (!Account::isSetInst()) driver.run("enter closing");
       // Raise changes the heroes of the loaded account, which is why one is entered first. Two
       // frames pass before the answer is put together.
       HeroTrial::Raise(level, grade);
       driver.frames(2);
       return fmt::format("{} heroes of level {} and grade {}", Account::Inst->characters->Data.size(), level, grade);
     }},
};

}  // namespace
