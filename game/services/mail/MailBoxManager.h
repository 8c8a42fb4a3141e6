#pragma once
// The player's letters, and what is in them. The game, its operators and other players write them:
//
//   MailBoxManager::Mail mail;
//   mail.MailName = MailBoxManager::NewMailName("Monthly");
//   mail.title = "MonthlyMailTitle", mail.body = "MonthlyMailBody";
//   mail.items = {{int(REWARD_TYPE::DIAMOND), 0, 100}};
//   Account::Inst->mailBox->SendMail(mail).forget();
//
// A letter to the player himself goes out with the next save of the account, and one that he takes leaves the box with
// the save that stores what was in it. So a game that is killed at any moment neither loses a reward nor pays it twice.
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Documents.h"
#include "engine/cloud/Subscription.h"
#include "engine/frame/Task.h"
#include "game/account/StoredFields.h"
#include "game/core/OrderedMap.h"
#include "game/tables/RewardItem.h"

class Account;

class MailBoxManager {
 public:
  static constexpr const char *MailBox = "mailBox", *MailBoxLog = "mailBox_Log";

  struct Mail {
    std::string MailName;     ///< its document: a letter replaces another one of its name
    std::int64_t date = 0;    ///< seconds since 1970; 0: now
    std::string title, body;  ///< keys of texts, or texts
    std::vector<RewardItem> items;
    bool state = false;  ///< the player has taken what was in it
    void Fields(StoredFields& stored);
  };

  explicit MailBoxManager(Account& account);
  MailBoxManager(const MailBoxManager&) = delete;

  // --- the box ---
  int NewCount = 0;  ///< letters that nobody has opened
  int Count() const { return int(MailData.size()); }
  /// The one at a place, or of a name; none when there is none.
  const Mail* At(int index) const;
  const Mail* At(const std::string& name) const { return MailData.TryGetValue(name); }
  /// Gives what is in it. The task ends when that is stored, or when it takes so long that nobody should wait for it.
  engine::Task<> MailItemGetAsync(Mail mail);
  engine::Task<> MailItemGetAllAsync();
  void ReleaseListen() { ListenObj.stop(); }

  // --- writing --- ASSETPANEL_POSTOFFICE tells of every change of the box
  /// Now, and some letters that nobody else has: "1700000000_kXb3q_Monthly".
  static std::string NewMailName(std::string_view ending);
  /// Into the player's own box, with the next save. Nothing is to be waited for, not even within a save.
  engine::Task<> SendMail(Mail mail);
  void SendMailForce(Mail mail) { SendMail(std::move(mail)).forget(); }
  engine::Task<> MailItemSend(std::vector<Mail> mails);
  /// Into the box of anybody, within a transaction that is running, on whatever thread; the server pays with OweMail,
  /// which ends here. `user` is his document ("LIVE_USER/id"). The name counts once for ever: to
  /// who has the letter, or has taken it, none goes. Answers whether it went. `date` must be set.
  static bool PutMail(engine::cloud::Transaction& documents, const std::string& user, Mail mail);
  /// At once, into the box of anybody: `SendDoc` is that collection.
  static engine::Task<> SendMail(std::string SendDoc, Mail mail);

 private:
  void Listen();
  void Show(const std::vector<engine::cloud::Document>& letters);
  void Take(Mail& mail);
  engine::Task<> WaitForSave();

  Account& account;
  std::string box, logBox;  // collections; empty without a cloud
  OrderedMap<std::string, Mail> MailData;
  std::set<std::string> taken;  // their documents may be there until the next save
  engine::cloud::Subscription ListenObj;
};
