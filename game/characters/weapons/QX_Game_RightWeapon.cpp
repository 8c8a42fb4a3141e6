/*
 * Lists the weapons that suit one hero and works out what the buttons for all of them can do.
 * Choosing a hero rebuilds ArmsList, from which the badges and the cards are then filled; later
 * events refresh single badges. Raising has two stages: a plan is computed without spending
 * anything, and after the player agrees LevelUp carries it out. Merging and transcendence are
 * handed to panels of their own. The cards are kept between heroes and filled anew, and card i
 * always belongs to entry i of ArmsList.
 */
#include "game/characters/weapons/QX_Game_RightWeapon.h"

#include <set>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/weapons/QX_Game_Weapon.h"
#include "game/characters/weapons/transcendence/Item_TranscendenceShop.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(WeaponListButton);
REGISTER_COMPONENT(QX_Game_RightWeapon);

using App::Enum::WEAPON_GRADE;
using Excel::LanguageEnum;
using Excel::SheetList;
using enum GameEventType;

void WeaponListButton::Show(int count) {
  constexpr Color grey{0.45f, 0.45f, 0.5f, 1};
  badge->node().setActive(count > 0);
  badge->setText(std::to_string(count));
  arrow->setColor(count > 0 ? Color::white() : grey);
  caption->setColor(count > 0 ? EnableColor : DisAbleColor);
}

// --- what can be done with all ---------------------------------------------------------------------------------------

QX_Game_RightWeapon::List QX_Game_RightWeapon::ArmsOf(int character) {
  List list;
  auto* hero = SheetList::Inst->dic_Character->TryGetValue(character);
  if (!hero) return list;
  for (auto& row : SheetList::Inst->dic_Arms->Values()) {
    if (row.Type != hero->UnitType || row.Grade == int(WEAPON_GRADE::Collectibles)) continue;
    // The grade alone is not enough for a holy weapon; IsHoly must agree as well.
    if (row.Grade == int(WEAPON_GRADE::Holy) && !QX_Game_InfoWeapon::IsHoly(row)) continue;
    list.push_back(&row);
  }
  // Grade decides, then Guild, then ID: (3, 1, 30), (2, 5, 99), (3, 1, 12) become 99, 12, 30.
  // GetSyntheCount passes copies from one entry to the next, so another order would change its
  // result.
  std::ranges::sort(list, {}, [](auto* row) { return std::tuple(row->Grade, row->Guild, row->ID); });
  return list;
}

QX_Game_RightWeapon::Plan QX_Game_RightWeapon::SetWeaponTotalUpgradeList(const List& arms) {
  struct Candidate {
    const Excel::Arms* row;
    const Excel::ArmsLvUp* costs;
    WeaponItem* weapon;
  };
  std::vector<Candidate> candidates;
  for (auto* row : arms) {
    WeaponItem* weapon = Account::Inst->weaponInven->TryGetValue(row->ID);
    auto* costs = SheetList::Inst->dic_ArmsLvUp->TryGetValue(row->Grade);
    // Left out are weapons not owned, grades without a cost row and weapons already at their cap.
    if (weapon && costs && weapon->Level < weapon->LevelCap(*costs)) candidates.push_back({row, costs, weapon});
  }
  // What a hero had better hold comes first, then what he holds: the others only lie there.
  std::set<const WeaponItem*> better;
  // This asks for all heroes, not just the one shown. An answer of none does no harm, since no
  // candidate is null.
  for (auto& [id, hero] : *Account::Inst->characters) better.insert(BetterWeaponFor(*hero));
  // With std::greater, true comes before false and high before low. A weapon that some hero had
  // better hold goes before one that is merely equipped, even if its RealGrade is 2 and the
  // other's is 5.
  std::ranges::sort(candidates, std::greater(), [&](auto& one) {
    return std::tuple(better.contains(one.weapon), one.weapon->Equipped(), one.row->RealGrade, one.row->ID);
  });

  Plan plan;
  const BigIntegerExtend share = QX_Game_InfoWeapon::StoneShare();
  for (auto& [row, costs, weapon] : candidates) {
    // Local copies of level and count: planning must leave the weapon itself as it is.
    int level = weapon->Level, copies = weapon->Count, cap = weapon->LevelCap(*costs);
    while (level < cap) {
      // With 5 copies at level 3 and a need of 2 for each level, 3 and then 1 remain, and the
      // third step falls to -1. The plan reaches level 5 if the stones allow it.
      copies -= WeaponItem::UpgradeWeaponNeedCost(*costs, level);
      if (copies < 0) break;
      // The sum runs over all weapons planned so far, because the purse is still full while
      // planning. Checking each price alone would promise the same stones several times. A price
      // of 100 with a share of 0.8 adds 80.
      BigIntegerExtend total = plan.stones + WeaponItem::UpgradeWeaponNeedStoneCost(*costs, level) * share;
      plan.isTooDear = !Purse(WeaponItem::UseBtnAsse).CheckCost(total);
      if (plan.isTooDear) break;
      // Taken over only once the purse covers it, so the level that was too dear is not part of
      // the sum shown to the player.
      plan.stones = total;
      level++;
    }
    // This stands before the break: a weapon that gained two levels and failed at the third still
    // belongs in the plan. Therefore isTooDear can be true while the list is not empty.
    if (level > weapon->Level) plan.weapons.push_back(row->ID);
    if (plan.isTooDear) break;
  }
  return plan;
}

