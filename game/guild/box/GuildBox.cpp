#include "game/guild/box/GuildBox.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/box/GuildBoxRecords.h"
#include "game/guild/records/GuildRecords.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using engine::Map;
using engine::Task;
using BoxRecords = GuildBoxRecords;
using Result = FirebaseManager;

// --- what the game hears ---------------------------------------------------------------------------------------------

void GuildBox::Watch(std::string_view guild) {
  if (ofBox) return;
  auto& documents = FirebaseManager::Inst->Cloud().documents();
  ofBox = documents.watch(BoxRecords::PathIn(guild), [this](auto box) { Hear(box); });
  ofLog = documents.watch(BoxRecords::LogIn(guild), [this](auto lines) { HearLog(lines); });
}

void GuildBox::Forget() {
  ofBox.stop(), ofLog.stop();
  idx = points = next = 0;
  log.clear();
  version++, logVersion++;
}

/// No box: the guild has ended, and the player will learn it with his next look.
void GuildBox::Hear(const std::vector<engine::cloud::Document>& box) {
  constexpr auto number = GameManager::GetParse_Int;
  const Map fields = box.empty() ? Map() : box[0].fields;
  idx = number(fields[BoxRecords::Idx]), points = number(fields[BoxRecords::Points]),
  next = number(fields[BoxRecords::Next]);
  version++;
}

/// Others write it: only the three texts that it knows make a line, and only what was in a box has a text of its own.
void GuildBox::HearLog(const std::vector<engine::cloud::Document>& lines) {
  constexpr std::size_t most = 20;
  log.clear();
  for (auto& [id, fields] : lines) {
    std::string text = fields[BoxRecords::LogText].text(), param = fields[BoxRecords::LogParam].text();
    if (text == BoxRecords::FullText)
      param = LocalizationUI::GetUiText(param);
    else if (text != BoxRecords::FreeText && text != BoxRecords::PaidText)
      continue;
    log.push_back(
        {FormatText(LocalizationUI::GetUiText(text), param), GameManager::GetParse_Long(fields[BoxRecords::LogTime])});
  }
  std::ranges::stable_sort(log, std::greater(), &Line::time);
  if (log.size() > most) log.resize(most);
  logVersion++;
}

// --- what the player does --------------------------------------------------------------------------------------------

namespace {

bool IsSameDay(std::int64_t one, std::int64_t other) {
  return TimeControl::BaseTime.AddSeconds(one).Date() == TimeControl::BaseTime.AddSeconds(other).Date();
}

/// What a transaction needs for the box: the sheet, and letters for names of documents.
struct BoxTools {
  std::shared_ptr<const GuildBoxes> boxes = std::make_shared<const GuildBoxes>(*Excel::SheetList::Inst);
  std::string letter = AccountLevel::RandomString(4, false);
  GuildBoxRecords In(engine::cloud::Transaction& documents, GuildRecords& guild) const {
    return {documents, guild, *boxes, letter};
  }
};

}  // namespace

Task<int> GuildControl::LookAtBox() {
  auto keepAlive = account.shared_from_this();
  std::string path = FirebaseManager::GetDocument_Guild(guildUid);
  Map answer = co_await AsMember([tools = BoxTools()](engine::cloud::Transaction& documents, GuildRecords& guild) {
    tools.In(documents, guild).Look();
    return Map{{"outcome", Result::DBResult_Success}};
  });
  int outcome = int(answer["outcome"].integer());
  if (!outcome && path == FirebaseManager::GetDocument_Guild(guildUid)) Box.Watch(path);
  co_return outcome;
}

/// The day's point and the note that he has given it are one. The diamonds follow when the point is there.
Task<int> GuildControl::SupportBox(bool isCost) {
  auto keepAlive = account.shared_from_this();
  const char* stamp = isCost ? FIELD_LAST_COST_SUPPORT_TIME : FIELD_LAST_SUPPORT_TIME;
  auto give = [tools = BoxTools(), isCost, stamp, user = FirebaseManager::Inst->Origin(),
               name = account.accountLV->Nick](engine::cloud::Transaction& documents, GuildRecords& guild) {
    const Map player = documents.get(user).value_or(Map());
    std::int64_t given = GameManager::GetParse_Long(player[Key][stamp]);
    if (IsSameDay(given, guild.Now())) return Map{{"outcome", Result::DBResult_ErrorGuildRewardGet}, {stamp, given}};
    if (!tools.In(documents, guild).Support(name, isCost)) return Map{{"outcome", Result::DBResult_ErrorNotField}};
    documents.merge(user, {{Key, Map{{stamp, std::to_string(guild.Now())}}}});
    return Map{{"outcome", Result::DBResult_Success}, {stamp, guild.Now()}};
  };
  Map answer = co_await AsMember(std::move(give));
  int outcome = int(answer["outcome"].integer());
  if (answer.contains(stamp)) (isCost ? lastCostSupportTime : lastSupportTime) = answer[stamp].integer();
  if (outcome || Account::Inst.get() != &account) co_return outcome;
  if (isCost)
    account.assets->Assets(REWARD_TYPE::DIAMOND).Calculator(Excel::SheetList::Inst->dic_CONST->GuildSupportPrice);
  account.achievement->UpdateQuestData(AchievementManager::State::GuildSupport, 1, -1, true);
  UpdateFlagSet();
  SaveNow();
  co_return outcome;
}

Task<int> GuildControl::ChooseNextBox(int idx) {
  auto choose = [tools = BoxTools(), idx, me = std::string(FirebaseManager::Inst->UserUid())](
                    engine::cloud::Transaction& documents, GuildRecords& guild) {
    int outcome = guild.Master() == me ? tools.In(documents, guild).Choose(idx) : Result::DBResult_ErrorGuildNotMaster;
    return Map{{"outcome", outcome}};
  };
  co_return int((co_await AsMember(std::move(choose)))["outcome"].integer());
}
