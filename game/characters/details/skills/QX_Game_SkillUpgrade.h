#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/details/skills/SkillInterFace.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// A passive of a hero, and the button that raises it.
class QX_Game_SkillUpgrade : public RWUIContents {
 public:
  /// `prevskill`: the one above it, none for the first; the way to its grade begins there.
  void SetSkillItem(SkillInterFace skill, SkillInterFace prevskill);
  void OnClick_Upgrade();

  void created() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_GRADEUP}; }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

  /// How much of the way from one grade to another is done.
  static float WayTo(int openGrade, int from, int grade);

 protected:
  virtual void Refresh();
  virtual SkillInterFace Chosen() const { return currentSkill; }  // what the button raises
  /// What it waits for, beside its price.
  struct Barrier {
    std::string name, why;  // above the button, and in the bubble of a touch
  };
  virtual Barrier WhyNot(const SkillInterFace& skill) const;
  virtual void Raised() {}
  void ShowTexts(const SkillInterFace& skill);
  void ShowPrice();
  void ShowOpen(int level);
  void ShowClosed(float way);

  LINK(Particles, Upgrade);
  LINK_OPTIONAL(Animator, ani);
  LINK(QX_Press_Upgrade, uIEvent);
  LINK(Sprite, BgTopTF);
  LINK(Label, LB_Lv);
  LINK(Sprite, skillIcon);
  LINK(Label, LB_Title);
  LINK(Label, LBSkillInfo);
  LINK(Label, LBSkillType);
  LINK(Label, LB_Upgrade);
  SkillInterFace currentSkill, prevskill;

 private:
  REWARD_TYPE UseBtnAsset = REWARD_TYPE::NONE;  // whose changes it hears
};
