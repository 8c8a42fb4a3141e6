/*
 * Runs the entry of one ladder: paging through levels, showing their prizes, turning the windows,
 * and entering or skipping a fight. Roll() draws and stores a level's result first; Turn() then
 * starts the animation, and StartRouletteAnimation(), ShowRouletteResult() and
 * ShowFinalRouletteResult() carry it to its end. An ad or a skip rolls the same level again
 * through RestartRoulette(). The flags slotMachineStarted and isEntering block choosing, ads,
 * skips and entering while the windows turn or a battle is about to load.
 */
#include "game/dungeons/roulette/QX_RouletteDungeonEnterPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/AdBand.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/QX_DungeonPanel.h"
#include "game/dungeons/roulette/RoulettePrize.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/quests/GuideQuestControl.h"
#include "game/services/ads/ADManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_RouletteDungeonEnterPanel);
REGISTER_COMPONENT(QX_EventRouletteDungeonEnterPanel);

using App::Enum::WEAPON_GRADE;
using Excel::SheetList;
using Text = Excel::LanguageEnum;

static constexpr REWARD_TYPE ticket = REWARD_TYPE::DUNGEON_TICKET;

RouletteLadder& QX_RouletteDungeonEnterPanel::Ladder() const {
  return Account::Inst->rouletteDungeon->Ladder(IsEvent());
}

// Integer division finds the page. If perPage were 5, level 7 would give (7 - 1) / 5 * 5 + 1 = 6,
// and level 5 would still give 1.
int QX_RouletteDungeonEnterPanel::FirstOfPage() const { return (Ladder().NowLevel - 1) / perPage * perPage + 1; }

void QX_RouletteDungeonEnterPanel::PlaySound(int sound) {
  if (auto* window = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_RouletteDungeonEnterPanel))
    window->PlayEffectSound(sound);
}

// --- opening ---------------------------------------------------------------------------------------------------------

void QX_RouletteDungeonEnterPanel::created() {
  confirmEnterDungeon->SetEventDelegate([this] { DungeonIn(); });
  confirmAdReward->SetEventDelegate([this] { OnViewAd(); });
}

// Runs each time the tab is chosen. It clears isEntering, and UpdateData() ends a turn that was
// still under way, so the entry starts afresh.
void QX_RouletteDungeonEnterPanel::Init() {
  confirmEnterDungeon->SetPrice(ticket, LocalizationUI::GetUiText(Text::UI_Dungeon_058));
  confirmEnterDungeon->SetTopLabel("");
  if (!Account::isSetInst()) return;
  bool isFree = Account::Inst->monthly->CanSkipAd();
  confirmAdReward->SetPrice(
      REWARD_TYPE::View_Ad,
      LocalizationUI::GetUiText(isFree ? Text::UI_ETC_377 : Text::DungeonRouletteChangeButtonText));
  isEntering = false;
  UpdateAdRewardBtn();
  UpdateData();
}

/// Windows that have not turned yet turn as soon as they are seen.
void QX_RouletteDungeonEnterPanel::UpdateData() {
  Rest();
  ShowPage();
  ShowSkips();
  const RouletteLadder& ladder = Ladder();
  int level = ladder.NowLevel;
  fxJackpot->setActive(false);
  // ShowSlots() reads the row without a test of its own, so it may only run after this return.
  if (!ladder.Row(level)) return;
  CurrentDungeon->setText(FormatText(LocalizationUI::GetUiText(Text::DungeonUIText_Stage), level));
  ShowSlots();
  // A result of 0 means that the level has not been rolled yet. Once Roll() has stored one, the
  // turn shows it and the still picture below is skipped; if the roll fails, the code falls
  // through to that picture.
  if (ladder.TryGetRewardResult(level) == 0 && Roll(IsEvent(), level)) return Turn();
  if (Ladder().TryGetHelper(level) == 0) Ladder().SetHelper(level);
  ShowHelper();
  // The animation's own step is called directly here, which puts each window into its final state
  // without a turn.
  for (int slot = 0; slot < RouletteLadder::Windows; slot++) ShowRouletteResult(slot);
  animator->play("DG_light_idle");
}

