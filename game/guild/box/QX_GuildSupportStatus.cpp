/*
 * Shows the guild's box with its points and log, and lets the player add a free point and a paid
 * one each day. Show draws what is already known and asks for news if need be; update then
 * compares the box's version numbers with those last drawn and redraws only the part that changed.
 * Both support buttons end in Support, which waits for the outcome, reports it and renews the
 * buttons. Whether a button is enabled is decided in RefreshBtnUI alone, and the click handlers
 * rely on that.
 */
#include "game/guild/box/QX_GuildSupportStatus.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/details/Lack.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/box/GuildBoxReward.h"
#include "game/guild/missions/QX_GuildMissionList.h"
#include "game/guild/records/GuildRecords.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_GuildSupportStatus);
REGISTER_COMPONENT(QX_SupportBoxLog);

using Text = Excel::LanguageEnum;

namespace {

// Days change at midnight UTC, wherever the player is: a point given at 23:59 UTC no longer counts
// as today's two minutes later.
bool IsToday(std::int64_t time) {
  return TimeControl::BaseTime.AddSeconds(time).Date() == TimeControl::UTCNOW().Date();
}
// Null before the first news of the box, when its Idx is 0, and when the sheet lacks its row.
// Callers have to check.
const Excel::GuildBoxData* Present() {
  return Excel::SheetList::Inst->dic_GuildBoxData->TryGetValue(MyGuild().Box.Idx());
}
bool HasDiamonds() {
  return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND)
      .CheckCost(Excel::SheetList::Inst->dic_CONST->GuildSupportPrice);
}

// The tab carries its badge while today's free point is not given. The account is checked first
// because the badge may be asked when there is none.
const QX_Game_TabItem::Badge supportBadge(TabItemList::Guild_Support,
                                          [] { return Account::isSetInst() && !IsToday(MyGuild().lastSupportTime); });

}  // namespace

void QX_SupportBoxLog::SetLogLabel(const GuildBox::Line& line) {
  DateTime at = OwnTime(line.time);
  // The line holds names as players wrote them, so colour codes in a name must not be carried out.
  logLabel->setInlineColors(false);
  logLabel->setText(line.text);
  // Lines of today show the clock, older ones the date. Both days are taken in OwnTime, unlike the
  // UTC days of IsToday that govern the points.
  timeLabel->setText(FormatDate(at, at.Date() == OwnTime(TimeControl::Secs()).Date() ? "HH:mm:ss" : "d"));
}

// --- what shows ------------------------------------------------------------------------------------------------------

void QX_GuildSupportStatus::Show() {
  // Drawing first means the page shows the last known state while Look is still waiting. What Look
  // brings is drawn by update, through the version numbers.
  Renew();
  if (IsDue() || !MyGuild().Box.IsKnown()) Look().forget();
}

/// From this look on the box tells of its changes by itself.
engine::Task<> QX_GuildSupportStatus::Look() { co_await Read(MyGuild().LookAtBox()); }

void QX_GuildSupportStatus::Renew() {
  changeButton->setActive(MyGuild().isGuildMaster());
  RefreshBoxState();
  RefreshLog();
}

void QX_GuildSupportStatus::update() {
  if (!Account::isSetInst()) return;
  const GuildBox& box = MyGuild().Box;
  if (shown != box.Version()) RefreshBoxState();
  if (shownLog != box.LogVersion()) RefreshLog();
  std::int64_t now = TimeControl::Secs();
  // The exchange stores the new second and returns the old one, so what follows runs once a second
  // and not on every update.
  if (std::exchange(shownSecond, now) == now) return;
  remainTimeLabel->setText(GuildScreens::UntilTomorrow());
  // At the change of day neither version moves, yet both points become free again. This redraw is
  // what enables the buttons for a page left open overnight.
  if (shownDay != GuildRecords::NextDay(now)) RefreshBoxState();
}

void QX_GuildSupportStatus::RefreshBoxState() {
  const GuildBox& box = MyGuild().Box;
  const Excel::GuildBoxData* sheet = Present();
  // Noted before drawing, so that update does not draw the same state again.
  shown = box.Version(), shownDay = GuildRecords::NextDay(TimeControl::Secs());
  boxIconSprite->node().setActive(sheet);
  if (sheet) {
    GuildBoxReward reward(*sheet);
    reward.ShowIcon(*boxIconSprite);
    boxTitleLabel->setText(reward.title);
    boxDescLabel->setText(reward.description);
    boxCountLabel->setText(FormatText(Say(Text::UI_ETC_212), sheet->TribeRewardCount));
    processLabel->setText(fmt::format("{}/{}", box.Points(), sheet->RequirePoint));
    // 30 of 40 points scale the bar to 0.75. The clamp keeps it from growing past its frame if
    // more points are known than the box asks for.
    innerGuageSprite->setScale({std::clamp(float(box.Points()) / float(sheet->RequirePoint), 0.f, 1.f), 1, 1});
  } else {
    for (auto& label : {boxTitleLabel, boxDescLabel, boxCountLabel, processLabel}) label->setText("");
    innerGuageSprite->setScale({0, 1, 1});
  }
  RefreshBtnUI();
}

