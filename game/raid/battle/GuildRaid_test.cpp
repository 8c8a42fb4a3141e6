// What the raid of a guild does in its own way.
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/raid/battle/TestRaid.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/sheets/ConstDic.h"

using STATS = App::Enum::STATS;

namespace {

struct GuildRaid : TestRaid {
  GuildRaid() {
    rules = BattleRules::Of(SceneList::GuildRaid);
    GuildRaidControl& guild = *(*account)->Guild->raid;
    guild.CurrentBattle = &*Excel::SheetList::Inst->dic_GuildBattleMonsterData->Values().begin();
    for (int id : {1001, 1002}) guild.guildBattleTeam->emplace_back().CharacterIdx = id;
    for (int id : {1001, 1002})
      (*account)->characters->TryGetValue(id)->SetTag(*Excel::SheetList::Inst->dic_Character->TryGetValue(id));
    plan = RaidPlan::Of(*guild.CurrentBattle);
  }
};

TEST_F(GuildRaid, HeroesAndGuildWeakenTheBoss) {
  auto bossOf = [&](std::vector<float> heroes, float guild) {
    RaidPlan weaker = plan;
    weaker.levels.HP = 40;  // of a body of 360 HP
    weaker.Weaken(heroes, guild);
    return weaker;
  };
  EXPECT_NEAR(bossOf({2.7f}, 1.5f).MaxHp.ToFloat(), 2740.212, 0.01) << "two levels and one and a half: three";
  EXPECT_NEAR(bossOf({1}, 0).MaxHp.ToFloat(), 3245.184 / 1.058, 0.1);
  EXPECT_EQ(bossOf({0.9f, 0.9f}, 0.9f).levels.HP, 40);
  EXPECT_EQ(bossOf({2.7f}, 1.5f).waves[0].levels.ATK, plan.waves[0].levels.ATK - 3);
}

TEST_F(GuildRaid, HeroesBringTheirBonusesIntoTheBattle) {
  (*account)->charStatus[1001].Set(STATS::GUILD_RAID_LV_DOWN, 2.7);
  (*account)->charStatus[1002].Set(STATS::GUILD_RAID_LIMITE_TIME_UP, 30);
  Begin();
  EXPECT_EQ(raid->State, STAGE_STATE::BATTLE) << "nobody opens a portal";
  EXPECT_EQ(raid->Plan().levels.HP, plan.levels.HP - 2);
  EXPECT_NEAR(raid->Clock().TotalRemainTime(), Excel::SheetList::Inst->dic_CONST->GuildBattleTimeLimit + 30, 0.01);
  // It ends once, and then stands still until the player leaves.
  raid->BossDead();
  Pass(20);
  EXPECT_EQ(raid->State, STAGE_STATE::DELAY_BATTLE_END);
  EXPECT_FALSE(raid->isNpcWin);
}

}  // namespace
