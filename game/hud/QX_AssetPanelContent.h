#pragma once
#include <optional>

#include "game/core/events/GameEventHandler.h"

/// A section of a main screen: a part that shows and hides with ASSETPANEL_UI_EVENT, whichever screen sends it. A
/// hidden one goes on listening.
class QX_AssetPanelContent : public GameEventHandler {
 public:
  // What a section overrides.
  virtual std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) { return list; }
  virtual void ChildHandleGameEvent(GameEvent&) {}

  std::vector<GameEventType> EventList() final { return ChildEventList({GameEventType::ASSETPANEL_UI_EVENT}); }
  void HandleGameEvent(GameEvent& ge) final;

 private:
  void MoveToUIAni(bool show);
  std::optional<bool> LastCall;
};
