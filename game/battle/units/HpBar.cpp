/*
 * Fills, places and hides a unit's bar with its type icon, buff icons and target mark. Init ties
 * the bar to a unit and sets all of it up; after that MoveBar and ApplyBuffIcon show only what
 * they are called for, while afterUpdate follows the head by itself. Buff icons are kept in
 * BuffList and reused from one call to the next until DisableHpBar gives them back, which also
 * happens when the unit or its data is gone.
 */
#include "game/battle/units/HpBar.h"

#include <cmath>

#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "game/battle/BattleRules.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/BattleInterface.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/tables/Buffs.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"

REGISTER_COMPONENT(HpBar);

void HpBar::Init(GameUnit& shown, bool boss) {
  unit = shown;
  isBoss = boss;
  // Init clears the further offset, so SetAddtionalDump has to come after it.
  dump = {};
  viewDefTypeIcon = false;
  MyExtensions::SetActive(*bossIcon, isBoss);
  MyExtensions::SetActive(*Icon_Quality, !isBoss);
  MyExtensions::SetActive(*Bg_Quality, false);
  Vec2 size = isBoss ? BossSize : normalSize;
  hpBack->setSize(size);
  // For a size of 50 by 6 the front is 48 by 4 and its node stands at 1 - 25 = -24, from where
  // MoveBar scales it.
  hpFront->setSize(size - Vec2{2, 2});
  hpFront->node().setPosition({1 - size.x / 2, 0, 0});
  bool monster = shown.GENERIC() == UNIT_GENERIC::NPC_UNIT;
  hpFront->setColor(monster ? EnemyColor : PlayerColor);
  // Without encounter buffs there are players on both sides, who have no defence type to look for.
  const Excel::AttackTypeUI* type = nullptr;
  if (monster && BattleRules::Now().encounterBuffs)
    type = Excel::SheetList::Inst->dic_AttackTypeUI->TryGetValue(shown.Data().DefType);
  if (type) {
    viewDefTypeIcon = true;
    MyExtensions::SetNewImg(isBoss ? *bossIcon : *Icon_Quality, type->Atlas, isBoss ? type->BossIcon : type->icon);
    Bg_Quality->setColor(isBoss ? Color::white() : Color::parse(type->Color).value_or(Color::white()));
  }
  node().setActive(true);
  // Show, called from here, reads isBoss and viewDefTypeIcon, so both must be settled by now.
  MoveBar(shown.HpShare());
  ApplyBuffIcon();
  ViewSetTarget(false);
  afterUpdate();
}

void HpBar::Show(bool on) {
  MyExtensions::SetActive(*hpBack, on);
  MyExtensions::SetActive(*hpFront, on);
  MyExtensions::SetActive(*Bg_Quality, on && viewDefTypeIcon && !isBoss);
}

void HpBar::MoveBar(float percent) {
  Show(isBoss || (percent > 0 && percent < 1));
  // A boss's bar shows at any share, so the clamp keeps it from outgrowing its back or turning
  // over.
  hpFront->node().setScale({std::clamp(percent, 0.f, 1.f), 1, 1});
}

void HpBar::ApplyBuffIcon() {
  std::size_t shown = 0;
  const Status_Buff& buffs = unit->Data().Buffs;
  for (auto& buff : buffs) {
    const Excel::Buff& row = *buff.Buff;
    if (row.Icon.empty()) continue;
    int count = 1;
    if (row.Apply_Value != 0 && buff.additionalValue != 0) {
      float all = row.GetOverlapValue(buff.additionalValue);
      constexpr int adds = 3;
      // Adding buffs: a total of 20 with a first value of 10 and 5 for each further one gives (20
      // - 10) / 5 + 1 = 3. For others 30 / 10 gives 3. Rounding absorbs the float error of the
      // division.
      count = row.Overlap == adds && row.Overlap_Value != 0
                  ? int(std::nearbyint((all - row.Apply_Value) / row.Overlap_Value)) + 1
                  : int(std::nearbyint(all / row.Apply_Value));
    }
    // The icons made so far are all in use, so one more is needed.
    if (shown == BuffList.size()) {
      Node* made = Resource::LoadResource("UI/Character/BuffIcon", ResourceState::PoolObject, &TablePos->node());
      auto* icon = made ? made->get<Sprite>() : nullptr;
      if (!icon) return;
      BuffList.emplace_back(icon);
    }
    Sprite& icon = *BuffList[shown++];
    MyExtensions::SetActive(icon, true);
    MyExtensions::SetNewImg(icon, "Atlas/Buff", row.Icon);
    if (auto* number = icon.node().find<Label>()) {
      number->setText(count > 1 ? std::to_string(count) : "");
      MyExtensions::SetActive(*number, count > 1);
    }
  }
  // Icons left over from a longer list are hidden but kept for the next call.
  for (std::size_t i = shown; i < BuffList.size(); i++) MyExtensions::SetActive(*BuffList[i], false);
  TablePos->reposition();
}

void HpBar::ViewSetTarget(bool OnOff) {
  // Without this a second call with true would load another mark and lose hold of the first.
  if (OnOff == bool(Target)) return;
  if (!OnOff) {
    Resource::Release(Target.get());
    return Target.reset();
  }
  Target = Resource::LoadResource("UI/Character/Target", ResourceState::PoolObject, &node());
  if (!Target) return;
  Target->setScale({TargetScale, TargetScale, 1});
  Target->setPosition({TargetPos.x, TargetPos.y, 0});
}

void HpBar::afterUpdate() {
  if (!unit || !unit->unit) return DisableHpBar();
  Vec3 head = unit->MarkOf(&PuppetMarks::tpHead);
  BattleInterface::Place(node(), unit->MainTF().position() + dump + head);
}

void HpBar::DisableHpBar() {
  for (auto& icon : BuffList)
    if (icon) Resource::Release(&icon->node());
  BuffList.clear();
  ViewSetTarget(false);
  node().setActive(false);
}
