// Ten against forty, who are replaced as they fall, for five minutes without anybody who looks; and by turns the same
// walking, searching, flying and hitting in doubles and plain arrays. What a frame of each costs, how the slowest ones
// compare with the usual, what is allocated in frames in which nobody appears, and a hash of the outcome, so that a
// change of it shows. With the word "party" heroes, barricade and touch hero stand in for the ten; with the word "raid"
// ten heroes fight a raid's boss and twenty, and nobody falls; with "run" the touch hero, five who follow him and their
// skills fight forty in the same way.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/device/Files.h"
#include "engine/frame/Bench.h"
#include "engine/frame/TestWorld.h"
#include "game/account/TestAccount.h"
#include "game/battle/arena/ArenaBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/ThreadControl.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/QX_AssetPanel_TouchAttack.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/raid/season/RaidTables.h"
#include "game/run/AppDataRun.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/RunNpcUnit.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/tables/stages/Monsters.h"

using namespace engine;

namespace {

// A turn is 1800 frames, which is 30 seconds at the step of 1/60 that Plain uses; a hundred turns
// are 180000 frames.
constexpr int allies = 10, turns = 100, framesATurn = 60 * 30;
constexpr int stabber = 10101, thrower = 10102;  // every third throws
constexpr int level = 1;
// Not constant, because a raid changes it before anything is built; the raid's boss is one of this
// number.
int enemies = 40;

// Numbers 0 and 1 stab, 2 throws, 3 and 4 stab, 5 throws; among ten allies the throwers are 2, 5
// and 8.
int idOf(int number) { return number % 3 == 2 ? thrower : stabber; }

/// Always the same wave.
struct EndlessRun : MainBattle_Run {
  // Left empty, because BeginRun places the heroes and enemies itself.
  void firstUpdate() override {}
  bool CheckClear() override { return true; }
};

// --- The game --------------------------------------------------------------------------------------------------------

struct Real {
  // Members go in reverse order, so the world must stay first: it outlives the sheets, the account
  // and the references to the battle.
  TestWorld test;
  std::unique_ptr<ShippedSheets> sheets;
  std::unique_ptr<TestAccount> account;
  Ref<MainBattle> battle;
  Ref<ArenaBattle> arena;  // none in a raid or a run
  Ref<MainBattle_Run> run;
  std::vector<double> frames;  // of the turns in which each is timed by itself
  double spent = 0;            // in whole turns
  std::size_t quietAllocations = 0, quietFrames = 0;
  // Also true for a raid and a run: it stands for every battle with heroes from the account, not
  // only for the word "party".
  bool party;

