#include "game/hud/QX_AssetPanel_TouchAttack.h"

#include "game/account/Account.h"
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
#include "game/ui/screens/TouchPanel.h"

REGISTER_COMPONENT(QX_AssetPanel_TouchAttack);

using Excel::CharacterDic;
using enum GameEventType;

static const Game::Forget forget([] { QX_AssetPanel_TouchAttack::addChargeFlag = false; });

void QX_AssetPanel_TouchAttack::created() {
  TouchPanel::MousePress.add(this, [this](Vec3 pos) { TouchScreenPos(pos, true); });
}

std::vector<GameEventType> QX_AssetPanel_TouchAttack::EventList() {
  return {UNIT_STAT_REVIVE, ASSETPANEL_UPDATE_SHOPBUFF,          ASSETPANEL_SET_SHOPBUFF,
          UNIT_CAR_UPDATE,  ASSETPANEL_CHANGE_TOUCHATTACK_SKILL, PC_UNIT_TOUCH_ATTACK};
}

void QX_AssetPanel_TouchAttack::ChildUpdateAllInfo() {
  UpdateShopBuffControl();
  ResetInterface();
}

void QX_AssetPanel_TouchAttack::HandleGameEvent(GameEvent& ge) {
  switch (ge.Type()) {
    case ASSETPANEL_UPDATE_SHOPBUFF:
    case ASSETPANEL_SET_SHOPBUFF:
      return UpdateShopBuffControl();
    case ASSETPANEL_CHANGE_TOUCHATTACK_SKILL:
      changeSpriteIcon();
      if (TouchAttack::Ins) TouchAttack::Ins->autoSkillGauge = 0;
      return;
    case UNIT_STAT_REVIVE:
      if (ge.ReadInt() == CharacterDic::TouchAttackIdx) ResetInterface();
      return;
    case UNIT_CAR_UPDATE:
      return ResetInterface();
    case PC_UNIT_TOUCH_ATTACK:
      return CountTap();
    default:
      return;
  }
}

/// Who owns no boost of this kind has it all the same.
void QX_AssetPanel_TouchAttack::UpdateShopBuffControl() {
  if (!Account::Inst) return;
  auto& groups = Account::Inst->shops->buffGroup;
  isEnableAutoTouch = !groups.contains(ShopBuff::AUTO_TOUCH) || groups.UpdateShopBuffControl(ShopBuff::AUTO_TOUCH);
  isEnableAutoTouchIncreaseGugage = groups.UpdateShopBuffControl(ShopBuff::AUTO_TOUCH_INCREASE_GUAGE);
}

void QX_AssetPanel_TouchAttack::changeSpriteIcon() {
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(CharacterDic::TouchAttackIdx) : nullptr;
  auto* skill = hero ? Excel::SheetList::Inst->dic_Active->TryGetValue(hero->activeSkillID) : nullptr;
  if (!skill) return;
  MyExtensions::SetNewImg(*TouchAttackSkillSprite, "Atlas/skill", skill->SkillIcon);
  if (skill->SkillActiveCount_MainChar > 0) SkillUpdateGuage = 1 / float(skill->SkillActiveCount_MainChar);
}

void QX_AssetPanel_TouchAttack::ResetInterface() {
  changeSpriteIcon();
  SkillBG->setActive(false);
  skillGuage->setAmount(0);
  ChargeGuage->setAmount(TouchAttack::Ins ? TouchAttack::Ins->autoSkillGauge : 0);
  ActiveInterFace = false;
}

// --- taps
// ----------------------------------------------------------------------------------------------------------------

void QX_AssetPanel_TouchAttack::TouchScreenPos(Vec3 pos, bool realTouch) {
  TouchAttack* hero = TouchAttack::Ins.get();
  if (!hero || hero->ActiveAutoSkillAction) return;
  if (realTouch) realTouchFlag = true;
  if (realTouch || isEnableAutoTouchIncreaseGugage) addChargeFlag = true;
  if (!hero->TouchAttackCall(pos, false, isEnableAutoTouch, realTouch)) return;
  bool inRange = hero->CheckNormalAttack();
  if (hero->autoSkillGauge >= 1)
    FireCharged();
  else if (inRange)
    hero->NormalAttackCall(false);
}

void QX_AssetPanel_TouchAttack::FireCharged() {
  TouchAttack& hero = *TouchAttack::Ins;
  ChargeGuage->setAmount(1);
  SkillBG->setActive(true);
  skillGuage->setAmount(1);
  hero.autoSkillGauge = 0;
  hero.StartChargingAttack(hero.Data().ActiveSkillIdx());
}

/// The touch hero strikes. What does not count now counts with his next blow.
void QX_AssetPanel_TouchAttack::CountTap() {
  if (std::exchange(realTouchFlag, false))
    Account::Inst->achievement->UpdateQuestData(AchievementManager::UseTouchSkill, 1, -1, true);
  if (!addChargeFlag) return;
  bool isRun = GameManager::Mode == SceneList::Scenario_Run;
  if (isRun) GameEventSubject::SendGameEvent(S2_TOUCH_ATTACK_HIT);
  TouchAttack* hero = TouchAttack::Ins.get();
  if (!hero || hero->Data().Buffs.isChangeProjectile || hero->Data().Buffs.isStun) return;
  if (!isRun) ChargeGuage->setAmount(hero->autoSkillGauge += SkillUpdateGuage);
  addChargeFlag = false;
}

void QX_AssetPanel_TouchAttack::update() {
  TouchAttack* hero = TouchAttack::Ins.get();
  if (!hero) return;
  if (hero->ActiveAutoSkillAction) {
    ActiveInterFace = true;
    if (hero->ActiveAutoSkillMaxTime > 0)
      skillGuage->setAmount(*hero->ActiveAutoSkillAction * MainBattle::Inst->TimeScale() /
                            hero->ActiveAutoSkillMaxTime);
    return;
  }
  if (ActiveInterFace) ResetInterface();
  if (isEnableAutoTouch) TouchScreenPos(hero->TargetPosition, false);
}
