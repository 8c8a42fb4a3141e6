/*
 * Decides whether the guild's flag shows in the current game mode, then sends its place with that
 * answer as Move_GuildFlag_Btn.
 */
#include "game/guild/flag/QX_GuildFlag.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/stage/coins/DropGoldUnit.h"

REGISTER_COMPONENT(QX_GuildFlag);

void QX_GuildFlag::enabled() {
  FieldFlag::enabled();
  hearsEffects.Open();
}

void QX_GuildFlag::disabled() {
  FieldFlag::disabled();
  hearsEffects.Close();
}

void QX_GuildFlag::setFlag() {
  constexpr SceneList without[] = {SceneList::Raid, SceneList::GuildRaid, SceneList::Scenario_Run};
  auto* guild = Account::isSetInst() ? Account::Inst->Guild.get() : nullptr;
  // Kept in the field, since Restore later sets the node by it without asking the guild again.
  isShown = guild && guild->IsMembershipRegular() && !std::ranges::count(without, GameManager::Mode);
  Show(isShown ? std::optional(guild->MyGuildInfo->Flag()) : std::nullopt);
  Vec3 at = DropGoldUnit::GetPos(flag->worldPosition());
  // Sent for a hidden flag too, or the button would stay.
  GameEventSubject::SendGameEvent(GameEventType::Move_GuildFlag_Btn, at.x, at.y, isShown ? 1.f : -1.f);
}
