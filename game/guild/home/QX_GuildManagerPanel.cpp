/*
 * Fills the settings from the guild, lets another screen choose the flag, and saves both together
 * when the master confirms. Until then a chosen flag lives in this panel alone.
 */
#include "game/guild/home/QX_GuildManagerPanel.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildManagerPanel);

using enum GameEventType;

void QX_GuildManagerPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  if (auto& guild = Account::Inst->Guild->MyGuildInfo) {
    flag = guild->Flag();
    settings->Set(guild->GuildNotice, guild->JoinStage, guild->JoinType == GuildControl::EMember);
  }
  MakeConfirBtn->SetTopLabel(std::string());
  MakeConfirBtn->SetText(Excel::LanguageEnum::TribeText_043);
  MakeConfirBtn->SetEnable(true);
  MakeConfirBtn->SetEventDelegate([this] { OnClickBtn().forget(); });
  flagView->Show(flag);
}

void QX_GuildManagerPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  // Confirm_Guild_Flag is also sent without a flag, for instance after an applicant was let in;
  // the present choice then stays.
  flag = GuildScreens::ChosenFlag(ge).value_or(flag);
  flagView->Show(flag);
}

void QX_GuildManagerPanel::OnClick_ChangeFlag() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildMakePanel, {true}); }

engine::Task<> QX_GuildManagerPanel::OnClickBtn() {
  GuildControl& guild = *Account::Inst->Guild;
  if (!guild.isGuildMaster()) co_return;
  // The panel may be closed while the request runs. The reference tells so afterwards, and the
  // event and the saving do not depend on it.
  Ref<QX_GuildManagerPanel> self(this);
  auto outcome = co_await GuildScreens::Ask(
      guild.DBUpdateDataGuildManager(settings->Notice(), settings->LimitStage(), settings->JoinType(), flag));
  if (!outcome) co_return;
  if (*outcome) co_return GuildScreens::TellFault(*outcome);
  if (self) self->EndPanel();
  GameEventSubject::SendGameEvent(Confirm_Guild_Flag);
  SaveNow();
}
