#include "game/battle/BattleRules.h"

#include <map>

#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/tables/stages/Road.h"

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

const BattleRules& BattleRules::Now() { return now ? *now : Of(GameManager::Mode); }

bool BattleRules::IsMainStage() const { return road == &Road::main; }

void BattleRules::SetNow(const BattleRules* rules) { now = rules; }
