/*
 * Fires shots across a small field and checks how long they fly, whom they hit and what is left
 * when they end. Range puts the sender at x -5; a test writes the row of the shot as text, fires
 * it at units placed by hand, works the battle frame by frame and then reads the blows that they
 * have noted. HeroRange gives that sender a hero's record, for what depends on costumes and
 * bonuses. The last test uses a TestParty instead and takes the skill from its hero's own
 * sequence.
 */
#include "game/combat/shots/Projectile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/party/TestParty.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/combat/TestField.h"
#include "game/combat/shots/SkillPuppet.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Costumes.h"

namespace {

using enum PROJECTILE_PARAM;
using testing::ElementsAre;
using testing::IsEmpty;

struct Range : TestField {
  FieldUnit& hero;
  explicit Range(const BattleRules& of = {}) : TestField(of), hero(Hero(1, {-5, 0})) {}

  void Fire(std::string_view shot, FieldUnit& target, ProjectileParam* param = nullptr, std::string_view part = "") {
    Shot(shot);
    const Excel::Active& skill = Skill(part);
    Projectile::CreateProjectile(hero, skill, {target}, skill.Group()[0], param);
  }
  Projectile* Flying() const {
    for (BaseUnit& unit : battle->ctrlList)
      if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE) return static_cast<Projectile*>(&unit);
    return nullptr;
  }
  /// How many frames of battle work it takes until nothing flies any more.
  int Land() {
    int count = 0;
    // The limit turns a shot that never ends into a count of 1000 instead of a test that hangs.
    while (Shots() && count < 1000) {
      Work();
      count++;
    }
    return count;
  }
};

TEST(Projectile, HowLongEachKindFlies) {
  // The frames follow from the way: from x -5 to 5 are 10 units, less the 1 at which it has
  // arrived, so 9 units at 10 a second take 0.9 seconds, or 54 frames at 60 a second. The shot
  // that goes through everybody flies its full 12 units, 1.2 seconds or 72 frames. The check
  // allows 2 frames either way.
  struct {
    const char *what, *shot;
    int frames;
  } cases[] = {
      {"straight, 10 units a second, until it is 1 away", "Type=3", 55},
      {"twice as fast", "Type=3 Velocity=2", 28},
      {"in a curve, a second from end to end", "Type=1 Height=2", 61},
      {"straight all the same when it goes through everybody", "Type=1 Pass=1 Parameter=[12]", 71},
      {"a rocket, from beside its target into his box", "Type=4 PosX=-2 PosY=3", 14},
  };
  for (auto& [what, shot, frames] : cases) {
    SCOPED_TRACE(what);
    Range range;
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire(shot, monster);
    EXPECT_NEAR(range.Land(), frames, 2);
    EXPECT_EQ(monster.blows.size(), 1u);
  }
}

TEST(Projectile, APausedBattleStopsIt) {
  Range range;
  range.Fire("Type=3", range.Monster(2, {5, 0}));
  range.Work(10);
  Vec3 at = range.Flying()->TargetPosition;
  range.battle->StopTimeScale(range.hero);
  range.Work(10);
  EXPECT_EQ(range.Flying()->TargetPosition, at);
}

TEST(Projectile, WhomItMeetsOnItsWay) {
  // Seen from x -5 the way leads past the dead one at -2, then 3 at 0, 2 at 3 and 4 at 6. A reach
  // of 9 ends at x 4, short of the last. A reach of 12 passes x 6, but that monster stands 1.5
  // high, outside the window.
  struct {
    const char *what, *shot;
    std::vector<int> hit;
  } cases[] = {
      {"the first", "Type=3", {3}},
      {"everybody, as far as it flies", "Type=3 Pass=1 Parameter=[9]", {3, 2}},
      {"everybody within its window", "Type=3 Pass=1 Parameter=[12,0,1]", {3, 2}},
      {"nobody but its target", "Type=3 Pass=2", {2}},
  };
  for (auto& [what, shot, hit] : cases) {
    SCOPED_TRACE(what);
    Range range;
    std::vector<int> order;
    FieldUnit &target = range.Monster(2, {3, 0}), &between = range.Monster(3, {0, 0}),
              &behind = range.Monster(4, {6, 1.5f}), &dead = range.Monster(5, {-2, 0});
    dead.isDieUnit = true;
    // Each blow is noted as it lands, so the comparison covers the order and a second hit on the
    // same unit as well as who was hit.
    for (FieldUnit* unit : {&target, &between, &behind, &dead})
      unit->onBlow = [&order, unit] { order.push_back(unit->Data().Idx()); };
    range.Fire(shot, target);
    range.Land();
    EXPECT_EQ(order, hit);
  }
}

