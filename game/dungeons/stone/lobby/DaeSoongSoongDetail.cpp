/*
 * Draws the stone dungeon's day from the account's RouletteDungeon and passes the player's choices
 * back to it. Init() draws the whole tab and turns the slots if it has just made the first draw.
 * Turn() starts the first slot, calls from the clips carry the turn on, and
 * ShowFinalRouletteResult() ends it. While slotMachineStarted or isEntering is set, neither
 * another draw nor a battle can be started from the buttons. The account holds the result before
 * the slots turn, so the turn is only a show and may be cut short. update() keeps the buttons
 * current and changes the day at midnight.
 */
#include "game/dungeons/stone/lobby/DaeSoongSoongDetail.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/AdBand.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/lobby/QX_DaeSoongSoongDungeonPanel.h"
#include "game/services/ads/ADManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/services/chat/QX_ChattingItem.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(StoneHero);
REGISTER_COMPONENT(StoneDungeonTeamList);
REGISTER_COMPONENT(Item_DailyStoneReward);
REGISTER_COMPONENT(DaeSoongSoongDetail);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

// --- the strip -------------------------------------------------------------------------------------------------------

void StoneHero::Show(int hero, int place) {
  // A hero the sheet does not know hides the row, though the row stays taken in the strip.
  auto* row = SheetList::Inst->dic_Character->TryGetValue(hero);
  node().setActive(row);
  if (!row) return;
  MyExtensions::SetNewImg(*icon, "Atlas/Portrait01/Face01", row->CharacterIcon_m);
  icon->setColor(place ? Color::white() : Color{0.45f, 0.42f, 0.55f, 1});
  placeLabel->setText(place ? std::to_string(place) : "");
  banned->setActive(place == 0);
}

StoneHero& StoneDungeonTeamList::Row(std::size_t index) {
  // Rows are made on demand and kept for the next list, so after the loop the index is always
  // valid.
  while (updateList.size() <= index)
    updateList.emplace_back(
        world().part<Templates>().make("UI/UIContent/Item_StoneHero", &grid->node())->get<StoneHero>());
  return *updateList[index];
}

// Those at home come first, then the fighters. A 0 in spawnList is an empty place: it takes no
// row, but the heroes behind it keep their numbers. With one hero banned and {7, 0, 9} to fight,
// row 0 is the banned one, row 1 is hero 7 at place 1, and row 2 is hero 9 at place 3.
void StoneDungeonTeamList::CreateTeamList(const std::vector<int>& spawnList, const std::vector<int>& banList) {
  std::size_t shown = 0;
  for (int hero : banList) Row(shown++).Show(hero, 0);
  for (std::size_t place = 0; place < spawnList.size(); place++)
    if (spawnList[place]) Row(shown++).Show(spawnList[place], int(place + 1));
  // Rows left from a longer list are hidden before the grid is arranged, or they would still show
  // the old heroes.
  for (; shown < updateList.size(); shown++) updateList[shown]->node().setActive(false);
  grid->arrange();
}

// --- the week --------------------------------------------------------------------------------------------------------

void Item_DailyStoneReward::SetDailyReward(int day, int area, bool isToday) {
  // Any Sunday would do, as only the name of the weekday is printed. Day 0 gives Sunday itself,
  // and day 3 gives 7 January, a Wednesday.
  constexpr DateTime sunday{259200};                                             // 4 January 1970
  // The dungeon's day follows UTC. At 23:00 UTC on a Sunday it is already Monday for a player nine
  // hours ahead, so 1 is not 0 and the label gets the mark.
  bool isOtherDay = isToday && OwnTime(TimeControl::Secs()).DayOfWeek() != day;  // on the player's own clock
  dayLabel->setText(FormatDate(sunday.AddDays(day), "ddd") + (isOtherDay ? CalendarMark() : ""));
  dayLabel->setColor(isToday ? *Color::parse("#231A33") : Color::white());
  background->setColor(isToday ? TodayBGColor : DefaltBGColor);
  chosen->setActive(isToday);
  // An area without a row in the sheet has no land: NoneObj stands in for the picture, and every
  // stone is hidden.
  auto* land = SheetList::Inst->dic_StoneDungeonListData->OfArea(area);
  NoneObj->setActive(!land);
  MyExtensions::SetActive(*RegionSprite, land);
  if (land) MyExtensions::SetNewImg(*RegionSprite, land->CharAreaImgAtlas, land->CharAreaImg);
  for (std::size_t i = 0; i < stones.size(); i++) {
    // The size is checked before the index, so a land with fewer stones than there are sprites
    // just leaves the last ones hidden.
    auto* stone =
        land && i < land->StoneImage.size() ? SheetList::Inst->dic_Stone->TryGetValue(land->StoneImage[i]) : nullptr;
    MyExtensions::SetActive(*stones[i], stone);
    if (stone) MyExtensions::SetNewImg(*stones[i], stone->Atlas_Name_Small, stone->Stone_Icon_Small);
  }
}

