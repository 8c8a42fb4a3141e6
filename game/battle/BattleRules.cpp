#include "game/battle/BattleRules.h"

#include <map>

#include "game/core/Game.h"

namespace {

const BattleRules usual;
const BattleRules* now = nullptr;
const Game::Forget forget([] { now = nullptr; });

std::map<SceneList, BattleRules>& rulesByMode() {
  static std::map<SceneList, BattleRules> rules;
  return rules;
}

}  // namespace

bool BattleRules::Register(SceneList mode, const BattleRules& rules) {
  return rulesByMode().emplace(mode, rules).second;
}

const BattleRules& BattleRules::Of(SceneList mode) {
  auto found = rulesByMode().find(mode);
  return found == rulesByMode().end() ? usual : found->second;
}

const BattleRules& BattleRules::Now() { return now ? *now : usual; }

void BattleRules::SetNow(const BattleRules* rules) { now = rules; }