TEST(Projectile, MonstersShotsPassHeroesWhereTheRulesSaySo) {
  for (bool pass : {true, false}) {
    Range range({.shotsPassHeroes = pass});
    // The hero of Range stands at x -5, between the monster at 3 and its target at -8, so he is
    // the one whom the shot passes or strikes.
    FieldUnit &barricade = range.Hero(2000, {-8, 0}), &monster = range.Monster(2, {3, 0});
    range.Shot("Type=3");
    const Excel::Active& skill = range.Skill();
    Projectile::CreateProjectile(monster, skill, {barricade}, skill.Group()[0], nullptr);
    range.Land();
    EXPECT_EQ(range.hero.blows.size(), pass ? 0u : 1u);
    EXPECT_EQ(barricade.blows.size(), pass ? 1u : 0u);
  }
}

TEST(Projectile, ItsTargetFalls) {
  struct {
    const char *what, *shot;
    bool someoneElse;
    std::size_t hits;
  } cases[] = {
      {"a curve bends to somebody else", "Type=1 Height=1", true, 1},
      {"or ends without a hit", "Type=1 Height=1", false, 0},
      {"a straight one hits who stands there", "Type=3", true, 1},
      {"or nobody", "Type=3", false, 0},
  };
  for (auto& [what, shot, someoneElse, hits] : cases) {
    SCOPED_TRACE(what);
    Range range;
    FieldUnit &target = range.Monster(2, {5, 0}), &other = range.Monster(3, {5.5f, 0});
    // The second monster stands there in every case, but dead where nobody is to be found, so a
    // shot that took a dead unit for its new target would show.
    other.isDieUnit = !someoneElse;
    range.Fire(shot, target);
    range.Work(5);
    target.isDieUnit = true;
    range.Land();
    EXPECT_THAT(target.blows, IsEmpty());
    EXPECT_EQ(other.blows.size(), hits);
  }
}

/// Effects are counted by the shake that comes with each; whoever is hit shows it himself.
TEST(Projectile, ItsEffectShowsOnce) {
  static int shakes;
  for (const char* shot : {"Type=3", "Type=3 Pass=2", "Type=1 Height=1", "Type=4 PosX=-2 PosY=3"})
    for (const char* what : {"hits", "misses", "finds nobody"}) {
      SCOPED_TRACE(fmt::format("{} {}", shot, what));
      Range range;
      range.sheets->dic_Effects = TestTable<Excel::EffectsDic>({"Idx=1 shake_dur=1 shake_pow=1"});
      FieldUnit& target = range.Monster(2, {5, 0});
      if (what == std::string("misses")) {
        target.record->dod = 100;
        BaseUnit::RandonSeed().seed(3);
      }
      shakes = 0;
      auto count = +[](GameEvent&) { shakes++; };
      GameEventSubject::RegisterHandler(GameEventType::SHAKE_CAMERA, count);
      range.Fire(std::string(shot) + " AttackEffect=1", target);
      range.Work(5);
      if (what == std::string("finds nobody")) target.isDieUnit = true;
      range.Land();
      range.battle->Drain();
      GameEventSubject::UnregisterHandler(GameEventType::SHAKE_CAMERA, count);
      // The flag adds 1 for a blow whose victim shows the effect. With the shakes that come from
      // the shot itself the sum has to be 1: a 2 would mean that both showed it, a 0 that neither
      // did.
      for (auto& blow : target.blows) shakes += blow.effect.bApplyEffect;
      EXPECT_EQ(shakes, 1);
    }
}

TEST(Projectile, ItOutlivesWhoSentIt) {
  for (const char* shot : {"Type=3", "Type=1 Height=1", "Type=4 PosY=3"}) {
    SCOPED_TRACE(shot);
    Range range;
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire(shot, monster);
    range.Work(3);
    // Three frames in, the shot is still under way, so its damage is dealt after the sender has
    // left the field.
    range.battle->DelUnit(range.hero);
    range.Land();
    EXPECT_THAT(monster.Damages(), ElementsAre("100"));
  }
}

TEST(Projectile, AGlaiveFliesOn) {
  // Force falls in equal steps from 1 to MOONGLAIVE_MIN_DMG over the flights after the first. With
  // 3 of them and 0.4 a step is 0.6 / 3 = 0.2, so the hits are 100, 80, 60 and 40, dealt in turn
  // to the two monsters. With 1 flight the single step leads from 100 to 40.
  struct {
    const char* what;
    double flights;
    std::vector<float> others;
    std::vector<std::string> first, second;
  } cases[] = {
      {"to and fro between two, losing force", 3, {8}, {"100", "60"}, {"80", "40"}},
      {"back to the only one there is", 1, {}, {"100", "40"}, {}},
  };
  for (auto& [what, flights, others, first, second] : cases) {
    for (const char* means : {"Target_Indicator=5", "Target_Indicator=4"}) {  // everybody; the nearest
      SCOPED_TRACE(std::string(what) + ", " + means);
      Range range;
      FieldUnit& target = range.Monster(2, {5, 0});
      FieldUnit* other = others.empty() ? nullptr : &range.Monster(3, {others[0], 0});
      ProjectileParam param{{MOONGLAIVE_COUNT, flights}, {MOONGLAIVE_MIN_DMG, 0.4}};
      range.Fire("Type=1 Height=1", target, &param, means);
      range.Land();
      EXPECT_EQ(target.Damages(), first);
      if (other) EXPECT_EQ(other->Damages(), second);
    }
  }
}

