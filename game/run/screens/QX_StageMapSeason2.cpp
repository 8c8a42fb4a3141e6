/*
 * Shows the areas of the run mode and starts a run in the chosen one. Every choice goes through
 * SelectRegionTab, which redraws the tabs, the details and the button from the tables and the
 * clock. InitChild calls it with an open area, the tabs with their own, and update again when the
 * day changes. In between, update renews only the times and the tabs once a second.
 */
#include "game/run/screens/QX_StageMapSeason2.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/OpenDays.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(RunAreaTab);
REGISTER_COMPONENT(QX_StageMapSeason2);

using Text = Excel::LanguageEnum;

// In seconds. Dividing a time by it gives the number of the UTC day: 86399 is still day 0, 86400
// is day 1.
static constexpr std::int64_t wholeDay = 86400;

// --- an area on the map ----------------------------------------------------------------------------------------------

void RunAreaTab::Show(int area, bool isChosen) {
  auto* row = RunAreas::Row(area);
  // A tab whose area has no row is hidden, and nothing else of it is touched.
  node().setActive(row);
  if (!row) return;
  bool isOpen = RunAreas::IsOpen(area);
  MyExtensions::SetNewImg(*TabIcon, "Atlas/Run", fmt::format("Area_{}{}", area, isOpen ? "" : "_Closed"));
  MyExtensions::SetNewImg(*TabEmblem, row->AreaImageAtlas, row->AreaImageName);
  TabEmblem->setColor(isOpen ? Color::white() : Color{0.6f, 0.58f, 0.66f, 1});
  TabName->setText(row->AreaName);
  TabState->setText(QX_StageMapSeason2::StateOf(area));
  TabBgSelect->setActive(isChosen);
}

std::string QX_StageMapSeason2::StateOf(int area, std::string_view calendar) {
  // Zero seconds left means closed, and the days follow below. Hours are not turned into days:
  // 93784 seconds read 26:03:04.
  if (std::int64_t left = RunAreas::SecondsLeft(area))
    return fmt::format("[00CC6A]{}[-] {:02}:{:02}:{:02}", LocalizationUI::GetUiText(Text::UI_RANKING_TITLE_04),
                       left / 3600, left / 60 % 60, left % 60);
  auto* row = RunAreas::Row(area);
  if (!row) return "";
  // The order of this list is the order on screen: day 0 comes last, so an area open on 0 and 2
  // names 2 first.
  constexpr std::pair<int, Text> week[] = {{1, Text::StandbyScreenText_003}, {2, Text::StandbyScreenText_004},
                                           {3, Text::StandbyScreenText_005}, {4, Text::StandbyScreenText_006},
                                           {5, Text::StandbyScreenText_007}, {6, Text::StandbyScreenText_008},
                                           {0, Text::StandbyScreenText_009}};
  std::vector<std::string> days;
  for (auto& [number, name] : week)
    if (row->IsOpen(number)) days.push_back(LocalizationUI::GetUiText(name));
  // An area that opens on no day gets an empty text instead of a sentence without days.
  if (days.empty()) return "";
  std::string when = fmt::format("{}{}", fmt::join(days, ", "), calendar);
  return "[CFCFCF]" + FormatText(LocalizationUI::GetUiText("RUN_OPEN_DAYS"), when) + "[-]";
}

// --- the map ---------------------------------------------------------------------------------------------------------

void QX_StageMapSeason2::created() {
  // Each tab keeps its own copy of i. Areas count from 1, so tab 0 chooses area 1.
  for (std::size_t i = 0; i < tab.size(); i++) tab[i]->onChosen = [this, i] { SelectRegionTab(int(i) + 1); };
}

void QX_StageMapSeason2::InitChild(const PanelData&) {
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::Season2Cartton);
  // When nothing is open the last choice stays, which is area 1 at first.
  if (int open = RunAreas::FirstOpen()) selectAreaID = open;
  SelectRegionTab(selectAreaID);
}

void QX_StageMapSeason2::SelectRegionTab(int areaID) {
  selectAreaID = areaID;
  // Remembered so that update can tell when the day of this drawing is over.
  shownDay = TimeControl::UTCNOW().Seconds / wholeDay;
  for (int i = 0; i < int(tab.size()); i++) tab[std::size_t(i)]->Show(i + 1, i + 1 == areaID);
  auto* row = RunAreas::Row(areaID);
  // The tabs are already redrawn here; the details keep what they showed before.
  if (!row) return;
  RegionName->setText(row->AreaName);
  RemainTimeLabel->setText(StateOf(selectAreaID, CalendarMark()));
  BossTitle->setText(row->AreaBossName);
  BossDesc->setText(row->AreaTalentText);
  if (!row->BossMonsterImage.empty())
    MyExtensions::SetNewImg(*BossImage, "Atlas/Kingdom", "Boss_" + row->BossMonsterImage[0]);
  ShowSkills();
  stageInfo->Show(areaID, RunStageNum::Of(*Account::Inst, areaID).MaxClearStage);
  ConfirmBtn->SetEventDelegate([this] { OnClick_ConfirmBtn(); });
  ConfirmBtn->SetTopLabel("");
  ConfirmBtn->SetText(LocalizationUI::GetUiText(Text::UI_ETC_478), StateOf(areaID));
  // A closed area can be looked at, but not entered.
  ConfirmBtn->SetEnable(RunAreas::IsOpen(areaID));
}

void QX_StageMapSeason2::ShowSkills() {
  // Relies on the row being there: SelectRegionTab has checked it before it calls this.
  auto& skills = RunAreas::Row(selectAreaID)->AreaSkillIndex;
  for (std::size_t i = 0; i < RewardSkill.size(); i++) {
    // Places beyond the end of the list, and ids without a row, give null, and their icon is
    // hidden.
    auto* skill = i < skills.size() ? Excel::SheetList::Inst->dic_Active->TryGetValue(skills[i]) : nullptr;
    RewardSkill[i]->node().setActive(skill);
    if (skill) MyExtensions::SetNewImg(*RewardSkill[i], "Atlas/skill", skill->SkillIcon);
  }
}

/// The clock goes on, and at midnight other areas open.
void QX_StageMapSeason2::update() {
  std::int64_t now = TimeControl::UTCNOW().Seconds;
  // Goes on only when the second has changed, so the texts are not built anew in each frame.
  if (std::exchange(shownSecond, now) == now) return;
  // A new day can change which areas are open, so the details and the button are renewed too, not
  // just the times.
  if (now / wholeDay != shownDay) return SelectRegionTab(selectAreaID);
  RemainTimeLabel->setText(StateOf(selectAreaID, CalendarMark()));
  for (int i = 0; i < int(tab.size()); i++) tab[std::size_t(i)]->Show(i + 1, i + 1 == selectAreaID);
}

void QX_StageMapSeason2::OnClick_ConfirmBtn() {
  // Asked again at the click, because the area may have closed since the button was enabled. Then
  // the map is redrawn and no run starts.
  if (!RunAreas::IsOpen(selectAreaID)) return SelectRegionTab(selectAreaID);
  // The area is set before the scene is loaded, so that the run begins in the right one.
  Account::Inst->accountLV->SetRunAreaType(selectAreaID);
  Resource::LoadAudioClip(SoundEnum::DUNGEON_ENTER, true);
  GameManager::Inst->LoadScene(SceneList::Scenario_Run, true);
}

void QX_StageMapSeason2::OnClick_PlayCartoon() {
  QX_Cartoon::ForceViewCartoon(QX_Cartoon::CartoonList::Season2Cartton);
}
