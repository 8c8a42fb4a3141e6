#include "game/raid/season/QuickRaid.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/raid/season/RaidDetail.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/ui/UICtrl.h"

QX_RaidResultPanel::Damage QuickRaid::DamageOf(const BigIntegerExtend& all) {
  auto& team = Account::Inst->Raid->CurrentPlayRaid->BattlePartyList();
  QX_RaidResultPanel::Damage damage;
  int parts = int(team.size() * (team.size() + 1) / 2), part = int(team.size());
  for (const RaidPartyUnit& member : team)
    damage[member.CharacterIdx] = all * BigIntegerExtend(float(part--) / float(std::max(parts, 1)));
  return damage;
}

void QuickRaid::Strike(float share) {
  RaidInfoControl& raid = *Account::Inst->Raid;
  if (!raid.IsReady()) return;
  if (auto& team = raid.CurrentPlayRaid->BattlePartyList(); team.empty()) team = RaidDetail::MakeTeam();
  BigIntegerExtend whole = raid.BossGroupSheet->MaxHp, dealt = whole * BigIntegerExtend(share),
                   total = raid.CurrentBattleLog->BossDamage() + dealt;
  bool isLost = total < whole;
  auto show = [isLost, damage = DamageOf(dealt)](std::int64_t place, std::int64_t players) {
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidResultPanel, {isLost, damage, place, players, 0});
  };
  GameManager::Inst->start(raid.RaidSetMyLogEndConnect(std::move(total), std::move(show)));
}
