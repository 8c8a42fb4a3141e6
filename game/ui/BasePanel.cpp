/*
 * Runs the life of a pooled panel: Init opens it and subscribes it to its events, ClearObj takes
 * that back, and Release returns the node to the pool or destroys it. EndPanel, SilentEndPanel and
 * destroyed all close through ClearObj. The flag isinit marks a showing, so whichever of them
 * comes first does the work and later ones find nothing to clear.
 */
#include "game/ui/BasePanel.h"

#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/UICtrl.h"

FORGET([] { BasePanel::VolumeDownControl = 0; });

void BasePanel::Init(UI_PANEL panel, bool closesByKey, const PanelData& data) {
  isinit = true;
  onFinshed = nullptr;  // of a showing that had closed before its opener set it
  if (ignoreVolumeDown()) {
    VolumeDownControl++;
    GameManager::SoundVolumeSizeDown();
  }
  if (isHeard()) PlayEffectSound(SoundEnum::UI_POPUP_OPEN);
  InitFirst();
  UpdatePanel();
  isAutoClose = closesByKey;
  panelId = panel;
  node().setActive(true);
  // The walk happens at the first opening only, because a pooled panel keeps its widgets. Those
  // made later come in through UpdateEventHandler.
  if (!std::exchange(hasWidgets, true))
    node().walk([this](Node& inside) {
      for (auto& component : inside.components())
        if (auto* events = dynamic_cast<EventUpdate*>(component.get())) eventHandler.push_back({component, events});
      return false;
    });
  GameEventSubject::EventCaller handler(this, &BasePanel::HandleGameEvent);
  for (GameEventType kind : EventTypeList) GameEventSubject::RegisterHandler(kind, handler);
  // Widgets refresh before InitChild, so what a screen sets there from its data is not overwritten
  // by this round.
  EachWidget(&EventUpdate::UpdateAllInfo);
  InitChild(data);
}

/// Rows that came from a pool may belong to another panel by now: they are left alone until they are back.
void BasePanel::EachWidget(void (EventUpdate::*call)()) {
  std::erase_if(eventHandler, [](auto& widget) { return !widget.component; });
  auto widgets = eventHandler;  // a call may add some
  for (auto& widget : widgets)
    if (widget.component && widget.component->node().below(node())) (widget.events->*call)();
}

void BasePanel::UpdateEventHandler(EventUpdate& widget) {
  auto* component = dynamic_cast<Component*>(&widget);
  auto known = std::find_if(eventHandler.begin(), eventHandler.end(), [&](auto& one) { return one.events == &widget; });
  // A widget that is known already is not entered twice, or it would be called twice in each
  // round; it is still refreshed.
  if (known == eventHandler.end()) eventHandler.push_back({component, &widget});
  widget.UpdateAllInfo();
}

void BasePanel::ClearObj() {
  // Without this guard, a panel destroyed after EndPanel would count VolumeDownControl down a
  // second time.
  if (!std::exchange(isinit, false)) return;
  // The sound returns with the last panel that lowers it: of two open ones, the first to close
  // leaves 1 and the second reaches 0.
  if (ignoreVolumeDown() && --VolumeDownControl < 1) {
    VolumeDownControl = 0;
    GameManager::SoundVolumeSizeReset();
  }
  ChildClearObj();
  GameEventSubject::EventCaller handler(this, &BasePanel::HandleGameEvent);
  for (GameEventType kind : EventTypeList) GameEventSubject::UnregisterHandler(kind, handler);
  EachWidget(&EventUpdate::UnregisterGameEvent);
  RemovePanelDepth();
  if (UICtrl::Inst) UICtrl::Inst->ClosePanel(panelId, *this);
}

void BasePanel::Release() {
  if (!Resource::Release(&node(), isTerminated())) node().destroy();
}

void BasePanel::EndPanel() {
  if (!isinit) return;
  if (isHeard()) Resource::LoadAudioClip(SoundEnum::UI_POPUP_CLOSE, false);
  ClearObj();
  Release();
  // Emptied before the call, so that a callback which opens this panel again can set a new
  // onFinshed without losing it.
  if (auto finished = std::exchange(onFinshed, nullptr)) finished();
}

void BasePanel::SilentEndPanel(bool) {
  if (!isinit) return;
  ClearObj();
  Release();
  onFinshed = nullptr;
}

bool BasePanel::BackButtonControl() {
  if (isAutoClose) EndPanel();
  return isAutoClose;
}

void BasePanel::PlayEffectSound(int sound) { Resource::LoadAudioClip(sound, ignoreVolumeDown()); }

void BasePanel::destroyed() {
  ClearObj();
  eventHandler.clear();
  onFinshed = nullptr;
  OnDestroyed();
  Forget();
}