TEST(Projectile, AGlaiveThatIsTakenAwayIsGone) {
  Range range;
  ProjectileParam param{{MOONGLAIVE_COUNT, 5}};
  range.Fire("Type=1 Height=1", range.Monster(2, {5, 0}), &param);
  // Taken away during its first flight, with 5 more to come: the removal must not begin the next
  // one.
  range.battle->RemoveProjecTile();
  range.Work();
  EXPECT_EQ(range.Shots(), 0u);
}

TEST(Projectile, WhatDoesNotFly) {
  Range range;
  FieldUnit& monster = range.Monster(2, {5, 0});
  range.hero.LastLookAt = true;
  range.Fire("Type=9 RangeType=5 RangeValue=[12,4]", monster);
  // No frame is worked in between, so the blow has to land within CreateProjectile itself.
  EXPECT_EQ(range.Shots(), 0u);
  EXPECT_EQ(monster.blows.size(), 1u);
}

/// Looks come from a pool, turned as whoever flew with them last.
TEST(Projectile, WhatFliesThroughEverybodyFliesLevel) {
  Range range;
  range.addTemplate("Arrow", "<node/>");
  // From the hero to the monster it is 10 across and 4 up, a slope of about 22 degrees, so these
  // looks go back to the pool turned. The next shot uses the same template and has to set them
  // level again.
  range.Fire("Type=3 Prefab=Arrow", range.Monster(2, {5, 4}));
  EXPECT_GT(range.Flying()->goUnit->rotation(), 10);
  range.battle->RemoveProjecTile();
  range.Fire("Type=3 Pass=1 Parameter=[12] Prefab=Arrow", range.Monster(3, {5, 0}));
  EXPECT_EQ(range.Flying()->goUnit->rotation(), 0);
}

TEST(Projectile, BadRowsAreToldAndLeaveNothing) {
  // Type 8 waits for a clip to say when it hits; it is tried without looks and with a template
  // that holds no puppet, and so no clip.
  for (const char* shot : {"Type=77", "Type=13", "Type=8", "Type=8 Prefab=Still"}) {
    SCOPED_TRACE(shot);
    Range range;
    range.addTemplate("Still", "<node/>");
    range.Fire(shot, range.Monster(2, {5, 0}));
    range.Work();
    EXPECT_EQ(range.Shots(), 0u);
    EXPECT_FALSE(range.logged.empty());
  }
}

TEST(Projectile, ADelayedRocketHitsWhenItsClipSaysSo) {
  // The key stands at 0.1 seconds, some 6 frames after arrival, so 8 frames reach it with either
  // clip. A clip of 0.5 seconds runs on and the shot stays until it is over; one of 0.1 ends with
  // its key, and the shot is gone.
  for (float length : {0.5f, 0.1f}) {
    SCOPED_TRACE(length);
    Range range;
    range.addTemplate("Mine", R"(<puppet file="Mine"/>)");
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before Fire needs it.
    std::ofstream(range.folder / "Mine.puppet.xml") << fmt::format(
        R"(<puppet><bone name="root"/><clip name="idle" length="1"/>
           <clip name="hit" length="{}"><key at="0.1" name="hit"/></clip></puppet>)",
        length);
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire("Type=8 Prefab=Mine", monster);
    range.Work(62);
    EXPECT_THAT(monster.blows, IsEmpty()) << "it has only arrived";
    range.Work(8);
    EXPECT_EQ(monster.blows.size(), 1u);
    EXPECT_EQ(range.Shots(), length > 0.2f ? 1u : 0u);
    range.Land();
    EXPECT_EQ(range.Shots(), 0u);
  }
}

// --- heroes ----------------------------------------------------------------------------------------------------------

/// Who has a hero's record, with bonuses of his own: an opponent's hero is not the player's.
struct HeroRange : Range {
  struct Record : AppDataPc {
    using AppDataPc::AppDataPc;
    StatusDetail own;
    const StatusDetail& GetStats() const override { return own; }
  };
  std::shared_ptr<Character> character;
  std::shared_ptr<Record> record;

