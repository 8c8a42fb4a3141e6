#pragma once
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// What a box begins that pays every day: one letter a day, with an entry of both lists for each.
struct MonthlyProduct {
  COLUMNS((int, ArmsBoxID), (std::vector<LocalizeString>, Mail_title), (LocalizeString, Mail_Desc), (int, Reward_type),
          (int, Reward_value), (std::vector<int>, Monthly_Dailyreward))
};
class MonthlyProductDic : public CustomDic<int, MonthlyProduct> {};

/// A letter to everybody who plays between two moments.
struct EventMail {
  COLUMNS((int, idx), (std::string, MailTitle), (std::string, MailBody), (std::int64_t, Start_date),
          (std::int64_t, End_date), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),
          (std::vector<int>, RewardCount))
};
class EventMailDic : public CustomDic<int, EventMail> {};

}  // namespace Excel
