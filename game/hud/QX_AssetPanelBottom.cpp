#include "game/hud/QX_AssetPanelBottom.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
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

REGISTER_COMPONENT(QX_AssetPanelBottom);

using Steps = LevelUpPrice::Steps;
using End = LevelUpPrice::End;
using enum GameEventType;

namespace {

constexpr double between = 0.1;  // seconds from one purchase to the next
constexpr int mostAtOnce = 12;

PriceAsset& Gold() { return Account::Inst->assets->Assets(REWARD_TYPE::GOLD); }

}  // namespace

void QX_AssetPanelBottom::created() {
  for (std::size_t i = 0; i < btnList.size(); i++) btnList[i]->CreateBtnInit(int(i));
}

std::vector<GameEventType> QX_AssetPanelBottom::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ASSETPANEL_UPDATEASSET_GOLD, REFRESH_AUTO_LEVEL_UP});
  return list;
}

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
    if (lowest && hero->Level >= lowest->Level) return;
    LevelUpPrice next = LevelUpPrice::Of(hero->Level, Steps::Basic, 0);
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
  LastupdatTime = now;
  Character* hero = FindLevelUpPc();
  LevelUpPrice price =
      hero ? LevelUpPrice::UpTo(hero->Level, hero->Level + mostAtOnce, Gold().Value()) : LevelUpPrice();
  if (price.levels <= 0) {
    isAwake = false;  // until there is more gold
    return;
  }
  hero->UpdateChracterlevel(price.levels);
  Gold().Calculator(price.cost);
  GameEventSubject::SendGameEvent(CHARACTER_UPDATE_LEVELUP, hero->ID);
  Resource::LoadAudioClip(
      QX_TeamLevelUp_Upgrade::SubLevel(hero->Level) == 0 ? SoundEnum::UI_LEVELUP : SoundEnum::UI_LEVELUP_SMALL, false);
}