  explicit HeroRange(int costume = 0) {
    sheets->dic_Character = TestTable<Excel::CharacterDic>({"ID=7 Ani=7 HP=100 HP_inc=1 Projectile_Base=plain"});
    sheets->dic_Ani = TestTable<Excel::AniDic>({"Idx=7 Scale=1"});
    sheets->dic_Costume = TestTable<Excel::CostumeDic>(
        {"Costume_ID=1 Projectile_Skin=royal", "Costume_ID=2 Projectile_Skin=lost", "Costume_ID=3"});
    sheets->dic_CONST->CHAR_GRADEUP_INC_PAR1 = 1;
    character = std::make_shared<Character>(nullptr, 7, costume);
    hero.unit = record = std::make_shared<Record>(*character);
  }
};

TEST(Projectile, WearsTheCostumeOfItsSender) {
  // Costume 0 is in no row, 2 names a skin that the puppet does not have, and 3 names none: these
  // fall back to the hero's Projectile_Base.
  struct {
    int costume;
    const char* skin;
  } cases[] = {{0, "plain"}, {1, "royal"}, {2, "plain"}, {3, "plain"}};
  for (auto [costume, skin] : cases) {
    HeroRange range(costume);
    range.addTemplate("Blade", R"(<puppet file="Blade"/>)");
    std::ofstream(range.folder / "Blade.puppet.xml") << R"(<puppet><bone name="root"/><slot name="weapon" bone="root"/>
        <skin name="plain"/><skin name="royal"/></puppet>)";
    range.Fire("Type=3 Prefab=Blade", range.Monster(2, {5, 0}));
    EXPECT_EQ(range.Flying()->goUnit->find<Puppet>()->skin()->name(), skin) << costume;
  }
}

TEST(Projectile, APuppetHasAPartOfTheHpOfWhomItCopies) {
  struct Decoy : FieldUnit, SkillPuppet {
    int skill = 0, does = 0;
    void SetSkillIdx(const Excel::Active& row, int idx) override { skill = row.ID, does = idx; }
  };
  for (UNIT_GENERIC side : {UNIT_GENERIC::PC_UNIT, UNIT_GENERIC::NPC_UNIT}) {
    HeroRange range;
    Decoy* decoy = nullptr;
    range.battle->makeDecoy = [&] { return decoy = BaseUnit::CreateObject<Decoy>(7, *range.battle); };
    range.hero.side = side;
    range.record->own.Set(App::Enum::STATS::ADDBONUS_HP, 1);
    range.Fire("Type=12 Parameter=[42]", range.Monster(2, {5, 0}));
    ASSERT_TRUE(decoy);
    EXPECT_EQ(decoy->does, 42);
    EXPECT_EQ(decoy->MainTF().position().x, range.battle->PuppetPlace(side).x);
    EXPECT_EQ(decoy->NowHP, 200) << "100, and as much again by the bonuses of his own";
    EXPECT_EQ(range.Shots(), 0u);
  }
}

TEST(Projectile, RocketsOfOneSkillComeDownSideBySide) {
  TestParty party({.lostWithout = ::Anchor::never});
  auto& hero = party.Stand<EventHandlePcUnit>(1002);
  auto& monster = party.Monster(10101, {3, -2});
  party.sheets.tables->dic_Projectile = TestTable<Excel::ProjectileDic>(
      {"Idx=1 Type=13 RangeType=4 RangeValue=[9] AtkRate=1 PosY=-0.5 Velocity=1 Scale=1"});
  const Excel::Active& skill = *hero.Data().SkillSeq.SkillSeq()[0];
  // The last argument picks the row with Idx 1 written above instead of that of the part. No frame
  // passes between the three, so it is not time that sets them apart.
  for (int i = 0; i < 3; i++) Projectile::CreateProjectile(hero, skill, {monster}, skill.Group()[0], nullptr, 1);
  std::map<BaseUnit*, Vec3> last;
  BigIntegerExtend before = monster.NowHP;
  party.Within(3, [&] {
    bool any = false;
    for (BaseUnit& unit : party.battle->ctrlList)
      if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE) {
        last[&unit] = unit.TargetPosition;
        any = true;
      }
    return !any;
  });
  std::vector<Vec2> ends;
  for (auto& [shot, at] : last) ends.push_back({at.x - party.battle->BombingPosition, at.y});
  // The map is ordered by address, which says nothing about the places, hence the sorting from
  // right to left. The steps are 0.25 across and 0.5 down, so the third ends at -0.5 and -1.5. The
  // tolerances are smaller than a step: two rockets on one spot fail.
  std::ranges::sort(ends, {}, [](Vec2 at) { return -at.x; });
  ASSERT_EQ(ends.size(), 3u);
  for (int i = 0; i < 3; i++) {
    EXPECT_NEAR(ends[std::size_t(i)].x, -0.25f * float(i), 0.1);
    EXPECT_NEAR(ends[std::size_t(i)].y, -0.5f * float(i + 1), 0.3);
  }
  EXPECT_LT(monster.NowHP, before);
}

}  // namespace
