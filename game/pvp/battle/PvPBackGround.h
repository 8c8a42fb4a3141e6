#pragma once
#include <functional>

#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// Who watches a fight in the arena: the judge, who lets it begin and raises the flag of whoever has won, and a gallery
/// for each side. The player's is the red one, on the left.
class PvPBackGround : public Component {
 public:
  /// `mState`: 1 the player has won, -1 the opponent. `over` runs when the flag has been raised.
  void BattleEnd(int mState, std::function<void()> over);

  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }
  void destroyed() override;
  void firstUpdate() override;

 private:
  void PVP_UPDATE(GameEvent&);
  void PVP_BATTLE_START_ANI_END(GameEvent&);
  void Judge(std::string_view clip, std::function<void()> then);
  void OnJudge(engine::PuppetEntry& entry);

  LINK(engine::Puppet, JudgeAni);
  LINK(engine::Puppet, LeftGalley);
  LINK(engine::Puppet, RightGalley);
  Hearings hears{{GameEventType::PVP_UPDATE, {this, &PvPBackGround::PVP_UPDATE}},
                 {GameEventType::PVP_BATTLE_START_ANI_END, {this, &PvPBackGround::PVP_BATTLE_START_ANI_END}}};
  std::function<void()> after;  // the judge's present clip
  int onComplete = 0;
};
