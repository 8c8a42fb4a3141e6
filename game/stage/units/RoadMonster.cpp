/*
 * Gives the monsters of a road their pay for a kill, and a boss its buffs, line and shots from the
 * sheets of the present wave. RoadMonster calls these functions around the methods of its base
 * class; they keep no state of their own but DropSoulTotal, the karma not yet dropped. In PayOut()
 * an amount passes through Raise(), Boost() and TryLuck() in that order, and the monster's own
 * drop buff comes last, when the coins are made.
 */
#include "game/stage/units/RoadMonster.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/guild/GuildControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/TurboMode.h"
#include "game/stage/battle/StageBattle.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;
using STATS = App::Enum::STATS;

namespace {

constexpr int luckyFactor = 10;
constexpr float bossSpeaksAt = 0.8f;  // of half the width of the view

/// Karma falls in whole coins. The rest waits for the next monster, whichever that is, as long as the game runs.
BigIntegerExtend DropSoulTotal;
FORGET([] { DropSoulTotal = {}; });

float random(double from, double to) { return float(MyExtensions::Next(BaseUnit::RandonSeed(), from, to)); }

/// An account's bonus, which counts above 0 only.
BigIntegerExtend Bonus(STATS stat) {
  auto* value = Account::Inst->AccountState.TryGetValue(stat);
  return value && *value > 0 ? *value : BigIntegerExtend();
}

/// What a kill yields in one currency.
struct Income {
  BigIntegerExtend amount;
  bool withTurbo;
  bool isBig = false;

  void Raise(const BigIntegerExtend& rate) {
    // The rate is a share on top of the amount: 0.5 turns 100 into 150.
    if (rate != 0) amount = amount * (BigIntegerExtend(1) + rate);
  }
  void Boost(ShopBuff::Status kind) {
    // Unlike the rate above, these are plain factors, and they multiply each other: a shop buff of
    // 2 and a turbo of 3 turn 100 into 600.
    if (auto* boost = Account::Inst->shops->buffGroup.UpdateShopBuffControl(kind))
      amount = amount * BigIntegerExtend(boost->BuffParameter);
    if (!withTurbo) return;
    if (auto turbo = Account::Inst->turboMode->TryGetValue(kind)) amount = amount * BigIntegerExtend(*turbo);
  }
  void TryLuck(STATS chance) {
    BigIntegerExtend luck = Bonus(chance);
    // The chance is a share of 1: at 0.05, a draw of 0.03 wins and one of 0.4 doesn't. Without a
    // chance the test ends before the draw, so no random number is used up.
    if (luck == 0 || BigIntegerExtend(MyExtensions::Next(BaseUnit::RandonSeed(), 0, 1)) > luck) return;
    amount = amount * luckyFactor;
    isBig = true;
  }
};

// A buff of 0 or less counts as none and leaves the amount as it is.
BigIntegerExtend Factor(float buff) { return buff > 0 ? BigIntegerExtend(buff) : BigIntegerExtend(1); }

}  // namespace

// --- a boss ----------------------------------------------------------------------------------------------------------

void OnTheRoad::BeginBoss(AppUnitNPC& monster) {
  if (!monster.Data().isBoss || !Account::Inst) return;
  // The boss is its own sender and target here. Rows whose buff has no entry among the projectiles
  // are passed over.
  for (auto* row : SheetList::Inst->dic_StageBossBuffData->OfPresentWave())
    if (auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(row->StageBossBuffID))
      monster.isBuffTarget(*shot, 0, false, monster.TargetPosition, monster.TargetPosition, &monster, nullptr);
}

bool OnTheRoad::IsWellInView(const AppUnitNPC& boss) {
  // The distance is signed: with the camera at 0 and a cameraWidth of 10, any x below 8 counts,
  // also one left of the middle.
  return boss.MainTF().position().x - boss.manager->cameraPosition.x < boss.manager->cameraWidth * bossSpeaksAt;
}

void OnTheRoad::Speak(AppUnitNPC& boss) {
  auto& lines = SheetList::Inst->dic_CONST_STRING->bossAppearTalk;
  if (lines.empty()) return;
  int chosen = boss.world().random().looks.range(0, int(lines.size()));
  boss.ShowDialogue(LocalizationUI::GetUiText("Boss_AppearTalk_" + lines[std::size_t(chosen)]));
}

