// For scripts: an attempt at a raid boss, and how it goes.
#include <algorithm>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/UnitID.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/raid/season/RaidDetail.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

namespace {

/// Without a raid team whoever fights on the road, and then the others.
void FillParty(RaidPlan& plan) {
  if (plan.party.size() > 1) return;
  for (int id : RaidDetail::Candidates())
    if (plan.party.size() < CurrentUserRaidData::MostHeroes && std::ranges::count(plan.party, id) == 0)
      plan.party.push_back(id);
}

const char* kindOf(int type) {
  switch (type) {
    case RaidPlan::Wave::SemiBoss:
      return "lesser boss";
    case RaidPlan::Wave::Timed:
      return "timed wave";
    case RaidPlan::Wave::Boss:
      return "boss";
    default:
      return "ambush";
  }
}

const char* phaseOf(const MainBattle_Raid& raid) {
  if (raid.State == STAGE_STATE::IDLE) return "in flight";
  if (raid.State == STAGE_STATE::BATTLE) return "fight";
  bool won = raid.State == STAGE_STATE::END || raid.State == STAGE_STATE::DELAY_BATTLE_END;
  return won ? "won" : raid.RemainTime() > 0 ? "lost" : "lost, the time is up";
}

std::vector<std::string> Tell(const MainBattle_Raid& raid) {
  std::vector<std::string> lines{
      fmt::format("{}, {:.2f} s left, camera at {:.2f}", phaseOf(raid), raid.RemainTime(), raid.cameraPosition.x)};
  for (auto& wave : raid.Waves().StillToCome())
    lines.push_back(fmt::format("to come: {} at {:g}, {} HP", kindOf(wave.RegenType), wave.at, wave.hp.ToDisplay()));
  if (const RaidBoss* boss = RaidBoss::Inst.get())
    lines.push_back(fmt::format("boss {}: {}/{} HP, state {}, {}; skill {} in {:.2f} of {:g} s", boss->Data().Idx(),
                                boss->NowHP.ToDisplay(), boss->MaxHP().ToDisplay(), int(boss->State()), boss->aniName,
                                boss->NextSkill(), boss->TimeToSkill(), boss->FullTime()));
  RaidBattleLog* log = raid.Plan().form->carriesOver ? Account::Inst->Raid->CurrentBattleLog.get() : nullptr;
  if (log && log->LastCallBossGroup == raid.Plan().group)
    for (auto& [key, damage] : log->BattleAttakMonster())
      lines.push_back(fmt::format("carried over: monster {} has taken {}", key, damage));
  if (raid.Vanish().IsInForce())
    lines.push_back(fmt::format("vanished for {:.2f} s, there are still {}", raid.Vanish().SecondsLeft(),
                                fmt::join(raid.Vanish().WhoStands(), ", ")));
  for (GameUnit& hero : raid.ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    lines.push_back(fmt::format("hero {}: {} HP at {:.2f}, state {}, {}, did {}", hero.Data().Idx(),
                                hero.NowHP.ToDisplay(), hero.MainTF().position().x, int(hero.State()), hero.aniName,
                                raid.Damage().Of(hero.Data().Idx()).ToDisplay()));
  return lines;
}

/// Stands before a boss of the guild, in his area, with the raid's team until the guild's raid has one of its own.
RaidPlan PlanOfGuild(int idx) {
  auto& bosses = *Excel::SheetList::Inst->dic_GuildBattleMonsterData;
  const Excel::GuildBattleMonsterData* boss = idx ? bosses.TryGetValue(idx) : &*bosses.Values().begin();
  if (!boss) throw DriverError("there is no such boss");
  GuildRaidControl& guild = *Account::Inst->Guild->raid;
  guild.CurrentBattle = boss;
  if (auto& record = Account::Inst->Raid->CurrentPlayRaid; guild.guildBattleTeam->empty() && record)
    *guild.guildBattleTeam = record->BattlePartyList();
  return RaidPlan::Of(*boss);
}

Answer March(Driver& driver, RaidPlan plan) {
  FillParty(plan);
  std::size_t team = plan.party.size();
  int boss = plan.group;
  MainBattle_Raid::Begin(std::move(plan));
  driver.frames(2);
  return fmt::format("{} march to boss {}", team, boss);
}

/// Who did how much, as its result lists them.
std::string SharesOf(const MainBattle_Raid& raid) {
  DamageRanking ranking = DamageRanking::OfHeroes(raid.Damage().All());
  std::vector<int> percents = ranking.Percents();
  std::string text;
  for (std::size_t i = 0; i < percents.size(); i++)
    text += fmt::format("{}{} {} %", i ? ", " : "", ranking.heroes[i].first, percents[i]);
  return text;
}

/// There and back, as somebody would play who taps for the touch hero and fires every skill that is ready. Damage is
/// carried over to the next attempt as it is for a player.
std::string FightRaid(Driver& driver) {
  constexpr int tapEvery = 15, longest = 400;  // frames; seconds
  float left = 1, time = 0;
  std::string shares;
  bool isOver = ScreenPlay::WaitFor(
      driver, longest,
      [&] {
        auto* raid = dynamic_cast<MainBattle_Raid*>(MainBattle::Inst.get());
        if (!raid) return false;
        if (RaidBoss* boss = RaidBoss::Inst.get(); boss && boss->MaxHP() > 0)
          left = (boss->NowHP / boss->MaxHP()).ToFloat();
        if (raid->State == STAGE_STATE::BATTLE) {
          time = raid->RemainTime();
          shares = SharesOf(*raid);
          if (TouchAttack::Ins) driver.run("tap 0 -2");
          ScreenPlay::FireSkills();
        }
        return ScreenPlay::IsOpen(UI_PANEL::QX_RaidResultPanel);
      },
      tapEvery);
  if (!isOver) throw DriverError("the raid does not end");
  bool won = !MainBattle::Inst->isNpcWin;
  driver.frames(120);
  driver.run("click QX_RaidResultPanel/ConfirBtn");
  ScreenPlay::WaitFor(driver, 20, [] { return !dynamic_cast<MainBattle_Raid*>(MainBattle::Inst.get()); });
  driver.frames(60);
  return (won ? fmt::format("beaten with {:.0f} s left", time) : fmt::format("{:.1f} % of him left", 100 * left)) +
         "; damage: " + shares;
}

const DriverCommand raidCommands[] = {
    {"raid [guild] [BOSS]\nmarches to the present boss, to another (raid 101, a row of his sheet), or to one of the "
     "guild's (raid guild 1001); during the attempt it tells how that goes",
     [](Driver& driver, Words words) -> Answer {
       auto* now = dynamic_cast<MainBattle_Raid*>(MainBattle::Inst.get());
       if (now && words.empty()) return Tell(*now);
       if (!Account::isSetInst()) driver.run("enter closing");
       if (Words rest = words; !rest.empty() && rest.next() == "guild")
         return March(driver, PlanOfGuild(rest.empty() ? 0 : int(rest.number())));
       auto& bosses = *Excel::SheetList::Inst->dic_BossRaidGroup;
       const Excel::BossRaidGroup* boss = Account::Inst->Raid->BossGroupSheet;
       if (!words.empty())
         boss = bosses.TryGetValue(int(words.number()));
       else if (!boss && bosses.Count())
         boss = &*bosses.Values().begin();
       if (!boss) throw DriverError("there is no such boss");
       return March(driver, RaidPlan::Of(*boss));
     }},
    {"raid-fight [BOSS]\nan attempt there and back, with taps and skills: what is left of the boss, who did how much",
     [](Driver& driver, Words words) -> Answer {
       driver.run(words.empty() ? "raid" : "raid " + words.next());
       return FightRaid(driver);
     }},
};

}  // namespace
