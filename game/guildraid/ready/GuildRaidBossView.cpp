/*
 * Fills two parts of the boss screen from one boss row: his picture, name and armour, and the
 * prize for his defeat. Both look up further sheets by the numbers in that row and cope with a
 * missing entry by leaving its part empty or hidden.
 */
#include "game/guildraid/ready/GuildRaidBossView.h"

#include <algorithm>

#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(GuildRaidBossView);
REGISTER_COMPONENT(GuildRaidPrize);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

void GuildRaidBossView::Show(const Excel::GuildBattleMonsterData& boss) {
  auto* body = SheetList::Inst->dic_Monster->TryGetValue(boss.ClanBattleBossidx);
  // Null when either the monster row or the armour kind is missing; the early return below depends
  // on that.
  auto* armour = body ? SheetList::Inst->dic_AttackTypeUI->TryGetValue(body->Type2) : nullptr;
  bossSprite->setPicture(boss.BossImageAtlas, boss.BossImageName);
  LB_name->setText(body ? std::string(body->Name) : "");
  LB_stage->setText(FormatText(LocalizationUI::GetUiText(Text::TribeBattle_Ingame_Text_01), boss.Order));
  atkBgSprite->node().setActive(armour);
  if (!armour) return;
  MyExtensions::SetNewImg(*atkIconSprite, *armour);
  // The sheet is read as a colour without its leading "#"; text that cannot be parsed gives white.
  atkBgSprite->setColor(Color::parse("#" + armour->Color).value_or(Color::white()));
}

void GuildRaidPrize::Show(const Excel::GuildBattleMonsterData& boss) {
  LB_RewardPoint->setText(FormatText(LocalizationUI::GetUiText(Text::TribeBattle_Text_020), boss.BossKillTribeScore));
  rewards.Begin(*originItem, rewardGrid->node());
  if (auto* row = SheetList::Inst->dic_GuildBattleBossKillReward->TryGetValue(boss.BossBattleRewardTable)) {
    // The three columns are read side by side, so the shortest sets the limit: 3 types, 3 values
    // and 2 counts give 2 rewards. Entries of type 0 are skipped.
    std::size_t count = std::min({row->BossKillRewardType_View.size(), row->BossKillRewardValue_View.size(),
                                  row->BossKillRewardCount_View.size()});
    for (std::size_t i = 0; i < count; i++)
      if (row->BossKillRewardType_View[i])
        rewards.Next().SetReward(row->BossKillRewardType_View[i], row->BossKillRewardValue_View[i],
                                 row->BossKillRewardCount_View[i]);
  }
  rewards.End();
  rewardGrid->arrange();
}
