#pragma once
// For tests: a party of the game's own content on a small battlefield, whose frames are those of the game.
//
//   TestParty party(BattleRules::Of(SceneList::Scenario_Loop));
//   auto& hero = party.Place<EventHandlePcUnit>(1002);            // the player gets him
//   auto& monster = party.Monster(10101, {2, -2});                 // stands there and does nothing
//   party.Pass(1.5);                                              // seconds
#include "game/account/TestAccount.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/AppUnitPc.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/sheets/ShippedSheets.h"

struct TestParty : TestGame {
  struct Battle : MainBattle {
    int BgmSoundId() const override { return 0; }
    using MainBattle::CheckClearGroup;
    AppUnitPc* CreatePC(int) override { return nullptr; }
  };
  /// A monster that neither searches nor walks.
  struct Target : AppUnitNPC {
    bool CheckDelayTime() override { return true; }
  };

  BattleRules rules;
  ShippedSheets sheets;
  std::unique_ptr<TestAccount> account;
  Battle* battle = nullptr;
  std::vector<GameEventType> heard;  ///< in their order
  static inline std::vector<GameEventType>* hearing = nullptr;

  explicit TestParty(const BattleRules& of) : rules(of) {
    device.content = engine::programFolder() / "../../content";
    world.make("game").add<GameManager>();  // its time and its battle work
    frames();
    account = std::make_unique<TestAccount>();
    BattleRules::SetNow(&rules);
    battle = &world.make("battle").add<Battle>();
    battle->cameraWidth = 10.666667f;
    battle->SetCharacterSpawns();
    battle->SetBattleStatus(STAGE_STATE::BATTLE);
    Monster(10101, {500, -2});  // so far away that nobody finds it, but the battle goes on
    hearing = &heard;
    for (int kind = 0; kind < 200; kind++) GameEventSubject::RegisterHandler(GameEventType(kind), &Hear);
  }
  ~TestParty() {
    hearing = nullptr;
    MainBattle::isClearInst();
    BattleRules::SetNow(nullptr);
    Account::AccountInstRelease();
  }

  template <class T>
  T& Place(int id) {
    Character* owned = (*account)->characters->AddPC(id, nullptr, false);
    std::vector<int> list = battle->CreateUnitList();
    list.push_back(id);
    battle->SetCreateUnitList(list);
    T& unit = *BaseUnit::CreateObject<T>(id, *battle);
    unit.Init(owned->Tag, *battle, false);
    battle->SetBattleStatus(STAGE_STATE::BATTLE);  // also when it was lost before he came
    return unit;
  }
  /// The same, and he stands where he belongs.
  template <class T>
  T& Stand(int id) {
    T& unit = Place<T>(id);
    unit.AppUnitPc::ReviveSpawn();
    Pass(0.1);
    return unit;
  }
  Target& Monster(int id, Vec2 at, BigIntegerExtend hp = 1000000) {
    Target& monster = *BaseUnit::CreateObject<Target>(id, *battle);
    monster.Init(std::make_shared<AppDataNPC>(id, 1.f), *battle, true);
    monster.SetPosition({at.x, at.y, at.y});
    monster.TargetPosition = monster.MainTF().position();
    monster.SetMaxHP(hp);
    monster.setNowHp(hp);
    return monster;
  }

  void Pass(double seconds) { frames(int(seconds * 60 + 0.5)); }
  /// Whether it comes true within so many seconds.
  template <class F>
  bool Within(double seconds, F&& happens) {
    for (int i = 0; i < seconds * 60 && !happens(); i++) frames();
    return happens();
  }
  long Times(GameEventType kind) const { return std::ranges::count(heard, kind); }

 private:
  static void Hear(GameEvent& ge) {
    if (hearing) hearing->push_back(ge.Type());
  }
};