int QX_Game_RightWeapon::LevelUp(const Plan& plan) {
  int levels = 0;
  const BigIntegerExtend share = QX_Game_InfoWeapon::StoneShare();
  // The plan names weapons but no target levels. SetUpLevel is repeated until it answers something
  // other than Complete, so the result follows the copies and stones held now.
  for (int id : plan.weapons) {
    WeaponItem* weapon = Account::Inst->weaponInven->TryGetValue(id);
    auto* costs =
        weapon && weapon->ArmsData ? SheetList::Inst->dic_ArmsLvUp->TryGetValue(weapon->ArmsData->Grade) : nullptr;
    if (!costs) continue;
    int before = weapon->Level;
    while (weapon->SetUpLevel(costs, share) == WeaponItem::levelUpSate::Complete);
    // Init runs once after all levels of a weapon, and not at all if none was gained.
    if (weapon->Level != before) weapon->Init();
    levels += weapon->Level - before;
  }
  return levels;
}

QX_Game_RightWeapon::Merges QX_Game_RightWeapon::GetSyntheCount(const List& arms) {
  auto& recipes = *SheetList::Inst->dic_ArmsSynthesis;
  Merges merges;
  bool canSynthe = false;
  std::int64_t carried = 0;  // copies that merges of the weapon before bring
  for (auto* row : arms) {
    auto* recipe = recipes.TryGetValue(row->ID);
    auto* next = recipe ? recipes.TryGetValue(recipe->ResultID) : nullptr;
    WeaponItem* weapon = next ? Account::Inst->weaponInven->TryGetValue(row->ID) : nullptr;
    // With 5 copies for each merge and counts of 12, 3 and 3, the first brings 2, the second (2 +
    // 3) / 5 = 1 and the third (1 + 3) / 5 = 0, so two weapons count. A weapon not owned, or
    // without a further recipe, breaks the chain and resets it to 0. The lower limit of 1 prevents
    // a division by zero.
    carried = weapon ? (carried + weapon->Count) / std::max(recipe->UseArmsCount, 1) : 0;
    if (carried < 1) continue;
    // Counts weapons, not merges: ten copies at five each still add one.
    merges.count++;
    canSynthe = canSynthe || Purse(WeaponItem::UseBtnAsse).CheckCost(next->UseStoneCount);
  }
  // One affordable merge is enough to clear this. With nothing to merge it stays false, which lets
  // the press tell the two reasons apart.
  merges.isTooDear = merges.count > 0 && !canSynthe;
  return merges;
}

