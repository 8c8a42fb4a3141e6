// What comes out of a box. The order of the draws is part of the rule: the battle's generator decides, but for the pick
// by weight and the stone of a stone pack.
#include <algorithm>
#include <array>

#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/core/Game.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

namespace Excel {
namespace {

constexpr int chanceOfAll = 1000000;
// Drawn counts are ints, and this bound stays below the largest 32-bit int, 2147483647.
constexpr int mostDrawn = 1'000'000'000;  // counts above are as they stand
constexpr int legend = 5;                 // the weapon grade whose four steps have odds of their own

// Serves a single opening: it gathers the goods and the amounts counted against limits, and Open
// moves the goods out at the end. It keeps a reference to the rows, which must outlive it.
class BoxOpening {
 public:
  explicit BoxOpening(const ArmsBoxDic::Rows& rows) : rows_(rows) {}

  std::vector<RewardItem> Open() {
    int total = 0;
    // The first row's type decides for the whole box; the types of the other rows are not read.
    if (ArsmBoxRatioType(rows_.front()->BoxRatioType) == ArsmBoxRatioType::TotalRandom)
      for (auto* row : rows_) total += row->Ratio;
    // Weights that add up to 0 leave nothing to pick from, so such a box is rolled row by row.
    if (total)
      PickOne(looks_.range(0, total));
    else
      for (auto* row : rows_) RollFor(*row);
    return std::move(won_);
  }

 private:
  /// A row that turns out to hold nothing leaves its turn to the next.
  void PickOne(int pick) {
    // The comparison below includes the sum, and picks start at 0, so the first row gets one pick
    // more than its weight. Once the pick is reached, it is reached for all later rows too as long
    // as weights are not negative, which is how the turn passes on until something is won.
    int sum = 0;
    for (auto* row : rows_) {
      if (!won_.empty()) return;
      sum += row->Ratio;
      if (pick <= sum) Give(*row, 1);
    }
  }

  void RollFor(const ArmsBox& row) {
    // The draw comes before the other checks, so each row uses one whether or not it can give
    // anything. A Ratio of 0 still passes on a draw of 0.
    if (row.Ratio < battle_.range(0, chanceOfAll)) return;
    if (row.RewardCount_Max < row.RewardCount_Min) return;
    // So large an amount cannot be drawn as an int. It is added directly, past both the limit and
    // the special kinds in Give.
    if (row.RewardCount_Min > mostDrawn)
      return Add(REWARD_TYPE(row.EventType), row.Class_Type.at(0), row.RewardCount_Min);
    int count = battle_.range(ToCount(row.RewardCount_Min), ToCount(row.RewardCount_Max));
    if (row.RewardCount_Total >= 1) {
      // Kept by kind, so rows of one EventType use up a common sum, each measured against its own
      // RewardCount_Total. The cut follows the draw and leaves the sequence of random numbers
      // unchanged.
      int& sum = given_[row.EventType];
      count = std::min(count, row.RewardCount_Total - sum);
      if (count <= 0) return;
      sum += count;
    }
    Give(row, count);
  }

  // Turns a row into goods. Several kinds ignore the count, and the monthly ones add nothing to
  // the goods, so in a pick by weight the next row gets its turn as well.
  void Give(const ArmsBox& row, int count) {
    if (row.Class_Type.empty()) return;
    int value = row.Class_Type[0];
    switch (auto type = REWARD_TYPE(row.EventType)) {
      case REWARD_TYPE::ARMS:
      case REWARD_TYPE::ARMS_TOTAL:
        return GiveWeapons(row.Rarity, value, count);
      case REWARD_TYPE::SHOP_BUFF:
        // The second entry is the duration and becomes the count of the reward; without it nothing
        // is given.
        if (row.Class_Type.size() > 1) Add(type, value, row.Class_Type[1]);
        return;
      case REWARD_TYPE::CONVER_STONE_PACK:
        if (auto ids = OfGrade(*SheetList::Inst->dic_Stone, row.Rarity); !ids.empty()) Add(type, OneOf(ids, looks_), 1);
        return;
      case REWARD_TYPE::FirstApple:
        return Add(type, value, row.FirstApplePlusCheck == 1 ? WithAppleBonus(count) : count);
      case REWARD_TYPE::S2_SKILL_CARD_SET:
        // Each card is a draw of its own, so the same id may come up repeatedly as separate
        // entries.
        if (auto ids = OfGrade(*SheetList::Inst->dic_Active, value); !ids.empty())
          for (int i = 0; i < count; i++) Add(REWARD_TYPE::S2_SKILL_CARD, OneOf(ids, battle_), 1);
        return;
      case REWARD_TYPE::MONTHLY_PRODUCT:
        return account_.monthly->AddToFirebase(row.BoxID);
      case REWARD_TYPE::MONTHLY_AD_SKIP:
        return account_.monthly->AddToFirebase(MonthlyManager::adSkip);
      case REWARD_TYPE::FloatingGold:
        return Add(REWARD_TYPE::GOLD, 0, account_.loopStageNum->GetThisStageDropGold());
      case REWARD_TYPE::FloatingSoul:
        return Add(REWARD_TYPE::KARMA, 0,
                   SheetList::Inst->dic_CONST->GetProductSoul(
                       account_.assets->Assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE).Value()));
      default:
        return Add(type, value, count);
    }
  }