// The cells are filled in the order of the sheet, and rows beyond the last cell are left out. A
// row without an area of its own asks the account for one, and if that has no land either, the
// cell shows NoneObj.
void DaeSoongSoongDetail::ShowWeek() {
  int today = TimeControl::UTCNOW().DayOfWeek();
  std::size_t at = 0;
  for (const Excel::StoneDungeonData& row : SheetList::Inst->dic_StoneDungeonData->Values()) {
    if (at == DailyStoneRewards.size()) break;
    DailyStoneRewards[at++]->SetDailyReward(row.Day, row.Area > 0 ? row.Area : Day().TryGetWeekendArea(row.Day),
                                            row.Day == today);
  }
}

// --- opening ---------------------------------------------------------------------------------------------------------

RouletteDungeon& DaeSoongSoongDetail::Day() { return *Account::Inst->rouletteDungeon; }

// Sounds go through the panel, so without a parent the tab stays silent.
void DaeSoongSoongDetail::PlaySound(int sound) {
  if (parent) parent->PlayEffectSound(sound);
}

void DaeSoongSoongDetail::created() {
  ADViewBtn->SetEventDelegate([this] { ConfirmViewADBtn(); });
  PriceResetBtn->SetEventDelegate([this] { ConfirmPriceBtn(); });
  BattleBtn->SetEventDelegate([this] { ConrirmBattleBtn(); });
}

// A tab hidden in the middle of a turn must not keep its lock, its touch cover or the hurried
// speed.
void DaeSoongSoongDetail::disabled() { Rest(); }

// Ends a turn from whatever state it is in. isEntering is left alone: only Init() takes that back.
void DaeSoongSoongDetail::Rest() {
  TouchClose->setActive(false);
  slotMachineStarted = false;
  slotMachine->speed = 1;
}

// The speed holds for all the slots still to come, until Rest() sets it back to 1.
void DaeSoongSoongDetail::OnClickHurry() {
  if (slotMachineStarted) slotMachine->speed = 8;
}

/// The stars of three of a kind would fall over the text.
void DaeSoongSoongDetail::OnClickInfoBtn() {
  InfoObj->setActive(!InfoObj->activeSelf());
  fxJackpot->setActive(false);
}

void DaeSoongSoongDetail::Init() {
  if (!Account::isSetInst()) return;
  Rest();
  isEntering = false;
  // update() compares this with the current UTC date to notice midnight, and a purchase waiting
  // for its answer compares it too.
  shownDay = TimeControl::UTCNOW().Date();
  // The day is begun before its land, slots, team and buttons are read below.
  Day().BeginDay();
  ADViewBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText(Account::Inst->monthly->CanSkipAd()
                                                                          ? Text::UI_ETC_377
                                                                          : Text::DungeonRouletteChangeButtonText));
  BattleBtn->SetText(LocalizationUI::GetUiText("Stone_Enter"));
  if (auto* land = Day().Land()) {
    MyExtensions::SetNewImg(*regionSprite, land->CharAreaImgAtlas, land->CharAreaImg);
    regionLabel->setText(StoneDay::LandName(land->Area));
  }
  fxJackpot->setActive(false);
  ShowWeek();
  ShowSlots();
  // A result of 0 means nothing is drawn yet, so the first draw is made here. If there is a result
  // already, or Roll() refuses, the slots are shown at rest. Rest() has cleared slotMachineStarted
  // by then, so ShowRouletteResult() makes no sound.
  if (Day().StoneRouletteResult == 0 && Day().Roll()) {
    Turn();
  } else {
    for (int slot = 0; slot < StoneDay::Slots; slot++) ShowRouletteResult(slot);
    // The marks are set here because ShowFinalRouletteResult() returns at once when nothing turns.
    for (auto& mark : rewardJackpotSprite) mark->setActive(Day().isJackpot());
  }
  ShowTeam();
  ShowGauge();
  UpdateAdRewardBtn();
  UpdatePriceBtn();
  UpdateBattleBtn();
  ShowMyRank();
  AskForMyRank();
}

