/*
 * Runs the screen where a player picks a boss of the guild's area, looks over the team and sets
 * off. Open draws at once from what the account already holds, then starts Load, which asks the
 * server and draws again. ShowArea fills stageMonsterList and goes through Step to SetBossUI.
 * ShowWins asks Boss before it enables the battle button, so it has to run after ShowArea. The
 * team lives in guildBattleTeam of the raid control, which the team setting panel is given too.
 */
#include "game/guildraid/ready/GuildRaidDetail.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildScreens.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/raid/season/RaidDetail.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildRaidMemberStage_tem);
REGISTER_COMPONENT(GuildRaidDetail);

using Excel::CharacterDic;
using Excel::SheetList;
using Text = Excel::LanguageEnum;
using enum TabItemList;

namespace {

engine::Preferences& Kept() { return Game::World().part<engine::Preferences>(); }
// The user's id is part of the key, so two accounts on one device each keep their own last boss.
std::string BossKey() { return FirebaseManager::Inst->UserUid() + "GuildRaidStageInfo"; }

}  // namespace

// --- the team --------------------------------------------------------------------------------------------------------

std::string GuildRaidDetail::TeamKey() { return FirebaseManager::Inst->UserUid() + ".GuildRaidTeamSetting"; }

// Offers heroes to add() in order of preference; add() drops whoever is unknown, has no sheet, is
// the barricade, is banned or is already in, and refuses everybody once MostHeroes is reached. An
// early offer therefore wins over a later one.
std::vector<RaidPartyUnit> GuildRaidDetail::MakeTeam(const std::vector<int>& banned) {
  const StringMapCharacter& heroes = *Account::Inst->characters;
  std::vector<RaidPartyUnit> team;
  auto add = [&](int id) {
    const Character* hero = heroes.TryGetValue(id);
    if (team.size() < CurrentUserRaidData::MostHeroes && hero && hero->PlayerSheet() &&
        id != CharacterDic::BarricadeIndex && !std::ranges::count(banned, id) &&
        !std::ranges::count(team, id, &RaidPartyUnit::CharacterIdx))
      team.emplace_back(*hero);
  };
  add(CharacterDic::TouchAttackIdx);
  // Without a stored team that can be decoded, this falls back on a copy of the team so far, whose
  // members add() refuses as duplicates. As the loop runs over a copy, the team may grow
  // meanwhile.
  for (auto& member : NJson::Decode<std::vector<RaidPartyUnit>>(Kept().text(TeamKey())).value_or(team))
    add(member.CharacterIdx);
  for (int id : RaidDetail::Candidates()) add(id);
  return team;
}

void GuildRaidDetail::HandleGameEvent(GameEvent&) {
  if (Account::isSetInst()) detail_Unit->UpdatePartyList(*MyGuildRaid().guildBattleTeam);
}

// --- opening ---------------------------------------------------------------------------------------------------------

void GuildRaidDetail::created() {
  teamSettingBtn->SetText(Text::UI_ETC_335);
  teamSettingBtn->SetEventDelegate(
      [] { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildRaidTeamSetting, {MyGuildRaid().guildBattleTeam}); });
  battleBtn->SetText(Text::TribeBattle_Text_017);
  battleBtn->SetEventDelegate([this] { OnClickBattle(); });
}

// RaidSheetControl comes before anything is drawn. The battle button stays off until Load has an
// answer.
void GuildRaidDetail::Open() {
  MyGuildRaid().RaidSheetControl();
  ShowArea();
  ShowWins(false);
  ShowMembers();
  Load().forget();
}

