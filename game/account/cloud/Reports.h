#pragma once
// What a ranking server must hear of: above all, how fights have ended. A report is stored with the account, by the
// save that holds what it tells of. Then it goes out, and again until it is answered; what the answer brings is stored
// by the save that forgets the report. So neither a lost connection nor a killed game takes a fight away. Its server
// may hear of it twice: a report names what it is about, and counts once.
//
//   static const Reports::Kind fights("Arena", &RedisServerConnect::ServerConnectData, "PvPLog", TakeAnswer);
//
//   Account::Inst->reports->Add("Arena", body);       // in the frame that changes everything else
//   SaveNow();
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/account/cloud/RedisServerConnect.h"

class Reports : public FireBaseStorageControl {
 public:
  /// `note` is what Add was given beside the body. The account that reported it is the live one.
  using Answered = void (*)(const std::string& answer, const engine::Map& note);
  struct Kind {
    Kind(const char* name, RedisServerConnect::Feature feature, const char* command, Answered answered);
    RedisServerConnect::Feature feature;
    const char* command;
    Answered answered;
  };

  Reports(std::string key, Account& inst) : FireBaseStorageControl(std::move(key)), account(inst) {}
  Reports(std::string key, const engine::Map& userData, bool isConverteJson, Account& inst);

  /// Whoever calls it sees to the save. Answers a number for the next operation.
  int Add(std::string kind, const engine::Map& body, engine::Map note = {});
  bool IsWaiting(int number) const;
  bool SetNote(int number, engine::Map note);  ///< in place of the first one; false when it has been answered
  /// Before somebody asks a server for what it knows: answers whether it has heard of all.
  engine::Task<bool> AreTold(std::string kind);
  void Step();  ///< every frame of a battle: sends what waits

 protected:
  void Fields(StoredFields& stored) override;

 private:
  struct Report {
    std::string kind, body;  // as it is sent
    engine::Map note;
    std::int64_t time = 0;  // when it was made
    int number = 0;
    bool isStored = true;
    void Fields(StoredFields& stored);
  };
  bool IsLive() const;
  bool HasAny(const std::string& kind) const;
  engine::Task<> AwaitStore(int number);
  engine::Task<> SendAll();
  engine::Task<bool> Send(Report report);

  Account& account;
  std::vector<Report> waiting;
  int lastNumber = 0;
  std::optional<engine::Task<>> sending;  // the last round that began
  double nextRound = 0;                   // real seconds
};
REGISTER_PART(Reports);
