/*
 * Shows a card only if the player's guild leads an area in the results of the season before this
 * one, and only if the card has not yet been shown for that season. The results come from the
 * guild raid control, and the order number of the season last shown is kept in the preferences.
 */
#include "game/guildraid/result/QX_GuildAchieve.h"

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/season/GuildRaidAreas.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildAchieve);

void QX_GuildAchieve::ShowWhenDue() {
  constexpr const char* shownKey = "GuildRaidOrderAchieve";
  node().setActive(false);
  GuildControl& guild = *Account::Inst->Guild;
  auto* season = Excel::SheetList::Inst->dic_GuildBattle->GetBeforSeasonRaidInfo();
  // The results held must have the same open day as the last season in the sheet, or an older
  // season's victory would pass for the latest.
  if (!guild.IsMembershipRegular() || !guild.MyGuildInfo || !season ||
      guild.raid->RaidGuildRankBeforSeasonOpenDay != season->OpenDay)
    return;
  const CurrentGuildRaidData* won = nullptr;
  for (int area = 1; area <= GuildRaidControl::Areas && !won; area++)
    if (auto* best = guild.raid->GetRaidLastSeasonTopRankData(area); best && best->guildUid == guild.GuildUID())
      won = best;
  auto& preferences = world().part<engine::Preferences>();
  if (!won || preferences.integer(shownKey) == season->Order) return;
  // A second call for the same season returns above, and as the node was switched off first, it
  // also hides a card that is still open.
  preferences.set(shownKey, season->Order);
  _viewOpenTimeSec = TimeControl::Secs();
  TitleLabel->setText(guild.MyGuildInfo->GuildName);
  DescLabel->setText(FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::TribeBattle_Text_003),
                                GuildRaidAreas::Name(won->region), won->rank));
  RaidAreaSpr->setPicture("Atlas/GuildStage", GuildRaidAreas::Picture(won->region));
  Flag->Show(guild.MyGuildInfo->Flag());
  node().setActive(true);
}

void QX_GuildAchieve::OnClick_BackGround() {
  constexpr std::int64_t shortest = 2;  // seconds
  // Opened at second 100, the card ignores a tap at 102 and closes from 103 on.
  if (TimeControl::Secs() > _viewOpenTimeSec + shortest) node().setActive(false);
}