  Real(bool heroes, bool raid, bool runs) : party(heroes || raid || runs) {
    World& world = test.world;
    test.device.content = programFolder() / "../../content";
    test.device.data = programFolder() / "data";
    world.part<Game>();
    sheets = std::make_unique<ShippedSheets>();
    if (party) world.make("game").add<GameManager>();  // with its time and its battle work
    account = std::make_unique<TestAccount>();
    // A fixed seed, or the hash of the outcome could not be compared between two runs of the
    // program.
    world.random().seed(7);
    // Without a GameManager nobody else does these two jobs in a frame, so they are hung into its
    // steps here.
    if (!party) {
      world.during(Step::input, [] { TimeControl::UpdateTime(); });
      world.during(Step::routines, [] { ThreadControl::ThreadingThread(); });
    }
    if (raid) {
      BeginRaid();
      return;
    }
    if (runs) {
      BeginRun();
      return;
    }
    // The rules must be known before the battle is made, as in the game itself: the units ask
    // BattleRules::Now().
    BattleRules::SetNow(&BattleRules::Of(party ? SceneList::Scenario_Loop : SceneList::PvP));
    ArenaBattle::Plan plan;
    plan.level = level;
    plan.again = true;
    if (party) {
      plan.party = {1001, 1002, 1003, 1004, 1005};
      // The account must own the heroes before the plan that names them is carried out.
      for (int id : plan.party) (*account)->characters->AddPC(id, nullptr, false);
      plan.touchHero = plan.barricade = true;
    }
    for (int i = 0; i < allies && !party; i++) plan.allies.push_back(idOf(i));
    for (int i = 0; i < enemies; i++) plan.enemies.push_back(idOf(i));
    auto& camera = world.make("camera").add<engine::Camera>();
    battle = arena = world.make("battle").add<ArenaBattle>();
    arena->SetPlan(plan);
    battle->AdjustCameraScale(camera);
  }
  void BeginRun() {
    GameManager::Mode = SceneList::Scenario_Run;
    BattleRules::SetNow(&BattleRules::Of(SceneList::Scenario_Run));
    auto& heroes = *(*account)->characters;
    heroes.S2_SpawnPosition = {1001, 1002, 1003, 1004, 1005};
    for (int id : {1000, 1001, 1002, 1003, 1004, 1005})
      for (auto& [skill, learned] : heroes.AddPC(id, nullptr, false)->active) learned = 5;
    int place = 0;
    for (int skill : {303401, 303001, 304001, 304101, 303101})
      heroes.TryGetValue(Excel::CharacterDic::TouchAttackIdx)->SetEquipSeason2Skill(place++, skill);
    auto& camera = test.world.make("camera").add<engine::Camera>();
    battle = run = test.world.make("battle").add<EndlessRun>();
    run->AdjustCameraScale(camera);
    run->SetCharacterSpawns();
    // The number 1 keeps frame() from its healing, which comes at multiples of 30.
    for (int i = 0; i < 2; i++) frame(1);
    for (int id : {1000, 1001, 1002, 1003, 1004, 1005})
      run->CreatePC(id)->Init(run->CreateRecord(*heroes.TryGetValue(id), 1), *run, true);
    run->SetBattleStatus(STAGE_STATE::BATTLE);
    for (int i = 0; i < enemies; i++) {
      auto& unit = *BaseUnit::CreateObject<RunNpcUnit>(idOf(i), *run);
      unit.Init(std::make_shared<AppDataRunNPC>(nullptr, idOf(i), float(level)), *run, true);
      // Seven columns and three rows: number 4 stands at x 6, y -2.6. As 7 and 3 share no divisor,
      // the first 21 get places of their own; number 21 stands where number 0 does.
      unit.SetPosition({2 + float(i % 7), -1.7f - float(i % 3) * 0.9f, 0});
    }
    // So much health that nobody falls between two healings, which come 30 frames apart.
    for (GameUnit& unit : battle->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) unit.SetMaxHP(1000000000);
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  }
  void BeginRaid() {
    BattleRules::SetNow(&BattleRules::Of(SceneList::Raid));
    RaidPlan plan;
    // Far more than the whole measurement needs: all its turns together are about 3100 seconds of
    // battle, so time never ends the raid.
    plan.seconds = 1e6;
    plan.landscape = 501;
    plan.party = {1000, 1001, 1002, 1003, 1004, 1005, 1006, 1008, 1010, 1011};
    for (int id : plan.party) (*account)->characters->AddPC(id, nullptr, false);
    for (auto& row : sheets->tables->dic_RaidCharData->Values())
      plan.seats.push_back({row.SpawnPos, {row.MeleeType == 1, row.RangeBonus}});
    plan.BossIdx = 10911;
    plan.MaxHp = 1000000000;
    plan.skills = {{200000201, 5}, {200000205, 5}};
    auto& camera = test.world.make("camera").add<engine::Camera>();
    auto& raid = test.world.make("battle").add<MainBattle_Raid>();
    raid.SetPlan(plan);
    raid.AdjustCameraScale(camera);
    battle = raid;
    for (int i = 0; i < 2; i++) frame(1);
    raid.SetBattleStatus(STAGE_STATE::BATTLE);
    for (int i = 0; i < enemies; i++) {
      // The first is the boss, and the other twenty are common monsters. Both kinds go through the
      // same Init, so the loop needs only their shared base.
      bool leads = i == 0;
      int id = leads ? plan.BossIdx : idOf(i);
      RaidNpcUnitBase& unit = leads ? *BaseUnit::CreateObject<RaidNpcBossUnit>(id, raid)
                                    : *BaseUnit::CreateObject<RaidNpcUnitBase>(id, raid);
      unit.Init(std::make_shared<AppDataLevelNPC>(id, plan.levels), raid, true);
      unit.SetPosition({4 + float(i % 7), -1.7f - float(i % 3) * 0.9f, 0});
    }
    for (UNIT_GENERIC side : {UNIT_GENERIC::PC_UNIT, UNIT_GENERIC::NPC_UNIT})
      for (GameUnit& unit : battle->ctrlList.GetUnit(side)) unit.SetMaxHP(1000000000);
  }
  // Runs before the members are destroyed, while the world and the battle are still there.
  ~Real() { MainBattle::isClearInst(); }

