/*
 * Fills the widgets of a guild's card from a GuildInfo, skipping those that a layout doesn't have.
 * Name, notice, master and terms come straight from the guild; level, places and gauge are looked
 * up in the guild table by its experience.
 */
#include "game/guild/join/GuildCard.h"

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildTables.h"
#include "game/guild/records/GuildMoves.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(GuildCard);

using Text = Excel::LanguageEnum;

std::string JoinTypeText(bool immediate) {
  return LocalizationUI::GetUiText(immediate ? Text::TribeText_021 : Text::TribeText_020);
}

void GuildCard::Show(const GuildControl::GuildInfo& guild) {
  auto say = [](const Ref<Label>& label, std::string text) {
    if (label) label->setText(std::move(text));
  };
  say(GuildNameLabel, guild.GuildName);
  say(GuildNoticeLabel, guild.GuildNotice);
  say(MasterNameLabel, guild.MasterName);
  // What keeps him out is red.
  const GuildControl& mine = *Account::Inst->Guild;
  // Gives a colour tag to put before the text, and only to a player without a guild. With
  // clearStage 250 a JoinStage of 300 turns red; 30 members of 30 do too, as a full guild counts
  // from equality on.
  auto redIf = [chooses = !mine.IsMembershipGuild()](bool hinders) { return chooses && hinders ? "[FF7A59]" : ""; };
  say(JoinStageLabel, redIf(mine.Me().clearStage < guild.JoinStage) +
                          FormatText(LocalizationUI::GetUiText(Text::TribeText_019), guild.JoinStage));
  say(JoinTypeLabel, JoinTypeText(guild.JoinType == GuildControl::EMember));
  if (flag) flag->Show(guild.Flag());

  auto level = Excel::SheetList::Inst->dic_GuildBase->At(guild.GuildExp);
  // Without a row for this experience, the level, the member count, the experience and the gauge
  // keep what they showed before.
  if (!level.row) return;
  say(GuildLevelLabel, fmt::format("{}{}", LocalizationUI::GetUiText(Text::UI_Character_004), level.row->GuildLevel));
  say(MemberCountLabel, fmt::format("{}{}/{}", redIf(guild.MemberCount >= level.row->GuildMaxMember), guild.MemberCount,
                                    level.row->GuildMaxMember));
  say(ExpLabel, level.isLast
                    ? LocalizationUI::GetUiText(Text::LevelUpButtonText_MAX)
                    : FormatText(LocalizationUI::GetUiText(Text::TribeText_075), level.exp, level.row->exp_need));
  if (gaugeSprite) gaugeSprite->setScale({level.Share(), 1, 1});
}
