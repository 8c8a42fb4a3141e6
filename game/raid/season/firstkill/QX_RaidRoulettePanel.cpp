#include "game/raid/season/firstkill/QX_RaidRoulettePanel.h"

#include <algorithm>

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_RaidRoulettePanel);
REGISTER_COMPONENT(QX_RaidRouletteEvent);

using Excel::SheetList;

namespace {

/// "Ember Chest x3", "Maris - Sunday Best"
std::string NameOfPrize(int idx) {
  const SheetList& sheets = *SheetList::Inst;
  auto* row = sheets.dic_BossRaid_FirstKillRoulette->TryGetValue(idx);
  if (!row) return "";
  auto type = REWARD_TYPE(row->FirstKillRoulette_Type);
  std::string name = QX_RewardItemView::GetItemName(type, row->FirstKillRoulette_Value);
  auto* costume =
      type == REWARD_TYPE::COSTUME ? sheets.dic_Costume->TryGetValue(row->FirstKillRoulette_Value) : nullptr;
  if (auto* hero = costume ? sheets.dic_Character->TryGetValue(costume->Character) : nullptr)
    name = std::string(hero->Name) + " - " + name;
  return row->FirstKillRoulette_Count > 1 ? fmt::format("{} x{}", name, row->FirstKillRoulette_Count) : name;
}

std::string Filled(std::string_view key, auto... values) {
  return FormatText(LocalizationUI::GetUiText(key), values...);
}

}  // namespace

void QX_RaidRoulettePanel::ViewRoulettePanel() {
  RaidInfoNotifi::CatchUp();
  auto news = RaidInfoNotifi::RaidNotifi;
  if (!RaidInfoNotifi::RaidNotifiSet || !news || !news->IsMine() || news->UserInfo.isRewardSetComplete) return;
  if (TimeControl::Secs() >= news->WheelEnds()) return;
  FirebaseManager::Inst->RemovFirstKillInfoListen();  // from here on this game knows best
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidRoulettePanel);
}

void QX_RaidRoulettePanel::InitChild(const PanelData&) {
  news = RaidInfoNotifi::RaidNotifi;
  if (!news) return;
  auto& stops = news->UserInfo.RewardSelectList;
  RouleetSpinMaxCount = int(SheetList::Inst->dic_CONST->FirstKillRoulleteRetryCount);
  RouleetSpinCount = std::max(RouleetSpinMaxCount - int(stops.size()), 0);
  ReLoadBtn->SetTopLabel(std::string());
  ReLoadBtn->SetEventDelegate([this] { PlayRoulette(); });
  ConfirmBtn->SetTopLabel(std::string());
  ConfirmBtn->SetText(LocalizationUI::GetUiText("FirstKillRoulleteText_004"));
  ConfirmBtn->SetEventDelegate([this] { ConfirmReward(); });
  SetRouletteChangeImg(true);
  for (auto& mark : ani->marks()) mark.entered = [this](const std::string& state) { EndInvokeAni(state); };
  ShowSpins();
}

/// What a spin has brought can be taken, also after a restart of the game.
void QX_RaidRoulettePanel::ShowSpins() {
  auto& stops = news->UserInfo.RewardSelectList;
  ReLoadBtn->SetText(Filled("FirstKillRoulleteText_003", RouleetSpinCount, RouleetSpinMaxCount));
  ReLoadBtn->SetEnable(RouleetSpinCount > 0);
  ConfirmBtn->EnableUnless(stops.empty() ? LocalizationUI::GetUiText("UI_WHEEL_FIRST") : "");
  std::string prize = stops.empty() ? "" : NameOfPrize(stops.back());
  prizeLabel->setText(prize.empty() ? LocalizationUI::GetUiText("FirstKillRoullete_Begin") : prize);
}

/// In the order of the sheet, beginning anywhere. An opened wheel shows where it stopped last.
void QX_RaidRoulettePanel::SetRouletteChangeImg(bool firstSet) {
  if (!news || RewardSprite.empty()) return;
  auto prizes = SheetList::Inst->dic_BossRaid_FirstKillRoulette->Values();
  auto& stops = news->UserInfo.RewardSelectList;
  std::size_t places = RewardSprite.size(), place = std::size_t(world().random().looks.range(0, int(places)));
  if (firstSet && !stops.empty()) {
    auto last = std::ranges::find(prizes, stops.back(), &Excel::BossRaid_FirstKillRoulette::idx);
    place = (places - std::size_t(std::ranges::distance(prizes.begin(), last)) % places) % places;
  }
  SendListItem = -1;
  for (auto& prize : prizes) {
    if (place >= places) place = 0;
    if (place == 0) SendListItem = prize.idx;
    MyExtensions::SetNewImg(*RewardSprite[place++], prize.FirstKillRouletteImage_Atlas,
                            prize.FirstKillRouletteImage_Name);
  }
  if (!firstSet && SendListItem >= 0) news->RewardSelectCall(SendListItem);
}

void QX_RaidRoulettePanel::PlayRoulette() {
  if (RouleetSpinCount <= 0 || !updating()) return;
  setUpdating(false);  // the clock waits until the wheel has stopped
  RouleetSpinCount--;
  ShowSpins();
  prizeLabel->setText("");
  ReLoadBtn->SetEnable(false), ConfirmBtn->SetEnable(false);
  ani->play(fmt::format("ani.roulette_{:02}_start", world().random().looks.range(1, 4)), true);
}

void QX_RaidRoulettePanel::EndInvokeAni(const std::string&) {
  if (updating() || !news) return;
  ShowSpins();
  if (RouleetSpinCount > 0) return setUpdating(true);
  ReLoadBtn->SetEnable(false), ConfirmBtn->SetEnable(false);
  struct Last {
    static Routine Confirm(Ref<QX_RaidRoulettePanel> panel) {
      co_await seconds(1);
      panel->ConfirmReward();
    }
  };
  start(Last::Confirm(Ref(this)));
}

void QX_RaidRoulettePanel::update() {
  if (!news) return EndPanel();
  std::int64_t left = news->WheelEnds() - TimeControl::Secs();
  if (left <= 0) return ConfirmReward();
  std::string time = Filled("FirstKillRouletteRemainType", left / 3600, left / 60 % 60, left % 60);
  RemainTime->setText(Filled("FirstKillRouletteRemainTime", time));
}

void QX_RaidRoulettePanel::ConfirmReward() {
  if (!IsOpen()) return;
  auto taken = news;
  EndPanel();
  std::string prize =
      taken->UserInfo.RewardSelectList.empty() ? "" : NameOfPrize(taken->UserInfo.RewardSelectList.back());
  if (!prize.empty())
    QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText("FirstKillRoulleteSendPopupTitle"),
                                   Filled("FirstKillRoulleteSendPopupBody", prize));
}

void QX_RaidRoulettePanel::EndPanel() {
  auto taken = std::exchange(news, nullptr);
  BasePanel::EndPanel();
  if (taken) taken->RewardSelectComplete();
}
