#pragma once
// The missions of a guild in the store, from within a transaction. A guild has a mission day of its own, which ends
// when somebody looks after midnight: then every mission begins anew.
#include <cstdint>
#include <map>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/cloud/Documents.h"

class GuildRecords;
namespace Excel {
class GuildBaseDic;
class GuildMissionDic;
}  // namespace Excel

/// What missions ask and what the guild has of them, as values that travel with a transaction.
struct GuildAims {
  struct Mission {
    int index = 0, goal = 0, exp = 0;
  };
  GuildAims(const Excel::GuildMissionDic& missions, const Excel::GuildBaseDic& levels);
  const Mission* Find(int index) const;
  /// The level that a guild reaches on its way between two amounts of experience: its skill points; -1 for none.
  int PointsBetween(int before, int after) const;

  std::vector<Mission> missions;

 private:
  std::vector<std::pair<float, int>> levels;  // the experience at which each ends, and what it brings
};

class GuildMissionRecords {
 public:
  static constexpr int Daily = 1;  ///< this mission counts the others that are done

  GuildMissionRecords(engine::cloud::Transaction& documents, GuildRecords& guild, const GuildAims& aims)
      : documents(documents), guild(guild), aims(aims) {}

  std::int64_t DayEnd() const;
  /// Once it is over. Answers whether it was.
  bool EndDay();
  /// Adds what a member has done, by mission. Answers how all of them stand: [mission, count, [who has its reward]].
  engine::List Add(const std::map<int, int>& done);
  /// What members without a game have done today. The last step is left to the players.
  void Help(int members);

  /// An outcome of FirebaseManager::DBResult: whether a member may take a reward.
  int Check(int mission, std::string_view uid) const;
  /// Notes that he has, and gives the guild its experience. `dayEnd`: of the day in which he has; once that is over, or
  /// when the note is there, nothing happens.
  void Claim(int mission, std::int64_t dayEnd, std::string_view uid, std::string_view name);

 private:
  std::string PathOf(int mission) const;

  engine::cloud::Transaction& documents;
  GuildRecords& guild;
  const GuildAims& aims;
};