  void frame(int number) {
    test.device.passFrames();
    // In an arena only the heroes are healed, so that enemies go on falling; in a raid or a run
    // both sides are, and the number of fighters stays the same.
    if (party && number % 30 == 0) {  // nobody of them may fall
      for (GameUnit& hero : battle->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) hero.setNowHp(hero.MaxHP());
      if (!arena)
        for (GameUnit& enemy : battle->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) enemy.setNowHp(enemy.MaxHP());
    }
    if (TouchAttack* hero = run ? TouchAttack::Ins.get() : nullptr) {  // somebody taps
      QX_AssetPanel_TouchAttack::addChargeFlag = true;
      for (int place = 0; place < RunSkills::places; place++) run->skills.Tap(place);
      // The order matters: the touch attack is called first, and a normal attack follows only if
      // that call succeeded and the check allows it.
      if (hero->TouchAttackCall(hero->TargetPosition, false, true, false) && hero->CheckNormalAttack())
        hero->NormalAttackCall(false);
    }
    test.world.frame(false);
  }
  void turn() {
    // The clock is read twice for 1800 frames, so its own cost vanishes in the mean.
    double start = microseconds();
    for (int i = 0; i < framesATurn; i++) frame(i);
    spent += microseconds() - start;
  }
  /// The clock costs as much as a frame in plain arrays: these turns say nothing about the mean.
  void turnByFrames() {
    for (int i = 0; i < framesATurn; i++) {
      // Came() only grows, so it betrays a newcomer even in a frame in which another unit left; a
      // count of those present could stay equal.
      std::size_t before = allocations, units = battle->ctrlList.Came();
      double start = microseconds();
      frame(i);
      double took = microseconds() - start;
      if (battle->ctrlList.Came() == units) {
        quietFrames++;
        quietAllocations += allocations - before;
      }
      // Added after the allocations were counted, and before the next frame reads them, so the
      // growth of this vector is charged to no frame.
      frames.push_back(took);
    }
  }
};

// --- The same in plain arrays ----------------------------------------------------------------------------------------

struct Plain {
  enum State { idle, walk, strike, rest, down };
  struct Fighter {
    double x, y, hp, home;
    double atk, def, most, reach, speed;
    // Its meaning goes with the state: in strike the seconds since the start, counting up; in rest
    // and down the seconds left, counting down.
    double timer;
    // An index into all, or -1 for none. It stays good because nobody is ever taken out of that
    // vector: the fallen return in their own place.
    int target;
    State state;
    bool left, throws;
  };
  struct Shot {
    int target, by;
    // Seconds until it lands. A shot has no position, so it cannot miss a target that moves.
    double left;
  };
  std::vector<Fighter> all;
  std::vector<Shot> shots;
  // The seed must not be 0: the shifts in chance() would then give 0 forever.
  std::uint64_t state = 7, hits = 0, fallen = 0;

