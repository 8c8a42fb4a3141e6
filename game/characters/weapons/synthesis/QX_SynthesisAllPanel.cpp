/*
 * Merges the weapons of one type in a single go, limited to the grades that are switched on.
 * InitChild sets all switches and counts the line once; each press then changes the switches and
 * has RefreshUI forecast the merges and their price without touching the inventory.
 * OnClick_SynthesisAll walks the same list for real, paying as it goes, and closes the panel.
 * Forecast and merge both depend on Chosen giving the weaker grades first, since what one merge
 * makes is used up by the next.
 */
#include "game/characters/weapons/synthesis/QX_SynthesisAllPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_But_Synthesis);
REGISTER_COMPONENT(QX_SynthesisAllPanel);

using Excel::SheetList;
using enum GameEventType;

namespace {

/// The last step of a line is for the player alone: into a weapon that cannot be merged any further.
const Excel::ArmsSynthesis* RecipeOf(int weapon) {
  auto& recipes = *SheetList::Inst->dic_ArmsSynthesis;
  auto* recipe = recipes.TryGetValue(weapon);
  // Callers divide by UseArmsCount, so a recipe with zero is refused here. The result needs a row
  // of its own in the table; the step whose result has none counts as the last and is left out.
  return recipe && recipe->UseArmsCount > 0 && recipes.ContainsKey(recipe->ResultID) ? recipe : nullptr;
}

}  // namespace

void QX_But_Synthesis::Toggle(bool isOn) {
  OnLabel->setActive(isOn);
  CheckMark->setActive(isOn);
  OffLabel->setActive(!isOn);
  mainBtn->setPicture(isOn ? onBgSpriteName : offBgSpriteName);
}

void QX_But_Synthesis::SetNoti(int count) {
  Noti->node().setActive(count != 0);
  Noti->setText(std::to_string(count));
}

void QX_SynthesisAllPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  startIdx = data.Get<int>(0);
  // Once is enough: the count ignores the switches, and the panel closes after merging.
  syntheAllSpecificCount = CountChain(startIdx);
  toggleAll = true;
  toggle.fill(true);
  ConfirmBtn->SetEventDelegate([this] { OnClick_SynthesisAll(); });
  RefreshUI();
}

/// How many weapons of the line can be merged. One that is not owned yet counts with the copies that come from below.
int QX_SynthesisAllPanel::CountChain(int weapon) const {
  int count = 0;
  std::int64_t carried = 0;
  for (const Excel::ArmsSynthesis* recipe; (recipe = RecipeOf(weapon)); weapon = recipe->ResultID) {
    // Copies made below join those owned before the division. With 5 copies to a merge, 12 owned
    // make 2; 3 owned of the next plus these 2 make 1 more, so both weapons count.
    carried = (Account::Inst->weaponInven->GetHaveWeaponCount(weapon) + carried) / recipe->UseArmsCount;
    count += carried > 0;
    if (recipe->ResultID <= weapon) break;  // a line that leads back would never end
  }
  return count;
}

// Rows come grade by grade from 1 up, whatever grade startIdx has, and only those of its type. An
// unknown startIdx gives an empty list.
std::vector<const Excel::Arms*> QX_SynthesisAllPanel::Chosen() const {
  std::vector<const Excel::Arms*> list;
  auto& weapons = *SheetList::Inst->dic_Arms;
  auto* first = weapons.TryGetValue(startIdx);
  for (int grade = 1; first && grade <= Grades; grade++)
    if (toggle[std::size_t(grade - 1)])
      for (auto* row : weapons.TryGetValueRarity(grade))
        if (row->Type == first->Type) list.push_back(row);
  return list;
}