// --- the list --------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_RightWeapon::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_UPGRADE_WEAPON,     GAMEINFO_SYNTHESIS_WEAPON,
          GAMEINFO_SELECT_WEAPON,       ScrollRepositionForTutorial, GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL};
}

void QX_Game_RightWeapon::HandleGameEvent(GameEvent& ge) {
  switch (ge) {
    case CHARACTER_SELECT_BOTTOM_LIST: {
      bool isMine = QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Weapon;
      node().setActive(isMine);
      if (!isMine) return;
      // The hero is taken over only while this tab is open; otherwise the list keeps the one it
      // had.
      WeponSelectCharacterIndex = ge.ReadInt();
      return SetScrollSetting();
    }
    case GAMEINFO_UPGRADE_WEAPON:
      return UpdateNotifiIcon();
    case GAMEINFO_SYNTHESIS_WEAPON:
      return UpdateSyntheNoti();
    case GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL:
      return UpdateTranscendenceNoti();
    case ScrollRepositionForTutorial:
      return ScrollTo(ge.ReadInt());
    default:
      return;
  }
}

void QX_Game_RightWeapon::SetScrollSetting() {
  // Must come first, since the badges and the cards below are computed from this list.
  ArmsList = ArmsOf(WeponSelectCharacterIndex);
  UpdateTranscendenceNoti();
  UpdateNotifiIcon();
  UpdateSyntheNoti();
  CreateWeaponList();
}

void QX_Game_RightWeapon::CreateWeaponList() {
  // Cards are only added, never removed: after a hero with 28 weapons, one with 30 gets two more,
  // and going back hides those two.
  while (CreateWeaponLIst.size() < ArmsList.size()) {
    // With every hero the same places are for holy ones: the last.
    bool isHoly = QX_Game_InfoWeapon::IsHoly(*ArmsList[CreateWeaponLIst.size()]);
    Node* made = world().part<Templates>().make(isHoly ? "UI/UIContent/Item_Weapon_Holy" : "UI/UIContent/Item_Weapon",
                                                &grid->node());
    auto* card = made ? made->get<QX_Game_Weapon>() : nullptr;
    if (!card) return;
    CreateWeaponLIst.emplace_back(card);
    parentPanel->UpdateEventHandler(*card);
  }
  for (std::size_t i = 0; i < CreateWeaponLIst.size(); i++) {
    auto& card = CreateWeaponLIst[i];
    card->node().setActive(i < ArmsList.size());
    if (i >= ArmsList.size()) continue;
    card->node().rename(fmt::format("Weapon_{}", ArmsList[i]->ID));
    card->SetWeapon(WeponSelectCharacterIndex, *ArmsList[i], TabItemList::Upgrade_Weapon, false);
  }
  // Cards need their final positions before ScrollTo measures the distance between them.
  grid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
  const Character* hero = Account::Inst->characters->TryGetValue(WeponSelectCharacterIndex);
  if (!hero) return;
  const WeaponItem* better = BetterWeaponFor(*hero);  // below it lie those that he has outgrown
  ScrollTo(better ? better->Idx : hero->weapon);
}

// An id that is not in the list leaves the scroll position alone.
void QX_Game_RightWeapon::ScrollTo(int weapon) {
  auto found = std::ranges::find(ArmsList, weapon, [](auto* row) { return row->ID; });
  if (found == ArmsList.end()) return;
  auto& card = CreateWeaponLIst[std::size_t(found - ArmsList.begin())];
  scrollView->resetPosition();
  // The move is relative, hence the reset before it. With the first card at y 0 and the wanted one
  // at -600, the content moves by 600. The limit below keeps the last cards from being pulled too
  // far.
  scrollView->moveRelative({0, CreateWeaponLIst[0]->node().position().y - card->node().position().y});
  scrollView->restrictWithinBounds(true);
}

void QX_Game_RightWeapon::UpdateNotifiIcon() {
  UpgradeWaponKeyList = SetWeaponTotalUpgradeList(ArmsList);
  LevelUpAll->Show(int(UpgradeWaponKeyList.weapons.size()));
}