  explicit Plain(Real& real) {
    // The numbers of the two kinds, from their records.
    for (int side = 0; side < 2; side++)
      for (int i = 0; i < (side ? enemies : allies); i++) {
        const Excel::Monster& row = *real.sheets->tables->dic_Monster->TryGetValue(idOf(i));
        // Columns of three, by whole division: number 4 is in the second column at x 3.8 and in
        // the second row at y -2.6. The allies get the same places mirrored to negative x.
        double x = 2.5 + i / 3 * 1.3, y = -1.7 - i % 3 * 0.9;
        bool throws = idOf(i) == thrower;
        all.push_back({side ? x : -x, y, row.HP, side ? x : -x, row.ATK, row.DEF, row.HP,
                       (throws ? 7 : 0.4) + row.Width, row.MOVSPD, 0, -1, idle, side == 0, throws});
      }
  }
  double chance() {
    // A xorshift generator. Dropping 11 of 64 bits leaves the 53 that a double holds exactly, and
    // the factor brings them to at least 0 and below 1.
    state ^= state << 13, state ^= state >> 7, state ^= state << 17;
    return double(state >> 11) * 0x1p-53;
  }
  /// At a place of its own: where the linker happens to put this loop changes its time by a tenth.
  __attribute__((noinline, aligned(64))) void frame() {
    constexpr double dt = 1 / 60., blow = 0.37, over = 0.76, length = 0.8;
    for (int i = 0; i < int(all.size()); i++) {
      Fighter& one = all[size_t(i)];
      switch (one.state) {
        case idle: {
          // Compared with squares, so nobody is found beyond 30 sideways. Height counts double: 3
          // across and 2 up give 9 + 8 = 17.
          double nearest = 900;
          one.target = -1;
          for (int j = 0; j < int(all.size()); j++) {
            const Fighter& other = all[size_t(j)];
            if (other.left == one.left || other.state == down) continue;
            double dx = other.x - one.x, dy = other.y - one.y, far = dx * dx + 2 * dy * dy;
            if (far < nearest) {
              nearest = far;
              one.target = j;
            }
          }
          // Nobody in sight: he stays idle and searches again in the next frame.
          if (one.target < 0) break;
          // Reach is measured by x alone, here and while walking, since walking changes only x;
          // with height in it he might never arrive.
          one.state = std::abs(all[size_t(one.target)].x - one.x) < one.reach ? strike : walk;
          one.timer = 0;
          break;
        }
        case walk: {
          const Fighter& other = all[size_t(one.target)];
          if (other.state == down) {
            one.state = idle;
          } else if (std::abs(other.x - one.x) < one.reach) {
            one.state = strike;
            one.timer = 0;
          } else {
            one.x += (one.x < other.x ? 1 : -1) * one.speed * dt;
          }
          break;
        }
        case strike: {
          double before = one.timer;
          one.timer += dt;
          // True in one frame of a strike only, the one that crosses 0.37 seconds: the 23rd step,
          // from about 0.367 to 0.383. A thrown shot flies two thirds of a second whatever the
          // distance; a stab over 0.6 lands after 0.02 seconds.
          if (before < blow && one.timer >= blow)
            shots.push_back({one.target, i, one.throws ? 1 / 1.5 : std::abs(all[size_t(one.target)].x - one.x) / 30});
          if (one.timer >= over) {
            one.state = rest;
            // The rest follows the strike, so two blows of one fighter are at least about 1.56
            // seconds apart.
            one.timer = length;
          }
          break;
        }
        case rest:
          if ((one.timer -= dt) <= 0) one.state = idle;
          break;
        case down:
          if ((one.timer -= dt) <= 0) {
            // Only x and health need setting back, because y never changes. His old target does no
            // harm: idle searches anew.
            one.x = one.home;
            one.hp = one.most;
            one.state = idle;
          }
          break;
      }
    }
    // The index moves on only past shots still in flight. A landed one is overwritten by the last,
    // which must then be looked at in the same place.
    for (size_t i = 0; i < shots.size();) {
      Shot& shot = shots[i];
      if ((shot.left -= dt) > 0) {
        i++;
        continue;
      }
      Fighter& other = all[size_t(shot.target)];
      // A shot at somebody already down is spent without a hit, and draws no random number.
      if (other.state != down) {
        // One blow in twenty does half as much again before defence is taken off, and each does at
        // least 1. With attack 10 against defence 12, the usual blow does 1 and the strong one 15
        // - 12 = 3.
        double damage = all[size_t(shot.by)].atk * (chance() < 0.05 ? 1.5 : 1);
        other.hp -= std::max(damage - other.def, 1.);
        hits++;
        if (other.hp <= 0) {
          other.state = down;
          // One step is enough: the next pass over the fighters brings it to 0 and he stands again
          // at home.
          other.timer = dt;
          fallen++;
        }
      }
      shot = shots.back();
      shots.pop_back();
    }
  }
  double spent = 0;
  void turn() {
    double start = microseconds();
    for (int i = 0; i < framesATurn; i++) frame();
    spent += microseconds() - start;
  }
};

// Takes a copy, since it sorts and the caller's order should stay. The list must not be empty. Of
// 3600 frames a share of 0.99 picks index 3563 and 0.5 picks 1799, both rounded down.
double part(std::vector<double> all, double share) {
  std::sort(all.begin(), all.end());
  return all[size_t(double(all.size() - 1) * share)];
}

}  // namespace

