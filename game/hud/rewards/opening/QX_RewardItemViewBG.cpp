#include "game/hud/rewards/opening/QX_RewardItemViewBG.h"

#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/tables/heroes/Weapons.h"

REGISTER_COMPONENT(QX_RewardItemViewBG);

bool QX_RewardItemViewBG::SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap,
                                    bool hideText, bool useOriginalicon, float iconScale, const std::string& adder) {
  BigIntegerExtend all = bigInt + BigIntegerExtend(adder.empty() ? "0" : adder);
  if (!QX_RewardItemView::SetReward(itemtype, rewardValue, all, Snap, hideText, useOriginalicon, iconScale, {}))
    return false;
  itemBG->SetEnable(true);
  BGBlur->SetEnable(true);
  if (auto* weapon = WeaponOf(itemtype, rewardValue)) {
    auto grade = App::Enum::WEAPON_GRADE(weapon->Grade);
    if (auto color = QX_Game_InfoWeapon::SetGradeBGColor(grade)) itemBG->Widget().setColor(*color);
    if (auto color = QX_Game_InfoWeapon::SetGradeTextColor(grade)) BGBlur->Widget().setColor(*color);
  }
  return true;
}

void QX_RewardItemViewBG::SetGrayScale(bool OnOff) {
  BgGlow->setActive(!OnOff);
  for (auto* part : {&itemBG, &BGBlur, &BG}) (*part)->SetActive(!OnOff);
  iconSprite->setGrey(OnOff);
}