bool OnTheRoad::FireStageShots(AppUnitNPC& monster, std::string_view key) {
  if (!monster.Data().isBoss || !monster.pSkill || monster.pSkill->IsSkill == 1) return false;
  auto rows = SheetList::Inst->dic_StageBossBuffData->OfPresentWave();
  // Rows without a known projectile go before the test for emptiness. A wave that has only such
  // rows thus lets the boss fire its own shots.
  std::erase_if(rows,
                [](auto* row) { return !SheetList::Inst->dic_Projectile->TryGetValue(row->StageBossProjectileID); });
  if (rows.empty()) return false;
  bool fired = false;
  for (std::size_t i = 0; i < monster.attackTargets.size() && monster.pSkill; i++) {  // a shot may end the blow at once
    AttackTarget& set = monster.attackTargets[i];
    if (set.activeGroup->KeyName != key) continue;
    for (auto* row : rows)
      if (monster.pSkill)
        Projectile::CreateProjectile(monster, *monster.pSkill, set.targetList, set.activeGroup,
                                     monster.projectileParam(), row->StageBossProjectileID);
    fired = true;
  }
  // Ends the blow once, after the shots of every matching group, and not at all when no group
  // matched.
  if (fired) monster.isCreateProjectileAttakEnd();
  // True even if no group had this key: the wave has shots for the boss, so the caller must not
  // add the boss's own.
  return true;
}

// Null when the battle is of another kind; TellClock() then does nothing.
StageBattle* OnTheRoad::RoadOf(const AppUnitNPC& monster) { return dynamic_cast<StageBattle*>(monster.manager.get()); }

void OnTheRoad::TellClock(StageBattle* road, const AppUnitNPC& monster, bool isHarmed) {
  if (!road) return;
  if (isHarmed) road->MonsterIsHarmed();
  // Not bound to isHarmed: a blow that takes no life from the boss is reported as well.
  if (monster.Data().isBoss) road->AttackBoss(!monster.isDieUnit);
}

// --- what it yields --------------------------------------------------------------------------------------------------

void OnTheRoad::PayOut(const AppUnitNPC& fallen, bool withTurbo) {
  if (!Account::isSetInst()) return;
  Account& account = *Account::Inst;
  // Experience goes out as it is; the bonuses, boosts and luck below touch only gold and karma.
  account.accountLV->setPartyLv(fallen.DropExp);
  auto guild = [&](STATS stat) { return BigIntegerExtend(account.Guild->PassiveSkillValue(int(stat))); };

  Income gold{fallen.DropGold, withTurbo}, karma{fallen.DropSoul, withTurbo};
  // The three bonuses are added up before they multiply: 0.2, 0.3 and 0.5 double the gold, where
  // one after the other they would give 2.34 times as much.
  gold.Raise(Bonus(STATS::AC_STAGE_GOLD_GET_UP) + Bonus(STATS::AC_LEVEL_GOLD_INCREASE) +
             guild(STATS::AC_STAGE_GOLD_GET_UP));
  gold.Boost(ShopBuff::GOLD_GET_INCREASE);
  gold.TryLuck(STATS::AC_GOLD_GET_INCREASE_SCALE);
  karma.Raise(Bonus(STATS::AC_STAGE_KARMA_GET_UP) + Bonus(STATS::AC_LEVEL_KARMA_INCREASE) +
              guild(STATS::AC_STAGE_KARMA_GET_UP));
  karma.Boost(ShopBuff::SOUL_GET_INCREASE);
  karma.TryLuck(STATS::AC_KARMA_GET_INCREASE_SCALE);
  DropSoulTotal += karma.amount;

  // What falls from the sky lies on the ground.
  const Status_Unit& record = fallen.Data();
  Vec3 at{fallen.TargetPosition.x, record.IsAirGround() ? random(-3.5, 0) : fallen.TargetPosition.y, 0};
  // With 0.4 left from earlier kills and 0.8 from this one, the total is 1.2: karma drops now, 1
  // is taken off, and 0.2 waits. Below 1 nothing drops. The part taken off is the one before the
  // buff, so the total can't fall below 0.
  if (BigIntegerExtend whole = DropSoulTotal.ToOrigin(); whole > 0) {
    BigIntegerExtend coin = (DropSoulTotal * Factor(record.Buffs.dropKarmaInc)).ToOrigin();
    fallen.manager->DropGoldControlCall("Effects/Common/eff_PopKarma", at, {}, std::move(coin), karma.isBig);
    DropSoulTotal -= whole;
  }
  // Gold isn't saved up like karma: whatever this kill yields above 0 drops now.
  if (gold.amount > 0)
    fallen.manager->DropGoldControlCall("Effects/Common/eff_PopGold", at,
                                        gold.amount * Factor(record.Buffs.dropGoldInc), {}, gold.isBig);
}
