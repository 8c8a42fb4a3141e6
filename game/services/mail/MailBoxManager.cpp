#include "game/services/mail/MailBoxManager.h"

#include <algorithm>

#include "engine/cloud/Errors.h"
#include "game/account/Account.h"
#include "game/account/StoredItems.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/ToastMessage.h"

using enum GameEventType;

namespace {

constexpr double longestWait = 10;  // real seconds
constexpr float toastSeconds = 2;

bool IsTrue(const engine::Value& value) {
  if (value.isBoolean()) return value.boolean();
  const std::string* text = value.ifText();
  return text && std::ranges::equal(*text, std::string_view("true"),
                                    [](char one, char other) { return one == other || one == other - 'a' + 'A'; });
}

/// Anybody may write a letter, and none may take anything from the player. A boost without a count is one for ever.
std::vector<RewardItem> Payable(std::vector<RewardItem> items) {
  std::erase_if(items, [](const RewardItem& item) {
    return item.count < 0 || (item.count <= 0 && item.Type() != REWARD_TYPE::SHOP_BUFF);
  });
  return items;
}

/// A letter that cannot be read is there, too.
bool IsThere(cloud::Transaction& documents, const std::string& path) {
  try {
    return documents.get(path).has_value();
  } catch (const cloud::Unreadable&) {
    return true;
  }
}

Routine AnswerWhenStored(Task<bool> saved, TaskSource<bool> answer) {
  double end = Game::World().time().real + longestWait;
  co_await until([&] { return saved.done() || Game::World().time().real >= end; });
  bool isStored = false;
  try {
    isStored = saved.done() && saved.result();
  } catch (const std::exception& error) {
    engine::log::warning("What was in a letter is not stored yet: {}", error.what());
  }
  answer.finish(isStored);
}

}  // namespace

void MailBoxManager::Mail::Fields(StoredFields& stored) {
  stored("body", body);
  stored("title", title);
  stored("date", date);
  // Whoever writes a number there has not said that it is taken.
  engine::Value isTaken = state;
  stored("state", isTaken);
  if (stored.IsReading()) state = IsTrue(isTaken);
  StoreItems(stored, "items", items);
}

// --- the box ---------------------------------------------------------------------------------------------------------

MailBoxManager::MailBoxManager(Account& ofAccount) : account(ofAccount) {
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!user) return;
  box = fmt::format("{}/{}", *user, MailBox);
  logBox = fmt::format("{}/{}", *user, MailBoxLog);
  Listen();
}

void MailBoxManager::Listen() {
  ListenObj = FirebaseManager::Inst->Cloud().documents().watch(
      box, [this](const std::vector<cloud::Document>& letters) { Show(letters); });
}

/// What cannot be read is left alone: nobody else's letters shall be lost for it.
void MailBoxManager::Show(const std::vector<cloud::Document>& letters) {
  MailData.clear();
  for (const cloud::Document& letter : letters) {
    if (taken.contains(letter.id)) continue;
    Mail mail;
    try {
      StoredFields::Read(letter.fields, mail);
    } catch (const std::exception& error) {
      engine::log::warning("A letter cannot be read: {}: {}", letter.id, error.what());
      continue;
    }
    mail.MailName = letter.id;
    if (!mail.state && !mail.items.empty()) MailData[letter.id] = std::move(mail);
  }
  NewCount = Count();
  GameEventSubject::SendGameEvent(ASSETPANEL_POSTOFFICE, false);
}

const MailBoxManager::Mail* MailBoxManager::At(int index) const {
  return index >= 0 && index < Count() ? &(MailData.begin() + index)->second : nullptr;
}

