/*
 * Shows the account's face, name, level and guild in the linked widgets. ChildUpdateAllInfo fills
 * all of them, and HandleGameEvent refreshes what an event concerns. ShowGuild has to come after
 * ShowName and ShowLevel, because it copies the texts of their labels.
 */
#include "game/services/account/QX_Profile.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/tables/AccountLv.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Profile);

using enum GameEventType;

std::vector<GameEventType> QX_Profile::EventList() {
  return {ASSETPANEL_USERNAME, ASSETPANEL_CLANNAME, ASSETPANEL_USERLEVEL, ASSETPANEL_USERICON, Refresh_GuildFlag};
}

void QX_Profile::ChildUpdateAllInfo() {
  if (!Account::Inst) return;
  MyExtensions::GetAccountIcon(*iCon, Account::Inst->accountLV->PartyIcon);
  ShowName();
  ShowLevel();
  ShowGuild();
}

void QX_Profile::HandleGameEvent(GameEvent& ge) {
  if (!Account::Inst) return;
  // The event brings the picture itself, and the guild's part shows no face, so nothing else needs
  // a refresh.
  if (ge == ASSETPANEL_USERICON) return iCon->setPicture(ge.ReadString());
  if (ge == ASSETPANEL_USERNAME) ShowName();
  if (ge == ASSETPANEL_USERLEVEL) ShowLevel();
  // Runs for the guild's own events, and after a new name or level to renew the copies.
  ShowGuild();
}

void QX_Profile::ShowName() {
  const std::string& nick = Account::Inst->accountLV->Nick;
  NickName->setText(nick.empty() ? LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_103) : nick);
}

void QX_Profile::ShowLevel() {
  const AccountLevel& level = *Account::Inst->accountLV;
  LV_Num->setText(std::to_string(level.CurrentLV));
  auto tables = Excel::SheetList::Inst;
  const Excel::AccountLv* row = tables ? tables->dic_AccountLv->TryGetValue(level.CurrentLV) : nullptr;
  // With 50 of 200 points the bar is scaled to 0.25. A level without a row hides the bar and
  // empties its text; a row that needs no points gives 0 and avoids a division by zero.
  float share = row && row->exp_need > 0 ? float(level.CurrentExp) / row->exp_need : 0;
  ExpGuage->setScale(row ? Vec3{share, 1, 1} : Vec3{0, 0, 0});
  if (ExpLabel) ExpLabel->setText(row ? FormatText("{0}/{1:F0}", level.CurrentExp, row->exp_need) : "");
}

void QX_Profile::ShowGuild() {
  // A screen without the guild's part stops here, which is why nomalNameObj keeps its state there.
  if (!guildNameObj) return;
  const GuildControl& guild = *Account::Inst->Guild;
  bool isMember = guild.IsMembershipGuild() && guild.IsMembershipRegular();
  if (GuildLV_Num) GuildLV_Num->setText(LV_Num->text());
  if (GuildNickName) GuildNickName->setText(NickName->text());
  if (isMember && guildName)
    guildName->setText(
        FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::Chat_ClanTextLabel), guild.GetMyGuildName()));
  guildNameObj->setActive(isMember);
  nomalNameObj->setActive(!isMember);
}
