/*
 * Shows the day's team and the giant's skills for one chosen level. Show() draws the team from the
 * account's spawnList and then acts as if the first level button had been tapped, so opening the
 * tab and tapping a level take the same path. Skill rows are made when first needed and reused
 * from then on.
 */
#include "game/dungeons/stone/lobby/DaeSoongSoongDetail_Boss.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/text/FormatText.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/raid/season/RaidDetailViews.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(DaeSoongSoongDetail_Boss);

void DaeSoongSoongDetail_Boss::Show() {
  if (!Account::isSetInst()) return;
  ShowSpawnList();
  if (!Lv_Buttons.empty()) OnClickLvButton(*Lv_Buttons[0]);
}

void DaeSoongSoongDetail_Boss::ShowSpawnList() {
  auto& places = Account::Inst->rouletteDungeon->spawnList;
  for (std::size_t i = 0; i < team.size(); i++) {
    // Cleared first, so that an empty place, or a hero the account does not have, leaves no one
    // from the last time.
    team[i]->ClearInfo(int(i + 1));
    Character* hero = i < places.size() ? Account::Inst->characters->TryGetValue(places[i]) : nullptr;
    if (hero) team[i]->SetCharacterInfo(hero->ID, hero->costume, hero->Grade());
  }
}

// The level is the button's position plus one: the first button shows the rows whose Wave is 1.
void DaeSoongSoongDetail_Boss::OnClickLvButton(Node& by) {
  for (std::size_t i = 0; i < Lv_Buttons.size(); i++) {
    bool isChosen = Lv_Buttons[i].get() == &by;
    if (i < Sprite_Buttons.size()) Sprite_Buttons[i]->setColor(isChosen ? SelectColor : DefaltColor);
    if (isChosen) BossViewSetting(int(i + 1));
  }
}

void DaeSoongSoongDetail_Boss::BossViewSetting(int level) {
  bossName->setText(FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::Dungeon_UI_Book_12), level));
  std::size_t shown = 0;
  for (const Excel::StoneDungeonBossInfo& row : Excel::SheetList::Inst->dic_StoneDungeonBossInfo->Values()) {
    if (row.Wave != level) continue;
    // shown grows by one at a time, so one new row is enough here.
    if (shown == skillRows.size())
      skillRows.emplace_back(world()
                                 .part<Templates>()
                                 .make("UI/UIContent/Item_StoneBossSkill", &skillGrid->node())
                                 ->get<QX_RaidIDetail_BossStatus>());
    skillRows[shown]->node().setActive(true);
    skillRows[shown++]->SetBossStatus(row.BossSkillName, row.BossSkillDesc, row.BossSkillIconName,
                                      row.BossSkillIconAtlas);
  }
  // A level with fewer skills must not keep the rows of the one before.
  for (; shown < skillRows.size(); shown++) skillRows[shown]->node().setActive(false);
  skillGrid->arrange();
  skillScroll->resetPosition();
}