/// From here on it counts as taken; its document goes with the save that takes along what was in it.
void MailBoxManager::Take(Mail& mail) {
  mail.state = true;
  taken.insert(mail.MailName);
  NewCount = std::max(NewCount - 1, 0);
  Map copy = StoredFields::Write(mail);
  // It goes whether or not there is room for its copy: else it could be taken again and again.
  account.WithNextSave([from = box + "/" + mail.MailName](cloud::Transaction& documents) { documents.remove(from); });
  account.WithNextSave([to = logBox + "/" + mail.MailName, copy = std::move(copy)](cloud::Transaction& documents) {
    documents.set(to, copy);
  });
}

Task<> MailBoxManager::MailItemGetAsync(Mail mail) {
  Mail* here = MailData.TryGetValue(mail.MailName);
  if (!here || here->state) return Task<>::ready();
  Take(*here);
  QX_RewardGetPanel::ViewRewardPopup(Payable(here->items), "", "");
  return WaitForSave();
}

/// A hundred at a time: all of them go with one save, and one that takes too long would never be stored.
Task<> MailBoxManager::MailItemGetAllAsync() {
  constexpr int most = 100;
  QX_RewardGetPanel::RewardKeyList all;
  int count = 0;
  for (auto& [name, mail] : MailData) {
    if (mail.state) continue;
    if (++count > most) break;
    Take(mail);
    QX_RewardGetPanel::AppendRewardList(all, Payable(mail.items));
  }
  QX_RewardGetPanel::RewardGetComplete(all, "", false);
  return WaitForSave();
}

Task<> MailBoxManager::WaitForSave() {
  auto keep = account.shared_from_this();
  SmallConnectPanel::ShowSmallConnectingPanel();
  GameEventSubject::SendGameEvent(ASSETPANEL_POSTOFFICE, false);
  TaskSource<bool> answer(Game::World().queue());
  Task<bool> isStored = answer.task();
  FirebaseManager::Inst->start(AnswerWhenStored(account.UpdateDataForceAsync(), std::move(answer)));
  if (!co_await isStored) ToastMessage::ShowMessage(LocalizationUI::GetUiText("MAIL_NOT_SAVED"), toastSeconds);
  SmallConnectPanel::EndSmallConnectingPanel();
  GameEventSubject::SendGameEvent(ASSETPANEL_POSTOFFICE, false);
}

// --- writing ---------------------------------------------------------------------------------------------------------

std::string MailBoxManager::NewMailName(std::string_view ending) {
  return fmt::format("{}_{}_{}", TimeControl::Secs(), AccountLevel::RandomString(5), ending);
}

/// Should nobody know whether it was written, it is written again, but not when the player has taken it meanwhile.
Task<> MailBoxManager::SendMail(Mail mail) {
  if (box.empty()) return Task<>::ready();
  if (!mail.date) mail.date = TimeControl::Secs();
  account.WithNextSave([to = box + "/" + mail.MailName, known = logBox + "/" + mail.MailName,
                        fields = StoredFields::Write(mail)](cloud::Transaction& documents) {
    if (!documents.get(known)) documents.set(to, fields);
  });
  return Task<>::ready();
}

Task<> MailBoxManager::MailItemSend(std::vector<Mail> mails) {
  for (Mail& mail : mails) SendMail(std::move(mail)).forget();
  GameEventSubject::SendGameEvent(ASSETPANEL_POSTOFFICE, true);
  return Task<>::ready();
}

bool MailBoxManager::PutMail(cloud::Transaction& documents, const std::string& user, Mail mail) {
  std::string to = fmt::format("{}/{}/{}", user, MailBox, mail.MailName);
  if (IsThere(documents, to) || IsThere(documents, fmt::format("{}/{}/{}", user, MailBoxLog, mail.MailName)))
    return false;
  documents.set(to, StoredFields::Write(mail));
  return true;
}

Task<> MailBoxManager::SendMail(std::string SendDoc, Mail mail) {
  if (!mail.date) mail.date = TimeControl::Secs();
  return FirebaseManager::Inst->Cloud().documents().set(SendDoc + "/" + mail.MailName, StoredFields::Write(mail));
}
