/*
 * Turns taps into blows of the touch hero and shows how his charge grows. A tap from TouchPanel,
 * or one that update() makes when automatic touch is on, goes through TouchScreenPos, which sets
 * flags and asks the hero to strike. The gauge does not grow there but in CountTap, when
 * PC_UNIT_TOUCH_ATTACK reports the blow and uses up the flags. Once the gauge is full, the next
 * accepted tap starts the charged attack; update() follows it and then resets the interface.
 */
#include "game/hud/QX_AssetPanel_TouchAttack.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/TouchPanel.h"

REGISTER_COMPONENT(QX_AssetPanel_TouchAttack);

using Excel::CharacterDic;
using enum GameEventType;

static constexpr int usualTaps = 10;
// The flag belongs to the class and would outlive any one panel, so it needs a reset of its own.
FORGET([] { QX_AssetPanel_TouchAttack::addChargeFlag = false; });

void QX_AssetPanel_TouchAttack::enabled() {
  if (iconAni) iconAni->play("bg_finger_idle");
}

std::vector<GameEventType> QX_AssetPanel_TouchAttack::EventList() {
  return {UNIT_STAT_REVIVE,         ASSETPANEL_UPDATE_SHOPBUFF,   ASSETPANEL_SET_SHOPBUFF,
          UNIT_CAR_UPDATE,          DISABLE_STENCIL_MASK,         ENABLE_STENCIL_MASK,
          PC_UNIT_USE_SKILL_SUCESS, PC_UNIT_USE_SKILL_ATTACK_END, ASSETPANEL_CHANGE_TOUCHATTACK_SKILL,
          ASSETPANEL_STAGE,         PC_UNIT_TOUCH_ATTACK,         TOUCHATTACK_SKILL_CONDITION_HIT};
}

/// Only while the screen is open: a pooled one hears no taps.
void QX_AssetPanel_TouchAttack::ChildUpdateAllInfo() {
  // The boosts are read before taps are let in, because TouchScreenPos depends on them.
  UpdateShopBuffControl();
  ResetInterface();
  TouchPanel::MousePress.add(this, [this](Vec3 pos) { TouchScreenPos(pos, true); });
}

// The listener holds a bare pointer to this panel and is filed under it, so it has to go when the
// panel stops listening.
void QX_AssetPanel_TouchAttack::ChildUnregisterGameEvent() { TouchPanel::MousePress.remove(this); }

void QX_AssetPanel_TouchAttack::HandleGameEvent(GameEvent& ge) {
  if (!node().active()) return;
  switch (ge.Type()) {
    case ASSETPANEL_UPDATE_SHOPBUFF:
    case ASSETPANEL_SET_SHOPBUFF:
      return UpdateShopBuffControl();
    case ASSETPANEL_CHANGE_TOUCHATTACK_SKILL:
      // Another skill may need another number of taps, so the charge gathered for the old one is
      // dropped.
      changeSpriteIcon();
      if (TouchAttack::Ins) TouchAttack::Ins->autoSkillGauge = 0;
      return ShowCharge();
    case ASSETPANEL_STAGE:
    case PC_UNIT_USE_SKILL_ATTACK_END:
      return ShowOwnIcon();
    case UNIT_STAT_REVIVE:
      // The others revive too, but this panel belongs to the touch hero.
      if (ge.ReadInt() == CharacterDic::TouchAttackIdx) ResetInterface();
      return;
    case UNIT_CAR_UPDATE:
      return ResetInterface();
    case PC_UNIT_USE_SKILL_SUCESS:
      return ShowWhoFired(ge.ReadInt());
    case PC_UNIT_TOUCH_ATTACK:
      return CountTap();
    case TOUCHATTACK_SKILL_CONDITION_HIT:
      // Only noted here; CountTap uses it up at the next blow.
      hasCounted = true;
      return;
    case DISABLE_STENCIL_MASK:
    case ENABLE_STENCIL_MASK:
      if (ChargBG) ChargBG->setActive(ge == ENABLE_STENCIL_MASK);
      return;
    default:
      return;
  }
}

