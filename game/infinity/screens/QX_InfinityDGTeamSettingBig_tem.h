#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/infinity/screens/QX_InfinityDGTeamSetting_tem.h"

/// A hero or a monster of the infinity dungeon as a living figure, with his health, and his share of the damage after a
/// fight.
class QX_InfinityDGTeamSettingBig_tem : public Component {
 public:
  using SpineAni = QX_ViewSpineCharacter::SpineAni;

  void SetPcUnit(BasePanel& panel, int unitID);
  void SetBossNpc(BasePanel& panel, std::string name, int animIndex);
  void SetAnimation(SpineAni eani) { SpineCharacter->SetAnimation(eani); }
  void ShowHPGauge(bool show) { HpGauge->setActive(show); }
  void ShowDmgGauge(bool show) { DmgGauge->setActive(show); }
  float GetHpGaugeScaleX() const { return hp.Now(); }
  void PlayHpGaugeMove(float start, float end);
  void PlayDmgGaugeMove(float start, float end);
  void HealEffectOn() { healEffect->setActive(true); }
  void ChangeCharacterRange(int idx);  ///< 1 while the light is on him, else 0
  void ShowContent(bool isShow) { UIContent->setActive(isShow); }

  void update() override;

 private:
  static void Draw(const GrowingGauge& gauge, Node& bar, Label& label);

  LINK(Node, UIContent);
  LINK(QX_ViewSpineCharacter, SpineCharacter);
  LINK(Label, NumLabel);
  LINKS(Node, CharRanges);
  LINK(Node, HpGauge);
  LINK(Node, HpFrontSprite);
  LINK(Label, HpLabel);
  LINK(Node, DmgGauge);
  LINK(Node, DmgFrontSprite);
  LINK(Label, DmgLabel);
  LINK(Node, healEffect);
  GrowingGauge hp{0.8f}, damage{0.8f};
};
