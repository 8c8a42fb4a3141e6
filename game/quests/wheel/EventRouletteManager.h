#pragma once
// What the player has of the bonus wheel. His run of days begins when somebody first asks for today's wheel, so nothing
// may ask before the button shows. A day on which he has opened the wheel pays the prize of its last spin, or without a
// spin any one: when he takes it, or when the day is over. It comes as a letter.
//
// Everything goes into documents of its own, each change with the save of the account that it belongs to: a spin with
// its price, a day with its letter.
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/StoredFields.h"
#include "game/quests/wheel/EventRoulette.h"

namespace Excel {
class SheetList;
}

/// A spin. What it has won is drawn when it is paid; the wheel only shows it.
struct RouletteView {
  std::int64_t viewTime = 0;
  int ViewReward = 0;  ///< the prize's row
  REWARD_TYPE UsePrice{};
  int UseValue = 0;
  void Fields(StoredFields& stored);
};

/// A day.
class RouletteStatus {
 public:
  int Day = 0;  ///< from 0
  bool isLastData = false;
  int TotalEventCount = 0;  ///< days of the run
  int CurrentGroup = 0;
  std::int64_t StartDate = 0, EndDate = 0;  ///< the second at which it ends still belongs to it
  std::int64_t isEnableTime = 0;            ///< when the player opened the wheel
  bool Received = false;
  std::int64_t ReceiveTime = 0;
  int ReceiveItem = 0;
  std::vector<RouletteView> SpinData;
  std::vector<const Excel::EventRoulette_Group*> GroupSheet;  ///< its prizes, in the order of the wheel
  const Excel::EventRoulette_Main* CurrentSheet = nullptr;

  bool Holds(std::int64_t time) const { return StartDate <= time && time <= EndDate; }
  int SpinCount(REWARD_TYPE price) const;
  int SpinsLeft(REWARD_TYPE price) const;  ///< View_Ad or DIAMOND
  int SpinPrice() const;                   ///< of the next one, in diamonds
  int IndexOf(int reward) const;           ///< its place on the wheel; -1: none

  void isOpenRoulettePanel();                     ///< the player sees the wheel
  void Spin(REWARD_TYPE UsePrice, int UseValue);  ///< draws; the price is already paid
  void ReceivedRouletteData();                    ///< sends the prize, once

  void Fields(StoredFields& stored);  ///< without the spins
  int GetRandomIdx() const;
  /// The place that a number below the sum of all weights falls on. The first place has one chance more than its weight
  /// says, and the last one less.
  static int PlaceOf(const std::vector<std::uint64_t>& weights, std::uint64_t number);

 private:
  void Store();
};

/// The player's run.
struct EventRouletteData {
  std::int64_t StartRouletteDate = 0, EndRouletteDate = 0;
  std::vector<RouletteStatus> statuses;  ///< in their order

  RouletteStatus* GetCurrent(std::int64_t cur);
};

class EventRouletteManager {
 public:
  static constexpr const char *sEventRoulette = "EventRoulette", *sSpinText = "SpinCount";

  EventRouletteManager();
  engine::Task<> Initialize();  ///< reads what is stored

  /// Today's wheel, or none. Begins a run when one is due.
  RouletteStatus* TryGetValue();

 private:
  void ReceivePassedDays(std::int64_t now);
  EventRouletteData NewRun(const Excel::EventRoulette_Main& row, std::int64_t now) const;
  EventRouletteData Stored(const Excel::EventRoulette_Main& row, const engine::Map& document) const;

  std::shared_ptr<const Excel::SheetList> tables;  // the records point into them
  std::map<int, EventRouletteData> RouletteData;
  RouletteStatus* CurrentData = nullptr;
};
