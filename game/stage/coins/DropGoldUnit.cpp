/*
 * Holds the coins of one battle and moves each through lying, waiting and flying until its value
 * is in the wallet. A touch or UpdateAllGoldObj starts a short random wait, update counts it down,
 * lets the coin take off and credits it on arrival. The times run in the coin itself, so the money
 * does not depend on an effect or icon being there. CreditAll takes the short way for all that is
 * left.
 */
#include "game/stage/coins/DropGoldUnit.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/view/FieldSounds.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/coins/DropGoldSendIcon.h"
#include "game/ui/ParticleLifeCycle.h"
#include "game/ui/screens/TouchPanel.h"

namespace {

// Half sizes around the coin: a finger hits within a field 1 wide and 2 high.
constexpr float halfWidth = 0.5f, halfHeight = 1;  // of what a finger must touch
constexpr double longestWait = 0.5;                // seconds from the touch to the take-off
constexpr float flight = 0.5f;

}  // namespace

DropGoldUnit* DropGoldUnit::Inst() { return MainBattle::Inst ? MainBattle::Inst->node().get<DropGoldUnit>() : nullptr; }

void DropGoldUnit::setDropGold(MainBattle& battle, Vec3 at, REWARD_TYPE rewardType, BigIntegerExtend DropValue,
                               Node* looks) {
  auto* field = battle.node().get<DropGoldUnit>();
  // The first coin of a battle brings the component with it, so Inst() gives null until then.
  if (!field) field = &battle.node().add<DropGoldUnit>();
  field->coins.push_back({at, rewardType, std::move(DropValue), looks});
  if (auto* effect = looks && rewardType == REWARD_TYPE::GOLD ? looks->get<ParticleLifeCycle>() : nullptr)
    effect->AddCollisionAction(
        [at](ParticleLifeCycle&) { FieldSounds::Play(Resource::LoadAudioClip(SoundEnum::DropGoldSound), at); });
}

void DropGoldUnit::created() {
  TouchPanel::MousePress.add(this, [this](Vec3 pos) { TouchGoldObj(pos); });
  TouchPanel::TouchDrag.add(this, [this](Vec3 pos) { TouchGoldObj(pos); });
}

void DropGoldUnit::TouchGoldObj(Vec3 pos) {
  for (Coin& coin : coins)
    if (std::abs(pos.x - coin.at.x) <= halfWidth && std::abs(pos.y - coin.at.y) <= halfHeight) SendGoldObj(coin);
}

void DropGoldUnit::UpdateAllGoldObj() {
  auto* field = Inst();
  if (!field) return;
  for (Coin& coin : field->coins) field->SendGoldObj(coin);
}

void DropGoldUnit::SendGoldObj(Coin& coin) {
  // Both times are negative only while a coin lies. A finger that drags over it again must not
  // start its wait anew. The random wait keeps coins collected together from leaving as one.
  if (coin.wait < 0 && coin.fly < 0) coin.wait = float(MyExtensions::Next(BaseUnit::RandonSeed(), 0, longestWait));
}

void DropGoldUnit::TakeOff(Coin& coin) {
  coin.wait = -1;
  // Set before the look at the effect, so an unseen coin flies just as long as a seen one.
  coin.fly = flight;
  if (!coin.looks) return;
  if (auto* effect = coin.looks->get<ParticleLifeCycle>()) effect->OnDestroyObject();
  // The effect now sees to its own end. Credit() would otherwise release the same node again.
  coin.looks.reset();
  bool gold = coin.type == REWARD_TYPE::GOLD;
  if (gold) FieldSounds::Play(Resource::LoadAudioClip(SoundEnum::UI_GOLD_FLY), coin.at);
  DropGoldSendIcon::PlayForward(gold ? "Effects/Common/eff_DropGoldAdd" : "Effects/Common/eff_DropKarmaAdd",
                                GetPos(coin.at),
                                gold ? GameObjectType::GOLDICON_GET_POSITION : GameObjectType::KARMAICON_GET_POSITION);
}

/// A frame may be longer than the wait, and then the flight has begun within it.
void DropGoldUnit::update() {
  float seconds = TimeControl::CurrentDeltaTime;
  std::vector<Coin> arrived;
  for (Coin& coin : coins) {
    float left = seconds;
    if (coin.wait >= 0) {
      if ((coin.wait -= left) > 0) continue;
      // What the frame has left over goes to the flight: a wait of 0.1 in a frame of 0.25 leaves
      // 0.15, and the flight of 0.5 has 0.35 to go.
      left = -coin.wait;
      TakeOff(coin);
    }
    if (coin.fly >= 0 && (coin.fly -= left) <= 0) {
      // Exactly 0 marks the coin for removal below; one that has not taken off stands at -1.
      coin.fly = 0;
      arrived.push_back(coin);
    }
  }
  if (arrived.empty()) return;
  // The coins leave the list before they are credited. Crediting sends an event, and a listener
  // that calls CreditAll must not find them there a second time.
  std::erase_if(coins, [](const Coin& coin) { return coin.fly == 0; });
  for (Coin& coin : arrived) CalculatorAssets(coin.type, coin.value);
}

void DropGoldUnit::Credit() {
  // The list is emptied first for the same reason, wherever its coins were on their way.
  for (Coin& coin : std::exchange(coins, {})) {
    if (coin.looks) Resource::Release(coin.looks.get());
    CalculatorAssets(coin.type, coin.value);
  }
}

void DropGoldUnit::CreditAll() {
  if (!MainBattle::Inst) return;
  // Coins that still wait to fall are put on the field first. The field is looked up only
  // afterwards, as the first of them may create it.
  MainBattle::Inst->DropCoinsNow();
  if (auto* field = Inst()) field->Credit();
}

// Nothing is credited here, so whoever ends the battle calls CreditAll before.
void DropGoldUnit::destroyed() { coins.clear(); }

void DropGoldUnit::CalculatorAssets(REWARD_TYPE rewardType, const BigIntegerExtend& DropValue) {
  // Without an account there is no wallet, and the value is dropped.
  if (!Account::isSetInst()) return;
  Account::Inst->assets->Assets(rewardType).AddCost(DropValue, true);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_DROPGOLD, int(rewardType));
}

Vec3 DropGoldUnit::GetPos(Vec3 position) {
  if (!MainBattle::Inst) return {};
  Vec2 at = MainBattle::Inst->world().part<Cameras>().onInterface(position.flat());
  return {at.x, at.y, 0};
}
