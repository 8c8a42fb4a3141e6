#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

class MemorialItem;
namespace Excel {
struct Relic;
}

/// A memorial: the way to it, the offer to open it, or its level and the button that raises it.
class QX_Game_MemorialUpdate : public RWUIContents {
 public:
  /// The first look at an opened memorial makes it count.
  void SetSkillItem(const Excel::Relic& relic);
  void OnClick_Upgrade();
  void OpenMemorialItem();  ///< asks first

  void created() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_MEMORIAL_SKILL_REFRESH}; }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

 private:
  MemorialItem* Owned() const;  // none while it is closed
  void SetPassiveInterface(const MemorialItem& memorial);
  void SetOpenSkillInterface();
  void ShowPrice();
  void PayAndOpen();
  void Hear(REWARD_TYPE currency);

  LINK(Particles, Upgrade);
  LINK(Animator, ani);
  LINK(QX_Press_Upgrade, uIEvent);
  LINK(Label, LB_Lv);
  LINK(Sprite, skillIcon);
  LINK(Label, LB_Title);
  LINK(Label, LBSkillInfo);
  LINK(Node, LvObj);
  LINK(Label, LBSkillType);
  LINK(Label, LB_Upgrade);
  const Excel::Relic* currentSkill = nullptr;
  REWARD_TYPE UseBtnAsset = REWARD_TYPE::NONE;
};
