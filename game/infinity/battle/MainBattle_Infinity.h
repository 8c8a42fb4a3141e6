#pragma once
// A fight in the infinity dungeon: the team that the player has left against those who wait on a tile, within a time.
// The heroes come in, the monsters pose, and it begins. What it leaves behind is booked by InfinityFight.h.
#include "game/battle/BattleClock.h"
#include "game/battle/DamageByHero.h"
#include "game/battle/MainBattle.h"
#include "game/battle/march/ScrollingField.h"
#include "game/core/SoundEnum.h"
#include "game/infinity/InfinityFight.h"

namespace Excel {
struct InfDungeonTile;
}

class MainBattle_Infinity : public MainBattle {
 public:
  const Excel::InfDungeonTile& Tile() const { return *tile; }
  const BattleClock& Clock() const { return clock; }
  const DamageByHero& Damage() const { return damage; }

  /// How it begins; INFINITY_ENTER_PRODUCTION tells units of each step after the first.
  enum class Entry : int { heroesCome = 1, monstersPose = 2, over = 3 };
  void HeroHasCome();
  void MonsterHasPosed();

  // The barrier, which all monsters share: it takes blows whole. UNIT_UPDATE_COUNT_BARRIER tells of each.
  int MaxCountShieldValue = 0, RemainCountShieldValue = 0;
  bool IsShieldOn() const { return RemainCountShieldValue > 0; }
  void DecreaseCountShieldValue();

  // What units report.
  void SaveDamaged(const BigIntegerExtend& taken, const GameUnit& sender) { damage.Add(sender, taken); }
  void SaveWounds(int uniqueIdx, const BigIntegerExtend& all);  ///< since it was whole; kept until it is beaten
  void ChangePcHp(int hero, float rate) { pcNowHp[hero] = rate; }

  bool IsSilenced(const GameUnit& hero) const override;
  bool StaysFallen(int hero) const override;
  int GetWaveInfo() const override;
  void firstUpdate() override;
  AppUnitPc* CreatePC(int idx) override;
  std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place) override;

 protected:
  int BgmSoundId() const override { return SoundEnum::BGM_Kingdom; }
  void BattleState_BATTLE() override;
  void BattleState_END() override { Finish(); }
  void BattleState_FAIL() override { Finish(); }
  bool CheckClear() override;
  void OnBattleEnd(bool pcWin) override;

 private:
  void SpendReset();
  bool PlaceMonsters(SpawnList wave);
  void RaiseBarrier();
  void CameraMove();
  void OpenScreens();
  void HealWorst();
  Routine RecoverHp(Ref<GameUnit> target, float share);
  Routine CryThunder();
  void Book(bool pcWin);
  void Finish();

  const Excel::InfDungeonTile* tile = nullptr;
  int tileNumber = 0;  // on its floor
  ScrollingField field{*this};
  BattleClock clock;
  DamageByHero damage;
  std::map<int, float> pcNowHp;  // the part of his health that each hero has, also of those who have fallen
  Entry productionAnimation = Entry::heroesCome;
  bool isSilent = false;
  std::optional<InfinityFight> end;  // once it is booked
  bool showResultPanel = false;
};
