#include "game/stage/units/LoopNpcUnit.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/TurboMode.h"
#include "game/stage/battle/StageBattle.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;
using Excel::StageBossBuffData;
using STATS = App::Enum::STATS;

namespace {

constexpr int luckyFactor = 10;
constexpr float bossSpeaksAt = 0.8f;  // of half the width of the view

/// Karma falls in whole coins. The rest waits for the next monster, whichever that is, as long as the game runs.
BigIntegerExtend DropSoulTotal;
const Game::Forget forget([] { DropSoulTotal = {}; });

/// What the boss of the present wave has of its own.
std::vector<const StageBossBuffData*> BossRows() {
  std::vector<const StageBossBuffData*> found;
  auto* rows =
      SheetList::Inst->dic_StageBossBuffData->TryGetTypeLists(Excel::StageBossBuffDataDic::StageType::ScenarioLoop);
  if (!rows || !Account::Inst) return found;
  int wave = Account::Inst->GetCurrentStage();
  std::ranges::copy_if(*rows, std::back_inserter(found), [&](auto* row) { return row->StageID == wave; });
  return found;
}

float random(double from, double to) { return float(MyExtensions::Next(BaseUnit::RandonSeed(), from, to)); }

/// An account's bonus, which counts above 0 only.
BigIntegerExtend Bonus(STATS stat) {
  auto* value = Account::Inst->AccountState.TryGetValue(stat);
  return value && *value > 0 ? *value : BigIntegerExtend();
}

/// What a kill yields in one currency.
struct Income {
  BigIntegerExtend amount;
  bool isBig = false;

  void Raise(const BigIntegerExtend& rate) {
    if (rate != 0) amount = amount * (BigIntegerExtend(1) + rate);
  }
  void Boost(ShopBuff::Status kind) {
    if (auto* boost = Account::Inst->shops->buffGroup.UpdateShopBuffControl(kind))
      amount = amount * BigIntegerExtend(boost->BuffParameter);
    if (auto turbo = Account::Inst->turboMode->TryGetValue(kind)) amount = amount * BigIntegerExtend(*turbo);
  }
  void TryLuck(STATS chance) {
    BigIntegerExtend luck = Bonus(chance);
    if (luck == 0 || BigIntegerExtend(MyExtensions::Next(BaseUnit::RandonSeed(), 0, 1)) > luck) return;
    amount = amount * luckyFactor;
    isBig = true;
  }
};

BigIntegerExtend Factor(float buff) { return buff > 0 ? BigIntegerExtend(buff) : BigIntegerExtend(1); }

}  // namespace

// --- coming and moving -----------------------------------------------------------------------------------------------

void LoopNpcUnit::Spawn() {
  isTalk = false;
  AppUnitNPC::Spawn();
}

void LoopNpcUnit::ChildInit() {
  AppUnitNPC::ChildInit();
  appDataNPC = dynamic_cast<Status_Monster*>(unit.get());
  if (!unit->isBoss) return;
  for (auto* row : BossRows())
    if (auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(row->StageBossBuffID))
      isBuffTarget(*shot, 0, false, TargetPosition, TargetPosition, this, nullptr);
}

void LoopNpcUnit::PlayNextAction() {
  constexpr Hovering::Width width{{1.5f, 3}, {0.5f, 1.2f}};
  AppUnitNPC::PlayNextAction();
  if (unit->IsAirGround() && !isDieUnit) hovering.Step(*this, unit->EnemySheet->YPosChase, unit->Final_MOVSPD(), width);
}

/// Who is not to be seen yet loses no time of his buffs.
void LoopNpcUnit::UpdateBuff() {
  bool isOutside = TargetPosition.x > manager->cameraPosition.x + manager->cameraWidth;
  if (!isOutside || unit->Buffs.isStun) AppUnitNPC::UpdateBuff();
}

void LoopNpcUnit::MoveTranslate(float x, float y) {
  if (MainTF().position().x < manager->cameraWidth * bossSpeaksAt) {
    if (unit->isBoss && !isTalk) {
      isTalk = true;
      auto& lines = SheetList::Inst->dic_CONST_STRING->bossAppearTalk;
      if (!lines.empty())
        ShowDialogue(LocalizationUI::GetUiText("Boss_AppearTalk_" +
                                               lines[std::size_t(world().random().looks.range(0, int(lines.size())))]));
    }
    if (appDataNPC) appDataNPC->RecalcMoveSpd();
  }
  AppUnitNPC::MoveTranslate(x, y);
}

// --- a boss ----------------------------------------------------------------------------------------------------------

/// In place of its own shots a boss fires those that its stage gives it, but for its skill.
void LoopNpcUnit::CreateProjectileHelper(std::string_view name) {
  std::vector<const StageBossBuffData*> rows;
  if (unit->isBoss && pSkill && pSkill->IsSkill != 1) {
    rows = BossRows();
    std::erase_if(rows,
                  [](auto* row) { return !SheetList::Inst->dic_Projectile->TryGetValue(row->StageBossProjectileID); });
  }
  if (rows.empty()) return AppUnitNPC::CreateProjectileHelper(name);
  bool fired = false;
  for (std::size_t i = 0; i < attackTargets.size() && pSkill; i++) {  // a shot may end the blow at once
    AttackTarget& set = attackTargets[i];
    if (set.activeGroup->KeyName != name) continue;
    for (auto* row : rows)
      if (pSkill)
        Projectile::CreateProjectile(*this, *pSkill, set.targetList, set.activeGroup, projectileParam(),
                                     row->StageBossProjectileID);
    fired = true;
  }
  if (fired) isCreateProjectileAttakEnd();
}

/// The clock of a boss begins with the first blow on it, and stands when it falls.
void LoopNpcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                   const EffectTarget& effectTarget, bool isIgnoreProtect) {
  AppUnitNPC::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  if (auto* stage = unit->isBoss ? dynamic_cast<StageBattle*>(manager.get()) : nullptr) stage->AttackBoss(!isDieUnit);
}

float LoopNpcUnit::FirstHpShare() const {
  if (!Account::isSetInst()) return 1;
  return std::max(0.f, 1 - Bonus(STATS::AC_STAGE_MONSTER_NOWHP_DECREASE).ToFloat());
}

// --- what it yields --------------------------------------------------------------------------------------------------

void LoopNpcUnit::OnDeadEvent() {
  AppUnitNPC::OnDeadEvent();
  if (Account::isSetInst()) PayOut();
}

void LoopNpcUnit::PayOut() {
  Account& account = *Account::Inst;
  account.accountLV->setPartyLv(DropExp);
  auto guild = [&](STATS stat) { return BigIntegerExtend(account.Guild->PassiveSkillValue(int(stat))); };

  Income gold{DropGold}, karma{DropSoul};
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
  Vec3 at{TargetPosition.x, unit->IsAirGround() ? random(-3.5, 0) : TargetPosition.y, 0};
  if (BigIntegerExtend whole = DropSoulTotal.ToOrigin(); whole > 0) {
    BigIntegerExtend coin = (DropSoulTotal * Factor(unit->Buffs.dropKarmaInc)).ToOrigin();
    manager->DropGoldControlCall("Effects/Common/eff_PopKarma", at, {}, std::move(coin), karma.isBig);
    DropSoulTotal -= whole;
  }
  if (gold.amount > 0)
    manager->DropGoldControlCall("Effects/Common/eff_PopGold", at, gold.amount * Factor(unit->Buffs.dropGoldInc), {},
                                 gold.isBig);
}
