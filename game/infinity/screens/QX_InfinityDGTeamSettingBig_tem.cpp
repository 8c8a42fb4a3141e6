/*
 * Shows a fighter as an animated figure with two gauges, health and damage. SetPcUnit and
 * SetBossNpc set up the figure; the Play methods start a gauge, and update carries it on frame by
 * frame, with Draw keeping bar and percentage in step.
 */
#include "game/infinity/screens/QX_InfinityDGTeamSettingBig_tem.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"

REGISTER_COMPONENT(QX_InfinityDGTeamSettingBig_tem);

void QX_InfinityDGTeamSettingBig_tem::SetPcUnit(BasePanel& panel, int unitID) {
  healEffect->setActive(false);
  NumLabel->node().setActive(false);
  ShowDmgGauge(false);
  ChangeCharacterRange(0);
  Character* hero = Account::isSetInst() ? Account::Inst->characters->TryGetValue(unitID) : nullptr;
  ShowHPGauge(hero);
  if (!hero) return SpineCharacter->HideSkeletonAni();
  SpineCharacter->SetSkeletonAni(panel, *hero);
  hp.Show(Account::Inst->InfinityDG->HpRate(unitID));
  Draw(hp, *HpFrontSprite, *HpLabel);
}

void QX_InfinityDGTeamSettingBig_tem::SetBossNpc(BasePanel& panel, std::string name, int animIndex) {
  NumLabel->node().setActive(true);
  NumLabel->setText(std::move(name));
  SpineCharacter->SetSkeletonAni(panel, animIndex);
  healEffect->setActive(false);
  ChangeCharacterRange(0);
}

void QX_InfinityDGTeamSettingBig_tem::ChangeCharacterRange(int idx) {
  // Exactly the range with this index stays visible; an index without a range hides them all.
  for (std::size_t i = 0; i < CharRanges.size(); i++) CharRanges[i]->setActive(int(i) == idx);
}

void QX_InfinityDGTeamSettingBig_tem::Draw(const GrowingGauge& gauge, Node& bar, Label& label) {
  bar.setScale({gauge.Now(), 1, 1});
  // Rounds up, so a sliver of health such as 0.001 reads 1% and not 0%. The small deduction keeps
  // float noise from lifting a value: 50.00001 still gives 50.
  label.setText(FormatText("{0}%", int(std::ceil(gauge.Now() * 100 - 1e-4f))));
}

void QX_InfinityDGTeamSettingBig_tem::PlayHpGaugeMove(float start, float end) {
  ShowHPGauge(true);
  hp.Move(start, end);
  // Draws the start value at once, so the old one is not seen until the next update.
  Draw(hp, *HpFrontSprite, *HpLabel);
}

void QX_InfinityDGTeamSettingBig_tem::PlayDmgGaugeMove(float start, float end) {
  ShowDmgGauge(true);
  damage.Move(start, end);
  Draw(damage, *DmgFrontSprite, *DmgLabel);
}

void QX_InfinityDGTeamSettingBig_tem::update() {
  if (hp.Advance(TimeControl::CurrentDeltaTime)) Draw(hp, *HpFrontSprite, *HpLabel);
  if (damage.Advance(TimeControl::CurrentDeltaTime)) Draw(damage, *DmgFrontSprite, *DmgLabel);
}
