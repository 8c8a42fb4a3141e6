#include "game/hud/modes/QX_DungeonList_tem.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/roulette/RouletteDungeon.h"
#include "game/dungeons/stone/StoneDungeonData.h"
#include "game/infinity/InfDungeonBase.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/kingdom/KingdomManager.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TicketBaseMap.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_DungeonList_tem);

using Excel::SheetList;
using Text = Excel::LanguageEnum;
using Cartoon = QX_Cartoon::CartoonList;
using enum UI_PANEL;

namespace {

constexpr std::int64_t Day = 86400, Hour = 3600;

std::string Filled(Text format, const FormatValue& value) {
  return FormatText(LocalizationUI::GetUiText(format), value);
}

std::string At(const PictureNames& names, std::size_t index) { return index < names.size() ? names[index] : ""; }

std::string AreaName(int area) {
  switch (area) {
    case 1:
      return LocalizationUI::GetUiText(Text::AreaName_03);
    case 2:
      return LocalizationUI::GetUiText(Text::AcceTapName_03);
    case 3:
      return LocalizationUI::GetUiText(Text::AreaName_02);
    case 4:
      return LocalizationUI::GetUiText(Text::AcceTapName_01);
    case 5:
    case -1:
      return LocalizationUI::GetUiText(Text::AcceTapName_04);
    default:
      return "";
  }
}

/// Some bosses have a second name behind a stroke.
std::string FirstName(std::string name) {
  name.resize(std::min(name.find('/'), name.size()));
  if (name.ends_with(' ')) name.pop_back();
  return name;
}

}  // namespace

bool readSetting(std::string_view text, PictureNames& names) {
  names.clear();
  for (std::size_t at = 0; (at = text.find_first_not_of(' ', at)) != text.npos;) {
    std::size_t end = std::min(text.find(' ', at), text.size());
    names.emplace_back(text.substr(at, end - at));
    at = end;
  }
  return true;
}

// --- building it -----------------------------------------------------------------------------------------------------

/// Numbers are places in the lists of the template.
struct QX_DungeonList_tem::Look {
  int picture;
  Text title;
  int icon, emblem;
  int stage;  ///< the wave that opens it
  Cartoon story;
  bool canEnter;  ///< else the update of each frame decides
};

void QX_DungeonList_tem::SetData(UI_PANEL panel, std::function<void()> callBack) {
  node().setActive(Account::Inst != nullptr);
  if (!Account::Inst) return;
  Account& account = *Account::Inst;
  bossNameLabel->setText("");
  subTitleLabel->setText("");
  uiDungeonPanel = panel;
  onConfirmCallback = std::move(callBack);
  raidInfo = account.Raid.get();
  ConfirmButton->SetEventDelegate([this] { OnConfirmButton(); });
  ConfirmButton->SetText(Text::UI_ETC_453);
  ConfirmButton->SetEnable(false);
  whyBtn->node().setActive(false);
  cartoonBtn->setActive(true);

  switch (panel) {
    case QX_RouletteDungeonEnterPanel:
      Show({0, Text::MainUIBottomButtonText_004, 0, 1, 220, Cartoon::DungeonCartton, true});
      if (account.rouletteDungeon)
        subTitleLabel->setText(Filled(Text::UI_Dungeon_062, account.rouletteDungeon->NowLevel));
      break;
    case QX_CKPanel:
      ShowKingdom();
      break;
    case QX_RaidInfoPanel:
      ShowRaid();
      break;
    case QX_DaeSoongSoongDungeonPanel:
      ShowStone();
      break;
    case QX_InfinityDGLobbyPanel:
      ShowInfinity();
      break;
    default:
      node().setActive(false);
      return;
  }
  ShowLock();
}

void QX_DungeonList_tem::Show(const Look& look) {
  bigIconTexture->setPicture(At(iconTextures, look.picture));
  TitleLable->setText(LocalizationUI::GetUiText(look.title));
  titleBgSprite->setPicture(ableTitleBgName);
  smallIconSprite->setPicture(At(iconSpriteName, look.icon));
  unionTexture->node().setActive(true);
  unionTexture->setPicture(At(unionResources, look.emblem));
  unionShadowTexture->setPicture(At(unionResources, look.emblem));
  EnableClearStage = look.stage;
  selected = look.story;
  ConfirmButton->SetEnable(look.canEnter);
}

void QX_DungeonList_tem::ShowKingdom() {
  Show({1, Text::MainUIBottomButtonText_005, 1, 4, 520, Cartoon::CKCartton, true});
  auto& kingdom = Account::Inst->kingdom;
  if (!kingdom) return;
  constexpr int ResetDone = 300;
  if (kingdom->GetKingdomInitMonth() != ResetDone) kingdom->InitMonthFirstDay();
  subTitleLabel->setText(Filled(Text::UI_Kindom_34, kingdom->kingdom.curLv));
}

