#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/InputField.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Prelude.h"

/// For the makers: asks the guild raid's server whatever they want, in the name of "DEV" and never of a live branch.
/// It has a scene of its own, which no player reaches: the driver's "guildraid server" opens it.
class GuildRedisServerTest : public Component {
 public:
  void OnClickGuildRaidSetMyLog() { Send("GuildRaidSetMyLog"); }
  void OnClickGuildRaidGetMyLog() { Send("GuildRaidGetMyLog"); }
  void OnClickGuildRaidGetMy() { Send("GuildRaidGetMy"); }
  void OnClickGuildRaidGetMyRanking() { Send("GuildRaidGetMyRanking"); }
  void OnClickGuildRaidGetRanking() { Send("GuildRaidGetRanking"); }
  void OnClickGuildRaidGetTotalRanking() { Send("GuildRaidGetTotalRanking"); }
  void GetLastSeasonData();
  CLICK(GuildRedisServerTest, OnClickGuildRaidSetMyLog);
  CLICK(GuildRedisServerTest, OnClickGuildRaidGetMyLog);
  CLICK(GuildRedisServerTest, OnClickGuildRaidGetMy);
  CLICK(GuildRedisServerTest, OnClickGuildRaidGetMyRanking);
  CLICK(GuildRedisServerTest, OnClickGuildRaidGetRanking);
  CLICK(GuildRedisServerTest, OnClickGuildRaidGetTotalRanking);
  CLICK(GuildRedisServerTest, GetLastSeasonData);
  void created() override;
  void update() override;

 private:
  void Send(const char* command);
  engine::Task<> ReadResults();

  LINK(InputField, timeText);  ///< when the season opens, in seconds since 1970
  LINK(InputField, regionText);
  LINK(InputField, guildUidText);
  LINK(InputField, earnPointText);
  LINK(Label, answerText);
  RedisServerConnect connect;
};
