/*
 * Fills a reward view and colours its background by the grade of the weapon shown. SetReward
 * stores the grade and then calls SetGrayScale(false), which does the painting, so the grade has
 * to be set first. Greying hides the backgrounds but keeps the grade, and turning it off again
 * paints from it.
 */
#include "game/hud/rewards/opening/QX_RewardItemViewBG.h"

#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/tables/heroes/Weapons.h"

REGISTER_COMPONENT(QX_RewardItemViewBG);

bool QX_RewardItemViewBG::SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap,
                                    bool hideText, bool useOriginalicon, float iconScale, const std::string& adder) {
  BigIntegerExtend all = bigInt + BigIntegerExtend(adder.empty() ? "0" : adder);
  if (!QX_RewardItemView::SetReward(itemtype, rewardValue, all, Snap, hideText, useOriginalicon, iconScale, {}))
    return false;
  auto* weapon = WeaponOf(itemtype, rewardValue);
  // Anything but a weapon gets 0, so the grade of the reward shown before does not stay behind.
  grade = App::Enum::WEAPON_GRADE(weapon ? weapon->Grade : 0);
  SetGrayScale(false);
  return true;
}

void QX_RewardItemViewBG::SetGrayScale(bool OnOff) {
  QX_RewardItemView::SetGrayScale(OnOff);
  BgGlow->setActive(!OnOff);
  BG->SetActive(!OnOff);
  itemBG->SetActive(!OnOff);
  BGBlur->SetActive(!OnOff);
  if (OnOff) return;
  if (auto color = QX_Game_InfoWeapon::SetGradeBGColor(grade)) itemBG->Widget().setColor(*color);
  if (auto color = QX_Game_InfoWeapon::SetGradeTextColor(grade)) BGBlur->Widget().setColor(*color);
}
