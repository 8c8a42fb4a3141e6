/*
 * Plans the reminders that this device shows by itself, and joins or leaves the push topic of the
 * branch. RegisterAllNoti clears what is pending, then turns the usable rows of the LocalPush
 * table into calls of SetNotification, which chooses the channel and the due time. The channels
 * themselves are made when Notes is first used. The push side runs in coroutines that wait for the
 * service, and NotifiCationDataSetting starts one without waiting for its end.
 */
#include "game/account/NotifiCation.h"

#include "engine/cloud/Notes.h"
#include "engine/cloud/Push.h"
#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/services/options/GameOption.h"
#include "game/tables/LocalPush.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

constexpr const char *dayChannel = "TORVALE", *nightChannel = "TORVALE_Night";
constexpr int dayBegins = 9, dayEnds = 23;  // hours of the game's calendar: at night a reminder makes no sound

// Values of a row's Type that can be planned; rows of other types are passed over.
enum ReminderType { afterHours = 1, offlineRewardIsFull = 3 };

bool notiManagerInitDone = false;
FORGET([] { notiManagerInitDone = false; });

cloud::Backend& Cloud() { return Game::World().part<cloud::Cloud>().backend(); }

cloud::Notes& Notes() {
  auto& notes = Cloud().notes();
  // The exchange tests and sets the flag in one step, so later calls do not make the channels
  // again.
  if (!std::exchange(notiManagerInitDone, true)) {
    using enum cloud::Notes::Importance;
    notes.channel({dayChannel, "Default Channel", "Generic notifications", high});
    notes.channel({nightChannel, "Night Channel", "Night notifications", low});
  }
  return notes;
}

/// None when the text's format is broken.
std::optional<std::string> TextOf(const Excel::LocalPush& row, const std::string& nick) {
  std::string format = row.Push_Message;
  // Only a row marked 1 is a format. Other texts are shown as they stand, braces included.
  if (row.Push_Nickname != 1) return format;
  std::string text = FormatText(format, nick);
  // An unchanged text that still has a brace was not formatted, as with "Broken {0". One without
  // braces may rightly come back unchanged.
  bool broken = text == format && format.find_first_of("{}") != format.npos;
  return broken ? std::nullopt : std::optional(text);
}

}  // namespace

// --- this device's reminders -----------------------------------------------------------------------------------------

void NotifiCation::CancelAllNotification() { Notes().cancelAll(); }

void NotifiCation::RegisterAllNoti() {
  // Comes before the checks, so that nothing stays pending when the option is off or there are no
  // tables or no account.
  CancelAllNotification();
  auto tables = Excel::SheetList::Inst;
  if (!GameOption::Push() || !tables || !Account::Inst) return;
  std::string title = LocalizationUI::GetUiText(Excel::LanguageEnum::Push_Message_TITLE);
  std::string nick = Account::Inst->accountLV->Nick;
  // A player without a name is addressed by a general text in the chosen language.
  if (nick.empty()) nick = LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_103);
  for (auto& row : tables->dic_LocalPush->Values()) {
    std::int64_t delay;
    // Value counts hours, so 24 becomes 86400 seconds. The offline limit is in seconds already,
    // 28800 being 8 hours, and the row's Value plays no part there.
    if (row.Type == afterHours)
      delay = std::int64_t(row.Value) * 3600;
    else if (row.Type == offlineRewardIsFull)
      delay = std::int64_t(tables->dic_CONST->OFFLINE_REWARD_LIMIT);
    else
      continue;
    // A broken text costs its own row alone; it is logged and the loop goes on.
    if (auto text = TextOf(row, nick))
      SetNotification(title, std::move(*text), delay);
    else
      engine::log::error("the reminder {} has a broken text: {}", row.idx, std::string(row.Push_Message));
  }
}

/// The device goes by its own clock. Were that ahead of the game's, a reminder would be due as soon as it is set, and
/// come again with every save.
void NotifiCation::SetNotification(std::string title, std::string desc, std::int64_t scheduleTime) {
  std::int64_t at = Game::World().device().clockMilliseconds() / 1000 + scheduleTime;
  // The hour, unlike the due time, comes from the game's clock, since day and night follow its
  // calendar. Due at 22:59 a reminder still uses the day channel, at 23:00 the night one.
  int hour = TimeControl::BaseTime.AddSeconds(TimeControl::Secs() + scheduleTime).Hour();
  const char* channel = dayBegins <= hour && hour < dayEnds ? dayChannel : nightChannel;
  Notes().schedule({channel, std::move(title), std::move(desc), "icon_1", "icon_0", at});
}

// --- messages of the makers ------------------------------------------------------------------------------------------

engine::Task<> NotifiCation::SetFCMControl() {
  auto& push = Cloud().push();
  // A copy of its own, kept in the coroutine's frame, so that the name is still there after the
  // waits below.
  const std::string topic(FirebaseManager::Branch());
  bool wanted = GameOption::Push();
  // With the option off, the player is not asked for permission at all.
  if (wanted) {
    co_await push.permission();
    wanted = !(co_await push.token()).empty();  // whoever refuses gets none
  }
  if (wanted)
    co_await push.join(topic);
  else
    co_await ReleaseToken();
}

engine::Task<> NotifiCation::ReleaseToken() {
  auto& push = Cloud().push();
  const std::string topic(FirebaseManager::Branch());
  // The token goes first, and the topic is left once that is done.
  co_await push.deleteToken();
  co_await push.leave(topic);
}

// OnOff only chooses the path. SetFCMControl reads the option again, so a change must be set there
// before this call, or true would still end in ReleaseToken.
void NotifiCation::NotifiCationDataSetting(bool OnOff) {
  (OnOff ? SetFCMControl() : ReleaseToken()).forget();
  UpdateFlagSet();
}
