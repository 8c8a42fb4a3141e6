#pragma once
// The stats of a frame. Whoever needs them asks; the battle work at the end of the frame answers, accounts first, so
// that units find the fresh bonuses.
#include <functional>
#include <map>
#include <vector>

#include "game/account/StatusDetail.h"

class Account;
class Status_Unit;
namespace Excel {
struct ArmsPassive;
}

class Status_Calculator {
 public:
  /// The bonuses of each character by its id, and those of the whole account.
  struct Bonuses {
    std::map<int, StatusDetail> characters;
    StatusDetail account;
  };
  using AccountResult = std::function<void(std::map<int, StatusDetail>, StatusDetail)>;
  using UnitResult = std::function<void(Status_Unit&)>;  ///< may be empty

  static void AddCalcStatus(Account& BaseInfo, AccountResult ResultAction);
  /// Worked out once for all who ask in a frame. A record that ends before takes its requests along.
  static void AddCalcStatus(Status_Unit& BaseInfo, UnitResult ResultAction);
  static void ThreadingThread();  ///< answers; what is asked for meanwhile waits for the next frame
  static void ClearList();        ///< what is asked for is dropped without an answer

  /// A change of a bonus, and what caused it: "weapon", 1001.
  struct Part {
    const char* source;
    int id;
    int owner;  ///< the character; 0: the account
    App::Enum::STATS stat;
    BigIntegerExtend before, after;
  };
  /// Sums up all that an account owns, now; any account, not only the live one. `parts` hears of every change.
  static Bonuses ClacStatus(Account& ac, std::vector<Part>* parts = nullptr);
  /// What a passive of a weapon gives, at a level of at least 1.
  static BigIntegerExtend GetWeaponValue(int iLevel, int RealGrade, int transcendenceLv,
                                         const Excel::ArmsPassive& pArmsPassive);

 private:
  friend class Status_Unit;
  static void Forget(const Status_Unit& unit);
};