void QX_Game_RightWeapon::UpdateSyntheNoti() {
  Merges merges = GetSyntheCount(ArmsList);
  // Too few stones count as 0 here, so the button turns grey; a press counts again to find the
  // reason.
  SynthesisAll->Show(merges.isTooDear ? 0 : merges.count);
}

void QX_Game_RightWeapon::UpdateTranscendenceNoti() {
  TranscendenceData& today = Account::Inst->weaponInven->transcendenceData;
  // Refreshed before the count is read, or uses from an earlier period could still be subtracted.
  today.TryRefresh();
  int left = TranscendenceData::MostADay - today.transcendenceCount;
  TranscendenceNoti->setText(std::to_string(left));
  // The number calls nobody who would find only grey buttons.
  TranscendenceNoti->node().setActive(left > 0 &&
                                      std::ranges::any_of(today.weaponId, Item_TranscendenceShop::IsOpenTo));
}

// --- presses ---------------------------------------------------------------------------------------------------------

void QX_Game_RightWeapon::OnClick_LevelUp() {
  // Made anew: since the list was shown, somebody may have taken another weapon in hand, which goes first.
  UpgradeWaponKeyList = SetWeaponTotalUpgradeList(ArmsList);
  if (UpgradeWaponKeyList.weapons.empty())
    return SayWhyNot(*LevelUpAll, UpgradeWaponKeyList.isTooDear ? "UI_WEAPON_NO_STONES" : "UI_WEAPON_NONE_TO_RAISE");
  // The notice answers later, when the list may be gone, so it holds a Ref and tests it.
  auto raise = [list = Ref<QX_Game_RightWeapon>(this)] {
    if (list) list->OnWeaponTotalLvUp();
  };
  // Only his: the stones would be gone for the others.
  const Excel::Character* hero = SheetList::Inst->dic_Character->TryGetValue(WeponSelectCharacterIndex);
  QX_NoticePanel::ViewPopupPanelBtn(
      FormatText(LocalizationUI::GetUiText(LanguageEnum::caption095), hero ? hero->Name.ToString() : ""),
      UpgradeWaponKeyList.stones.ToDisplay(), raise, "Icon_TopMain_Iron", {},
      LocalizationUI::GetUiText(LanguageEnum::UI_ETC_366));
}

void QX_Game_RightWeapon::SayWhyNot(const WeaponListButton& button, const char* text) {
  // Kept so that disabled() can end the bubble when the list is hidden.
  whyNot = QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText(text), button.node().worldPosition(), true);
}

void QX_Game_RightWeapon::disabled() {
  if (whyNot) whyNot->EndPanel();
  whyNot.reset();
}

void QX_Game_RightWeapon::OnWeaponTotalLvUp() {
  // The plan is emptied as it is taken, so a second call finds no weapons to raise.
  int levels = LevelUp(std::exchange(UpgradeWaponKeyList, {}));
  if (levels > 0) Resource::LoadAudioClip(SoundEnum::UI_LEVELUP, false);
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_041, levels, 0);
  Account::Inst->ModifyStats();
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Weapon));
}

void QX_Game_RightWeapon::OnClick_SynthesisAll() {
  Merges merges = GetSyntheCount(ArmsList);
  // This implies a count above 0, so the two messages never compete.
  if (merges.isTooDear) return SayWhyNot(*SynthesisAll, "UI_WEAPON_NO_STONES");
  if (merges.count == 0) return SayWhyNot(*SynthesisAll, "UI_WEAPON_NO_MERGES");
  if (!ArmsList.empty()) UICtrl::Inst->ShowPanel(UI_PANEL::QX_SynthesisAllPanel, {ArmsList[0]->ID});
}

void QX_Game_RightWeapon::OnClick_GradeUp() {
  // The panel may not open, in which case there is nothing to attach the callback to.
  if (BasePanel* shop = UICtrl::Inst->ShowPanel(UI_PANEL::QX_TranscendenceShop))
    shop->onFinshed = [list = Ref(this)] {  // other weapons may be on offer now
      if (list) list->UpdateTranscendenceNoti();
    };
}