// Undoes what a turn sets up. Without the reset of the speed, animations after a hurried turn
// would go on running eight times as fast.
void QX_RouletteDungeonEnterPanel::Rest() {
  TouchClose->setActive(false);
  slotMachineStarted = false;
  animator->speed = 1;
}

// Changes only the pace; the result was stored before the windows began to move.
void QX_RouletteDungeonEnterPanel::OnClickHurry() {
  if (slotMachineStarted) animator->speed = 8;
}

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_RouletteDungeonEnterPanel::ShowPage() {
  const RouletteLadder& ladder = Ladder();
  int first = FirstOfPage();
  int next = first + perPage;
  EnableUnless(*previousBtn, first > 1 ? "" : LocalizationUI::GetUiText("UI_BEGINS_HERE"));
  // If the next page has a first level, the player still has to win his way there; if not, the
  // ladder ends on this page.
  const char* whyNot = ladder.Row(next) ? "UI_WIN_HERE_FIRST" : "UI_ENDS_HERE";
  EnableUnless(*nextBtn, ladder.MaxLevel >= next ? "" : LocalizationUI::GetUiText(whyNot));
  lb_selectedIdentifier->setActive(ladder.Row(ladder.NowLevel));
  for (std::size_t i = 0; i < lb_firstClearRewardButton.size(); i++) {
    int level = first + int(i);
    // The last page may reach past the end of the ladder; places without a row are hidden.
    auto* row = ladder.Row(level);
    lb_firstClearRewardButton[i]->setActive(row);
    if (!row) continue;
    bool isChosen = level == ladder.NowLevel, isOpen = level <= ladder.MaxLevel;
    lb_firstClearRewardBG[i]->setColor(isChosen ? colorSelectedLevel : colorDefaultLevel);
    if (isChosen) {
      Vec3 at = lb_selectedIdentifier->position();
      lb_selectedIdentifier->setPosition({lb_firstClearRewardButton[i]->position().x, at.y, at.z});
    }
    Sprite& icon = *lb_firstClearRewardTypeImage[i];
    auto kind = REWARD_TYPE(row->FirstClearRewardType);
    auto* look = SheetList::Inst->dic_rewards->TryGetValue(row->FirstClearRewardType);
    // The sprite of the reward type is used only if GetItemIcon() finds no icon. The event ladder
    // passes the item's value to it, the other one passes 0.
    if (look && !QX_RewardItemView::GetItemIcon(kind, IsEvent() ? row->FirstClearValue : 0, icon))
      QX_RewardItemView::SetIconSprite(row->FirstClearCount, *look, false, icon);
    // A closed level shows the lock in place of its icon and count.
    lb_firstClearRewardLock[i]->setActive(!isOpen);
    MyExtensions::SetActive(icon, isOpen);
    MyExtensions::SetActive(*lb_firstClearRewardCount[i], isOpen);
    lb_firstClearRewardComplete[i]->setActive(ladder.IsFirstRewardAcquired(level));
    lb_firstClearRewardCount[i]->setText(fmt::format("x{}", row->FirstClearCount));
    lb_dungeonStageText[i]->setText(std::to_string(level));
  }
}