void QX_GuildSupportStatus::RefreshBtnUI() {
  bool isSupportToday = IsToday(MyGuild().lastSupportTime), isSupportCostToday = IsToday(MyGuild().lastCostSupportTime);
  const Excel::GuildBoxData* sheet = Present();
  // A box that is not known yet counts as having no room, so no point can be given before the
  // first news.
  bool hasRoom = sheet && MyGuild().Box.Points() < sheet->RequirePoint;
  remainObj->setActive(isSupportToday);
  freeSupportBtn->SetText(Text::TribeText_038);
  freeSupportBtn->SetTopLabel(Text::Product_Desc_1022);
  // Gives the first reason that applies, or an empty text, which enables the button. A full box
  // comes before a point already given, and that before missing diamonds, so nobody is told to get
  // diamonds for a box that would not take the point.
  auto whyNot = [&](bool isDone, bool canPay) {
    if (!hasRoom) return LocalizationUI::GetUiText("Guild_BoxIsFull");
    if (isDone) return LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY");
    return canPay ? std::string() : TextOfLack(REWARD_TYPE::DIAMOND);
  };
  // The free point costs nothing, so canPay is simply true.
  freeSupportBtn->EnableUnless(whyNot(isSupportToday, true));
  freeSupportBtn->SetEventDelegate([this] { OnClickFreeSupport(); });
  costSupportBtn->SetPrice(
      REWARD_TYPE::DIAMOND,
      fmt::format("{} {}", int(Excel::SheetList::Inst->dic_CONST->GuildSupportPrice), Say(Text::TribeText_098)));
  costSupportBtn->SetTopLabel(std::string());
  costSupportBtn->EnableUnless(whyNot(isSupportCostToday, HasDiamonds()));
  costSupportBtn->SetEventDelegate([this] { OnClickCostSupport(); });
  // The tab's badge hangs on the same lastSupportTime as the free button, so it has to be asked
  // again whenever the buttons are renewed.
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}

void QX_GuildSupportStatus::RefreshLog() {
  shownLog = MyGuild().Box.LogVersion();
  logs.Begin(*logOrigin, logGrid->node());
  for (auto& line : MyGuild().Box.Log()) logs.Next().SetLogLabel(line);
  logs.End();
  NothingHere->setActive(logs.Count() == 0);
  logGrid->arrange();
  logScrollView->resetPosition();
}

// --- what a member does ----------------------------------------------------------------------------------------------

void QX_GuildSupportStatus::OnClickFreeSupport() {
  if (freeSupportBtn->IsEnable()) Support(false).forget();
}

void QX_GuildSupportStatus::OnClickCostSupport() {
  constexpr float seconds = 1.5f;
  if (!costSupportBtn->IsEnable()) return;
  // The paid point comes second: until today's free one is given, a click only brings a sound and
  // a hint, and no price is asked.
  if (!IsToday(MyGuild().lastSupportTime)) {
    Resource::LoadAudioClip(SoundEnum::UI_REFUSED, true);
    return ToastMessage::ShowMessage(LocalizationUI::GetUiText("Guild_BoxFreeFirst"), seconds);
  }
  // Runs when the player has agreed, perhaps much later. By then the page may be destroyed or
  // hidden, or the account gone, so it holds a Ref and checks all three before it touches
  // anything.
  auto pay = [self = Ref(this)] {
    if (!self || !self->node().active() || !Account::isSetInst()) return;
    self->RefreshBtnUI();  // the box may be full by now, and the diamonds spent
    if (self->costSupportBtn->IsEnable()) self->Support(true).forget();
  };
  QX_NoticePanel::AskToPay(Say(Text::TribeText_098), LocalizationUI::GetUiText("Guild_BoxMore"), REWARD_TYPE::DIAMOND,
                           std::to_string(int(Excel::SheetList::Inst->dic_CONST->GuildSupportPrice)), std::move(pay));
}

engine::Task<> QX_GuildSupportStatus::Support(bool isCost) {
  // The page can be destroyed during the wait. Self is checked before any member is used again;
  // the steps before that need no page.
  Ref<QX_GuildSupportStatus> self(this);
  auto outcome = co_await GuildScreens::Ask(MyGuild().SupportBox(isCost));
  if (!outcome || !Account::isSetInst()) co_return;
  // Who has given today's point already sees so by his buttons.
  if (*outcome && *outcome != FirebaseManager::DBResult_ErrorGuildRewardGet) {
    GuildScreens::TellFault(*outcome);
    GameEventSubject::SendGameEvent(GameEventType::Refresh_Guild_Panel);
  } else if (!*outcome) {
    Resource::LoadAudioClip(SoundEnum::UI_UPGRADE, false);
  }
  // Set after any answer, even a refusal, so that the mission list checks its state anew.
  QX_GuildMissionList::IsDBUpdateCheckMission = true;
  if (self && node().active()) RefreshBtnUI();
}

void QX_GuildSupportStatus::OnClickChangeButton() {
  // The player may have lost the guild since the button was drawn. In that case the click only
  // corrects whether the button shows; without a known box it opens nothing either.
  if (MyGuild().isGuildMaster() && Present())
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildChange, {MyGuild().Box.Idx()});
  else
    changeButton->setActive(MyGuild().isGuildMaster());
}
