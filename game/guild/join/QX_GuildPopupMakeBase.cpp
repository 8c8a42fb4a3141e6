/*
 * Leads a player from the offer to found a guild to the guild itself. QX_GuildMakeInfo checks
 * stage, waiting time and name before it opens QX_GuildPopupMakeBase, which gathers name, terms
 * and flag and sends them off. The flag comes from QX_GuildMakePanel by way of an event. Diamonds
 * are checked before the request and taken only after it has succeeded, and the events at the end
 * make the other screens catch up.
 */
#include "game/guild/join/QX_GuildPopupMakeBase.h"

#include <utf8proc.h>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/join/QX_GuildMakeInfo.h"
#include "game/services/account/QX_NickNamePanel.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildMakeInfo);
REGISTER_COMPONENT(QX_GuildPopupMakeBase);

using Text = Excel::LanguageEnum;
using Result = FirebaseManager;
using enum GameEventType;

namespace {

BigIntegerExtend FoundingPrice() { return Excel::SheetList::Inst->dic_CONST->GuildMakePrice; }

void ShowPrice(ConfirmBtnControl& button) {
  button.SetTopLabel(Text::TribeText_017);
  button.SetPrice(REWARD_TYPE::DIAMOND, FoundingPrice().ToOriginString(true));
}

// Allows digits, plain Latin letters, single Korean letters (U+3131 to U+3163) and whole Korean
// syllables (U+AC00 to U+D7A3). Spaces, punctuation and accented letters are out.
bool IsForGuilds(utf8proc_int32_t sign) {
  return (sign >= '0' && sign <= '9') || (sign >= 'a' && sign <= 'z') || (sign >= 'A' && sign <= 'Z') ||
         (sign >= 0x3131 && sign <= 0x3163) || (sign >= 0xac00 && sign <= 0xd7a3);
}

// Used both before the form opens and when the request itself is refused for the waiting time.
void TellWait() {
  constexpr int daysToMinutes = 15;  // how the time is written
  double left = Account::Inst->Guild->ExitCooltimeLeft();
  QX_NoticePanel::ViewPopupPanel(FormatText(LocalizationUI::GetUiText(Text::TribeText_071),
                                            TimeControl::ConvertSecToTimeTypeString(left, daysToMinutes)));
}

}  // namespace

// --- the way there ---------------------------------------------------------------------------------------------------

void QX_GuildMakeInfo::Show() {
  ShowPrice(*MakeConfirBtn);
  MakeConfirBtn->setToolTipDesc(Text::TribeText_085);
  MakeConfirBtn->SetEnable(Purse(REWARD_TYPE::DIAMOND).CheckCost(FoundingPrice()));
  MakeConfirBtn->SetEventDelegate([this] { OnClick_MakeGuild(); });
}

void QX_GuildMakeInfo::OnClick_MakeGuild() {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  int first = int(sheets.dic_CONST->GuildMakeStage);  // a wave, as all ways that open later count
  double wait = Account::Inst->Guild->ExitCooltimeLeft();
  // If GuildMakeStage were 301, a player with 300 cleared would be turned away and one with 301
  // let through. The message names the stage of the entry before, here 300, or 0 if the table has
  // none.
  if (first > Account::Inst->loopStageNum->MaxClearStage) {
    auto* wave = sheets.dic_StageData->TryGetValue(first - 1);
    QX_NoticePanel::ViewPopupPanel(
        FormatText(LocalizationUI::GetUiText(Text::TribeText_096), wave ? wave->STAGE_ID() : 0));
  } else if (wait > 0 &&
             wait <= sheets.dic_CONST->GuildExitCooltime) {  // a longer one is a wrong clock's: founding mends it
    TellWait();
  } else if (GuildScreens::HasName()) {
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildPopupMakeBase);
  }
}

// --- founding --------------------------------------------------------------------------------------------------------