/// A team that was taken along keeps heroes whom the next season bans, until it is changed.
void GuildRaidDetail::ShowArea() {
  constexpr std::size_t tooFew = 2;
  int area = MyGuildRaid().GetRaidChoiceAreaIndex();
  BanList = GuildRaidControl::GetRaidCurrentBanCharList(area);
  // Only heroes the player owns are left, and this shorter list serves both the spawn event and
  // MakeTeam.
  std::erase_if(BanList, [](int id) { return !Account::Inst->characters->ContainsKey(id); });
  // ShowArea can run twice, from Open and again from Load; without this the bans of the earlier
  // run would stay registered.
  UnregisterAllObjectType();
  RegisterGameEvent(GameObjectType::CHARACTER_SPAWN_BAN_POSITION, BanList, 0);
  // A reference, so a new team is written straight into the raid control. Teams of 0, 1 or 2
  // heroes are built anew; from 3 on they are kept.
  auto& team = *MyGuildRaid().guildBattleTeam;
  if (team.size() <= tooFew) team = MakeTeam(BanList);
  detail_Unit->UpdatePartyList(team);

  stageMonsterList.clear();
  for (auto& row : SheetList::Inst->dic_GuildBattleMonsterData->Values())
    if (row.AreaBossGroup == area) stageMonsterList.push_back(&row);
  // The stored number may come from a longer list. Step(0) brings it into range before Boss uses
  // it: 12 becomes 9 where there are 10 bosses.
  curStage = Kept().integer(BossKey());
  Step(0);
}

engine::Task<> GuildRaidDetail::Load() {
  // The screen may be destroyed, or the account replaced, during the wait, so both are remembered
  // here and compared afterwards.
  Ref<GuildRaidDetail> self(this);
  auto account = Account::Inst;
  // The account is handed over as a parameter, not captured: the coroutine keeps its own copy of a
  // parameter, while captures would end with the lambda.
  auto all = [](std::shared_ptr<Account> of) -> engine::Task<int> {
    GuildRaidControl& raid = *of->Guild->raid;
    co_await of->Guild->DBGetDataGuildMyGuildInfo(false);
    // Area 0 means that it is not known yet; the list of the area's guilds is asked for only then.
    if (!raid.GetRaidChoiceAreaIndex()) co_await raid.DBGetData_GuildRaid_AreaGuildList();
    co_return co_await raid.DBGetData_GuildRaid_MemberLogs();
  };
  auto outcome = co_await GuildScreens::Ask(all(account));
  if (!self || Account::Inst != account || !node().active()) co_return;
  // Open may have found no bosses because the area was still unknown; now it may be there. This
  // has to precede the test of Boss below.
  if (stageMonsterList.empty()) ShowArea();
  // A battle may outlast its season: then the map tells more than a screen without a boss.
  if (outcome && !Boss()) co_return node().findUp<BasePanel>()->EndPanel();
  ShowWins(outcome.has_value());
  ShowMembers();
  Right_BattleLog->Show();
}

/// Nobody fights before it is known whether his win would count.
void GuildRaidDetail::ShowWins(bool isKnown) {
  // With a limit of 3 and 1 win today the label reads "2/3". Unknown wins count as none left, and
  // more wins than the limit give 0, not a negative number.
  int left =
      isKnown ? std::max(0, GuildRaidControl::MaxDayBattleCount - MyGuildRaid().GetRaidTodayBattleWinCount()) : 0;
  hasWinLeft = left > 0;
  battleBtn->setToolTipDesc(isKnown ? Say(Text::TribeBattle_Text_002) : "");
  battleBtn->SetTopLabel(fmt::format("{}/{}", left, GuildRaidControl::MaxDayBattleCount));
  battleBtn->SetEnable(hasWinLeft && Boss());
}

// --- the boss --------------------------------------------------------------------------------------------------------

const Excel::GuildBattleMonsterData* GuildRaidDetail::Boss() const {
  // No range check is needed beyond the empty list, because Step clamps curStage each time the
  // list has been filled.
  return stageMonsterList.empty() ? nullptr : stageMonsterList[std::size_t(curStage)];
}

void GuildRaidDetail::Step(int by) {
  // An empty list gives 0 rather than -1, which keeps the bounds of clamp in order and turns both
  // arrows off.
  int last = std::max(0, int(stageMonsterList.size()) - 1);
  curStage = std::clamp(curStage + by, 0, last);
  Btn_LvDown->setEnabled(curStage > 0);
  Btn_LvUp->setEnabled(curStage < last);
  SetBossUI();
}

