#pragma once
// The left half of a hero's page: who he is, what he is worth now and with the next grade, and the button that raises
// him.
#include "engine/motion/Particles.h"
#include "game/characters/details/hero/HeroPicture.h"
#include "game/characters/details/hero/QX_UnitStatus.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/BasePanel.h"

class QX_Game_LeftInfo : public GameEventHandler {
 public:
  /// Whether the touch hero shows his skills of the run mode.
  static inline bool TouchHeroShowSkill = false;

  void SetCharacterInfo(int characterKey);
  void OnClick_Upgrade();

  void OnClickWaits();  ///< the button, while the others must follow first
  CLICK(QX_Game_LeftInfo, OnClickWaits);
  void OnClick_SeasonSkill();
  CLICK(QX_Game_LeftInfo, OnClick_SeasonSkill);

  void created() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

 private:
  Character* Hero() const;  // none when he is not owned
  void ShowCost(const Character* hero);
  void ShowStats(const Character* hero);
  void ShowSeason();

  OWNER(BasePanel, parentPanel);
  LINK(Particles, LevelUp);
  LINK(QX_Press_Upgrade, ConfirBtn);
  LINK(Node, waitsForOthers);  ///< lies on it then
  LINK(HeroPicture, Characters);
  LINKS(QX_UnitStatus, PresentStatus);
  LINK(Node, SeasonSkillObj);
  LINK(Node, SeasonSelectObj_S1);
  LINK(Node, SeasonSelectObj_S2);
  int characterIndex = -1;
};
