/*
 * Shows guilds to choose from and lets the player search by name or ask for a new list. Show draws
 * what the account holds in TotalGuildList; Search has that list filled through the guild control
 * and then draws it again. A refresh only sends an event and locks its button, which update frees
 * once the pause is over. Rows are reused between one drawing and the next.
 */
#include "game/guild/join/QX_GuildTotalList.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_InputPanel.h"

REGISTER_COMPONENT(QX_GuildTotalList);
REGISTER_COMPONENT(QX_GuildTotalListI_tem);

using Text = Excel::LanguageEnum;

void QX_GuildTotalListI_tem::SetItem(const GuildControl::GuildInfo& guild) {
  card->Show(guild);
  const GuildControl& mine = *Account::Inst->Guild;
  // The membership test comes first, so that a uid is compared only while the player has a guild.
  bool isMine = mine.IsMembershipGuild() && mine.GuildUID() == guild.GuildUID;
  ConfirmBtn->SetText(isMine ? Text::TribeText_087 : Text::TribeText_073);
  ConfirmBtn->SetEnable(true);
  // The guild is captured by value: the button still has its data when TotalGuildList is replaced.
  ConfirmBtn->SetEventDelegate([guild] { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildPopupInfo, {guild}); });
}

void QX_GuildTotalList::Show() {
  auto& guilds = Account::Inst->Guild->TotalGuildList;
  rows.Begin(*OriginItem, GridObj->node());
  // Without a list no row is taken, End leaves a count of 0, and NothingHere appears.
  if (guilds)
    for (auto& guild : *guilds) rows.Next().SetItem(guild);
  rows.End();
  NothingHere->setActive(rows.Count() == 0);
  GridObj->arrange();
  scrollView->resetPosition();
}

void QX_GuildTotalList::OnClick_SearchBtn() {
  QX_InputPanel::TitleText = LocalizationUI::GetUiText(Text::TribeText_091);
  QX_InputPanel::DescText = LocalizationUI::GetUiText(Text::TribeText_092);
  QX_InputPanel::ButtonText = LocalizationUI::GetUiText(Text::TribeText_093);
  // The input panel may outlast this page, hence the Ref that is tested before the search starts.
  QX_InputPanel::CompletedAction = [self = Ref<QX_GuildTotalList>(this)](std::string name) {
    if (self) self->Search(std::move(name)).forget();
  };
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_INPUTPANEL);
}

engine::Task<> QX_GuildTotalList::Search(std::string name) {
  constexpr std::size_t shortest = 2;
  // size() counts bytes, so an empty name or a single ASCII letter ends here without a notice.
  if (name.size() < shortest) co_return;
  Ref<QX_GuildTotalList> self(this);
  auto outcome = co_await GuildScreens::Ask(Account::Inst->Guild->DBGetDataGuildByName(std::move(name)));
  // The page or the account may have gone during the wait; neither may be touched before this
  // test.
  if (!outcome || !self || !Account::isSetInst()) co_return;
  if (*outcome)
    QX_NoticePanel::ViewPopupPanel(Text::TribeText_095);
  else if (node().active())
    Show();
}

void QX_GuildTotalList::OnClickRefresh() {
  refreshSprite->setColor(disableColor);
  refreshBtn->setEnabled(false);
  coolTime = refreshPause;
  GameEventSubject::SendGameEvent(GameEventType::Refresh_Guild_Panel);
}

void QX_GuildTotalList::update() {
  // Gets past this line once per pause, in the frame that uses up the rest: with 0.01 s left and a
  // frame of 0.016 s, coolTime becomes -0.006 and the button is freed. From the next frame on the
  // first test returns.
  if (coolTime <= 0 || (coolTime -= TimeControl::CurrentDeltaTime) > 0) return;
  refreshSprite->setColor(Color::white());
  refreshBtn->setEnabled(true);
}
