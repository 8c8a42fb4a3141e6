#include "game/raid/season/RaidDetailViews.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidPortrait);
REGISTER_COMPONENT(RaidDetail_Unit);
REGISTER_COMPONENT(QX_RaidIDetail_BossStatus);
REGISTER_COMPONENT(RaidDetail_Skill);
REGISTER_COMPONENT(RaidDetail_Title);
REGISTER_COMPONENT(RaidDetail_Boss);

using Excel::BossRaidGroup;
using Excel::SheetList;

std::string RaidPeriod(const Excel::BossRaidMain& season) {
  std::string pattern = LocalizationUI::GetUiText("RAID_TEXT_02"),
              culture = LocalizationUI::GetUiText("StandbyScreenText_011");
  auto date = [&](std::int64_t moment) { return FormatDate(OwnTime(moment), pattern, culture); };
  std::string opens = date(season.OpenDay), closes = date(season.CloseDay);
  return FormatText(LocalizationUI::GetUiText("RAID_TEXT_03"), opens, closes);
}

// --- the team --------------------------------------------------------------------------------------------------------

void QX_RaidPortrait::SetRaidInfo(const RaidPartyUnit& unit, int index) {
  const SheetList& sheets = *SheetList::Inst;
  auto* hero = sheets.dic_Character->TryGetValue(unit.CharacterIdx);
  node().setActive(hero);
  if (!hero) return;
  node().rename(fmt::format("{:03}_{}", index, unit.CharacterIdx));
  auto* costume = sheets.dic_Costume->TryGetValue(unit.CostumeIdx);
  MyExtensions::SetNewImg(*CharacterIcon, "Atlas/Portrait01/Face01",
                          costume ? costume->CharacterIcon : hero->CharacterIcon_s);
  GradeLabel->setText(std::to_string(unit.CharacterGrade));
  if (DisableObj) DisableObj->setActive(false);
  auto* skill = sheets.dic_Active->TryGetValue(unit.activeSkillID);
  ActiveSkillIcon->node().setActive(skill);
  if (skill) MyExtensions::SetNewImg(*ActiveSkillIcon, "Atlas/skill", skill->SkillIcon);
  MyExtensions::AttackTypeToRingColor(*gradeEdge, hero->AttackType);
}

void RaidDetail_Unit::UpdatePartyList(const std::vector<RaidPartyUnit>& team) {
  for (std::size_t i = 0; i < std::max(team.size(), PortraitList.size()); i++) {
    if (i == PortraitList.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/Item_RaidPortrait", &ScrollGrid->node());
      PortraitList.emplace_back(made ? made->get<QX_RaidPortrait>() : nullptr);
    }
    if (!PortraitList[i]) continue;
    PortraitList[i]->node().setActive(i < team.size());
    if (i < team.size()) PortraitList[i]->SetRaidInfo(team[i], int(i));
  }
  ScrollGrid->arrange();
  ScrollPanel->invalidateBounds();
  ScrollPanel->resetPosition();
}

// --- the boss's skills -----------------------------------------------------------------------------------------------

void QX_RaidIDetail_BossStatus::SetBossStatus(std::string name, std::string desc, const std::string& icon,
                                              const std::string& atlas) {
  node().setActive(true);
  LB_BossStatus_Name->setText(std::move(name));
  LB_BossStatus_Desc->setText(std::move(desc));
  bool hasIcon = !icon.empty() && !atlas.empty();
  SkillIcon->node().setActive(hasIcon);
  if (hasIcon) MyExtensions::SetNewImg(*SkillIcon, atlas, icon);
  TableList->arrange();
}

void RaidDetail_Skill::Show(const std::vector<LocalizeString>& names, const std::vector<LocalizeString>& descs,
                            const std::vector<std::string>& atlases, const std::vector<std::string>& icons) {
  for (auto& row : CreateList)
    if (row) row->node().setActive(false);
  std::size_t count = std::min(descs.size(), names.size()), pictures = std::min(atlases.size(), icons.size());
  for (std::size_t i = 0; i < count; i++) {
    std::string name = names[i], desc = descs[i];
    if (i == CreateList.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/Item_RaidBossSkill", &BossStatusGrid->node());
      CreateList.emplace_back(made ? made->get<QX_RaidIDetail_BossStatus>() : nullptr);
      if (made) made->setActive(false);
    }
    if (name.empty() || desc.empty() || !CreateList[i]) continue;
    CreateList[i]->SetBossStatus(std::move(name), std::move(desc), i < pictures ? icons[i] : "",
                                 i < pictures ? atlases[i] : "");
  }
  node().setActive(std::ranges::any_of(CreateList, [](auto& row) { return row && row->node().activeSelf(); }));
  ResetPosition();
  settling.stop();
  settling = start(ResetPositionSoon());
}