void QX_RouletteDungeonEnterPanel::ShowSlots() {
  const RouletteLadder& ladder = Ladder();
  auto* row = ladder.Row(ladder.NowLevel);
  for (std::size_t i = 0; i < lb_rouletteRate.size(); i++) {
    // Ratios are stored in hundredths of a percent: 1250 becomes 12.5 and shows as "12.5%". A
    // window without a ratio shows 0%.
    double percent = i < row->RewardRatio.size() ? row->RewardRatio[i] / 100. : 0;
    lb_rouletteRate[i]->setText(FormatText("{0:0.##}%", percent));
  }
  // The stored result is tested first, so a level that has not been rolled shows no jackpot mark.
  bool isJackpot = ladder.TryGetRewardResult(ladder.NowLevel) && ladder.IsJackpot(ladder.NowLevel);
  for (std::size_t i = 0; i < lb_rouletteSlot.size(); i++) {
    // Grade and weapon are cleared here and filled in by ShowRouletteResult().
    lb_rouletteSlot[i]->setText("");
    MyExtensions::SetActive(*weaponSprite[i], false);
    lb_rouletteJackpot[i]->setActive(isJackpot);
    animator->play(fmt::format("DG_rolling_0{}_default", i + 1));
    auto* hero = i < row->RewardCharIndex.size() ? SheetList::Inst->dic_Character->TryGetValue(row->RewardCharIndex[i])
                                                 : nullptr;
    if (!hero) continue;
    MyExtensions::SetNewImg(*lb_rewardTargetPortrait[i], "Atlas/Portrait01/Face01", hero->CharacterIcon_m);
    lb_rewardCount[i]->setText(fmt::format("x{}", i < row->RewardCount.size() ? row->RewardCount[i] : 0));
    // Marks the prizes of heroes whom the player does not own yet.
    lb_rewardBlockIcon[i]->setActive(!Account::Inst->characters->ContainsKey(hero->ID));
  }
}

void QX_RouletteDungeonEnterPanel::ShowHelper() {
  int id = Ladder().TryGetHelper(Ladder().NowLevel);
  auto* hero = SheetList::Inst->dic_Character->TryGetValue(id);
  // An id that is not in the hero table, such as the 0 of a level without a helper, hides the
  // bubble.
  bubbleHelperUI->setActive(hero);
  if (!hero) return;
  helperPortrait->setPicture(hero->DungeonCharImagePath);
  helperBubbleText->setText(LocalizationUI::GetUiText(
      Account::Inst->characters->ContainsKey(id) ? Text::RouletteDungeonText_001 : Text::RouletteDungeonText_002));
}

// --- the windows turn ------------------------------------------------------------------------------------------------

/// Everything is drawn and stored before anything moves, so it stands whatever is closed or killed meanwhile.
bool QX_RouletteDungeonEnterPanel::Roll(bool isEvent, int level) {
  // The ladder comes from the argument and not from the open tab, which may have changed since the
  // ad or the skip began.
  RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
  int result = 0;
  ladder.SetHelper(level);
  // The caller learns only whether a reward was set; the windows read it from the ladder later.
  return ladder.SetRouletteReward(level, result);
}

// Serves the ad and the skip, both of which may finish after the window has closed. The roll is
// stored in any case; the rest only decides whether the turn can be shown.
void QX_RouletteDungeonEnterPanel::RestartRoulette(bool isEvent, int level) {
  if (!Account::isSetInst() || !Roll(isEvent, level)) return;
  // The key bears this class's name, but the panel behind it is the QX_DungeonPanel window that
  // holds both entries.
  auto* window = UICtrl::Inst->GetComponetPanel<QX_DungeonPanel>(UI_PANEL::QX_RouletteDungeonEnterPanel);
  if (!window || window->IsEvent() != isEvent) return;
  window->Entry().UpdateAdRewardBtn();
  // If another level shows by now, nothing turns; the new result appears when the rolled level is
  // chosen again.
  if (window->Entry().Ladder().NowLevel == level) window->Entry().Turn();
}

void QX_RouletteDungeonEnterPanel::Turn() {
  bubbleHelperUI->setActive(false);
  fxJackpot->setActive(false);
  for (auto& mark : lb_rouletteJackpot) mark->setActive(false);
  TouchClose->setActive(true);
  // Must be set before the next call, which returns at once without it.
  slotMachineStarted = true;
  StartRouletteAnimation(0);
  PlaySound(SoundEnum::DUNGEON_STARTSLOT);
}

void QX_RouletteDungeonEnterPanel::StartRouletteAnimation(int slot) {
  if (!slotMachineStarted) return;
  lb_rouletteSlot[std::size_t(slot)]->setText("");
  MyExtensions::SetActive(*weaponSprite[std::size_t(slot)], false);
  // Slots count from 0 but the clips from 1, so slot 0 plays "DG_rolling_01_idle".
  animator->play(fmt::format("DG_rolling_0{}_idle", slot + 1), true);
}