  void GiveWeapons(int grade, int characterID, int count) {
    auto& arms = *SheetList::Inst->dic_Arms;
    ArmsDic::List list = arms.TryGetValueRarity(grade, characterID);
    // When the character has no weapon of this grade, the whole grade is used instead.
    if (list.empty()) list = arms.TryGetValueRarity(grade);
    if (list.empty()) return;
    for (int i = 0; i < count; i++) {
      if (grade != legend) {
        Add(REWARD_TYPE::WEAPON, OneOf(list, battle_)->ID, 1);
      } else if (auto* weapon = Legend(list)) {
        Add(REWARD_TYPE::WEAPON, weapon->ID, 1);
      } else {
        // The list and the odds stay the same between rounds, so a further try would fail as well.
        return;
      }
    }
  }

  /// None when the list holds no weapon of a step that can be drawn.
  const Arms* Legend(const ArmsDic::List& list) {
    constexpr int firstStep = FirstFineGrade(App::Enum::WEAPON_GRADE::Legend);
    constexpr double all = 10000;
    const CONSTDic& odds = *SheetList::Inst->dic_CONST;
    // Running sums: odds of 6000, 2500 and 1500 give ends of 6000, 8500 and 10000, and the last
    // step gets what remains up to 10000, here nothing.
    float first = odds.LegendRatio_RealGrade17, second = first + odds.LegendRatio_RealGrade18,
          third = second + odds.LegendRatio_RealGrade19;
    std::array<double, 4> ends{first, second, third, all};
    std::array<ArmsDic::List, 4> steps;
    // Becomes true only if some step has both a weapon and a stretch of the scale to itself.
    // Without this test, the loop below could redraw forever.
    bool possible = false;
    double begin = 0;
    for (std::size_t i = 0; i < steps.size(); i++) {
      std::ranges::copy_if(list, std::back_inserter(steps[i]),
                           [i](auto* weapon) { return weapon->RealGrade == firstStep + int(i); });
      possible |= !steps[i].empty() && std::min(ends[i], all) > begin;
      begin = std::max(begin, ends[i]);
    }
    // Landing on an empty step means drawing again, which shares its odds among the filled steps
    // in proportion to their own.
    while (possible) {
      double drawn = battle_.unit() * all;
      auto& step =
          steps[std::size_t(std::ranges::find_if(ends, [&](double end) { return drawn <= end; }) - ends.begin())];
      if (!step.empty()) return OneOf(step, battle_);
    }
    return nullptr;
  }

  static std::vector<int> OfGrade(const auto& table, int grade) {
    std::vector<int> ids;
    for (auto& row : table.Values())
      if (row.Grade == grade) ids.push_back(row.ID);
    return ids;
  }
  template <class T>
  static T OneOf(const std::vector<T>& list, engine::Random& random) {
    // The upper end is excluded, so the index stays in range; the list must not be empty, which
    // the callers check first.
    return list[std::size_t(random.range(0, int(list.size())))];
  }

  BigIntegerExtend WithAppleBonus(int count) const {
    BigIntegerExtend bonus = account_.AccountState[App::Enum::STATS::AC_FIRST_APPLE_GET_UP_WITHBOX];
    // The bonus is a fraction on top: 4 with 0.5 becomes 6. Zero or less changes nothing.
    return bonus.isSigned() > 0 ? count * (1 + bonus) : count;
  }

  void Add(REWARD_TYPE type, int value, BigIntegerExtend count) {
    won_.emplace_back(int(type), value, std::move(count));
  }

  const ArmsBoxDic::Rows& rows_;
  Account& account_ = *Account::Inst;
  engine::Random &looks_ = Game::World().random().looks, &battle_ = Game::World().random().battle;
  std::vector<RewardItem> won_;
  std::map<int, int> given_;  // by kind, for those that have a limit
};

}  // namespace

std::vector<RewardItem> ArmsBoxDic::GetBoxReward(int boxID) const {
  const Rows* rows = GetBox(boxID);
  // An unknown box gives an empty list. A fresh object for each opening starts the limits from
  // zero.
  return rows ? BoxOpening(*rows).Open() : std::vector<RewardItem>();
}

}  // namespace Excel