void QX_AssetPanel_TouchAttack::ShowWhoFired(int id) {
  // Set back to true only after a face was really shown, so that ShowOwnIcon knows whether there
  // is anything to turn back.
  isviewOntherCharacter = false;
  Character* hero =
      Account::Inst && id != CharacterDic::TouchAttackIdx ? Account::Inst->characters->TryGetValue(id) : nullptr;
  auto* row = hero ? Excel::SheetList::Inst->dic_Character->TryGetValue(id) : nullptr;
  if (!row || !attackIcon || !iconAni) return;
  const std::string& face = row->IngameFaceTexture;
  std::size_t slash = face.rfind('/');
  // The last slash parts atlas and picture: "Atlas/Face/Hero" gives "Atlas/Face" and "Hero".
  // Without a slash the picture stays, but the icon still turns.
  if (slash != face.npos) MyExtensions::SetNewImg(*attackIcon, face.substr(0, slash), face.substr(slash + 1));
  isviewOntherCharacter = true;
  iconAni->play("bg_finger_swich_another", true);
}

void QX_AssetPanel_TouchAttack::ShowOwnIcon() {
  // The flag is cleared in the same step, so a second event does not play the way back again.
  if (std::exchange(isviewOntherCharacter, false) && iconAni) iconAni->play("bg_finger_swich_back", true);
}

/// Who owns no boost of this kind has it all the same.
void QX_AssetPanel_TouchAttack::UpdateShopBuffControl() {
  if (!Account::Inst) return;
  auto& groups = Account::Inst->shops->buffGroup;
  isEnableAutoTouch = !groups.contains(ShopBuff::AUTO_TOUCH) || groups.UpdateShopBuffControl(ShopBuff::AUTO_TOUCH);
  // This boost has to be owned: there is no test for a missing one as in the line above.
  isEnableAutoTouchIncreaseGugage = groups.UpdateShopBuffControl(ShopBuff::AUTO_TOUCH_INCREASE_GUAGE);
}

void QX_AssetPanel_TouchAttack::changeSpriteIcon() {
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(CharacterDic::TouchAttackIdx) : nullptr;
  auto* skill = hero ? Excel::SheetList::Inst->dic_Active->TryGetValue(hero->activeSkillID) : nullptr;
  if (!skill) return;
  MyExtensions::SetNewImg(*TouchAttackSkillSprite, "Atlas/skill", skill->SkillIcon);
  // CountTap divides by taps, so a count of 0 or less in the sheet is replaced by 10.
  taps = skill->SkillActiveCount_MainChar > 0 ? skill->SkillActiveCount_MainChar : usualTaps;
}

void QX_AssetPanel_TouchAttack::ResetInterface() {
  if (s1Objs) s1Objs->setActive(!GameManager::IsRun());
  if (ChargBG) ChargBG->setActive(!UICtrl::Inst || UICtrl::Inst->StencilEnabledPanel == UI_PANEL::NONE);
  changeSpriteIcon();
  if (TouchAttackSkillBG) TouchAttackSkillBG->setColor(TouchAttackBGColor);
  SkillBG->setActive(false);
  skillGuage->setAmount(0);
  // Drawn from the hero's own gauge, so a reset of the interface does not cost him his charge.
  ShowCharge();
  // Tells update() that the reset is done; otherwise it would come again in every frame.
  ActiveInterFace = false;
}

/// A full gauge calls for the next tap.
void QX_AssetPanel_TouchAttack::ShowCharge() {
  float charge = TouchAttack::Ins ? TouchAttack::Ins->autoSkillGauge : 0;
  ChargeGuage->setAmount(charge);
  if (animator) animator->setFlag("isPlay", charge >= 1);
}

// --- taps ------------------------------------------------------------------------------------------------------------