void QX_GuildPopupMakeBase::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  // Who founds one early looks for others who have come as far as he.
  constexpr int usualStage = 100;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(Account::Inst->loopStageNum->MaxClearStage);
  // Set rounds this down to whole steps. With steps of 100, a founder at stage 37 gets 37, then 0,
  // then 1, so everybody may join; one at stage 250 is held to 100.
  int stage = std::min(usualStage, wave ? wave->STAGE_ID() : 1);
  ShowPrice(*MakeConfirBtn);
  // Stays enabled whatever the purse holds; OnClick_MakeGuildBase checks the price at the click.
  MakeConfirBtn->SetEnable(true);
  MakeConfirBtn->SetEventDelegate([this] { OnClick_MakeGuildBase().forget(); });
  settings->Set("", stage, true);
  flagView->Show(flag);
}

void QX_GuildPopupMakeBase::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  // An event that carries no choice leaves the flag as it was.
  flag = GuildScreens::ChosenFlag(ge).value_or(flag);
  flagView->Show(flag);
}

void QX_GuildPopupMakeBase::OnClick_ChangeFlag() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildMakePanel); }

std::string QX_GuildPopupMakeBase::FaultOf(const std::string& name) {
  // The rules for nicknames come first. The two faults of length are answered at once, the first
  // in words meant for guilds; any other fault is returned only if all the signs pass.
  std::string fault = QX_NickNamePanel::FaultOf(name, "");
  if (fault == "UI_ETC_302") return "TribeText_062";  // too short
  if (fault == "UI_ETC_303") return fault;            // too long
  auto at = reinterpret_cast<const utf8proc_uint8_t*>(name.data()), end = at + name.size();
  while (at < end) {
    utf8proc_int32_t sign = 0;
    // Gives the number of bytes read, 3 for a Korean syllable, or a negative number for broken
    // UTF-8. Refusing 0 and less also keeps the loop from standing still.
    utf8proc_ssize_t length = utf8proc_iterate(at, end - at, &sign);
    if (length <= 0 || !IsForGuilds(sign)) return "TribeText_063";
    at += length;
  }
  return fault;
}

engine::Task<> QX_GuildPopupMakeBase::OnClick_MakeGuildBase() {
  if (!Purse(REWARD_TYPE::DIAMOND).CheckCost(FoundingPrice()))
    co_return void(QX_NoticePanel::ViewPopupPanel(Text::TribeText_085));
  // Copied, because the closing message needs it after the form may have gone.
  std::string name = GuildName->value();
  if (std::string fault = FaultOf(name); !fault.empty())
    co_return void(QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText(fault)));

  Ref<QX_GuildPopupMakeBase> self(this);
  // Remembered to notice a change of account during the wait: the price must not be taken from the
  // purse of another.
  auto account = Account::Inst;
  auto outcome = co_await GuildScreens::Ask(
      account->Guild->DBUpdateDataGuildMake(AccountLevel::RandomString(30, true), name, settings->Notice(),
                                            settings->LimitStage(), settings->JoinType(), flag));
  if (!outcome || account != Account::Inst) co_return;
  if (*outcome != Result::DBResult_Success) co_return Tell(*outcome);
  Purse(REWARD_TYPE::DIAMOND).Calculator(FoundingPrice());
  // The form may have been closed while the request ran; the guild exists all the same, so the
  // message and the events follow either way.
  if (self) self->EndPanel();
  QX_NoticePanel::ViewPopupPanel(name, LocalizationUI::GetUiText(Text::TribeText_064));
  for (auto kind : {Refresh_GuildFlag, Refresh_Guild_Panel, FirebaseData_NotRedis_ForceUpdate})
    GameEventSubject::SendGameEvent(kind);
}

// Puts a refusal into words; outcomes without a text of their own go to TellFault.
void QX_GuildPopupMakeBase::Tell(int outcome) {
  switch (outcome) {
    case Result::DBResult_ErrorNameOverlap:
      QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_006);
      break;
    case Result::DBResult_ErrorGuildJoinUser:
      QX_NoticePanel::ViewPopupPanel(Text::TribeText_057);
      break;
    case Result::DBResult_ErrorGuildLeaveCooltime:
      TellWait();
      break;
    default:
      GuildScreens::TellFault(outcome);
  }
}
