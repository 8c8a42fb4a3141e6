#include "game/raid/season/RaidDetail.h"

#include <algorithm>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/raid/season/QX_RaidResultPanel.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Road.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(RaidDetail);

using Excel::CharacterDic;
using Excel::SheetList;
using Text = Excel::LanguageEnum;
using enum GameEventType;

namespace {

constexpr double longestWait = 15;  // seconds, for a moment in which the heroes can leave their stage

TicketBase& Tickets() { return Account::Inst->ticket->RaidTicket(); }

bool CanFight(const Character& hero) { return hero.PlayerSheet() && hero.ID != CharacterDic::BarricadeIndex; }

std::string Countdown(std::int64_t seconds) {
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

}  // namespace

// --- the team --------------------------------------------------------------------------------------------------------

std::vector<int> RaidDetail::Candidates() {
  const StringMapCharacter& heroes = *Account::Inst->characters;
  std::vector<std::tuple<std::ptrdiff_t, int, int>> order;
  for (auto& row : SheetList::Inst->dic_Character->Values()) {
    const Character* hero = heroes.TryGetValue(row.ID);
    if (!hero || !CanFight(*hero)) continue;
    auto place = std::ranges::find(heroes.S1_SpawnPosition, row.ID) - heroes.S1_SpawnPosition.begin();
    order.emplace_back(row.ID == CharacterDic::TouchAttackIdx ? -1 : place, -hero->Level, row.ID);
  }
  std::ranges::sort(order);
  std::vector<int> ids;
  for (auto& [place, level, id] : order) ids.push_back(id);
  return ids;
}

std::vector<RaidPartyUnit> RaidDetail::MakeTeam() {
  std::vector<RaidPartyUnit> made;
  for (int id : Candidates())
    if (made.size() < CurrentUserRaidData::MostHeroes) made.emplace_back(*Account::Inst->characters->TryGetValue(id));
  return made;
}

void RaidDetail::Repair(std::vector<RaidPartyUnit>& team) {
  for (RaidPartyUnit& member : team)
    if (const Character* hero = Account::Inst->characters->TryGetValue(member.CharacterIdx))
      member = RaidPartyUnit(*hero);
  for (auto& [id, hero] : *Account::Inst->characters) {
    if (!CanFight(*hero)) continue;
    if (team.size() >= CurrentUserRaidData::MostHeroes) break;
    auto count = std::ranges::count(team, id, &RaidPartyUnit::CharacterIdx);
    if (count == 1) continue;
    std::erase_if(team, [one = id](const RaidPartyUnit& member) { return member.CharacterIdx == one; });
    team.emplace_back(*hero);
  }
  const Character* leader = Account::Inst->characters->TryGetValue(CharacterDic::TouchAttackIdx);
  if (!leader || team.empty()) return;
  auto at = std::ranges::find(team, CharacterDic::TouchAttackIdx, &RaidPartyUnit::CharacterIdx);
  if (at == team.end())
    team.front() = RaidPartyUnit(*leader);
  else
    std::iter_swap(team.begin(), at);
}

void RaidDetail::OnClick_SetParty() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidTeamSetting, {team}); }

// --- what shows ------------------------------------------------------------------------------------------------------

void RaidDetail::created() {
  EnterRaidBtn->SetEventDelegate([this] { EnterRaid(); });
  EnterRaidBtn->SetEnable(false);
  teamSettingBtn->SetEventDelegate([this] { OnClick_SetParty(); });
  teamSettingBtn->SetText(Text::UI_ETC_335);
}

void RaidDetail::EnableUI() {
  node().setActive(true);
  if (!Account::isSetInst()) return;
  if (!team) team = std::make_shared<std::vector<RaidPartyUnit>>();
  isShown = MyRaid().IsReady();
  if (isShown) {
    if (team->empty()) *team = MyRaid().CurrentPlayRaid->BattlePartyList();
    if (team->empty()) *team = MakeTeam();
    Repair(*team);
    RewardTitle->FirstSetObject(*MyRaid().CurrentSheet);
  }
  UnitList->UpdatePartyList(*team);
  BossViewSetting();
}

void RaidDetail::update() {
  if (!Account::isSetInst()) return;
  if (isShown != MyRaid().IsReady()) return EnableUI();  // the answers have come
  if (!isShown) return;
  if (isCoolingDown || Tickets().Count() != shownTickets) TimeDataResetting();  // a new day brings tickets
}

void RaidDetail::OnClick_PrevBtn() {
  LastViewBossUI--;
  BossViewSetting();
}
void RaidDetail::OnClick_NextBtn() {
  LastViewBossUI++;
  BossViewSetting();
}

void RaidDetail::BossViewSetting() {
  RaidInfoControl& raid = MyRaid();
  SkillData->node().setActive(false);
  RaidBoss->node().setActive(isShown);
  LeftArrow->setEnabled(false), RightArrow->setEnabled(false);
  EnterRaidBtn->SetText(Text::RAID_TEXT_09);
  if (!isShown) {
    EnterRaidBtn->SetTopLabel("0/0");
    EnterRaidBtn->SetEnable(false);
    isCoolingDown = false;
    return;
  }
  int last = int(raid.CurrentRaidGroup.size()) - 1;
  LastViewBossUI = std::clamp(LastViewBossUI, 0, last);
  auto say = [](bool isGrey, const char* why) { return isGrey ? LocalizationUI::GetUiText(why) : std::string(); };
  EnableUnless(*LeftArrow, say(LastViewBossUI == 0, "Raid_FirstBoss"));
  EnableUnless(*RightArrow, say(LastViewBossUI == last, raid.IsChainCleared() ? "Raid_LastBoss" : "Raid_NextBoss"));
  const Excel::BossRaidGroup& boss = *raid.CurrentRaidGroup[std::size_t(LastViewBossUI)];
  ThisBossIsClear = &boss != raid.BossGroupSheet || raid.IsChainCleared();
  SkillData->BossViewSetting(boss);
  RaidBoss->BossViewSetting(raid, boss, ThisBossIsClear);
  EnterRaidBtn->SetText(ThisBossIsClear ? Text::RaidRewardClaim : Text::RAID_TEXT_09);
  TimeDataResetting();
}

