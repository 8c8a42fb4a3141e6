#pragma once
// The profile: who the player is to others, the account's experience with the level that follows from it, and a few
// choices that hold for the whole account.
#include <cstdint>
#include <string>
#include <vector>

#include "game/account/FireBaseStorageControl.h"

class Account;

class AccountLevel : public FireBaseStorageControl {
 public:
  explicit AccountLevel(std::string baseKey);  ///< a new player: the id is made here
  AccountLevel(std::string baseKey, const engine::Map& userData);

  // Written by the operations below only.
  std::string UID;   ///< the account id that players see. Its first ten letters are the second of its making
  std::string Nick;  ///< empty until the player chose one
  engine::Value NickOrNone() const { return Nick.empty() ? engine::Value() : Nick; }  ///< as others read it
  int PartyIcon = 0;             ///< the number of the profile picture
  BigIntegerExtend exp;          ///< all that was ever earned
  int CurrentLV = 0;             ///< as of the last LevelInit
  std::uint64_t CurrentExp = 0;  ///< within the level, likewise
  bool SendedReview = false;
  std::vector<int> reviewedStage;  ///< where the review was asked for
  bool isRun = false;              ///< the run mode is played, not the main stage
  int runAreaStageType = 0;        ///< the run mode's area, 1 to 5
  int todayAdCoinCount = 0;
  std::int64_t lastCoinTime = 0;  ///< when the next floating coin may appear

  engine::Map GetAllData() override;
  void SetRankingValyeAsync(engine::Map& jNewData);  ///< adds its fields to a post for the ranking

  void setPartyLv(const BigIntegerExtend& earned);
  /// The level from the experience; with `StatusOnOff` the level's stats follow. A live account that has risen sends
  /// ASSETPANEL_USERLEVEL with the level before and the new one.
  void LevelInit(bool StatusOnOff);
  static void UpdateGoldLevel(Account& inst);  ///< the stats that an account has from its level

  void UpdateNick(std::string nick);
  void SetPartyIcon(int index);
  void SetScenarioType(bool setRun);
  void SetRunAreaType(int area);
  void SetTodayAdCoinCount(int count);
  void SetLastCoinTime(std::int64_t time);

  static constexpr int ForLegend = -1;
  /// Asks for a review in the store, once a stage and after each legendary reward (`ForLegend`), until the player went
  /// there. Without a store nobody is asked.
  void CheckReview(int stageInfo);
  void SendReview();

  /// Letters and digits. `addTime`: they begin with the present second.
  static std::string RandomString(int length, bool addTime = false);
  std::int64_t GetCreateAccountTime();  ///< seconds since 1970, read from the id; 0 when that has none

 protected:
  void Fields(StoredFields& stored) override;

 private:
  std::int64_t CreateUserAccountTime = 0;
};
