/*
 * Fills a news page from two records passed by the caller, the ranking entry of the best guild and
 * that guild's own details, and offers a present. The present shown and the one asked for both
 * come from the same sheet reader, so they agree. Whether it can still be taken is known to the
 * guild control alone, and the tick is redrawn from there.
 */
#include "game/guildraid/result/QX_GuildMagazine.h"

#include <charconv>

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidRecords.h"
#include "game/guildraid/season/GuildRaidAreas.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildMagazine);

using Text = Excel::LanguageEnum;

/// "44,10,0" in the sheet: type, count, value. What cannot be read keeps its default.
RewardItem QX_GuildMagazine::Present() {
  int parts[] = {44, 10, 0};
  std::string_view text = Excel::SheetList::Inst->dic_CONST_STRING->TribeNewsReward;
  for (int& part : parts) {
    // The last field has no comma behind it, so the minimum makes it reach to the end of the text.
    auto comma = std::min(text.find(','), text.size());
    std::string_view field = text.substr(0, comma);
    int read = 0;
    auto [end, error] = std::from_chars(field.data(), field.data() + field.size(), read);
    // A field counts only if the whole of it is a number: "44,x,5" gives 44, 10 and 5, and in "44,
    // 3" the space keeps the count at 10.
    if (error == std::errc() && end == field.data() + field.size()) part = read;
    // Once the text is used up, the fields that remain are empty, cannot be read and keep their
    // defaults.
    text.remove_prefix(std::min(comma + 1, text.size()));
  }
  // Count and value change places: the text "44,10,0" becomes RewardItem(44, 0, 10).
  return RewardItem(parts[0], parts[2], parts[1]);
}

void QX_GuildMagazine::InitChild(const PanelData& data) {
  auto best = data.Get<CurrentGuildRaidData>(0);
  auto guild = data.Get<GuildControl::GuildInfo>(1);
  if (best.guildName.empty() || !Account::isSetInst()) return EndPanel();
  TitleLabel->setText(FormatText(Say(Text::TribeBattle_Achieve_02), GuildRaidAreas::Name(best.region)));
  GuildName->setText(best.guildName);
  GuildRaidPoint->setText(FormatText(Say(Text::TribeBattle_Text_020), best.score));
  MasterName->setText(best.masterName);
  MyExtensions::GetAccountIcon(*MasterIcon, guild.MasterIcon);
  GuildLevel->setText(fmt::format("{}{}", Say(Text::UI_Character_004), GuildControl::GetLevelFromExp(best.guildExp)));
  // A notice of a single space counts as none and gives way to the default message.
  bool isSilent = guild.GuildNotice.empty() || guild.GuildNotice == " ";
  DescLabel->setText(isSilent ? Say(Text::TribeBattle_NewsNoti_Default_Message) : guild.GuildNotice);
  std::string painting = GuildRaidAreas::Painting(best.region);
  RaidAreaIconTex->node().setActive(!painting.empty());
  if (!painting.empty()) RaidAreaIconTex->setPicture(painting);
  Flag->Show({best.flagIcon, best.flagColor, best.flagBg});
  reward->SetReward(Present(), false, false, false);
  RefreshRewardUI();
}

void QX_GuildMagazine::RefreshRewardUI() { checkObj->setActive(!Account::Inst->Guild->CanReceiveNewsItem()); }

void QX_GuildMagazine::OnClickReward() {
  if (!Account::isSetInst() || !Account::Inst->Guild->CanReceiveNewsItem()) return;
  Account::Inst->Guild->GetNewsItem({Present()});
  RefreshRewardUI();
}