std::optional<std::int64_t> RaidDetail::GetTicketCoolTime() {
  TicketBase& ticket = Tickets();
  int count = ticket.Count();
  if (count >= ticket.Desc().Max) return {};
  if (count < 1) return ticket.Remain();
  std::int64_t rest =
      ticket.GetLastUseTime() + std::int64_t(SheetList::Inst->dic_CONST->RaidBattleDelay) - TimeControl::Secs();
  return rest >= 0 ? std::optional(rest) : std::nullopt;
}

void RaidDetail::TimeDataResetting() {
  auto wait = GetTicketCoolTime();
  shownTickets = Tickets().Count();
  int count = ThisBossIsClear ? Tickets().GetBaseCount() : shownTickets;
  isCoolingDown = wait.has_value();
  EnterRaidBtn->SetTopLabel(wait ? Countdown(*wait) : fmt::format("{}/{}", count, Tickets().Desc().Max));
  bool isOpen = count > 0 && !wait;
  if (EnterRaidBtn->IsEnable() != isOpen) EnterRaidBtn->SetEnable(isOpen);
  if (!costLabel) return;
  costLabel->node().setActive(shownTickets > 0);
  const char* cost = !ThisBossIsClear ? "Raid_FightCost" : count > 0 ? "Raid_SweepCost" : "Raid_SweepFreeOnly";
  costLabel->setText(FormatText(LocalizationUI::GetUiText(cost), count));
}

// --- the way in ------------------------------------------------------------------------------------------------------

/// The run mode has no barricade, and its heroes can leave at any time.
bool RaidDetail::CanLeaveTheStage() {
  if (!MainBattle::isOnInst()) return false;
  if (BattleRules::Now().road == &Road::run) return true;
  const GameUnit* barricade = MainBattle::Inst->HeroOfType(UNIT_TYPE::Barricade);
  return MainBattle::Inst->State == STAGE_STATE::BATTLE && barricade && !barricade->isDieUnit;
}

void RaidDetail::EnterRaid() {
  if (isShown) GameManager::Inst->start(GetRaidCurrentInfo(Ref(this)));
}

/// Asks first how things stand: the season may be over. Runs on the application, so that its spinner ends whatever
/// becomes of the panel.
Routine RaidDetail::GetRaidCurrentInfo(Ref<RaidDetail> lobby) {
  std::shared_ptr<Account> account = Account::Inst;  // holds the raid
  RaidInfoControl& raid = *account->Raid;
  auto isOver = [&] { return !lobby || !lobby->ParentPanel->IsOpen() || Account::Inst != account || !raid.IsReady(); };
  engine::Map question{{"account", FirebaseManager::Inst->UserUid()},
                       {"MainRaid", raid.CurrentSheet->idx},
                       {"bossid", raid.BossGroupSheet->idx}};
  SmallConnectPanel::ShowSmallConnectingPanel();
  auto answer = co_await raid.Ask("RaidGetMyRanking", toJson(question));
  SmallConnectPanel::EndSmallConnectingPanel();
  if (isOver()) co_return;

  std::optional<engine::Map> told = answer ? NJson::Decode<engine::Map>(*answer) : std::nullopt;
  auto place = told && told->contains("ErrorCode") ? RankedPlace::Of(*told) : std::nullopt;
  std::string error = place ? (*told)["ErrorCode"].text() : "RaidErrorText_004";
  if (!error.empty() && LocalizationUI::GetUiText(error) != error) {
    lobby->EndRaidPopup(error);
  } else if (lobby->ThisBossIsClear) {
    lobby->Sweep(*place);
  } else {
    // The stage may be between two waves.
    SmallConnectPanel::ShowSmallConnectingPanel();
    double end = Game::World().time().real + longestWait;
    while (!isOver() && !CanLeaveTheStage() && Game::World().time().real < end) co_await nextFrame();
    SmallConnectPanel::EndSmallConnectingPanel();
    if (!isOver() && CanLeaveTheStage()) lobby->EnterRaidGoScene();
  }
}

/// Tickets and reward are of one frame, so one save stores both.
void RaidDetail::Sweep(const RankedPlace& place) {
  if (place.total == 0) return EndRaidPopup("RaidErrorText_004");
  int count = Tickets().GetBaseCount();
  const RaidRewardStatus* tier = QX_RaidResultPanel::SendRewardList(place.own, place.total);
  if (count > 0 && tier) {
    std::vector<RewardItem> rewards = tier->RewardType;
    for (RewardItem& one : rewards) one.count *= count;
    QX_RewardGetPanel::ViewRewardPopup(std::move(rewards), "", "");
  }
  while (Tickets().GetBaseCount() >= 1) Account::Inst->TryUseTicket(REWARD_TYPE::Raid_Ticket);
  SaveNow();
  BossViewSetting();
}

void RaidDetail::EnterRaidGoScene() {
  MyRaid().CurrentPlayRaid->BattlePartyList() = *team;
  LastViewBossUI = present;
  MainBattle::Inst->EnterTheRaid();
}

void RaidDetail::EndRaidPopup(const std::string& message) {
  ParentPanel->EndPanel();
  QX_NoticePanel::ViewPopupPanel(message);
  GameEventSubject::SendGameEvent(RAID_REFRESH_TIME_CONTROL, true);
}
