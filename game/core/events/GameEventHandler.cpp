/*
 * Ties a widget's subscriptions to its life: UpdateAllInfo registers one handler for each kind in
 * EventList, and closing or destroying the widget removes them and withdraws the objects it
 * published. EventList must name the same kinds both times, or a kind that dropped out keeps its
 * handler.
 */
#include "game/core/events/GameEventHandler.h"

namespace {
// The two currencies with an event of their own (REWARD_TYPE).
constexpr int gold = 5, karma = 30;
}  // namespace

void GameEventHandler::UpdateAllInfo() {
  // The bus keeps a handler as often as it is registered, so the old registrations go first.
  UnregisterAllGameEvent();
  for (GameEventType kind : EventList()) GameEventSubject::RegisterHandler(kind, Handler());
  ChildUpdateAllInfo();
}

void GameEventHandler::UnregisterGameEvent() {
  UnregisterAllGameEvent();
  UnregisterAllObjectType();
}

void GameEventHandler::UnregisterAllGameEvent() {
  ChildUnregisterGameEvent();
  for (GameEventType kind : EventList()) GameEventSubject::UnregisterHandler(kind, Handler());
}

void GameEventHandler::destroyed() {
  // Comes before OnDestroyed, which therefore runs when the published objects are already
  // withdrawn.
  UnregisterGameEvent();
  OnDestroyed();
}

void GameEventHandler::RegisterGameEvent(GameObjectType objectType, std::any object, int key) {
  handlingObjectTypeList[objectType] = key;
  GameObjectSubject::RegisterValue(objectType, std::move(object), key);
}

void GameEventHandler::UnregisterAllObjectType() {
  for (auto [objectType, key] : std::exchange(handlingObjectTypeList, {}))
    GameObjectSubject::UnregisterHandler(objectType, key);
}

void GameEventHandler::AddNewAsset(int newAssetEvent) {
  RemoveAssetEvent();
  GameEventType kind = newAssetEvent == gold    ? GameEventType::ASSETPANEL_UPDATEASSET_GOLD
                       : newAssetEvent == karma ? GameEventType::ASSETPANEL_UPDATEASSET_SOUL
                                                : GameEventType::ASSETPANEL_UPDATEASSET;
  GameEventSubject::RegisterHandler(kind, Handler());
}

void GameEventHandler::RemoveAssetEvent() {
  // The kind chosen last is not stored, so all three are tried; removing an absent handler does
  // nothing.
  for (GameEventType kind : {GameEventType::ASSETPANEL_UPDATEASSET_GOLD, GameEventType::ASSETPANEL_UPDATEASSET_SOUL,
                             GameEventType::ASSETPANEL_UPDATEASSET})
    GameEventSubject::UnregisterHandler(kind, Handler());
}
