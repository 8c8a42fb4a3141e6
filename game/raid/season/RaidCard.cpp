#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/modes/ModeCard.h"
#include "game/raid/season/RaidDetail.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

namespace {

constexpr std::int64_t Day = 86400, Hour = 3600;

int BossesBeaten() { return MyRaid().CurrentPlayRaid ? int(MyRaid().CurrentPlayRaid->ClearList().size()) : 0; }

/// Some bosses have a second name behind a stroke.
std::string FirstName(std::string name) {
  name.resize(std::min(name.find('/'), name.size()));
  if (name.ends_with(' ')) name.pop_back();
  return name;
}

void ShowWay(ModeCard& card) {
  if (auto* boss = MyRaid().BossGroupSheet) card.name = FirstName(boss->BossName);
  card.progress = FormatText(LocalizationUI::GetUiText(Text::UI_Dungeon_062), BossesBeaten() + 1);
}

void Prepare(ModeCard& card) {
  if (!MyRaid().isEnableRaidTime) MyRaid().RaidSheetControl();
  card.opensBehind = int(std::nearbyint(Constants().RaidOpen_Stage));
  ShowWay(card);
}

/// Seconds until the next season opens; 0 when the server has not told how the open one stands.
std::int64_t Wait() { return std::max<std::int64_t>(MyRaid().NextOpenRaidDay - TimeControl::Secs(), 0); }

std::string WhyClosed() {
  std::int64_t wait = Wait();
  if (wait == 0) return LocalizationUI::GetUiText("RaidErrorText_004");
  if (wait >= Day) return FormatText(LocalizationUI::GetUiText(Text::Raid_Btn_ToolTip), wait / Day + 1);
  return FormatText(LocalizationUI::GetUiText("Raid_Btn_Opens"),
                    fmt::format("{:02}:{:02}:{:02}", wait / Hour, wait / 60 % 60, wait % 60));
}

void Update(ModeCard& card) {
  std::int64_t now = TimeControl::Secs();
  auto* season = MyRaid().CurrentSheet;
  if (MyRaid().isEnableRaidTime && season && now <= season->CloseDay) {
    auto& bosses = MyRaid().CurrentRaidGroup;
    card.isOpen = !bosses.empty() && now >= season->OpenDay;
    if (!card.isOpen) return;
    ShowWay(card);  // the server may have answered only now
    if (BossesBeaten() == int(bosses.size()))
      card.progress = LocalizationUI::GetUiText(Text::RaidButtonText_002);
    else
      card.wait = RaidDetail::GetTicketCoolTime().value_or(0);
    return;
  }
  card.isOpen = false;
  card.name.clear();                                                 // the next season begins with another boss
  if (MyRaid().NextOpenRaidDay <= now) MyRaid().RaidSheetControl();  // none is known, or it has just come
  card.progress = Wait() > 0 ? WhyClosed() : "";
}

}  // namespace

MODE_CARD(Raid, {.place = 30,
                 .screen = UI_PANEL::QX_RaidInfoPanel,
                 .title = Text::TabItemList_041,
                 .picture = "Atlas/Story/Card_Raid",
                 .icon = "Atlas/Reward/Reward_Ticket_Raid",
                 .emblem = "Union_SixHorn",
                 .story = QX_Cartoon::CartoonList::RaidCartton,
                 .ticket = REWARD_TYPE::Raid_Ticket,
                 .Prepare = Prepare,
                 .Update = Update,
                 .WhyClosed = WhyClosed});
