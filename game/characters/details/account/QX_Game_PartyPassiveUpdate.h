#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

class PartyPassiveItem;
namespace Excel {
struct PartyPassive;
}

/// Something that the whole party learns: what it gives now and with the next level, and what that takes.
class QX_Game_PartyPassiveUpdate : public RWUIContents {
 public:
  /// The first look at an opened one makes it ready to be raised. `isFixed`: it stands above the list.
  void SetSkillItem(const Excel::PartyPassive& row, bool isFixed);
  void OnClick_Upgrade();

  void created() override;
  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

 private:
  PartyPassiveItem* Owned() const;  // none while it is closed
  void SetPassiveInterface(const PartyPassiveItem& item);
  void ShowShards(const BigIntegerExtend* held, int need);

  LINK(Node, LockImg);
  LINK(Label, LockText);
  LINK(Particles, Upgrade);
  LINK(Animator, ani);
  LINK(QX_Press_Upgrade, uIEvent);
  LINK(Label, LB_Lv);
  LINK(Sprite, skillIcon);
  LINK(Label, LB_Title);
  LINK(Label, LBSkillInfo);
  LINK(Label, LBSkillType);
  LINK(Label, LB_Upgrade);
  LINK(Label, LB_NextUpgrade);
  LINK(Node, SkillBGArrow);
  LINK(Node, SkillGuageBG);
  LINK(Sprite, SkillGuage);
  LINK(Label, SkillGuageLB);
  LINK(Sprite, BackGroupdSP);
  SETTING(Color, BaseColor, Color::white());
  SETTING(Color, FixTopColor, Color::white());
  const Excel::PartyPassive* currentSkill = nullptr;
};