int main(int count, char** words) {
  std::string_view word = count > 1 ? words[1] : "";
  // Must come before Real and Plain, whose constructors both read it.
  if (word == "raid") enemies = 21;
  Real real(word == "party", word == "raid", word == "run");
  Plain plain(real);
  BattleQueues::SetSeen(false);
  // Taken by turns, so that a machine that slows down or speeds up meanwhile affects both sides
  // alike.
  for (int i = 0; i < turns; i++) {
    real.turn();
    plain.turn();
  }
  constexpr double measured = turns * framesATurn;
  std::printf("a frame of battle                       %6.2f us\n", real.spent / measured);
  std::printf("the same in plain arrays                %7.3f us\n", plain.spent / measured);
  std::printf("ratio                                   %6.1f\n", real.spent / plain.spent);
  if (real.arena) {
    std::printf("hits %d and %llu, fallen %d and %llu\n", real.arena->hits, (unsigned long long)plain.hits,
                real.arena->fallen, (unsigned long long)plain.fallen);
    // Printed before the further turns below, so that it covers just the hundred measured ones.
    std::printf("hash %016llx\n", (unsigned long long)real.arena->Hash());
  } else {
    std::size_t heroes = 0;
    for ([[maybe_unused]] GameUnit& hero : real.battle->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) heroes++;
    std::printf("heroes %zu, %s, did %s\n", heroes,
                real.battle->State == STAGE_STATE::BATTLE ? "in the fight" : "out of it",
                word == "raid" ? static_cast<MainBattle_Raid&>(*real.battle).Damage().Of(1001).ToDisplay().c_str()
                               : "what he could");
    std::printf("hash %016llx\n", (unsigned long long)ArenaBattle::HashOf(*real.battle));
  }
  for (int i = 0; i < 2; i++) real.turnByFrames();
  std::printf("the slowest hundredth by the median     %6.1f\n", part(real.frames, 0.99) / part(real.frames, 0.5));
  std::printf("allocations a frame when nobody appears %6.3f in %zu frames\n",
              double(real.quietAllocations) / double(std::max<std::size_t>(real.quietFrames, 1)), real.quietFrames);
  BattleQueues::SetSeen(true);
  // The earlier sum is dropped, so that the one turn that follows is divided by its own frames
  // alone.
  real.spent = 0;
  real.turn();
  std::printf("a frame while somebody looks            %6.1f us\n", real.spent / framesATurn);
}
