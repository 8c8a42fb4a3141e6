/*
 * Shows one skill with its level, price and obstacle, and raises it on a press. SetSkillItem
 * stores the skill and calls Refresh, which draws the open or the closed look; both end in
 * ShowPrice, which alone decides whether the button works. A press checks the same conditions
 * again, raises, pays and redraws. A derived class changes the course through Chosen, WhyNot,
 * Refresh and Raised.
 */
#include "game/characters/details/skills/QX_Game_SkillUpgrade.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/skills/SkillTexts.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_Game_SkillUpgrade);

using enum GameEventType;

namespace {

constexpr Color grey{114 / 255.f, 114 / 255.f, 114 / 255.f, 1};
constexpr int ofTouchHero = 3;  // opened by his grade

// A passive aimed at the touch hero waits for his grade, whoever's page it stands on. The result
// can be null, and callers have to test for it.
const Character* WhoseGrade(const SkillInterFace& skill) {
  return skill.passive && skill.passive->Target == ofTouchHero ? OwnedHero(Excel::CharacterDic::TouchAttackIdx)
                                                               : skill.selectChar.get();
}

}  // namespace

void QX_Game_SkillUpgrade::created() {
  uIEvent->SetEventDelegate([this] { OnClick_Upgrade(); },
                            [] {
                              if (Account::Inst) Account::Inst->ModifyStats();  // once, however many levels it was
                            });
}

// --- when it is drawn ------------------------------------------------------------------------------------------------

void QX_Game_SkillUpgrade::ChildUpdateAllInfo() {
  Upgrade->stop();
  SetActive(false);
}

void QX_Game_SkillUpgrade::ChildUnregisterGameEvent() {
  RemoveAssetEvent();
  // Back to NONE together with the removed event, so that the next ShowPrice sees a new currency
  // and registers again. Emptying the two skills lets go of their hero.
  UseBtnAsset = REWARD_TYPE::NONE;
  currentSkill = prevskill = {};
}

void QX_Game_SkillUpgrade::HandleGameEvent(GameEvent& ge) {
  if (!node().activeSelf() || !currentSkill) return;
  if (ge == CHARACTER_GRADEUP) return Refresh();
  // The number is read only for an asset event, where it names the currency that changed. Changes
  // in other currencies end here.
  if (ge == ASSETPANEL_UPDATEASSET && ge.ReadInt() != int(UseBtnAsset)) return;
  ShowPrice();  // coins drop many times a second, and change nothing else
}

void QX_Game_SkillUpgrade::SetSkillItem(SkillInterFace skill, SkillInterFace above) {
  currentSkill = std::move(skill);
  prevskill = std::move(above);
  Upgrade->stop();
  if (ani) ani->play("ani.idle");
  Refresh();
}

// --- how it looks ----------------------------------------------------------------------------------------------------

float QX_Game_SkillUpgrade::WayTo(int openGrade, int from, int grade) {
  // From 100 to 300, grade 150 gives 50 / 200 = 0.25. Grades outside the range are clamped to 0 or
  // 1, and an empty range gives 0 instead of dividing by zero.
  return openGrade > from ? std::clamp(float(grade - from) / float(openGrade - from), 0.f, 1.f) : 0;
}

void QX_Game_SkillUpgrade::Refresh() {
  ShowTexts(currentSkill);
  // Needs a passive: a class that shows active skills has to override Refresh.
  const Excel::Passive& row = *currentSkill.passive;
  int level = currentSkill.level();
  // Opened but not yet seen: the animation plays and the hero is told. The local level was read
  // before that, so it is set to 0 by hand to draw the open look.
  if (level == Character::NotShown) {
    if (ani) ani->play("ani.play", true);
    currentSkill.selectChar->OpenUpPassiveSkill(row);
    level = 0;
  }
  if (level >= 0) return ShowOpen(level);

  constexpr int firstOfTouchHero = 300;
  // The touch hero's passive for grade 300 starts its way at 0 even with a row above it, so grade
  // 150 fills half. Other rows start at the grade of the row above.
  bool isFirst = !prevskill || (row.Target == ofTouchHero && row.OpenGrade == firstOfTouchHero);
  const Character* whose = WhoseGrade(currentSkill);
  ShowClosed(WayTo(row.OpenGrade, isFirst ? 0 : prevskill.OpenGrade(), whose ? whose->Grade() : 0));
}