void QX_RouletteDungeonEnterPanel::ShowRouletteResult(int slot) {
  // There is no test of slotMachineStarted here, because UpdateData() also calls this for windows
  // that stand still.
  if (!Account::isSetInst()) return;
  const RouletteLadder& ladder = Ladder();
  auto grade = WEAPON_GRADE(ladder.GetRewardType(slot, ladder.NowLevel));
  auto place = std::size_t(slot);
  lb_rouletteSlot[place]->setText(QX_Game_InfoWeapon::GetGradeText(grade));
  if (auto color = QX_Game_InfoWeapon::SetGradeTextColor(grade)) lb_rouletteSlot[place]->setColor(*color);
  auto* row = ladder.Row(ladder.NowLevel);
  int hero = row && place < row->RewardCharIndex.size() ? row->RewardCharIndex[place] : 0;
  auto* character = SheetList::Inst->dic_Character->TryGetValue(hero);
  const Excel::Arms* shown = nullptr;  // whoever has no weapons of that hero yet sees them all the same
  // Takes the first weapon in the table with the hero's type and the rolled grade; the test of
  // shown keeps later matches from replacing it.
  for (const Excel::Arms& weapon : SheetList::Inst->dic_Arms->Values())
    if (character && weapon.Type == character->UnitType && weapon.Grade == int(grade) && !shown) shown = &weapon;
  MyExtensions::SetActive(*weaponSprite[place], shown);
  if (shown) MyExtensions::SetNewImg(*weaponSprite[place], *shown);
  animator->play(fmt::format("DG_rolling_0{}_resurlt", slot + 1), true);
  PlaySound(SoundEnum::DUNGEON_SLOTRESULT);
}

void QX_RouletteDungeonEnterPanel::ShowFinalRouletteResult() {
  if (!slotMachineStarted) return;  // windows that only show what they had shown before
  // Comes before the closing animation, so that this one runs at normal speed even after a hurried
  // turn.
  Rest();
  animator->play("DG_light_resurlt", true);
  if (Ladder().IsJackpot(Ladder().NowLevel)) {
    fxJackpot->setActive(true);
    for (auto& mark : lb_rouletteJackpot) mark->setActive(true);
    PlaySound(SoundEnum::DUNGEON_JACKPOT);
  }
  ShowHelper();
}

// --- levels ----------------------------------------------------------------------------------------------------------

void QX_RouletteDungeonEnterPanel::Choose(int level) {
  // The page buttons rely on this range test: on the first page, going back asks for level 0, and
  // going forward may ask for a level above MaxLevel.
  if (slotMachineStarted || isEntering || level < 1 || level > Ladder().MaxLevel) return;
  Ladder().NowLevel = level;
  UpdateData();
}

void QX_RouletteDungeonEnterPanel::OnClickLevelButton(Node& by) {
  for (std::size_t i = 0; i < lb_firstClearRewardButton.size(); i++) {
    if (lb_firstClearRewardButton[i].get() != &by) continue;
    int level = FirstOfPage() + int(i);
    // A level that is still closed falls through to a tooltip naming the level to win first.
    if (level <= Ladder().MaxLevel) return Choose(level);
    std::string whyNot = FormatText(LocalizationUI::GetUiText("UI_WIN_LEVEL_FIRST"), Ladder().MaxLevel);
    QX_ToolTip::SetUpdateToolTIpData(std::move(whyNot), by.worldPosition(), true);
  }
}

// Going back lands on the last level of the page before, going forward on the first of the next.
// With a perPage of 5 and a page that starts at 6, these are 5 and 11.
void QX_RouletteDungeonEnterPanel::OnClickPrevDungeon() { Choose(FirstOfPage() - 1); }
void QX_RouletteDungeonEnterPanel::OnClickNextDungeon() { Choose(FirstOfPage() + perPage); }

// --- for an ad -------------------------------------------------------------------------------------------------------

