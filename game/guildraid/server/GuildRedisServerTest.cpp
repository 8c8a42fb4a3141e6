/*
 * Turns the text of four input fields into one request, sends it under the command of whichever
 * button was clicked, and shows the reply in the label. The season's results take another way: a
 * coroutine reads them straight from the cloud backend's documents. Either answer may come late,
 * so both ways hold a Ref to the component and test it before they touch the label.
 */
#include "game/guildraid/server/GuildRedisServerTest.h"

#include <charconv>
#include <random>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "engine/value/Json.h"
#include "game/account/AccountLevel.h"
#include "game/core/time/TimeControl.h"
#include "game/guildraid/GuildRaidRecords.h"

REGISTER_COMPONENT(GuildRedisServerTest);

// Takes a whole number only if it fills the entire field: "12" gives 12, while an empty text, "
// 12", "+12", "12a" and a value beyond 64 bits give nothing.
static std::optional<std::int64_t> Number(const InputField& field) {
  const std::string& text = field.value();
  std::int64_t number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

void GuildRedisServerTest::created() { TimeControl::UpdateTime(); }
void GuildRedisServerTest::update() { TimeControl::UpdateTime(); }

void GuildRedisServerTest::Send(const char* command) {
  auto time = Number(*timeText), region = Number(*regionText), earned = Number(*earnPointText);
  if (!time || !region || !earned) return answerText->setText("Season, area and score must be numbers.");
  constexpr int lastBoss = 99, letters = 10;
  CurrentGuildRaidData guild;
  guild.guildUid = guild.guildName = guildUidText->value();
  guild.region = int(*region);
  GuildRaidUserLogData log;
  log.BattleTime = TimeControl::Secs(), log.Region = guild.region;
  // The remainder runs from 0 to 98, so the stage is between 1 and 99.
  log.StageLevel = 1 + int(std::random_device()() % lastBoss);
  log.UserFirebaseID = AccountLevel::RandomString(letters);
  engine::Map body{{"region", *region},
                   {"guildUid", guild.guildUid},
                   {"time", *time},
                   {"earnScore", *earned},
                   {"CurrentGuildRaidData", NJson::Encode(guild)},
                   {"GuildRaidUserLogData", NJson::Encode(log)}};
  connect.ServerGuildRaidTestConnectData(
      command, toJson(body), [self = Ref<GuildRedisServerTest>(this)](bool success, const std::string& text) {
        if (self) self->answerText->setText((success ? "" : "failed: ") + text);
      });
}

void GuildRedisServerTest::GetLastSeasonData() { ReadResults().forget(); }

engine::Task<> GuildRedisServerTest::ReadResults() {
  // Taken ahead of co_await, because the component may be gone by the time the documents arrive.
  Ref<GuildRedisServerTest> self(this);
  auto found = co_await world().part<engine::cloud::Cloud>().backend().documents().find(
      "DEV_GUILD_RAID/BattleResult/1618282536");
  std::string all;
  for (auto& [id, fields] : found) all += fmt::format("{} {}\n", id, toJson(fields));
  if (self) self->answerText->setText(all.empty() ? "no results" : all);
}
