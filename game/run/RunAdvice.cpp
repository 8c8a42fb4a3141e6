// What somebody who runs may not know, for the steps of the tutorial that say it.
#include "game/account/Account.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/characters/details/season2/SkillCost.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/Road.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

const Character* TouchHero() { return Account::Inst->characters->TryGetValue(Excel::CharacterDic::TouchAttackIdx); }

// One filled slot is enough to keep this quiet; slots with a value of 0 or less count as empty.
bool ARunSkillStaysAtHome() {
  const Character* hero = TouchHero();
  return hero && std::ranges::none_of(hero->s2EquipSkill, [](auto& slot) { return slot.second > 0; }) &&
         Season2Skills::IsOneAtHome(*hero);
}

/// He has been round once, and can pay.
bool TheRunsBossWaits() {
  // True just before the boss: with 9 reached the stage is 1 and its last wave 10, and 10 - 1 is
  // 9. With 8 or 10 reached it is false.
  int reached = RunStageNum::Of(*Account::Inst, RunAreas::Present()).MaxClearStage;
  return Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN).CheckCost(1) &&
         reached == Road::run.LastWaveOf(Road::run.StageOf(reached)) - 1;
}

/// A skill that he has a card of, and has not learned.
const Excel::Active* SkillToLearn() {
  // Takes the first that fits, in the order of Season2Skills. The condition, the text and the
  // selection all ask here anew, so they speak of the same skill as long as cards and levels do
  // not change.
  if (const Character* hero = TouchHero())
    for (auto& skill : Season2Skills::Of(*hero))
      if (skill.level == 0 && Account::Inst->s2SkillCard->GetHaveCount(skill.row->ID) > 0) return skill.row;
  return nullptr;
}
bool ASkillCardWaits() { return SkillToLearn(); }

std::string NameSkillToLearn(const std::string& said) {
  const Excel::Active* skill = SkillToLearn();
  // A cost can only be there if a skill is, so the one check below covers both. Without a cost the
  // text goes back as it came, its places unfilled.
  auto cost = skill ? SkillCost::ToLearn(skill->ID) : std::nullopt;
  if (!cost) return said;
  std::string lack = cost->TextOfLack();
  return FormatText(said, skill->Name.ToString(),
                    lack.empty() ? LocalizationUI::GetUiText("UI_SKILL_LACKS_NONE") : lack);
}

void ShowSkillToLearn() {
  if (const Excel::Active* skill = SkillToLearn())
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT, skill->ID);
}

// Ties each name to its test. Only the skill card also has a text to fill in and something to
// select.
const DefeatAdvice::Condition conditions[] = {
    {"ARunSkillStaysAtHome", ARunSkillStaysAtHome},
    {"TheRunsBossWaits", TheRunsBossWaits},
    {"ASkillCardWaits", ASkillCardWaits, NameSkillToLearn, ShowSkillToLearn},
};

}  // namespace