void QX_RouletteDungeonEnterPanel::UpdateAdRewardBtn() {
  confirmAdReward->SetTopLabel(AdBand(Excel::ADType::DungeonRoulette, adCountsDown));
  bool canWatch = Account::Inst->AdState->isViewAdState(Excel::ADType::DungeonRoulette);
  confirmAdReward->EnableUnless(canWatch ? "" : LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY"));
}

// Redraws the button only while adCountsDown is set, since its label changes by itself just then.
void QX_RouletteDungeonEnterPanel::update() {
  if (adCountsDown && Account::isSetInst()) UpdateAdRewardBtn();
}

/// The answer may come late: it is for the level that shows now.
void QX_RouletteDungeonEnterPanel::OnViewAd() {
  if (slotMachineStarted || isEntering || !Account::isSetInst()) return;
  // Ladder and level are copied and the entry itself is not captured, so the callback still works
  // after the window is gone.
  auto turn = [isEvent = IsEvent(), level = Ladder().NowLevel](bool isEarned) {
    if (isEarned) RestartRoulette(isEvent, level);
  };
  ADManager::ShowRewardAd(Excel::ADType::DungeonRoulette, turn, false);
}

// --- going in --------------------------------------------------------------------------------------------------------

/// A victory costs the ticket, so that a defeat costs nothing.
void QX_RouletteDungeonEnterPanel::DungeonIn() {
  if (slotMachineStarted || isEntering || !Account::isSetInst()) return;
  // The ticket is only checked here, not taken; without one the purchase panel opens instead.
  if (Account::Inst->GetTicketCount(ticket) == 0) return QX_PriceAssetUpdate::ViewTicketBuyPanel(ticket);
  // Set before the routine starts, so a second tap during its wait is turned away by the test
  // above.
  isEntering = true;
  TouchClose->setActive(true);
  confirmEnterDungeon->ViewEffect();
  PlaySound(SoundEnum::DUNGEON_ENTER);
  start(Enter());
}

Routine QX_RouletteDungeonEnterPanel::Enter() {
  // Leaves half a second of real time for the effect and the sound before the scene changes.
  co_await realSeconds(0.5);
  // Gives the new run its revival back; otherwise the fail panel would still find the one of the
  // last run used up.
  Account::Inst->rouletteDungeon->ResetAlreadyRevive();
  GameManager::Inst->LoadScene(SceneList::Dungeon, true);
}

// --- without a fight -------------------------------------------------------------------------------------------------

bool QX_RouletteDungeonEnterPanel::CanSkipBtn(int count) const {
  // Tickets have to cover the whole count: with nine of them, ten skips are refused and not cut
  // down to nine.
  return Account::isSetInst() && Account::Inst->GetTicketCount(ticket) >= count &&
         Ladder().IsFirstRewardAcquired(Ladder().NowLevel);
}

void QX_RouletteDungeonEnterPanel::ShowSkips() {
  auto whyNot = [this](int count) {
    if (CanSkipBtn(count) || !Account::isSetInst()) return std::string();
    bool hasWon = Ladder().IsFirstRewardAcquired(Ladder().NowLevel);
    // The missing victory is named first, because more tickets would not help without it.
    return FormatText(LocalizationUI::GetUiText(hasWon ? "UI_NEEDS_TICKETS" : "UI_SKIP_AFTER_VICTORY"), count);
  };
  EnableUnless(*skipBtn, whyNot(1));
  EnableUnless(*skip10TimeBtn, whyNot(10));
}

void QX_RouletteDungeonEnterPanel::Skip(int count) {
  // Checks again at the moment of the tap, so the skip does not depend on how the button was last
  // drawn.
  if (slotMachineStarted || isEntering || !CanSkipBtn(count)) return;
  RoulettePrize::BookSkips(IsEvent(), Ladder().NowLevel, count);
  // The callback keeps copies of ladder and level, so the new roll goes to the level that was
  // skipped even if the player has moved on.
  RoulettePrize::Show(Ladder().NowLevel,
                      [isEvent = IsEvent(), level = Ladder().NowLevel] { RestartRoulette(isEvent, level); });
  // The tickets may no longer be enough for another skip, so both buttons are judged anew.
  ShowSkips();
  // Skips on the event ladder do not count for this quest; on the other one, ten at once are
  // passed on as ten.
  if (!IsEvent()) Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_033, count, 0);
}
