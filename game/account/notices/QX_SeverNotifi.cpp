/*
 * Turns game events into lines of news on the battle screen. ChildHandleGameEvent sends each event
 * to its method, which clears the widgets, fills its own and starts the one shared timer that
 * hides them again. Notices, first kills and the warning of a stuck battle set CurrentNotifiType,
 * and finds give way while it is set. The countdown to a maintenance runs beside all this:
 * CheckMaintenance switches update() on and off, and hiding the news leaves the ticker alone.
 */
#include "game/account/notices/QX_SeverNotifi.h"

#include "engine/templates/Templates.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/account/notices/ServerNotifi.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_SeverNotifi);

namespace {

using enum GameEventType;

constexpr double guildNewsSeconds = 15;

/// The colour in which texts name things of a grade, as hexadecimal digits.
std::string ColorOfGrade(int grade) {
  // Grade 5 gives "Legend" and so the key Weapon_Legend_TextColor. Grades below 1 or above 7 take
  // the colour of "Normal" instead of reading past the array.
  constexpr const char* names[] = {"Normal", "High", "Rare", "Hero", "Legend", "Holy", "Mythic"};  // from 1
  const char* name = grade >= 1 && grade <= int(std::size(names)) ? names[grade - 1] : "Normal";
  return Excel::SheetList::Inst->dic_CONST_STRING->GetWeaponGradeColorString(fmt::format("Weapon_{}_TextColor", name));
}

// Works for rows with a Grade and a Name, so that weapons and skills share it though their tables
// differ.
template <class Row>
std::string FoundText(Excel::LanguageEnum text, const std::string& nick, const Row& row) {
  return FormatText(LocalizationUI::GetUiText(text), nick, ColorOfGrade(row.Grade), std::string(row.Name));
}

// Digits only: "3" is a number, while "-1", "2.5" and an empty text are not.
bool IsNumber(const std::string& text) { return !text.empty() && text.find_first_not_of("0123456789") == text.npos; }

}  // namespace

QX_SeverNotifi::QX_SeverNotifi() {
  // Each type listed here has its case in ChildHandleGameEvent; a new one needs both.
  EventTypeList = {ASSETPANEL_NOTIFI_ARMS,      ASSETPANEL_NOTIFI_SKILL,     ASSETPANEL_NOTIFI_Maintenance,
                   ASSETPANEL_NOTIFI_Notice,    ASSETPANEL_NOTIFI_FIRSTKILL, ASSETPANEL_NOTIFI_FIRSTKILL_ENTER,
                   ASSETPANEL_NOTIFI_GUILDNEWS, ASSETPANEL_RESET_BATTLE};
}

void QX_SeverNotifi::InitChild(const PanelData&) {
  HideNews();
  // The exchange gives the old value, so only the first opening of this instance asks for the
  // notice. Later ones show it when a new record comes in.
  if (!std::exchange(FirstCall, true)) GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_Notice);
  GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_Maintenance);
}

/// Else nothing that other players find would show when this instance opens again.
void QX_SeverNotifi::ChildClearObj() { HideNews(); }

void QX_SeverNotifi::ChildHandleGameEvent(GameEvent& ge) {
  switch (ge.Type()) {
    case ASSETPANEL_NOTIFI_ARMS:
    case ASSETPANEL_NOTIFI_SKILL:
      return ShowFound(ge);
    case ASSETPANEL_NOTIFI_Maintenance:
      return CheckMaintenance();
    case ASSETPANEL_NOTIFI_Notice:
      return ShowNotice();
    case ASSETPANEL_NOTIFI_FIRSTKILL:
      return ShowFirstKill(false);
    case ASSETPANEL_NOTIFI_FIRSTKILL_ENTER:
      return ShowFirstKill(true);
    case ASSETPANEL_NOTIFI_GUILDNEWS: {
      std::string format = LocalizationUI::GetUiText(Excel::LanguageEnum::GuildBattle_Alram_Message_01);
      ge.ReadInt();  // the kind of the news: there is one text for all
      // Read in a statement of its own: the guild comes before the number in the event, and C++
      // does not fix the order in which arguments are evaluated.
      std::string guild = ge.ReadString();
      return ShowComment(FormatText(format, guild, ge.ReadInt()), guildNewsSeconds);
    }
    case ASSETPANEL_RESET_BATTLE:
      return ShowStuckBattle(ge);
    default:
      break;
  }
}

// --- news ------------------------------------------------------------------------------------------------------------

void QX_SeverNotifi::ShowFound(GameEvent& ge) {
  auto tables = Excel::SheetList::Inst;
  // A find that comes while a notice is up is dropped, not kept for later.
  if (CurrentNotifiType == ASSETPANEL_NOTIFI_Notice || !tables) return;
  std::string nick = ge.ReadString(), text;
  int id = ge.ReadInt();
  if (ge == ASSETPANEL_NOTIFI_ARMS) {
    if (auto* weapon = tables->dic_Arms->TryGetValue(id))
      text = FoundText(Excel::LanguageEnum::UI_BROADCAST_ARMS, nick, *weapon);
  } else if (auto* skill = tables->dic_Active->TryGetValue(id)) {
    text = FoundText(Excel::LanguageEnum::UI_BROADCAST_Skill, nick, *skill);
  }
  // An id that the tables do not have leaves the text empty, and the strip stays as it is. Skills
  // are shown for the same time as weapons.
  if (!text.empty()) ShowComment(std::move(text), tables->dic_CONST->UI_BROADCAST_ARMS);
}

