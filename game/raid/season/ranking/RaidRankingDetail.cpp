/*
 * Fills the panels beside a raid ranking from one player's record: his name, guild and team, the
 * boss he stands before, and the skills his heroes took along. A missing record is ordinary input
 * and empties the panels. The boss is worked out from the record's kills and the season's group of
 * bosses, then drawn as portrait, name and HP. The skill icons are copies of one template, kept
 * and used again from one player to the next.
 */
#include "game/raid/season/ranking/RaidRankingDetail.h"

#include <algorithm>
#include <charconv>

#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(RaidRankingDetail);
REGISTER_COMPONENT(QX_RaidRankingSelect_Item);
REGISTER_COMPONENT(QX_RaidRankingSelect);

using Excel::BossRaidGroup;
using Excel::SheetList;

// --- who he is -------------------------------------------------------------------------------------------------------

void RaidRankingDetail::HideFirstKillBossInfo() {
  for (std::size_t i = 0; i < topRankTeamIte.size(); i++) topRankTeamIte[i]->ClearInfo(int(i + 1));
  LvLabel->setText(""), NameLabel->setText("");
  SelectSprite->node().setActive(false);
  guild->Hide();
  SetHideBossStatus();
}

void RaidRankingDetail::SetFirstKillBossData(CurrentUserRaidData* record, const Excel::BossRaidMain* season) {
  // Clearing comes first, so whatever the new record does not fill stays blank: after a team of
  // three, a team of two leaves the third slot empty.
  HideFirstKillBossInfo();
  if (!record) return;
  SelectSprite->node().setActive(true);
  MyExtensions::GetAccountIcon(*SelectSprite, record->iconNum);
  LvLabel->setText(fmt::format("{}{}", LocalizationUI::GetUiText("UI_Character_004"), record->CurrentLV));
  NameLabel->setText(record->nick);
  guild->Show(record->tribeName, record->tribeFlag);
  auto& team = record->BattlePartyList();
  for (std::size_t i = 0; i < std::min(topRankTeamIte.size(), team.size()); i++)
    topRankTeamIte[i]->SetCharacterInfo(team[i].CharacterIdx, team[i].CostumeIdx, team[i].CharacterGrade);
  if (season) ShowBossOf(*record, *season);
}

// --- his boss --------------------------------------------------------------------------------------------------------

void RaidRankingDetail::ShowBossOf(CurrentUserRaidData& record, const Excel::BossRaidMain& season) {
  // The order of the chain is that of idx, not of the sheet. With bosses 1 to 4 of which 1 and 2
  // are killed, `next` ends as 3 and `last` as 2; either is null when its side is empty.
  const BossRaidGroup *next = nullptr, *last = nullptr;  // the first who lives, and the last who does not
  for (const BossRaidGroup& boss : SheetList::Inst->dic_BossRaidGroup->Values()) {
    if (boss.GroupID != season.GroupID) continue;
    if (record.ClearList().contains(boss.idx))
      last = last && last->idx > boss.idx ? last : &boss;
    else
      next = next && next->idx < boss.idx ? next : &boss;
  }
  const std::string& rest = record.LastRemainData;
  // An untouched boss is shown at full HP. When nobody is left alive here, nothing is drawn and
  // the boss stays hidden, as the clearing left it.
  if (record.TotalRemainData == "0" || rest == "1") {
    if (next) SetBossStatus(*next, 1, false, true);
  } else if (next) {
    // "0.35" gives 0.35 of the next boss's HP. Text that does not parse, or a part of zero or
    // less, shows him at full HP instead.
    float part = 0;
    bool isNumber = std::from_chars(rest.data(), rest.data() + rest.size(), part).ec == std::errc();
    SetBossStatus(*next, part, false, !isNumber || part <= 0);
  } else if (last && rest == "0") {
    SetBossStatus(*last, 0, true, false);
  }
}

void RaidRankingDetail::SetBossStatus(const BossRaidGroup& boss, float rest, bool killed, bool full) {
  BossIcon->node().setActive(true);
  MyExtensions::SetNewImg(*BossIcon, boss.BossPortraitAtlas, boss.BossPortraitName);
  BossNameLabel->setText(boss.BossName);
  // `killed` outranks `full`, and `rest` counts only when neither is set. With 2000 HP and a rest
  // of 0.25, 500 are left and the bar is scaled to a quarter.
  BigIntegerExtend left = killed ? BigIntegerExtend() : full ? boss.MaxHp : boss.MaxHp * BigIntegerExtend(rest);
  HPGuage->setScale({(left / boss.MaxHp).ToFloat(), 1, 1});
  CurrentHp->setText((killed ? "0" : left.ToDisplay()) + "/" + boss.MaxHp.ToDisplay());
}

void RaidRankingDetail::SetHideBossStatus() {
  BossIcon->node().setActive(false);
  BossNameLabel->setText(""), CurrentHp->setText("");
  HPGuage->setScale({1, 1, 1});
}

// --- his skills ------------------------------------------------------------------------------------------------------

void QX_RaidRankingSelect_Item::RaidPartyUnitSet(const RaidPartyUnit& unit) {
  const SheetList& sheets = *SheetList::Inst;
  auto* hero = sheets.dic_Character->TryGetValue(unit.CharacterIdx);
  auto* skill = sheets.dic_Active->TryGetValue(unit.activeSkillID);
  // A hero or skill that the sheets do not know hides the whole item. A missing costume does not:
  // the hero's own icon stands in.
  node().setActive(hero && skill);
  if (!hero || !skill) return;
  MyExtensions::SetNewImg(*SkillSprite, "Atlas/skill", skill->SkillIcon);
  auto* costume = sheets.dic_Costume->TryGetValue(unit.CostumeIdx);
  MyExtensions::SetNewImg(*CharacterSprite, "Atlas/Portrait01/Face01",
                          costume ? costume->CharacterIcon : hero->CharacterIcon_m);
}

void QX_RaidRankingSelect::SetSelectUserInfo(CurrentUserRaidData* record) {
  if (!record) return HideRankingSelect();
  UserName->setText(record->nick);
  iconScroll->node().setActive(true);
  OriginItem->node().setActive(false);
  auto& team = record->BattlePartyList();
  // Runs over the longer of team and copies. With 3 heroes and 5 copies, the last two are hidden;
  // with 5 heroes and 3 copies, two more are made, one each time the index reaches the end of the
  // list.
  for (std::size_t i = 0; i < std::max(team.size(), CopyList.size()); i++) {
    if (i == CopyList.size())
      CopyList.emplace_back(
          world().part<Templates>().copy(OriginItem->node(), &IconGrid->node())->get<QX_RaidRankingSelect_Item>());
    if (i < team.size())
      CopyList[i]->RaidPartyUnitSet(team[i]);
    else
      CopyList[i]->node().setActive(false);
  }
  // The grid is laid out once the items are shown or hidden, and the scroll goes back to its start
  // only after its bounds are invalidated.
  IconGrid->arrange();
  iconScroll->invalidateBounds();
  iconScroll->resetPosition();
}

void QX_RaidRankingSelect::HideRankingSelect() {
  iconScroll->node().setActive(false);
  UserName->setText("");
}
