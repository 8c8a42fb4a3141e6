// How the teams of the rivals come about: a simple player sits down, and what he has at some stages is written down.
#include <fstream>

#include "engine/device/Files.h"
#include "engine/driver/Driver.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/text/Base64Zip.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/stage/play/SimplePlayer.h"

using engine::Answer;
using engine::Driver;
using engine::Words;

namespace {

RivalTeams::Team Present(int stage) {
  Account& account = *Account::Inst;
  RivalTeams::Team now;
  now.stage = stage;
  now.team = account.characters->S1_SpawnPosition;
  now.TeamAttack = TeamSnapshot::TeamAttack(account, now.team).ToOriginString(true);
  now.packed = Base64Zip::Zip(TeamSnapshot::Of(account));
  return now;
}

/// A line for each team, so that a later one changes only its own.
void Write(const std::string& file, std::vector<RivalTeams::Team> teams) {
  std::ranges::sort(teams, {}, &RivalTeams::Team::stage);
  std::string text = fmt::format("{{\n  \"{}\": [\n", RivalTeams::Place);
  for (auto& one : teams) text += fmt::format("    {}{}\n", NJson::Encode(one), &one == &teams.back() ? "" : ",");
  engine::replaceFile(file, text + "  ]\n}\n");
}

void Add(const std::string& file, int stage) {
  engine::Value stored = engine::fromJson(engine::readFile(file).value_or("{}"));
  std::vector<RivalTeams::Team> teams;
  NJson::FromValue(stored[RivalTeams::Place], teams);
  std::erase_if(teams, [&](auto& one) { return one.stage == stage; });
  teams.push_back(Present(stage));
  Write(file, std::move(teams));
}

const engine::DriverCommand teamCommands[] = {
    // "note-teams teams.json 8,10,13": what `play` has when it comes there. The file keeps its other stages.
    {"note-teams FILE STAGES",
     [](Driver&, Words words) -> Answer {
       std::string file = words.next(), list = words.next();
       std::vector<int> stages;
       for (std::size_t at = 0; at < list.size(); at = std::min(list.find(',', at), list.size() - 1) + 1)
         stages.push_back(std::atoi(list.c_str() + at));
       SimplePlayer::Arrived = [file, stages](int stage) mutable {
         if (std::erase_if(stages, [&](int one) { return one <= stage; })) Add(file, stage);
       };
       return {};
     }},
};

}  // namespace
