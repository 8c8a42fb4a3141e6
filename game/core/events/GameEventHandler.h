#pragma once
// Widgets that listen to the event bus while their panel is open.
#include <map>
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/events/GameObjectSubject.h"

/// How a panel subscribes and unsubscribes what stands inside it.
class EventUpdate {
 public:
  virtual ~EventUpdate() = default;
  virtual void UnregisterGameEvent() = 0;
  virtual void UpdateAllInfo() = 0;  ///< subscribes; calling it again never doubles a subscription
};

class GameEventUpdate : public Component, public EventUpdate {};

class GameEventHandler : public GameEventUpdate {
 public:
  void UnregisterGameEvent() override;
  void UpdateAllInfo() override;
  virtual void HandleGameEvent(GameEvent& ge) = 0;
  virtual void ChildUpdateAllInfo() {}                 ///< runs after the widget has subscribed
  virtual std::vector<GameEventType> EventList() = 0;  ///< what the widget listens to
  virtual void ChildUnregisterGameEvent() {}  ///< runs before the widget unsubscribes, and so before it subscribes too
  virtual void OnDestroyed() {}
  void destroyed() final;

  /// Publishes an object for as long as the widget is subscribed.
  void RegisterGameEvent(GameObjectType objectType, std::any object, int key);
  void UnregisterAllObjectType();
  void UnregisterAllGameEvent();

  /// Listens to the changes of one currency (a REWARD_TYPE) in place of the one before.
  void AddNewAsset(int newAssetEvent);
  void RemoveAssetEvent();

 private:
  GameEventSubject::EventCaller Handler() { return {this, &GameEventHandler::HandleGameEvent}; }
  std::map<GameObjectType, int> handlingObjectTypeList;  // the key under which each kind was published
};