void QX_SynthesisAllPanel::RefreshUI() {
  AllBtn->Toggle(toggleAll);
  for (std::size_t i = 0; i < GradeBtn.size(); i++) GradeBtn[i]->Toggle(toggle[i]);
  if (!SheetList::Inst->dic_Arms->ContainsKey(startIdx)) {
    ConfirmBtn->SetPrice(REWARD_TYPE::STONE, "?");
    return;
  }
  std::array<int, Grades> merges{};
  BigIntegerExtend cost;
  std::int64_t carried = 0;  // copies that merges of the weapon before bring
  int gradeBefore = 0;
  for (auto* row : Chosen()) {
    // A grade that is switched off breaks the chain, because its merges will not be done. With
    // grades 1 and 3 on and 2 off, the step from 1 to 3 is 2, and nothing is carried into grade 3.
    if (row->Grade - gradeBefore > 1) carried = 0;
    gradeBefore = row->Grade;
    auto* recipe = RecipeOf(row->ID);
    carried = recipe ? (Account::Inst->weaponInven->GetHaveWeaponCount(row->ID) + carried) / recipe->UseArmsCount : 0;
    // From here carried is the number of merges of this row, so it serves as the factor for the
    // price and is then passed on as copies of the next weapon. The price covers all of them, even
    // beyond what the purse holds.
    cost += BigIntegerExtend(carried) * (recipe ? recipe->UseStoneCount : 0);
    merges[std::size_t(row->Grade - 1)] += carried > 0;
  }
  AllBtn->SetNoti(syntheAllSpecificCount);
  for (std::size_t i = 0; i < GradeBtn.size(); i++) GradeBtn[i]->SetNoti(merges[i]);
  if (std::ranges::count(merges, 0) == Grades)
    ConfirmBtn->SetText(LocalizationUI::GetUiText("UI_WEAPON_NO_MERGES"));
  else
    ConfirmBtn->SetPrice(REWARD_TYPE::STONE, cost.ToDisplay());
}

// The pressed node is matched by its place in the tree. The button for all flips every grade to
// its own new state; a grade button flips only itself and always puts the button for all out, even
// if every grade ends up on.
void QX_SynthesisAllPanel::OnClick_Toggle(Node& pressed) {
  if (pressed.below(AllBtn->node())) {
    toggleAll = !toggleAll;
    toggle.fill(toggleAll);
  }
  for (std::size_t i = 0; i < GradeBtn.size(); i++) {
    if (!pressed.below(GradeBtn[i]->node())) continue;
    toggleAll = false;
    toggle[i] = !toggle[i];
  }
  RefreshUI();
}

/// What the stones do not cover stays; a cheaper merge behind it may still be done.
void QX_SynthesisAllPanel::OnClick_SynthesisAll() {
  if (!SheetList::Inst->dic_Arms->ContainsKey(startIdx)) return;
  WeaponInven& weapons = *Account::Inst->weaponInven;
  for (auto* row : Chosen()) {
    auto* recipe = RecipeOf(row->ID);
    if (!recipe) continue;
    // The count is read from the inventory in each round, so it includes what the round before has
    // just added. Whole division leaves the remainder with the player: 13 copies at 5 to a merge
    // give 2 and keep 3.
    int times = weapons.GetHaveWeaponCount(row->ID) / recipe->UseArmsCount;
    if (recipe->UseStoneCount > 0) {
      // The purse is also read anew, after earlier merges have paid. With 200 stones at 100 each,
      // 4 possible merges are cut to 2. ToInt is called only when the number is below times, so it
      // is not asked to fit a huge purse into an int.
      BigIntegerExtend affordable = (Purse(REWARD_TYPE::STONE).Value() / recipe->UseStoneCount).ToOrigin();
      if (affordable < times) times = std::max(affordable.ToInt(), 0);
    }
    if (times < 1) continue;
    Purse(REWARD_TYPE::STONE).Calculator(BigIntegerExtend(recipe->UseStoneCount) * times);
    weapons.AddWeaponInven(row->ID, -recipe->UseArmsCount * times, false, true);
    weapons.AddWeaponInven(recipe->ResultID, times, false, true);
    GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_WEAPON, recipe->ResultID);
    GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_WEAPON, row->ID);
    GameEventSubject::SendGameEvent(GAMEINFO_SYNTHESIS_WEAPON);
    PlayEffectSound(SoundEnum::UI_UPGRADE);
  }
  EndPanel();
}