void DaeSoongSoongDetail::AskForMyRank() {
  // The answer may come when the tab or the account is gone, so both are checked before drawing.
  Account::Inst->dungeonRanking->GetMyRankingData([self = Ref<DaeSoongSoongDetail>(this)] {
    if (self && Account::isSetInst()) self->ShowMyRank();
  });
}

void DaeSoongSoongDetail::ShowTeam() { teamList->CreateTeamList(Day().spawnList, Day().BanList); }

/// Who has not fought this week has no place.
void DaeSoongSoongDetail::ShowMyRank() {
  auto& ranking = *Account::Inst->dungeonRanking;
  bool isRanked = ranking.IsRanked();
  // Remembered so that update() can ask again once the counting is over.
  lacksBattle = ranking.IsCounting();
  LB_MyRank->setText(isRanked ? QX_ChattingItem::AddOrdinal(std::uint64_t(ranking.myRankingData->rank.place))
                              : LocalizationUI::GetUiText("Stone_NoRank"));
  LB_MyDamage->setText(isRanked ? ranking.myRankingData->nbTotalDamage().ToDisplay() : "-");
  MyExtensions::GetAccountIcon(*icon_MySprite, Account::Inst->accountLV->PartyIcon);
}

// --- the slots -------------------------------------------------------------------------------------------------------

void DaeSoongSoongDetail::ShowSlots() {
  // Without a row for today the icons are hidden and every chance reads 0%.
  auto* today = Day().Today();
  for (std::size_t i = 0; i < rewardStoneType.size(); i++) {
    auto* stone = today && i < today->RewardStoneIdx.size()
                      ? SheetList::Inst->dic_Stone->TryGetValue(today->RewardStoneIdx[i])
                      : nullptr;
    MyExtensions::SetActive(*rewardStoneType[i], stone);
    if (stone) MyExtensions::SetNewImg(*rewardStoneType[i], *stone);
  }
  for (std::size_t i = 0; i < rewardPercent.size(); i++) {
    int weight = today && i < today->RewardRatio.size() ? today->RewardRatio[i] : 0;
    // Weights are parts of Whole, and a hundredth of Whole is one percent. If Whole were 10000, a
    // weight of 2500 would read 25%.
    rewardPercent[i]->setText(FormatText("{0}%", weight / (Excel::StoneDungeonData::Whole / 100)));
  }
}

void DaeSoongSoongDetail::ShowGauge() {
  // With a count of 2 the first two lamps are lit. Once the double is on, all of them are,
  // whatever the count says.
  for (std::size_t i = 0; i < DoubleGauge.size(); i++)
    DoubleGauge[i]->setActive(Day().isDouble() || int(i) < Day().doubleCount);
  doubleLabel->setText(LocalizationUI::GetUiText(Day().isDouble() ? "Stone_DoubleNow" : "Stone_Double"));
}

/// What it shows stands already: whatever is closed or killed meanwhile, it stays drawn.
void DaeSoongSoongDetail::Turn() {
  // Set before the first slot starts, since StartRouletteAnimation() does nothing without it.
  slotMachineStarted = true;
  TouchClose->setActive(true);
  fxJackpot->setActive(false);
  for (auto& mark : rewardJackpotSprite) mark->setActive(false);
  // Another draw comes here without passing Init(), so this is where the strip takes up the lists
  // as they are after it.
  ShowTeam();
  // Only the first slot is started by hand; the clips call for the rest.
  StartRouletteAnimation(0);
  PlaySound(SoundEnum::DUNGEON_STARTSLOT);
}

