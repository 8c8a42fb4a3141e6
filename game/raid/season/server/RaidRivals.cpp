#include "game/raid/season/server/RaidRivals.h"

#include <algorithm>
#include <cmath>

#include "game/guild/records/RivalGuilds.h"
#include "game/raid/season/RaidProgress.h"
#include "game/tables/stages/StageData.h"

namespace {

constexpr std::int64_t day = 86400;
constexpr double attemptsForHp = 2.5;  // in which a team takes off what LevelAt says
constexpr double mostOfTheLast = 0.97;

/// What the body of a boss has at a level.
double HpOf(double level) { return 360 * std::pow(1.058, level - 1); }

/// The level of the boss who is made for a stage, as in the recipe of the bosses.
double LevelAt(int stage) {
  constexpr struct {
    double stage, level;
  } known[] = {{1, 70},    {21, 182},  {54, 357},    {109, 414},  {195, 503},
               {301, 625}, {600, 945}, {1000, 1341}, {1200, 1539}};
  auto next = std::ranges::find_if(known, [&](auto& point) { return point.stage >= stage; });
  if (next == std::end(known)) return known[std::size(known) - 1].level;
  if (next == known) return next->level;
  auto before = next - 1;
  return std::lerp(before->level, next->level, (stage - before->stage) / (next->stage - before->stage));
}

}  // namespace

CurrentUserRaidData RaidRivals::At(const engine::Map& row, std::int64_t now) const {
  CurrentUserRaidData record;
  record.account = row["account"].text(), record.nick = row["nick"].text();
  record.iconNum = int(row["iconNum"].integer()), record.CurrentLV = int(row["level"].integer());
  record.tribeName = row["tribeName"].text(), record.tribeFlag = int(row["tribeFlag"].integer());
  int stage = Excel::StageData{int(row["NowMax"].integer())}.STAGE_ID();
  double strength = HpOf(LevelAt(stage));
  std::size_t kind = RivalGuilds::HabitOf(record.account);
  record.TeamAttak = BigIntegerExtend(strength / 100).ToOriginString(true);  // about a hundred blows of all heroes
  record.BattlePartyListData = NJson::Encode(Team(kind, stage));

  std::int64_t pause = day / std::int64_t(2 + kind % 4);  // between two attempts
  std::int64_t first = season.OpenDay + std::int64_t(kind % std::size_t(pause));
  now = std::min(now, season.CloseDay);
  if (now < first) return record;
  std::int64_t attempts = (now - first) / pause + 1, used = 0;
  double rest = 1, dealt = 0;
  for (const Excel::BossRaidGroup* boss : chain) {
    double hp = HpOf(boss->BossLv_HP), needed = std::max(1., attemptsForHp * hp / strength);
    if (double(attempts - used) < needed || boss == chain.back()) {
      rest = 1 - std::min(double(attempts - used) / needed, mostOfTheLast);
      dealt += hp * (1 - rest);
      break;
    }
    used += std::int64_t(std::ceil(needed));
    dealt += hp;
    record.ClearList()[boss->idx] = first + (used - 1) * pause;
  }
  record.ClearListData = NJson::Encode(record.ClearList());
  record.TotalDamage = BigIntegerExtend(dealt).ToOriginString(true);
  record.TotalRemainData = RaidProgress::Key(record.ClearList().size(), float(rest), first + (attempts - 1) * pause);
  record.LastRemainData = fmt::format("{:.4g}", rest);
  return record;
}

/// The touch hero and nine others, who differ from rival to rival.
std::vector<RaidPartyUnit> RaidRivals::Team(std::size_t kind, int stage) const {
  std::vector<RaidPartyUnit> team(1), others;
  for (const Excel::Character& hero : heroes.Values()) {
    RaidPartyUnit member;
    member.CharacterIdx = hero.ID, member.CostumeIdx = hero.DefaultCostume, member.CharacterGrade = 1 + stage / 25;
    if (hero.CharType == 2) team[0] = member;
    if (hero.CharType != 1) continue;
    member.activeSkillID = hero.skill.back();
    others.push_back(member);
  }
  std::ranges::rotate(others, others.begin() + std::ptrdiff_t(kind % others.size()));
  others.resize(std::min(others.size(), CurrentUserRaidData::MostHeroes - 1));
  team.insert(team.end(), others.begin(), others.end());
  return team;
}
