#pragma once
// The base of every screen. A new one is a class, a template file at the path that Panels.inc names, and nothing else:
//
//   class QX_HelpPanel : public BasePanel {               // content/UI/Common/QX_HelpPanel.xml:
//     LINK(Label, Title);                                 //   <panel class="QX_HelpPanel">
//     void InitChild(const PanelData& data) override {    //     <use path="UI/Parts/PopupFrame"/>
//       Title->setText(data.Get<std::string>(0));         //     <label id="Title" .../>
//     }                                                   //     <use path="UI/Parts/CloseButton" click="EndPanel"/>
//   };                                                    //   </panel>
//   REGISTER_COMPONENT(QX_HelpPanel);
//
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_HelpPanel, {"Help"});
//
// Panels are pooled: an instance is opened many times, so whatever one showing leaves behind must be set by the next.
#include <functional>
#include <vector>

#include "engine/templates/Templates.h"
#include "game/core/events/GameEvent.h"
#include "game/ui/BackButton.h"
#include "game/ui/PanelData.h"
#include "game/ui/PanelDepth.h"

class EventUpdate;

class BasePanel : public PanelDepth, public BackButton {
 public:
  // What a screen overrides.
  virtual void InitFirst() {}                  ///< at the start of an opening, before it has its depth
  virtual void InitChild(const PanelData&) {}  ///< it shows; takes what the opener handed over
  virtual void ChildClearObj() {}              ///< it closes, whatever the way
  virtual void ChildHandleGameEvent(GameEvent&) {}
  virtual bool isTerminated() const { return false; }      ///< each close destroys it instead of pooling it
  virtual bool ignoreVolumeDown() const { return false; }  ///< lowers all sound but its own while it is open
  /// Opens and closes like a page. What only says something on the side does not: the touch that called it is heard.
  virtual bool isHeard() const { return isPanelType == PanelType::Normal; }
  virtual void OnDestroyed() {}
  bool BackButtonControl() override;
  int BackButtonOrder() override { return currentDepth(); }

  /// What it listens to while it is open: filled in the constructor.
  std::vector<GameEventType> EventTypeList;

  /// Closes it, with its sound, and runs onFinshed afterwards.
  virtual void EndPanel();
  CLICK(BasePanel, EndPanel);
  /// Closes it at a change of scenes: no sound, and onFinshed never runs.
  virtual void SilentEndPanel(bool returnLogo);

  /// For the opener to set, once ShowPanel has returned. Runs once, and may open this panel again.
  std::function<void()> onFinshed;

  UI_PANEL PanelId() const { return panelId; }  ///< as which it is open
  bool IsOpen() const { return isinit; }

  /// Subscribes a widget that was made while the panel is open, and unsubscribes it when the panel closes.
  void UpdateEventHandler(EventUpdate& widget);
  /// By its id in the sound table.
  void PlayEffectSound(int sound);

  static inline int VolumeDownControl = 0;  ///< open panels that lower the sound

  // The panel manager's side.
  void Init(UI_PANEL panel, bool isAutoClose, const PanelData& data);
  void ClearObj();
  void HandleGameEvent(GameEvent& ge) { ChildHandleGameEvent(ge); }
  void destroyed() final;

 protected:
  bool isAutoClose = false;

 private:
  struct Listener {
    Ref<Component> component;
    EventUpdate* events;
  };
  void EachWidget(void (EventUpdate::*call)());
  void Release();

  UI_PANEL panelId = UI_PANEL::NONE;
  bool isinit = false;
  bool hasWidgets = false;  // they were collected, at the first opening
  std::vector<Listener> eventHandler;
};
