#include "game/guild/GuildScreens.h"

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEvent.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/records/GuildRecords.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(GuildFlagView);

engine::Task<std::optional<int>> GuildScreens::Ask(engine::Task<int> operation) {
  SmallConnectPanel::ShowSmallConnectingPanel();
  std::optional<int> outcome;
  try {
    outcome = co_await operation;
  } catch (const std::exception& error) {
    log::warning("nobody knows what became of the guild: {}", error.what());
  }
  SmallConnectPanel::EndSmallConnectingPanel();
  if (TellLoss()) co_return std::nullopt;
  if (!outcome) QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText("Guild_NoAnswer"));
  co_return outcome;
}

bool GuildScreens::TellLoss() {
  int loss = Account::isSetInst() ? Account::Inst->Guild->TakeLoss() : 0;
  if (!loss) return false;
  // What speaks of the guild goes, and opens nothing behind it.
  for (UI_PANEL panel : {UI_PANEL::QX_GuildRaidTeamSetting, UI_PANEL::QX_GuildTeamPanel, UI_PANEL::QX_GuildRewardPanel,
                         UI_PANEL::QX_GuildRaidMain, UI_PANEL::QX_GuildChange, UI_PANEL::QX_GuildChattingBlock,
                         UI_PANEL::QX_GuildMagazine, UI_PANEL::QX_GuildManagerPanel, UI_PANEL::QX_GuildMakePanel,
                         UI_PANEL::QX_INPUTPANEL, UI_PANEL::QX_GuildPanel})
    if (BasePanel* open = UICtrl::Inst->GetComponetPanel(panel)) open->BasePanel::EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildPanel);
  bool hasEnded = loss == FirebaseManager::DBResult_ErrorGuildNotExists;
  QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText(hasEnded ? "TribeText_058" : "Guild_Removed"));
  return true;
}

void GuildScreens::TellFault(int outcome) {
  QX_NoticePanel::ViewPopupPanel(
      fmt::format("{} ({})", LocalizationUI::GetUiText(Excel::LanguageEnum::TribeText_046), outcome));
}

std::optional<GuildFlag> GuildScreens::ChosenFlag(GameEvent& ge) {
  if (!ge.UseMemoryStream()) return {};
  GuildFlag flag;
  flag.icon = ge.ReadInt(), flag.color = ge.ReadInt(), flag.background = ge.ReadInt();
  return flag;
}

bool GuildScreens::HasName() {
  if (!Account::Inst->accountLV->Nick.empty()) return true;
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_NickNamePanel);
  return false;
}

std::string GuildScreens::UntilTomorrow() {
  std::int64_t now = TimeControl::Secs(), left = GuildRecords::NextDay(now) - now;
  return fmt::format("{:02} : {:02} : {:02}", left / 3600, left / 60 % 60, left % 60);
}

engine::Task<bool> GuildPage::Read(engine::Task<int> operation) {
  Ref<GuildPage> self(this);
  int opening = Openings;
  auto outcome = co_await GuildScreens::Ask(std::move(operation));
  if (!self || !outcome) co_return false;
  read = opening;
  co_return node().active() && Account::isSetInst();
}
