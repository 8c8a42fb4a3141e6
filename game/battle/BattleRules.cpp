/*
 * Answers which rules count at the moment: those handed to SetNow, else those registered for the
 * present mode, else the defaults. BATTLE_RULES fills the table from static initializers in other
 * files, so rulesOf builds it on first use. SetNow keeps only a pointer, so its rules must outlive
 * the battle.
 */
#include "game/battle/BattleRules.h"

#include <algorithm>
#include <array>
#include <optional>

#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/tables/stages/Road.h"

namespace {

const BattleRules usual;
const BattleRules* given = nullptr;
FORGET([] { given = nullptr; });

// Modes index the table by their number, so its size is the highest number plus one; numbers
// without a mode are just empty places.
constexpr int lastMode = std::max({
#define MODE(name, number, word) number,
#include "game/core/Modes.inc"
});

/// Asked for many times in a frame.
std::optional<BattleRules>& rulesOf(SceneList mode) {
  static std::array<std::optional<BattleRules>, lastMode + 1> rules;
  return rules.at(std::size_t(mode));
}

}  // namespace

bool BattleRules::Register(SceneList mode, const BattleRules& rules) {
  rulesOf(mode) = rules;
  return true;
}

const BattleRules& BattleRules::Of(SceneList mode) {
  const auto& stated = rulesOf(mode);
  return stated ? *stated : usual;
}

const BattleRules& BattleRules::Now() { return given ? *given : Of(GameManager::Mode); }

bool BattleRules::IsMainStage() const { return road == &Road::main; }

void BattleRules::SetNow(const BattleRules* rules) { given = rules; }
