/*
 * Builds a battle in which a test decides what each unit's stats are and when the battle work
 * runs. TestField publishes small tables, makes a Battle and hands out units whose record the test
 * edits directly. Skill and Shot fill the tables, Work runs frames, and afterwards the units'
 * answers, blows, misses and healed tell what happened. Tables, rules and battle are global while
 * a field stands, so there can be one field at a time.
 */
#pragma once
// A battlefield for tests of searches, shots and blows: units that stand still, with stats of one's choice, and take
// note of what hits them.
//
//   TestField field;
//   auto &archer = field.Hero(1, {-5, 0}), &orc = field.Monster(2, {3, 0});
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/ThreadControl.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/TestGame.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/AttackTypes.h"

// Basic and final getters return the same field, so no bonus comes between what a test sets and
// what a search or a hit reads.
struct FieldRecord : Status_Unit {
  int id = 0, kind = 0, kind1 = 0, kind2 = 0;
  float height = 2, width = 0.5f;
  // The unit keeps its own HP, which Unit() sets to 1000. A test that changes hp here has to
  // change NowHP and the unit's maximum too if they are to agree.
  BigIntegerExtend atk = 100, def = 0, hp = 1000;
  float crit = -1, evdCrit = 0, cpow = 1.5f, cpowDef = 0, hit = 2, dod = 0;
  bool flies = false, hitsAir = true, melee = false;

  int Idx() const override { return id; }
  bool canAtkAirground() const override { return hitsAir; }
  bool IsAirGround() const override { return flies; }
  bool isMelee() const override { return melee; }
  float Height() const override { return height; }
  float Width() const override { return width; }
  int TargetType() const override { return kind; }
  int Type1() const override { return kind1; }
  int Type2() const override { return kind2; }
  BigIntegerExtend HP() const override { return hp; }
  BigIntegerExtend ATK() const override { return atk; }
  BigIntegerExtend DEF() const override { return def; }
  float CRIT() const override { return crit; }
  float CPOW() const override { return cpow; }
  float HIT() const override { return hit; }
  float DOD() const override { return dod; }
  // From here to Breaktimeinc the values are fixed; a test that needs others has to derive a
  // record of its own.
  float ATTSPEED() const override { return 1; }
  float MOVSPD() const override { return 0; }
  float HP_inc() const override { return 1; }
  float ATT_inc() const override { return 1; }
  float DEF_inc() const override { return 1; }
  float Breakrate() const override { return 0; }
  float Breakrateinc() const override { return 0; }
  float Breaktime() const override { return 0; }
  float Breaktimeinc() const override { return 0; }
  BigIntegerExtend Final_MaxHp() const override { return hp; }
  BigIntegerExtend Final_ATK() const override { return atk; }
  BigIntegerExtend Final_Def() const override { return def; }
  float Final_Crit() const override { return crit; }
  float Final_EVDCRIT() const override { return evdCrit; }
  float Final_CPOW() const override { return cpow; }
  float Final_CPOWDEF() const override { return cpowDef; }
  float Final_HIT() const override { return hit; }
  float Final_DOD() const override { return dod; }
};

// Writes down what reaches it instead of showing it. None of the overrides here lowers NowHP.
struct FieldUnit : GameUnit {
  UNIT_GENERIC side = UNIT_GENERIC::PC_UNIT;
  UNIT_DUMMY_TYPE dummy = UNIT_DUMMY_TYPE::NONE;
  // The same object as the unit's own `unit`, but with its full type, so that tests can set the
  // fields.
  std::shared_ptr<FieldRecord> record;

  struct Taken {
    BigIntegerExtend damage;
    bool critical, isSkill, ignoresProtect;
    EffectTarget effect;
  };
  std::vector<Taken> blows;
  int misses = 0;
  BigIntegerExtend healed;
  bool takesBuffs = false;
  struct Answer {
    const Excel::Active* skill;
    std::size_t parts;
  };
  std::vector<Answer> answers;
  // Called after the entry has been written, so a handler finds the newest one at the back. Either
  // may be left empty.
  std::function<void()> onAnswer, onBlow;

  UNIT_GENERIC GENERIC() const override { return side; }
  UNIT_DUMMY_TYPE GetDummyType() const override { return dummy; }
  void ChildInit() override {}
  void Spawn() override {}
  void PlayNextAction() override {}
  // Ties death to termination alone: a unit with no HP left does not count as dead by this.
  void isDieUnitStateSet() override { isDieUnit = IsTerminated(); }
  void SetTarget() {}
  bool FindThreadTarget(const Excel::Active* skill, AttackTargets& found) override {
    // The request is answered; left set, the unit would still seem to wait for its targets.
    isCallThread = false;
    // Counted before the swap, because afterwards `found` holds the unit's previous targets.
    answers.push_back({skill, found.size()});
    std::swap(attackTargets, found);
    if (onAnswer) onAnswer();
    return false;
  }
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool critical, bool isSkill, GameUnit&,
                        const EffectTarget& effect, bool ignoresProtect) override {
    blows.push_back({damage, critical, isSkill, ignoresProtect, effect});
    if (onBlow) onBlow();
  }
  void DisplayDamage(bool, const BigIntegerExtend&, bool) override { misses++; }
  void RecoverHpValue(const BigIntegerExtend& value, const EffectTarget*) override { healed += value; }
  bool isBuffTarget(const Excel::Projectile&, int, bool, Vec3, Vec3, GameUnit*, const Excel::Active*) override {
    return takesBuffs;
  }
  // Puts the unit straight into a state such as FALL or SPAWN_MOVE, which a search may pass over.
  void SetUnitState(UNIT_STATE state) { _state = state; }
  /// What it was hit with, blow by blow.
  std::vector<std::string> Damages() const {
    std::vector<std::string> list;
    for (auto& blow : blows) list.push_back(blow.damage.ToDisplay());
    return list;
  }
};