void QX_AssetPanel_TouchAttack::TouchScreenPos(Vec3 pos, bool realTouch) {
  TouchAttack* hero = TouchAttack::Ins.get();
  // While the charged attack runs, taps are dropped and leave no flag behind.
  if (!hero || hero->ActiveAutoSkillAction) return;
  if (realTouch) realTouchFlag = true;
  // Automatic taps strike but do not charge, unless the boost for it is on.
  if (realTouch || isEnableAutoTouchIncreaseGugage) addChargeFlag = true;
  // The flags stay set even if the hero refuses, so the tap counts with a later blow.
  if (!hero->TouchAttackCall(pos, false, isEnableAutoTouch, realTouch)) return;
  bool inRange = hero->CheckNormalAttack();
  // A full gauge goes before the normal blow and does not ask whether the target is in range.
  if (hero->autoSkillGauge >= 1)
    FireCharged();
  else if (inRange)
    hero->NormalAttackCall(false);
}

void QX_AssetPanel_TouchAttack::FireCharged() {
  TouchAttack& hero = *TouchAttack::Ins;
  if (TouchAttackSkillBG) TouchAttackSkillBG->setColor(TouchAttackUserSkillColor);
  ChargeGuage->setAmount(1);
  if (ChargBG) ChargBG->setActive(false);
  SkillBG->setActive(true);
  // Starts full, until update() sets it from the running attack.
  skillGuage->setAmount(1);
  // Emptied as the attack starts, so that the same charge can't fire twice. The panel goes on
  // showing it as full until the reset.
  hero.autoSkillGauge = 0;
  if (animator) animator->setFlag("isPlay", false);
  hero.StartChargingAttack(hero.Data().ActiveSkillIdx());
}

/// The touch hero strikes. What does not count now counts with his next blow.
void QX_AssetPanel_TouchAttack::CountTap() {
  // However many taps came before this blow, the quest counts one. Automatic taps leave the flag
  // alone and count nothing.
  if (std::exchange(realTouchFlag, false))
    Account::Inst->achievement->UpdateQuestData(AchievementManager::UseTouchSkill, 1, -1, true);
  bool charges = !BattleRules::Now().ownButtons;
  // The exchange stands first, so hasCounted is used up even where the gauge charges.
  if (std::exchange(hasCounted, false) && !charges) {  // a tap that came since then is for the next blow
    GameEventSubject::SendGameEvent(S2_TOUCH_ATTACK_HIT);
    return;
  }
  if (!addChargeFlag) return;
  if (!charges) GameEventSubject::SendGameEvent(S2_TOUCH_ATTACK_HIT);
  TouchAttack* hero = TouchAttack::Ins.get();
  // While he is stunned or his projectile is changed, addChargeFlag stays set, and the gauge waits
  // for a later blow.
  if (!hero || hero->Data().Buffs.isChangeProjectile || hero->Data().Buffs.isStun) return;
  if (charges) {
    // Whole taps: a sum of their fractions would stay below 1.
    long counted = std::lround(hero->autoSkillGauge * float(taps));
    // With 10 taps, a gauge of 0.3 gives 3 counted and becomes 0.4. The tenth tap gives 10 / 10,
    // exactly the 1 that TouchScreenPos waits for.
    hero->autoSkillGauge = float(counted + 1) / float(taps);
    ShowCharge();
  }
  addChargeFlag = false;
}

void QX_AssetPanel_TouchAttack::update() {
  TouchAttack* hero = TouchAttack::Ins.get();
  if (!hero) return;
  if (hero->ActiveAutoSkillAction) {
    // Remembers that an attack was shown, so that the first frame after it resets the interface.
    ActiveInterFace = true;
    // An attack without a length can't be divided by it; its gauge stays as FireCharged left it.
    if (hero->ActiveAutoSkillMaxTime > 0)
      skillGuage->setAmount(*hero->ActiveAutoSkillAction * MainBattle::Inst->TimeScale() /
                            hero->ActiveAutoSkillMaxTime);
    return;
  }
  if (ActiveInterFace) ResetInterface();
  // Aims at the hero's own target in every frame. False marks the tap as not made by the player,
  // so the quest ignores it.
  if (isEnableAutoTouch) TouchScreenPos(hero->TargetPosition, false);
}
