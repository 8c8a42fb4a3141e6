/*
 * Lays out the skill buttons of a mode's bar and, beside that, buys levels for heroes who are set
 * to rise by themselves. A full refresh arranges the bar and looks up whether anybody rises;
 * update() then buys one batch at a time until nothing can be bought, and sleeps until an event
 * wakes it. AutoUpdateEnable says whether there is anybody to buy for, isAwake whether a try is
 * worth making now.
 */
#include "game/hud/QX_AssetPanelBottom.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_AssetPanelBottom);

using Excel::SheetList;
using Steps = LevelUpPrice::Steps;
using End = LevelUpPrice::End;
using enum GameEventType;

namespace {

constexpr double between = 0.1;  // seconds from one purchase to the next
constexpr int mostAtOnce = 12;

// Needs an account, which update() asks for before it or FindLevelUpPc() gets here.
PriceAsset& Gold() { return Account::Inst->assets->Assets(REWARD_TYPE::GOLD); }

}  // namespace

// --- the buttons -----------------------------------------------------------------------------------------------------

std::vector<int> QX_AssetPanelBottom::Team() {
  std::vector<int> ids;
  if (!MainBattle::isOnInst() || !SheetList::Inst) return ids;
  for (int id : MainBattle::Inst->CreateUnitList()) {
    auto* row = SheetList::Inst->dic_Character->TryGetValue(id);
    // An id the sheet doesn't know keeps its button; 0 and rows of another type than Normal get
    // none.
    if (id != 0 && (!row || UNIT_TYPE(row->CharType) == UNIT_TYPE::Normal)) ids.push_back(id);
  }
  return ids;
}

void QX_AssetPanelBottom::InitButton(std::size_t place) {
  // With the default settings, places 0, 1 and 2 wait 0, 0.5 and 1 second longer than the common
  // time.
  btnList[place]->CreateBtnInit(int(place), firstWait + waitPerPlace * float(place), {countsFromOpening, darkWhenAway});
}

void QX_AssetPanelBottom::created() {
  for (std::size_t i = 0; i < btnList.size(); i++) InitButton(i);
}

/// The first button is the file's own, and the panel subscribes it; this looks after its copies.
void QX_AssetPanelBottom::SetSkillBtn() {
  if (perLine <= 0 || btnList.empty()) return;
  auto shown = std::size_t(std::max(1, Places()));
  // Buttons are only ever added. Those a smaller team leaves over are switched off below and serve
  // again when it grows.
  while (btnList.size() < shown) {
    Node* copy = world().part<Templates>().copy(btnList[0]->node(), &node());
    if (!copy) return;
    btnList.emplace_back(copy->get<QX_AssetPanelBottom_SkillBtn>());
  }
  // Seven buttons with perLine 5 make (7 + 4) / 5 = 2 lines; three make a single line of 3.
  std::size_t line = std::min(shown, std::size_t(perLine)), lines = (shown + line - 1) / line;
  for (std::size_t i = 0; i < btnList.size(); i++) {
    btnList[i]->node().setActive(i < shown);
    if (i >= shown) continue;
    // The last row is lined up by its own width. Of seven in lines of 5, row 1 holds min(5, 7 - 5)
    // = 2; with lineUp.x at 1 and cells 104 wide, its last button stands at (1.5 - 2) * 104 = -52,
    // half a cell left of the bar's place.
    std::size_t row = i / line, inRow = std::min(line, shown - row * line);
    btnList[i]->node().setPosition({(float(i % line) + 0.5f - lineUp.x * float(inRow)) * cell.x,
                                    (float(row) + 0.5f - lineUp.y * float(lines)) * cell.y, 0});
    // Comes before the refresh, since a button finds its hero by the index it is given here.
    InitButton(i);
    btnList[i]->UpdateAllInfo();
  }
}

void QX_AssetPanelBottom::ChildUnregisterGameEvent() {
  if (perLine > 0)
    for (auto& button : btnList)
      if (button) button->UnregisterGameEvent();
}

void QX_AssetPanelBottom::ChildUpdateAllInfo() {
  SetSkillBtn();
  UpdateShopBuffControl();
}

// --- heroes who rise by themselves -----------------------------------------------------------------------------------

std::vector<GameEventType> QX_AssetPanelBottom::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ASSETPANEL_UPDATEASSET_GOLD, REFRESH_AUTO_LEVEL_UP});
  return list;
}

// Every event but REFRESH_AUTO_LEVEL_UP, gold among them, reuses the stored answer and spares a
// walk through the roster.
void QX_AssetPanelBottom::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == REFRESH_AUTO_LEVEL_UP)
    UpdateShopBuffControl();
  else
    isAwake = AutoUpdateEnable;
}

void QX_AssetPanelBottom::UpdateShopBuffControl() {
  AutoUpdateEnable =
      BattleRules::Now().road && Account::Inst &&
      std::ranges::any_of(*Account::Inst->characters, [](auto& one) { return one.second->isAutoLevelUp; });
  isAwake = AutoUpdateEnable;
}

/// The lowest who can pay; the touch hero first. Somebody who waits for others holds up the rest: they wait for him.
Character* QX_AssetPanelBottom::FindLevelUpPc() const {
  Character* lowest = nullptr;
  auto look = [&](Character* hero) {
    if (!hero || !hero->isAutoLevelUp || !hero->Tag || hero->Tag->charType == UNIT_TYPE::Barricade) return;
    // On equal levels the one looked at first stays, which gives the touch hero the ties. It also
    // makes it harmless that the roster may bring him a second time.
    if (lowest && hero->Level >= lowest->Level) return;
    LevelUpPrice next = LevelUpPrice::Of(hero->Level, Steps::Basic, 0);
    // A locked hero is chosen without a look at the gold. One who merely lacks gold is passed
    // over, so a higher one with a cheaper price can still be found.
    if (next.end == End::lock || (next.end == End::price && Gold().CheckCost(next.cost))) lowest = hero;
  };
  StringMapCharacter& roster = *Account::Inst->characters;
  look(roster.TryGetValue(Excel::CharacterDic::TouchAttackIdx));
  for (auto& [id, hero] : roster) look(hero.get());
  return lowest;
}

void QX_AssetPanelBottom::update() {
  if (!isAwake || !Account::isSetInst()) return;
  double now = world().time().real;
  if (now - LastupdatTime < between) return;
  // Set before the search, so that even gold coming in every frame causes no more than about ten
  // searches a second.
  LastupdatTime = now;
  Character* hero = FindLevelUpPc();
  // A hero at level 30 asks for level 42 at most, and price.levels says how many of those 12 the
  // gold pays for.
  LevelUpPrice price =
      hero ? LevelUpPrice::UpTo(hero->Level, hero->Level + mostAtOnce, Gold().Value()) : LevelUpPrice();
  if (price.levels <= 0) {
    isAwake = false;  // until there is more gold
    return;
  }
  // The level rises first, so that the stats worked out below and whoever hears the event go by
  // the new one.
  hero->UpdateChracterlevel(price.levels);
  Gold().Calculator(price.cost);
  hero->Tag->CalcFinalStatus(0, 0);  // for the screens that hear of it
  Account::Inst->ModifyStats();
  GameEventSubject::SendGameEvent(CHARACTER_UPDATE_LEVELUP, hero->ID);
  // Judged by the level at which the batch ends, not by those it passed on the way.
  Resource::LoadAudioClip(
      QX_TeamLevelUp_Upgrade::SubLevel(hero->Level) == 0 ? SoundEnum::UI_LEVELUP : SoundEnum::UI_LEVELUP_SMALL, false);
}
