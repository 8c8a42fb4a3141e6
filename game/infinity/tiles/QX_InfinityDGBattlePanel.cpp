/*
 * Fills the panel a player sees before an infinity dungeon fight, and starts that fight. InitChild
 * takes the battle tile from the panel data and fills the opponent, the debuffs, the gains and the
 * team in turn; the account's dungeon state supplies the team and the number of recorded stages.
 * Nothing here writes to that state until OnClick_Ok, which stores the tile in it and loads the
 * Infinity scene.
 */
#include "game/infinity/tiles/QX_InfinityDGBattlePanel.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/core/text/FormatText.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/raid/season/RaidDetailViews.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGBattlePanel);

using Excel::InfDungeonDebuff;
using Excel::InfDungeonTile;
using Excel::SheetList;
using Text = Excel::LanguageEnum;

void QX_InfinityDGBattlePanel::InitChild(const PanelData& data) {
  tile = TileOf(data, App::Enum::InfDGTileType::Battle);
  // Everything below reads from the tile, so without one the panel is not filled.
  if (!tile) return;
  NpcBossPortrait->SetBossNpc(*this, LocalizationUI::GetUiText(tile->Monster_Name), tile->Ani_Idx);
  NpcBossPortrait->ShowDmgGauge(false);
  NpcBossPortrait->PlayHpGaugeMove(0, InfinityFight::MonstersLeft(*tile));
  backTexture->setPicture(tile->CharacterBackgroundImage);
  ShowDebuffs(*tile);
  ShowGains(*tile);
  ShowTeam();
  ConfirmOkBtn->SetEventDelegate([this] { OnClick_Ok(); });
  ConfirmClosedBtn->SetText(LocalizationUI::GetUiText("Text_Cancel"));
  ConfirmClosedBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_InfinityDGBattlePanel::ShowDebuffs(const InfDungeonTile& fight) {
  std::size_t shown = 0;
  // Types and parameters are parallel lists, so the shorter one bounds the loop: three types with
  // two parameters give at most two rows.
  for (std::size_t i = 0; i < std::min(fight.Debuff_Type.size(), fight.DebuffParameter.size()); i++) {
    auto* row = SheetList::Inst->dic_InfDungeonDebuff->TryGetValue(fight.Debuff_Type[i]);
    if (!row) continue;
    // A row is made only when those at hand run out. A failed make is stored as null, so that
    // shown still matches the index in the list.
    if (shown == skillList.size()) {
      Node* made =
          world().part<Templates>().make("UI/InfinityDungeon/SubModule/Item_InfinityDGDebuff", &skillGrid->node());
      skillList.emplace_back(made ? made->get<QX_RaidIDetail_BossStatus>() : nullptr);
    }
    // Shares are kept as fractions and shown in percent: 0.15 becomes 15, while a 3 that is no
    // share stays 3. lrint rounds to the nearest number, where a plain cast would cut 14.999 down
    // to 14.
    float value = fight.DebuffParameter[i] * (InfDungeonDebuff::IsShare(row->Debuff_idx) ? 100 : 1);
    if (auto& line = skillList[shown++])
      line->SetBossStatus(row->DebuffName, FormatText(std::string(row->DebuffDesc), int(std::lrint(value))),
                          row->DebuffIconName, row->DebuffIconAtlas);
  }
  auto* season = InfinityDGControl::GetNowSeasonInfo();
  // One hero of a weakened tribe is enough. Ids without a character are passed over.
  bool isWeakened = season && std::ranges::any_of(Account::Inst->InfinityDG->TeamSetUnits, [season](int id) {
                      const Character* hero = Account::Inst->characters->TryGetValue(id);
                      return hero && season->Weakens(hero->GetTribe());
                    });
  // Both notices stand in for an empty list: with a debuff shown they are off, even if the season
  // weakens somebody.
  NoDebuff->setActive(shown == 0 && !isWeakened);
  WeakThisWeek->node().setActive(shown == 0 && isWeakened);
  if (isWeakened) WeakThisWeek->setText(season->SeasonDebuff_Text);
  // Rows beyond the ones in use are hidden, not removed, and keep their index.
  for (std::size_t i = shown; i < skillList.size(); i++)
    if (skillList[i]) skillList[i]->node().setActive(false);
  skillGrid->arrange();
}

void QX_InfinityDGBattlePanel::ShowGains(const InfDungeonTile& fight) {
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // Looks one past the recorded stages: with 9 on record it asks for floor 10. If there is no such
  // row, the ordinary title is used.
  auto* floor = SheetList::Inst->dic_InfDungeonBase->Floor(dungeon.StageRecordCount() + 1);
  bool isBoss = floor && floor->IsBoss();
  TitleLabel->setText(LocalizationUI::GetUiText(isBoss ? "InfDungeon_Battle_Boss" : "InfDungeon_Battle_Title"));
  auto points = [](const char* text, int number) { return FormatText(LocalizationUI::GetUiText(text), number); };
  PointLabel->setText(points("InfDungeon_Battle_Points", fight.Tile_Battle_Point));
  // The sign is turned for the text: a score of -20 is put in as 20.
  LossLabel->setText(points("InfDungeon_Battle_Loss", -InfinityFight::Score(fight, false)));
  StarLabel->setText(fmt::format("x{}", fight.Tile_Battle_Star));
}

void QX_InfinityDGBattlePanel::ShowTeam() {
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  std::size_t shown = 0;
  // One constant copy of the ids is shared by the portraits, so a later change to TeamSetUnits
  // does not alter the list they were given.
  auto team = std::make_shared<const std::vector<int>>(dungeon.TeamSetUnits);
  for (int id : *team) {
    // shown advances only for ids above 0, so a team of {5, 0, 8} takes the first two portraits
    // without a gap.
    if (id <= 0 || shown == TeamPortraits.size()) continue;
    auto& portrait = TeamPortraits[shown++];
    portrait->node().setActive(true);
    portrait->SetPcUnit(id, false, team);
    portrait->PlayHpGaugeMove(0, portrait->GetHpGaugeScaleX());
  }
  for (std::size_t i = shown; i < TeamPortraits.size(); i++) TeamPortraits[i]->node().setActive(false);
  teamGrid->arrange();
  ConfirmOkBtn->SetText(Text::UI_ETC_453);
  // With nobody to send, the tooltip tells apart a team that is not set from heroes who are all
  // down.
  ConfirmOkBtn->setToolTipDesc(shown                      ? ""
                               : dungeon.IsAnybodyAlive() ? Say("InfDungeon_Battle_NoTeam")
                                                          : InfinityDGControl::AllDownText());
  ConfirmOkBtn->SetEnable(shown > 0);
}

void QX_InfinityDGBattlePanel::OnClick_Ok() {
  if (!IsOpen() || !Account::isSetInst()) return;
  // The dungeon state carries the tile across the change of scene, so it has to be in place before
  // LoadScene.
  Account::Inst->InfinityDG->tmpTileData = tile;
  EndPanel();
  Resource::LoadAudioClip(SoundEnum::DUNGEON_ENTER, true);
  GameManager::Inst->LoadScene(SceneList::Infinity, true);
}
