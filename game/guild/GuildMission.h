#pragma once

namespace Excel {

/// Stand-in until the guilds are built: nothing is counted for them.
class GuildMissionDic {
 public:
  /// What every action of the player is reported to; `state` is an AchievementManager::State.
  static void UpdateGuildMissionData(int /*state*/, int /*addCount*/, int /*isType*/, bool /*updateNetwork*/) {}
};

}  // namespace Excel
