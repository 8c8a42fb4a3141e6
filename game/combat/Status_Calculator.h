#pragma once
#include <functional>
#include <map>

#include "game/account/StatusDetail.h"

class Account;
class Status_Unit;

/// Stand-in until combat is built: every stat is 0. The battle work of the next frame answers.
class Status_Calculator {
 public:
  /// The bonuses of each character by its id, and those of the whole account.
  using AccountResult = std::function<void(std::map<int, StatusDetail>, StatusDetail)>;
  using UnitResult = std::function<void(Status_Unit&)>;

  static void AddCalcStatus(Account& BaseInfo, AccountResult ResultAction);
  static void AddCalcStatus(Status_Unit& BaseInfo, UnitResult ResultAction);
  static void ThreadingThread();  ///< accounts first, so that units find the fresh bonuses
  static void ClearList();        ///< what is asked for is dropped without an answer
};