struct TestField : TestGame {
  struct Battle : MainBattle {
    int BgmSoundId() const override { return 0; }
    AppUnitPc* CreatePC(int) override { return nullptr; }
    void update() override {}
    void Drain() { UpdateThreadObject(node()); }  ///< shows the effects that wait
    // Has to be set before a skill makes a puppet: calling an empty std::function throws.
    std::function<GameUnit*()> makeDecoy;         ///< for a skill's puppet, of either side
    GameUnit* CreatePcDummy(int) override { return makeDecoy(); }
    GameUnit* CreateNpcDummy(int) override { return makeDecoy(); }
  };
  std::shared_ptr<Excel::SheetList> sheets = std::make_shared<Excel::SheetList>();
  // The rules are published by the address of this copy, so the destructor withdraws them before
  // the member ends.
  BattleRules rules;
  Battle* battle = nullptr;

  explicit TestField(const BattleRules& of = BattleRules()) : rules(of) {
    using namespace Excel;
    sheets->dic_CONST = std::make_shared<CONSTDic>();
    // Empty tables rather than none, so that code which looks something up finds a table to look
    // in.
    sheets->dic_Active = TestTable<ActiveDic>({});
    sheets->dic_ActiveDataGroup = TestTable<ActiveDataGroupDic>({});
    sheets->dic_Projectile = TestTable<ProjectileDic>({});
    sheets->dic_Buff = TestTable<BuffDic>({});
    sheets->dic_Effects = TestTable<EffectsDic>({});
    sheets->dic_AttackTypeMatching = TestTable<AttackTypeMatchingDic>({});
    sheets->dic_AttackTypeMatching_Area = TestTable<AttackTypeMatching_AreaDic>({});
    SheetList::Publish(sheets);
    // These ids are special: Hero(2000, ...) makes the barricade and Hero(1000, ...) the touch
    // hero. Ordinary units need other ids.
    CharacterDic::TouchAttackIdx = 1000, CharacterDic::BarricadeIndex = 2000;
    battle = &world.make("battle").add<Battle>();
    // Unless the rules look beyond the barricade, a search leaves out whoever stands further right
    // than 12.
    battle->cameraWidth = battle->BarricadePosition = 12;
    BattleRules::SetNow(&rules);
    // A fixed seed, so that random targets come out the same in each run.
    BaseUnit::RandonSeed().seed(1);
  }
  ~TestField() {
    // Withdrawn in the opposite order of the constructor: rules, battle, tables.
    BattleRules::SetNow(nullptr);
    MainBattle::isClearInst();
    Excel::SheetList::Publish(nullptr);
  }

  FieldUnit& Unit(UNIT_GENERIC side, int id, Vec2 at) {
    auto& unit = *BaseUnit::CreateObject<FieldUnit>(id, *battle);
    unit.side = side;
    unit.unit = unit.record = std::make_shared<FieldRecord>();
    unit.record->id = id;
    // The height on the field is also the depth, so it counts twice in a full distance: from {0,
    // 0} to {3, 4} it is the root of 9 + 16 + 16, about 6.4, and not 5. Tests of ranges are
    // simplest along x.
    unit.TargetPosition = {at.x, at.y, at.y};
    unit.SetMaxHP(1000);
    unit.NowHP = 1000;
    // Searches pass over a unit without this mark.
    unit.FirstCallHpSet = true;
    unit.isDieUnitStateSet();
    return unit;
  }
  FieldUnit& Hero(int id, Vec2 at) { return Unit(UNIT_GENERIC::PC_UNIT, id, at); }
  FieldUnit& Monster(int id, Vec2 at) { return Unit(UNIT_GENERIC::NPC_UNIT, id, at); }

  /// A skill of one part, whose shots are the row of Shot. Only the cells that matter are named.
  const Excel::Active& Skill(std::string_view part = "", std::string_view skill = "") {
    // Replaces both tables, so a skill returned by an earlier call must not be used after another
    // one.
    sheets->dic_ActiveDataGroup =
        TestTable<Excel::ActiveDataGroupDic>({Cells(part, "ID=1 KeyEvent=1 Detect=100 Distance=100")});
    sheets->dic_Active = TestTable<Excel::ActiveDic>({Cells(skill, "ID=1 ActiveDataGroup=[1] SkillBasePercent=1")});
    return (*sheets->dic_Active)[1];
  }
  void Shot(std::string_view row) {
    sheets->dic_Projectile =
        TestTable<Excel::ProjectileDic>({Cells(row, "Idx=1 RangeType=1 AtkRate=1 Scale=1 Velocity=1")});
  }

  /// The battle work of so many frames.
  void Work(int count = 1) {
    for (int i = 0; i < count; i++) {
      frames();
      // A fixed step of a 60th of a second: Work(60) is about one second of flight, however fast
      // the test runs.
      TimeControl::CurrentDeltaTime = 1 / 60.f;
      ThreadControl::ThreadingThread();
    }
  }
  std::size_t Shots() const {  ///< that fly
    std::size_t count = 0;
    for (BaseUnit& unit : battle->ctrlList) count += unit.GENERIC() == UNIT_GENERIC::PROJECTILE;
    return count;
  }

 private:
  static std::string Cells(std::string_view given, std::string_view usual) {
    // Given cells go in front to win over the usual ones: Skill("Detect=5") yields "Detect=5 ID=1
    // KeyEvent=1 Detect=100 Distance=100", and the 5 counts.
    return given.empty() ? std::string(usual) : fmt::format("{} {}", given, usual);  // the first of a name counts
  }
};