// An empty name means that nothing stands in the way; ShowPrice and OnClick_Upgrade both test
// exactly that. The touch hero's name is put before the grade because the page may belong to
// somebody else.
QX_Game_SkillUpgrade::Barrier QX_Game_SkillUpgrade::WhyNot(const SkillInterFace& skill) const {
  if (skill.level() >= 0 || !skill.passive) return {};
  const Character* whose = WhoseGrade(skill);
  std::string grade = FormatText(Say("UI_ETC_310"), skill.OpenGrade());
  if (!whose || !whose->PlayerSheet()) return {grade, ""};
  std::string name = whose->PlayerSheet()->Name;
  return {skill.passive->Target == ofTouchHero ? name + " " + grade : grade,
          FormatText(Say("UI_SKILL_NEEDS_GRADE"), name, skill.OpenGrade())};
}

void QX_Game_SkillUpgrade::ShowTexts(const SkillInterFace& skill) {
  // Closed skills have a level below 0 and are described as if at level 0.
  int level = std::max(skill.level(), 0);
  if (skill.acitve) {
    const Excel::Active& row = *skill.acitve;
    LB_Title->setText(row.Name);
    LBSkillInfo->setText(SkillTexts::Description(row, level));
    LBSkillType->setText(row.SkillTypeDesc);
    LB_Upgrade->setText(SkillTexts::Value(row, level));
    MyExtensions::SetNewImg(*skillIcon, "Atlas/skill", row.SkillIcon);
  } else {
    const Excel::Passive& row = *skill.passive;
    LB_Title->setText(row.Name);
    LBSkillInfo->setText(row.Description);
    LBSkillType->setText(
        Say(Excel::LanguageDic::GetStatsName(App::Enum::STAT_TARGET(row.Target), App::Enum::STATS(row.Type), false)));
    LB_Upgrade->setText(SkillTexts::Value(row, level));
    MyExtensions::SetNewImg(*skillIcon, "Atlas/skill", row.SkillIcon);
  }
}

void QX_Game_SkillUpgrade::ShowOpen(int level) {
  BgTopTF->node().setActive(false);
  LB_Lv->node().setActive(true);
  LB_Lv->setText(std::to_string(level));
  skillIcon->setColor(Color::white());
  // Set before ShowPrice, which overwrites it with the name of a barrier if there is one.
  uIEvent->SetTopLabel(Say("caption014"));
  ShowPrice();
}

void QX_Game_SkillUpgrade::ShowClosed(float way) {
  BgTopTF->node().setActive(true);
  BgTopTF->setAmount(way);
  LB_Lv->node().setActive(false);
  skillIcon->setColor(grey);
  ShowPrice();
}

void QX_Game_SkillUpgrade::ShowPrice() {
  SkillInterFace skill = Chosen();
  SkillPrice price = skill.Price();
  // Registers only when the currency changes, and remembers it in the same step; HandleGameEvent
  // filters by that value.
  if (price.currency != UseBtnAsset) AddNewAsset(int(UseBtnAsset = price.currency));
  if (price.currency == REWARD_TYPE::ACCESSORY_COST)
    uIEvent->SetAccessory(price.material,
                          price.IsMax() ? Say("LevelUpButtonText_MAX")
                                        : fmt::format("{}/{}", Account::Inst->Accessory->GetHaveMoney(price.material),
                                                      price.cost.ToOriginString(true)));
  else
    uIEvent->SetPrice(price.currency, price.IsMax() ? Say("LevelUpButtonText_MAX") : price.cost.ToDisplay());
  Barrier barrier = WhyNot(skill);
  if (!barrier.name.empty()) uIEvent->SetTopLabel(barrier.name);
  bool isOpen = skill.level() >= 0 && barrier.name.empty();
  // One reason at a time: a closed skill gives its barrier, a finished one gives none, and
  // otherwise the lack of money is named.
  uIEvent->SetWhyNot(!isOpen ? barrier.why : price.IsMax() ? "" : TextOfLack(price.currency));
  uIEvent->SetEnable(isOpen && price.IsCovered());
}

// --- what is bought --------------------------------------------------------------------------------------------------

void QX_Game_SkillUpgrade::OnClick_Upgrade() {
  SkillInterFace skill = Chosen();
  // Asks again what ShowPrice asked, so a press that arrives while the button shows an older state
  // changes nothing.
  if (!skill || skill.level() < 0 || !WhyNot(skill).name.empty()) return;
  // Taken before the level rises, because the price follows from the level: going from 3 to 4 must
  // cost the step from 3, not the one from 4.
  SkillPrice price = skill.Price();
  if (!price.IsCovered()) return;
  skill.selectChar->UpdateChracterSkill(skill.acitve, skill.passive);
  uIEvent->ViewEffect();
  Upgrade->play();
  if (auto* panel = node().findUp<BasePanel>()) panel->PlayEffectSound(SoundEnum::UI_UPGRADE);
  price.Pay();
  Raised();
  Refresh();
}