void GuildRaidDetail::SetBossUI() {
  const Excel::GuildBattleMonsterData* shown = Boss();
  boss->node().setActive(shown);
  detail_Reward->node().setActive(shown);
  // Hidden first, so that a boss without a row in the passive sheet does not show the skill of the
  // one before him.
  detail_Skill->node().setActive(false);
  if (!shown) return;
  boss->Show(*shown);
  detail_Reward->Show(*shown);
  LB_hp->setText(shown->MaxHp.ToDisplay());
  LB_BaseStage->setText(FormatText(Say(Text::GuildBattleDifficultyText), shown->RequiredLevelText));
  auto& skills = *SheetList::Inst->dic_GuildBattleBossPassiveDesc;
  if (auto* row = skills.TryGetValue(shown->ClanBattleBossPassiveIdx)) detail_Skill->BossViewSetting(*row);
}

// --- the others ------------------------------------------------------------------------------------------------------

void QX_GuildRaidMemberStage_tem::SetItem(const GuildRaidControl::RaidStageMember* info, int last) {
  // A band without members counts as missing: the stage number still appears, but no icon. One
  // member shows an icon without a number, three show "X3".
  bool isThere = info && info->count;
  stage->setText(std::to_string(last));
  icon->node().setActive(isThere);
  myIcon->setActive(isThere && info->isMyRegion);
  count->setText(isThere && info->count > 1 ? fmt::format("X{}", info->count) : "");
  if (isThere) MyExtensions::GetAccountIcon(*icon, info->icon);
}

void GuildRaidDetail::ShowMembers() {
  auto bands = MyGuildRaid().GetRaidMemberStageMax();
  int winners = 0;
  // Slot i stands for the bosses up to 10 * (i + 1), so the first reads 10 and the third 30. Slots
  // beyond the known bands are drawn empty.
  for (std::size_t i = 0; i < potoList.size(); i++)
    potoList[i]->SetItem(i < bands.size() ? &bands[i] : nullptr, 10 * int(i + 1));
  // Sums up all bands, even those for which the screen has no slot.
  for (auto& band : bands) winners += band.count;
  int members = MyGuild().MyGuildInfo ? MyGuild().MyGuildInfo->MemberCount : 0;
  LB_list->setText(FormatText(Say(Text::TribeBattle_Join_Person_01), winners, members));
}

// Switches all three parts before it fills the chosen one, so the part left behind is hidden. Each
// visit to a tab draws it afresh.
void GuildRaidDetail::ShowTab(TabItemList tab) {
  Right_SkillReward->setActive(tab == Guild_Raid_Reward);
  Right_BattleRanking->node().setActive(tab == Guild_Raid_Ranking);
  Right_BattleLog->node().setActive(tab == Guild_Raid_Log);
  if (tab == Guild_Raid_Reward) SetBossUI();
  if (tab == Guild_Raid_Ranking) Right_BattleRanking->Show();
  if (tab == Guild_Raid_Log) Right_BattleLog->Show();
}

// --- the way in ------------------------------------------------------------------------------------------------------

/// The limit counts wins: a lost battle may be fought again. The season may have ended while this was open.
void GuildRaidDetail::OnClickBattle() {
  const Excel::GuildBattleMonsterData* chosen = Boss();
  if (!Account::isSetInst() || !chosen) return;
  if (MyGuildRaid().GetRaidTodayBattleWinCount() >= GuildRaidControl::MaxDayBattleCount) {
    QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_002);
    return;
  }
  const Excel::GuildBattleDic& seasons = *SheetList::Inst->dic_GuildBattle;
  // The boss was chosen when the area was last shown. If the guild has since moved to another
  // area, he no longer belongs to it, even if the raid is open.
  if (seasons.GetCurrentSchedule() != GuildRaidPhase::OpenDay ||
      MyGuildRaid().GetRaidChoiceAreaIndex() != chosen->AreaBossGroup) {
    QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_012);
    return;
  }
  Kept().set("GuildRaidSeason", seasons.GetCurrentOrder());
  // MakeTeam and ShowArea read these two back on a later visit.
  Kept().set(TeamKey(), NJson::Encode(*MyGuildRaid().guildBattleTeam));
  Kept().set(BossKey(), curStage);
  // Has to be set before the scene is loaded, as LoadScene is not told which boss was chosen.
  MyGuildRaid().CurrentBattle = chosen;
  Resource::LoadAudioClip(SoundEnum::DUNGEON_ENTER, true);
  GameManager::Inst->LoadScene(SceneList::GuildRaid, true);
}