void DaeSoongSoongDetail::StartRouletteAnimation(int slot) {
  // A clip may still call after Rest() has ended the turn, and that call must not wipe a grade
  // already shown.
  if (!slotMachineStarted) return;
  rewardStoneGrade[std::size_t(slot)]->setText("");
  // Slots count from 0 and clips from 1, so slot 0 plays SDG_rolling_01_idle.
  slotMachine->play(fmt::format("SDG_rolling_0{}_idle", slot + 1), true);
}

// Serves both a turning slot and one that Init() shows at rest; only the sound tells them apart.
void DaeSoongSoongDetail::ShowRouletteResult(int slot) {
  if (!Account::isSetInst()) return;
  struct Look {
    const char *top, *bottom;
  };
  static constexpr Look looks[] = {{"#FFFFFF", "#FFFFFF"}, {"#FFE9B8", "#DBA54D"}, {"#C5FF84", "#00C361"},
                                   {"#00EDFF", "#287CFF"}, {"#FF9EE3", "#E606FF"}, {"#FFFC51", "#FF2800"}};
  int count = Day().GetStoneRewardCount(slot);
  // Each count from 0 to 5 has its own colours. A count of 6 or more falls back to the white of 0,
  // and so does a negative one, which becomes huge as a size_t. The text still shows the real
  // count.
  const Look& look = looks[std::size_t(count) < std::size(looks) ? std::size_t(count) : 0];
  Label& label = *rewardStoneGrade[std::size_t(slot)];
  label.setText(fmt::format("x{}", count));
  label.setGradient(*Color::parse(look.top), *Color::parse(look.bottom));
  slotMachine->play(fmt::format("SDG_rolling_0{}_resurlt", slot + 1), true);
  if (slotMachineStarted) PlaySound(SoundEnum::DUNGEON_SLOTRESULT);
}

void DaeSoongSoongDetail::ShowFinalRouletteResult() {
  if (!slotMachineStarted) return;  // slots that only show what they had shown before
  // Comes before the account is checked, so the touch cover is lifted even when there is no
  // account left to read.
  Rest();
  slotMachine->play("DG_light_resurlt", true);
  if (!Account::isSetInst() || !Day().isJackpot()) return;
  fxJackpot->setActive(true);
  for (auto& mark : rewardJackpotSprite) mark->setActive(true);
  PlaySound(SoundEnum::DUNGEON_JACKPOT);
}

// --- another draw ----------------------------------------------------------------------------------------------------

/// The ad may be over when nobody looks any more: what it was watched for is drawn all the same.
void DaeSoongSoongDetail::ConfirmViewADBtn() {
  if (slotMachineStarted || isEntering || !Account::isSetInst()) return;
  ADManager::ShowRewardAd(
      Excel::ADType::DungeonRoulette,
      [self = Ref<DaeSoongSoongDetail>(this)](bool isEarned) {
        if (!isEarned || !Account::isSetInst()) return;
        Day().RollAnew();
        // A closed tab needs no drawing here, as Init() reads the day afresh when the tab is
        // chosen again.
        if (!self || !self->node().active()) return;
        self->ShowGauge();
        self->UpdateAdRewardBtn();
        self->Turn();
      },
      false);
}

void DaeSoongSoongDetail::ConfirmPriceBtn() {
  if (slotMachineStarted || isEntering || !Account::isSetInst()) return;
  if (world().part<engine::Pointer>().isHurried()) return;  // he still hurries the last ones
  // Diamonds or draws may have changed since the button was last drawn. This also disables it when
  // there is no row for today, which is why today is used below without a check.
  UpdatePriceBtn();
  if (!PriceResetBtn->IsEnable()) return;
  auto* today = Day().Today();
  // The price in the question belongs to the day it was asked on. If Init() has moved on to
  // another day before the answer, the days differ and nothing is bought.
  auto buy = [self = Ref(this), day = shownDay] {
    if (self && self->node().active() && self->shownDay == day) self->BuyDraw();
  };
  QX_NoticePanel::AskToPay(LocalizationUI::GetUiText(Text::DungeonRouletteChangeButtonText),
                           LocalizationUI::GetUiText("Stone_Change"), REWARD_TYPE::DIAMOND,
                           std::to_string(today->PriceAfter(Day().PriceBuyCount())), std::move(buy));
}

