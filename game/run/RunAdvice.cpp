// What somebody who runs may not know, for the steps of the tutorial that say it.
#include "game/account/Account.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/Road.h"

namespace {

const Character* TouchHero() { return Account::Inst->characters->TryGetValue(Excel::CharacterDic::TouchAttackIdx); }

bool ARunSkillStaysAtHome() {
  const Character* hero = TouchHero();
  return hero && std::ranges::none_of(hero->s2EquipSkill, [](auto& slot) { return slot.second > 0; }) &&
         Season2Skills::IsOneAtHome(*hero);
}

/// He has been round once, and can pay.
bool TheRunsBossWaits() {
  int reached = RunStageNum::Of(*Account::Inst, RunAreas::Present()).MaxClearStage;
  return Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN).CheckCost(1) &&
         reached == Road::run.LastWaveOf(Road::run.StageOf(reached)) - 1;
}

bool ASkillCardWaits() {
  const Character* hero = TouchHero();
  return hero && std::ranges::any_of(Season2Skills::Of(*hero), [](auto& skill) {
           return skill.level == 0 && Account::Inst->s2SkillCard->GetHaveCount(skill.row->ID) > 0;
         });
}

const DefeatAdvice::Condition conditions[] = {
    {"ARunSkillStaysAtHome", ARunSkillStaysAtHome},
    {"TheRunsBossWaits", TheRunsBossWaits},
    {"ASkillCardWaits", ASkillCardWaits},
};

}  // namespace