// Leaves CurrentNotifiType alone, so the next find may replace this text at once and gets its full
// time.
void QX_SeverNotifi::ShowComment(std::string text, double seconds) {
  HideWidgets();
  GB_Comment->setActive(true);
  Lb_commentObj->setText(std::move(text));
  HideAfter(seconds);
}

void QX_SeverNotifi::ShowNotice() {
  auto notice = ServerNotifi::resultData;
  std::string text = notice ? notice->NoticeStringInGame() : std::string();
  // The record is kept after its end time, so the text can be empty although there is a record.
  if (text.empty()) return HideNotice();
  HideWidgets();
  CurrentNotifiType = ASSETPANEL_NOTIFI_Notice;
  NotifiIcon->setActive(true);
  GB_NotifiObj->SetTextSetting(LocalizationUI::GetUiText(text), notice->InGame.MoveSpd);
  HideAfter(double(notice->NoticeRemainTime));
}

void QX_SeverNotifi::ShowFirstKill(bool entrance) {
  auto news = RaidInfoNotifi::RaidNotifi;
  if (!news) return;
  HideWidgets();
  // First kills borrow the mark of a notice, which keeps finds from replacing them.
  CurrentNotifiType = ASSETPANEL_NOTIFI_Notice;
  UserProfile->node().setActive(true);
  MyExtensions::GetAccountIcon(*UserProfile, news->UserInfo.iconNum);
  auto& texts = news->UINotifiMsg;
  GB_NotifiObj->SetTextSetting(
      FormatText(LocalizationUI::GetUiText(entrance ? texts.EntranceText : texts.FirstKillText), news->UserInfo.nick),
      texts.MoveSpdInGame);
  HideAfter(texts.RemainTime);
}

/// A number counts down, anything else is a sentence.
void QX_SeverNotifi::ShowStuckBattle(GameEvent& ge) {
  float seconds = ge.ReadFloat();
  std::string text = ge.ReadString();
  // An empty text takes the warning down before its time is over.
  if (text.empty()) return HideNotice();
  HideWidgets();
  CurrentNotifiType = ASSETPANEL_NOTIFI_Notice;
  grayScreenResetNotiObj->setActive(true);
  bool counts = IsNumber(text);
  grayScreenCountdownSprite->node().setActive(counts);
  descLabel->node().setActive(!counts);
  if (counts) {
    // The digits are themselves the name of the picture. The tween starts again with every number,
    // so each one of a countdown gets its own movement.
    grayScreenCountdownSprite->setPicture(std::move(text));
    tween->playFromStart();
  } else {
    descLabel->setText(std::move(text));
  }
  HideAfter(seconds);
}

// First kills and the warning of a stuck battle carry the same mark, so they go as well.
void QX_SeverNotifi::HideNotice() {
  if (CurrentNotifiType == ASSETPANEL_NOTIFI_Notice) HideNews();
}

void QX_SeverNotifi::HideNews() {
  hideRoutine.stop();
  CurrentNotifiType = {};
  HideWidgets();
}

// Touches neither the timer nor the mark. The Show methods call it first and then switch on what
// they need, so nothing of the former news stays beside the new.
void QX_SeverNotifi::HideWidgets() {
  GB_Comment->setActive(false);
  GB_NotifiObj->node().setActive(false);
  NotifiIcon->setActive(false);
  UserProfile->node().setActive(false);
  grayScreenResetNotiObj->setActive(false);
}

// The old timer has to stop first. If a text of 15 seconds were replaced after 10, its timer would
// otherwise hide the new one after 5.
void QX_SeverNotifi::HideAfter(double length) {
  hideRoutine.stop();
  hideRoutine = start(Hide(length));
}

Routine QX_SeverNotifi::Hide(double length) {
  co_await seconds(length);
  HideNews();
}

// --- maintenance -----------------------------------------------------------------------------------------------------

void QX_SeverNotifi::CheckMaintenance() {
  // Everything is switched off first, so each call decides anew: no maintenance known leaves it
  // off, a running one ends the session, and one to come may start update().
  setUpdating(false);
  isViewMaintenanceObj = false;
  GB_MaintenaceObj->node().setActive(false);
  grayScreenResetNotiObj->setActive(false);
  if (!MaintenanceNotifi::isInitMaintenance) return;
  if (MaintenanceNotifi::isMainTenanceTime()) {
    if (FirebaseManager::Inst) FirebaseManager::Inst->EndSession(MaintenanceNotifi::MaintenancString());
  } else {
    // update() reads resultData without a check, so it must not be switched on before
    // isInitMaintenance has been tested.
    setUpdating(MaintenanceNotifi::resultData->isViewMainTenanceNotifi());
  }
}

void QX_SeverNotifi::update() {
  auto maintenance = MaintenanceNotifi::resultData;
  std::int64_t now = TimeControl::Secs();
  if (!isViewMaintenanceObj) {
    // ViewStartTime is a span before the start, not a moment. With a start at 1000 and a span of
    // 600 the ticker appears at 400, and its text is renewed each frame through 999.
    if (now < maintenance->StartTime - maintenance->ViewStartTime) return;
    isViewMaintenanceObj = true;
    GB_MaintenaceObj->SetTextSetting(maintenance->RemainString(), maintenance->MoveSpd);
  }
  if (now < maintenance->StartTime) return GB_MaintenaceObj->ChangeText(maintenance->RemainString());
  // At the start itself the event leads back to CheckMaintenance, which stops these updates and
  // ends the session if the maintenance is on.
  GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_Maintenance);
}
