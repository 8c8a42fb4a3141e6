/*
 * Turns the total experience into a level and keeps the profile's stored fields. Only the
 * experience is the source: the level is worked out anew on loading, before each save and before a
 * ranking post, and a stored level is never read back. Setters change a field and mark the part as
 * changed, so that a later save picks it up; name and picture are passed on to the chat as well.
 * The account id carries the second of its making in its first letters, so the code that makes ids
 * and the code that reads them must agree.
 */
#include "game/account/AccountLevel.h"

#include <charconv>

#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/services/chat/ChattingControl.h"
#include "game/tables/AccountLv.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

REGISTER_PART(AccountLevel);

namespace {

// The order matters: the digits of the time are written as the signs at index 0 to 9, "a" to "j",
// and GetCreateAccountTime turns them back by their index. Another order would give a wrong time
// for ids that are already stored.
constexpr std::string_view signs = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

/// The whole text as one number; none when it is no number or too large.
template <class T>
std::optional<T> Parsed(std::string_view text) {
  T number = 0;
  // Comparing the end refuses text with something left over: "12a" or "9.9" gives none, not 12 or
  // 9.
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
  return fault == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

AccountLevel::AccountLevel(std::string baseKey)
    : FireBaseStorageControl(std::move(baseKey)), UID(RandomString(30, true)) {}

AccountLevel::AccountLevel(std::string baseKey, const engine::Map& userData)
    : FireBaseStorageControl(std::move(baseKey)) {
  Load(userData);
  // Without the stats, since those are written to Account::Inst, which need not be the account
  // that this profile is being read for.
  LevelInit(false);
}

void AccountLevel::Fields(StoredFields& stored) {
  stored("uid", UID);
  stored("exp", exp);
  stored("iconNum", PartyIcon);
  stored("sr", SendedReview);
  // The name takes a detour through a value: an empty one is stored as null, and one that was
  // stored as a number, such as 1234567, is read as the text of that number.
  engine::Value nick = NickOrNone();
  stored("nick", nick);
  if (stored.IsReading()) Nick = nick.isNumber() ? engine::toJson(nick) : nick.text();
  // For other readers of the document: here it always follows the experience.
  if (!stored.IsReading()) stored("level", CurrentLV);
  stored("reviewed", reviewedStage);
  stored("isRun", isRun);
  stored("runArea", runAreaStageType);
  stored("adCoin", todayAdCoinCount);
  stored("lastCoin", lastCoinTime);
}

engine::Map AccountLevel::GetAllData() {
  // Brings the level up to date first, because Fields writes CurrentLV as it stands.
  LevelInit(false);
  if (Account::isSetInst())
    Account::Inst->achievement->UpdateQuestData(AchievementManager::AccountLevelUp, CurrentLV, -1, true);
  return FireBaseStorageControl::GetAllData();
}

void AccountLevel::SetRankingValyeAsync(engine::Map& jNewData) {
  // This also sets the level's stats on Account::Inst, so an account must be there.
  LevelInit(true);
  jNewData.set("iconNum", PartyIcon);
  jNewData.set("nick", NickOrNone());
  jNewData.set("level", CurrentLV);
}

// Each row holds what its own level costs, not a running total, so the costs are taken off one
// after the other. With costs of 10 and 20.5, an experience of 30 leaves 20 after the first row:
// level 2 with 20. An experience of 31 leaves 21, which pays the second row too: level 3, and the
// remaining 0.5 shows as 0.
void AccountLevel::LevelInit(bool StatusOnOff) {
  int before = std::max(CurrentLV, 1);  // a new player has none until it is worked out for the first time
  CurrentLV = 1;
  CurrentExp = 0;
  BigIntegerExtend rest = exp;
  for (auto& row : SheetList::Inst->dic_AccountLv->Values()) {
    BigIntegerExtend needed = row.exp_need;
    if (rest < needed) {
      CurrentExp = Parsed<std::uint64_t>(rest.ToOriginString(true)).value_or(0);
      break;
    }
    rest -= needed;
    // When the experience pays for every row, the loop runs out here: the level is one above the
    // last row, and CurrentExp stays 0.
    CurrentLV = row.AccountLevel + 1;
  }
  if (StatusOnOff) UpdateGoldLevel(*Account::Inst);
  // A profile that is read beside the live one stays silent, and so does a level that falls or
  // stays the same. Several levels at once make one event.
  if (CurrentLV > before && Account::isSetInst() && &*Account::Inst->accountLV == this)
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_USERLEVEL, before, CurrentLV);
}

void AccountLevel::UpdateGoldLevel(Account& inst) {
  using App::Enum::STATS;
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  int level = inst.accountLV->CurrentLV;
  StatusDetail& stats = inst.AccountState;
  stats.Set(STATS::AC_LEVEL_GOLD_INCREASE,
            std::min(constants.AccountLv_GoldBonusRate * float(level), constants.AccountLv_GoldBonusMaxRate));
  // Removed first, so that up to level 100 there is no karma entry at all, rather than a 0 or an
  // old value. With a rate of 0.5, level 101 gives 0.5.
  stats.Remove(STATS::AC_LEVEL_KARMA_INCREASE);
  float karma =
      std::min(constants.AccountLv_TicketBonusRate * float(level - 100), constants.AccountLv_TicketBonusMaxRate);
  if (karma > 0) stats.Set(STATS::AC_LEVEL_KARMA_INCREASE, karma);
}

// Only the total grows here; CurrentLV and CurrentExp keep their old values until the next
// LevelInit.
void AccountLevel::setPartyLv(const BigIntegerExtend& earned) { exp += earned, UpdateFlagSet(); }

void AccountLevel::UpdateNick(std::string nick) {
  Nick = std::move(nick);
  UpdateFlagSet();
  Account::Inst->Chatting->SetUserNickName(Nick);
}

void AccountLevel::SetPartyIcon(int index) {
  PartyIcon = index;
  UpdateFlagSet();
  Account::Inst->Chatting->SetUserPartyIcon(index);
}

void AccountLevel::SetScenarioType(bool setRun) { isRun = setRun, UpdateFlagSet(); }
void AccountLevel::SetRunAreaType(int area) { runAreaStageType = area, UpdateFlagSet(); }
void AccountLevel::SetTodayAdCoinCount(int count) { todayAdCoinCount = count, UpdateFlagSet(); }
void AccountLevel::SetLastCoinTime(std::int64_t time) { lastCoinTime = time, UpdateFlagSet(); }
void AccountLevel::SendReview() { SendedReview = true, UpdateFlagSet(); }

void AccountLevel::CheckReview(int stageInfo) {
  if (SendedReview || !FirebaseManager::HasStorePage()) return;
  // A stage is noted before the panel opens, so it is not asked for again even if the player just
  // closes the panel. Legendary rewards are not noted and ask each time, until SendReview.
  if (stageInfo != ForLegend) {
    if (std::ranges::count(reviewedStage, stageInfo)) return;
    reviewedStage.push_back(stageInfo);
    UpdateFlagSet();
  }
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_Review);
}

std::string AccountLevel::RandomString(int length, bool addTime) {
  std::string text;
  // The second 1766448000 becomes "bhggeeiaaa"; random signs then fill the text up to the length.
  if (addTime)
    for (char digit : std::to_string(TimeControl::Secs())) text += signs[std::size_t(digit - '0')];
  while (int(text.size()) < length)
    text += signs[std::size_t(Game::World().random().looks.range(0, int(signs.size())))];
  return text;
}

std::int64_t AccountLevel::GetCreateAccountTime() {
  // The time is kept after the first reading; 0 stands for not yet read.
  if (CreateUserAccountTime) return CreateUserAccountTime;
  std::string digits;
  for (char sign : UID) {
    if (digits.size() == 10) break;
    std::size_t index = signs.find(sign);
    // A sign that is not in the list puts a minus among the digits: "--" becomes "-1-1", which is
    // no number, so the answer is 0.
    digits += index == signs.npos ? "-1" : std::to_string(index);
  }
  return CreateUserAccountTime = Parsed<std::int64_t>(digits).value_or(0);
}