void QX_DungeonList_tem::ShowRaid() {
  if (!raidInfo->isEnableRaidTime) raidInfo->RaidSheetControl();
  auto* boss = raidInfo->BossGroupSheet;
  bool isFourth = boss && boss->BossPortraitName.find("04") != std::string::npos;
  int stage = int(std::nearbyint(SheetList::Inst->dic_CONST->RaidOpen_Stage));
  Show({isFourth ? 2 : 3, Text::TabItemList_041, 2, 5, stage, Cartoon::RaidCartton, false});
  if (boss) bossNameLabel->setText("<" + FirstName(boss->BossName) + ">");
  subTitleLabel->setText(Filled(Text::UI_Dungeon_062, RaidBossesBeaten() + 1));
}

void QX_DungeonList_tem::ShowStone() {
  Show({4, Text::TabItemList_086, 3, 1, 7920, Cartoon::StoneDungeonCartton, true});
  auto rows = SheetList::Inst->dic_StoneDungeonData->Values();
  auto today = std::ranges::find(rows, TimeControl::UTCNOW().DayOfWeek(), &Excel::StoneDungeonData::Day);
  if (today != rows.end()) subTitleLabel->setText(Filled(Text::BookCount_01, AreaName((*today).Area)));
}

void QX_DungeonList_tem::ShowInfinity() {
  Show({5, Text::TabItemList_088, 4, 3, 9920, Cartoon::IntroCartton, false});
  cartoonBtn->setActive(false);
  assetLabel->setText("< " + LocalizationUI::GetUiText(Text::AcceTapName_03) + " >");
  priceAssetLabel->setText("");
  timeLabel->setText("");
  auto& dungeon = Account::Inst->InfinityDG;
  if (!dungeon) return;
  std::size_t floors = dungeon->StepRecords.size();
  bool isThrough = SheetList::Inst->dic_InfDungeonBase->Count() == floors + 1;
  subTitleLabel->setText(isThrough ? LocalizationUI::GetUiText(Text::UI_ETC_450)
                                   : Filled(Text::UI_Dungeon_062, floors));
}

void QX_DungeonList_tem::ShowLock() {
  container->setAlpha(1);
  bool isPassed = EnableClearStage < Account::Inst->loopStageNum->MaxClearStage;
  isUnlocked = isPassed && UICtrl::Inst->HasTemplate(uiDungeonPanel);
  activeObj->setActive(isUnlocked);
  lockObj->setActive(!isUnlocked);
  if (isUnlocked) return;
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(EnableClearStage);
  if (isPassed)
    lockObjLabel->setText(LocalizationUI::GetUiText("UI_MODES_LATER"));
  else if (wave)
    lockObjLabel->setText(Filled(Text::TribeText_019, wave->STAGE_ID()));
}

// --- every frame -----------------------------------------------------------------------------------------------------

void QX_DungeonList_tem::update() {
  if (!Account::Inst || !Account::Inst->ticket) return;
  TicketBaseMap& tickets = *Account::Inst->ticket;
  switch (uiDungeonPanel) {
    case QX_RouletteDungeonEnterPanel:
      if (isUnlocked) UpdateTicket(tickets.DungeonTicket());
      break;
    case QX_CKPanel:
      if (isUnlocked) UpdateTicket(tickets.CKTicket());
      break;
    case QX_RaidInfoPanel:
      UpdateTicket(tickets.RaidTicket());
      if (isUnlocked) UpdateRaid();
      break;
    case QX_DaeSoongSoongDungeonPanel:
      UpdateTicket(tickets.DaeSoongSoongTicket());
      if (isUnlocked)
        UpdateStone();
      else
        ConfirmButton->SetEnable(false);
      break;
    case QX_InfinityDGLobbyPanel:
      if (isUnlocked) UpdateInfinity();
      break;
    default:
      break;
  }
}

void QX_DungeonList_tem::UpdateTicket(TicketBase& ticket) {
  // "2/5[00FF7C](+1)[-]": colours begin with a bracket, too.
  std::string text = ticket.TicketString();
  std::size_t bought = std::min(text.find('['), text.size()), end = std::min(text.find('[', bought + 1), text.size());
  int count = ticket.GetBaseCount(), most = ticket.Desc().Max;
  assetLabel->setText((count == most ? "[F6FD42](" : "(") + text.substr(0, bought) + ")");
  priceAssetLabel->setText(text.substr(bought, end - bought));
  if (count >= most)
    timeLabel->setText("");
  else
    ShowTime(double(ticket.Remain()));
}

void QX_DungeonList_tem::UpdateRaid() {
  std::int64_t now = TimeControl::Secs();
  auto* season = raidInfo->CurrentSheet;
  if (raidInfo->isEnableRaidTime && season && now <= season->CloseDay) {
    auto& bosses = raidInfo->CurrentRaidGroup;
    if (bosses.empty() || now < season->OpenDay) return SetOpen(false);
    if (RaidBossesBeaten() == int(bosses.size()))
      subTitleLabel->setText(LocalizationUI::GetUiText(Text::RaidButtonText_002));
    else if (auto wait = RaidCooldown())
      ShowTime(double(*wait));
    return SetOpen(true);
  }
  if (raidInfo->NextOpenRaidDay <= now) raidInfo->RaidSheetControl();  // none is known, or it has just come
  if (raidInfo->NextOpenRaidDay <= now) return SetOpen(false);
  std::int64_t remaining = raidInfo->NextOpenRaidDay - now;
  if (remaining < Day) ShowTime(double(remaining));
  SetOpen(false, true);
}