void DaeSoongSoongDetail::BuyDraw() {
  // Asked again because time passes between the question and the answer: a draw from an ad may be
  // turning by now.
  if (slotMachineStarted || isEntering || !Account::isSetInst()) return;
  // When the purchase is refused nothing turns, and the button is drawn anew to show why.
  if (!Day().BuyRoll()) return UpdatePriceBtn();
  PriceResetBtn->ViewEffect();
  UpdatePriceBtn();
  ShowGauge();
  Turn();
}

void DaeSoongSoongDetail::UpdateAdRewardBtn() {
  // AdBand() works with adCountsDown, and while that is set update() calls this method again to
  // keep the label moving.
  ADViewBtn->SetTopLabel(AdBand(Excel::ADType::DungeonRoulette, adCountsDown));
  bool canWatch = Account::Inst->AdState->isViewAdState(Excel::ADType::DungeonRoulette);
  ADViewBtn->EnableUnless(canWatch ? "" : LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY"));
}

void DaeSoongSoongDetail::UpdatePriceBtn() {
  auto* today = Day().Today();
  if (!today) return PriceResetBtn->SetEnable(false);
  // Capped, so that a count above today's limit can neither ask for a price beyond it nor show a
  // negative rest. With a limit of 5, two bought read 3/5, and seven bought read 0/5.
  int bought = std::min(Day().PriceBuyCount(), today->Refresh_Gem), price = today->PriceAfter(bought);
  PriceResetBtn->SetPrice(REWARD_TYPE::DIAMOND, std::to_string(price));
  PriceResetBtn->SetTopLabel(fmt::format("{}/{}", today->Refresh_Gem - bought, today->Refresh_Gem));
  bool isLeft = bought < today->Refresh_Gem,
       canPay = Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).CheckCost(price);
  // Having no draws left is told before a lack of diamonds, since more diamonds would not help
  // then.
  PriceResetBtn->EnableUnless(!isLeft   ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                              : !canPay ? TextOfLack(REWARD_TYPE::DIAMOND)
                                        : "");
}

// --- going in --------------------------------------------------------------------------------------------------------

void DaeSoongSoongDetail::UpdateBattleBtn() {
  TicketBase& tickets = Account::Inst->ticket->DaeSoongSoongTicket();
  bool isOpen = StoneDay::isOpenSeason();
  int count = tickets.Count();
  // Out of season the label counts down to the opening instead of showing tickets, which is why
  // update() calls this method all the time.
  BattleBtn->SetTopLabel(isOpen ? fmt::format("{}/{}", count, tickets.Desc().Max)
                                : TimeControl::ConvertSecToTimeTypeString(double(StoneDay::OpensIn()), 13));
  BattleBtn->EnableUnless(!isOpen     ? LocalizationUI::GetUiText(Text::InfDungeon_UTC_016)
                          : count < 1 ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                                      : "");
}

/// The panel over the battle spends the ticket.
void DaeSoongSoongDetail::ConrirmBattleBtn() {
  if (slotMachineStarted || isEntering || !Account::isSetInst() || !StoneDay::isOpenSeason()) return;
  if (Account::Inst->GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket) == 0) return;
  // Locks out a second tap, another draw and the change of day while the scene loads.
  isEntering = true;
  TouchClose->setActive(true);
  PlaySound(SoundEnum::DUNGEON_ENTER);
  GameManager::Inst->LoadScene(SceneList::DaeSoongSoong, true);
}

/// At midnight another day begins before the player's eyes, but not while he is on his way.
void DaeSoongSoongDetail::update() {
  if (!Account::isSetInst() || isEntering) return;
  // A turn under way is left to finish. shownDay stays behind meanwhile, so the new day begins at
  // the first update after Rest().
  if (!slotMachineStarted && shownDay != TimeControl::UTCNOW().Date()) return Init();
  if (adCountsDown) UpdateAdRewardBtn();
  UpdateBattleBtn();
  // Cleared before asking, so one end of the counting asks once and not at every update.
  // ShowMyRank() sets it again if another count has begun.
  if (lacksBattle && !Account::Inst->dungeonRanking->IsCounting()) lacksBattle = false, AskForMyRank();
}