/// As many as fit are seen at once: his worst skill comes last.
void RaidDetail_Skill::ResetPosition() {
  constexpr float smallestRow = 53;
  auto shown = std::ranges::count_if(CreateList, [](auto& row) { return row && row->node().activeSelf(); });
  float lines = std::ceil(float(std::max<std::ptrdiff_t>(shown, 1)) / float(BossStatusGrid->columnsNow()));
  BossStatusGrid->cell.y = std::clamp(BossStatusScroll->height() / lines, smallestRow, largestRow);
  BossStatusGrid->arrange();
  BossStatusScroll->invalidateBounds();
  BossStatusScroll->resetPosition();
}

/// New rows have their final sizes only then.
Routine RaidDetail_Skill::ResetPositionSoon() {
  co_await seconds(0.1);
  ResetPosition();
}

// --- the season ------------------------------------------------------------------------------------------------------

/// What this game knows of a season's first kill once its prize is fixed: the killer's own has it from his wheel.
static std::shared_ptr<RaidInfoNotifi> PrizeNews(const Excel::BossRaidMain& season) {
  auto news = RaidInfoNotifi::RaidNotifiSet ? RaidInfoNotifi::RaidNotifi : nullptr;
  return news && news->UserInfo.isRewardSetComplete && news->KillBossTime >= season.OpenDay ? news : nullptr;
}

void RaidDetail_Title::update() {
  if (season && isWon != bool(PrizeNews(*season))) FirstSetObject(*season);
}

void RaidDetail_Title::FirstSetObject(const Excel::BossRaidMain& sheet) {
  season = &sheet;
  auto news = PrizeNews(sheet);
  isWon = bool(news);
  std::vector<int> stops;
  if (isWon) stops = news->UserInfo.RewardSelectList;
  auto* prize = stops.empty() ? nullptr : SheetList::Inst->dic_BossRaid_FirstKillRoulette->TryGetValue(stops.back());
  rewardItemView->node().setActive(prize);
  RewardSprite->node().setActive(!prize);
  if (prize)
    rewardItemView->SetReward(prize->FirstKillRoulette_Type, prize->FirstKillRoulette_Value,
                              prize->FirstKillRoulette_Count);
  else
    RewardSprite->setPicture("Atlas/ShopGradeBox", "Icon_GradeFixBox05");
  RewardSprite->setGrey(!isWon);
  iconDisable->setActive(!isWon);
  std::string winner = LocalizationUI::GetUiText(isWon ? "Raid_FirstKill_Winner" : "RAID_TEXT_MAIN_02");
  PrizeLabel->setText(isWon ? FormatText(winner, news->UserInfo.nick) : winner);
  TitleLabel->setText(sheet.FirstKillPopup_Title);
  DescLabel->setText(sheet.FirstKillPopup_Desc);
  RaidTime->setText(RaidPeriod(sheet));
  ShowSide();
}

void RaidDetail_Title::OnclickViewReward() {
  isViewDetailText = !isViewDetailText;
  ShowSide();
}

void RaidDetail_Title::ShowSide() {
  Left_InfoDetail->setActive(isViewDetailText);
  ParticleObject->setActive(!isViewDetailText);
}

// --- the boss --------------------------------------------------------------------------------------------------------

void RaidDetail_Boss::BossViewSetting(const RaidInfoControl& raid, const BossRaidGroup& boss, bool clear) {
  BossName->setText(boss.BossName);
  StageLabel->setText(FormatText(LocalizationUI::GetUiText("Raid_ForStage"), boss.Stage));
  LB_Reward->setText(boss.BossKillRewardText);
  BossSprite->setPicture(boss.BossImage);
  BossSprite->setGrey(clear);
  BossClearObj->setActive(clear);
  for (auto& view : {ClearView, CurrentView}) {
    bool shows = (view == ClearView) == clear;
    view->node().setActive(shows);
    if (shows) view->SetReward(boss.BossKillRewardType[0], boss.BossKillRewardValue[0], boss.BossKillRewardCount[0]);
  }

  auto* body = SheetList::Inst->dic_Monster->TryGetValue(boss.BossIdx);
  auto* armour = body ? SheetList::Inst->dic_AttackTypeUI->TryGetValue(body->Type2) : nullptr;
  backIcon->node().setActive(armour);
  if (armour) {
    MyExtensions::SetNewImg(*frontIcon, *armour);
    backIcon->setColor(Color::parse("#" + armour->Color).value_or(Color::white()));
  }
  BigIntegerExtend rest = clear ? BigIntegerExtend() : boss.MaxHp - raid.CurrentBattleLog->BossDamage();
  BossHPGuage->setScale({(rest / boss.MaxHp).ToFloat(), 1, 1});
  BossCurrentHp->setText(rest.ToDisplay() + "/" + boss.MaxHp.ToDisplay());
}