int QX_DungeonList_tem::RaidBossesBeaten() const {
  return raidInfo->CurrentPlayRaid ? int(raidInfo->CurrentPlayRaid->ClearList().size()) : 0;
}

/// Between two fights, and until there is a ticket again.
std::optional<std::int64_t> QX_DungeonList_tem::RaidCooldown() const {
  TicketBase& ticket = Account::Inst->ticket->RaidTicket();
  int count = ticket.Count();
  if (count >= ticket.Desc().Max) return {};
  if (count <= 0) return ticket.Remain();
  std::int64_t rest =
      ticket.GetLastUseTime() + std::int64_t(SheetList::Inst->dic_CONST->RaidBattleDelay) - TimeControl::Secs();
  return rest > 0 ? std::optional(rest) : std::nullopt;
}

/// Closed in the first hour of a Monday, while its week is settled.
void QX_DungeonList_tem::UpdateStone() {
  DateTime now = TimeControl::UTCNOW();
  constexpr int Monday = 1;
  bool isOpen = now.DayOfWeek() != Monday || now.Hour() > 0;
  if (!isOpen) ShowTime(double(Hour - (now - now.Date())));
  SetOpen(isOpen);
}

void QX_DungeonList_tem::UpdateInfinity() {
  auto& dungeon = Account::Inst->InfinityDG;
  int settlement = dungeon ? dungeon->GetSeasonCalculateRemainSec() : 0;
  if (settlement < 1)
    timeLabel->setText("");
  else
    ShowTime(settlement);
  SetOpen(settlement < 1, true);
}

void QX_DungeonList_tem::SetOpen(bool open, bool explains) {
  titleBgSprite->setPicture(open ? ableTitleBgName : disableTitleBgName);
  if (ConfirmButton->IsEnable() != open) ConfirmButton->SetEnable(open);
  whyBtn->node().setActive(!open && explains);
}

void QX_DungeonList_tem::ShowTime(double seconds) {
  timeLabel->setText(TimeControl::ConvertSecToTimeTypeString(seconds, 1));
}

// --- entering --------------------------------------------------------------------------------------------------------

void QX_DungeonList_tem::OnConfirmButton() {
  if (!TryEnter()) return;
  if (auto entered = onConfirmCallback) entered();
}

bool QX_DungeonList_tem::TryEnter() {
  UICtrl& screens = *UICtrl::Inst;
  if (uiDungeonPanel == QX_InfinityDGLobbyPanel) {
    auto& dungeon = Account::Inst->InfinityDG;
    bool isSettled = !dungeon || dungeon->GetSeasonCalculateRemainSec() < 1;
    if (!isUnlocked || !isSettled) {
      Explain(LocalizationUI::GetUiText(isUnlocked ? Text::InfDungeon_UTC_016 : Text::InfDungeon_UTC_025));
      return false;
    }
  } else if (uiDungeonPanel == QX_RaidInfoPanel) {
    if (raidInfo->NextOpenRaidDay > 0) {
      std::int64_t wait = raidInfo->NextOpenRaidDay - TimeControl::Secs();
      Explain(wait >= Day ? Filled(Text::Raid_Btn_ToolTip, wait / Day + 1)
                          : fmt::format("{:02}:{:02}:{:02}", wait / Hour, wait / 60 % 60, wait % 60));
      return false;
    }
  } else {
    if (ExplainsTutorialLock(uiDungeonPanel)) return false;
    if (uiDungeonPanel == QX_DaeSoongSoongDungeonPanel && ExplainsTutorialLock(QX_RouletteDungeonEnterPanel))
      return false;
  }
  screens.ShowPanel(uiDungeonPanel, uiDungeonPanel == QX_CKPanel ? PanelData{TabItemList::CK_Stage} : PanelData());
  return true;
}

/// Asks the tutorial, which also takes it as the player's first visit: only when he taps.
bool QX_DungeonList_tem::ExplainsTutorialLock(UI_PANEL panel) {
  const Excel::Tutorial* step = nullptr;
  if (btnOpenPopupTutorial::FindTutorialNotifi(nameOf(panel), step, true) != btnOpenPopupTutorial::Locked) return false;
  Explain(step->Text);
  return true;
}

void QX_DungeonList_tem::Explain(std::string text) {
  QX_ToolTip::SetUpdateToolTIpData(std::move(text), ConfirmButton->node().worldPosition(), true);
}

void QX_DungeonList_tem::OnClickCartoonBtn() {
  if (selected != Cartoon::IntroCartton) QX_Cartoon::ForceViewCartoon(selected);
}
