#pragma once
// How a pointer in one panel finds its target in another: it asks for the target by its name, the target answers with
// its place, the pointer goes there and asks again. So it follows ten times a second, as long as both are shown.
//
//   <button class="btnOpenPopup TutorialMagnetWidget" MagnetName="Shop" .../>       in the one panel
//   <use path="UI/Parts/Pointer" MagnetName="Shop"/>                                in the other
//
// A target that comes into sight says so: a pointer that had given up goes on.
#include <string>

#include "engine/widgets/Widget.h"
#include "game/core/events/GameEventHandler.h"

class BasePanel;

/// A target that is a place: TutorialMagnetCall finds it.
class TutorialMagnet : public GameEventHandler {
 public:
  void SetTutorialMagnetName(std::string name);
  /// For rows and cards, which show one thing after another: makes the node the target of this name, or with an empty
  /// name none any longer. It is heard while the panel is open.
  static void Mark(Node& node, BasePanel& panel, std::string name);

  std::vector<GameEventType> EventList() override { return {GameEventType::Magnet_CALL}; }
  void HandleGameEvent(GameEvent& ge) override;
  void enabled() override { Answer(); }

 private:
  void Answer();
  SETTING(std::string, MagnetName, "");
};

/// A target with a size: TutorialMagnetWidgetCall finds it. It is the widget of its own node, until it is given
/// another.
class TutorialMagnetWidget : public GameEventHandler {
 public:
  void SetWidgetData(Widget& target, std::string name);
  void SetMagnetName(std::string name);  ///< with an empty one it is no target any longer

  std::vector<GameEventType> EventList() override { return {GameEventType::Magnet_CALL}; }
  void HandleGameEvent(GameEvent& ge) override;
  void created() override;
  void enabled() override { Answer(); }

 private:
  void Answer();
  SETTING(std::string, MagnetName, "");
  Ref<Widget> widget;
};

/// What both kinds of pointers share. What stands below one shows only while its target answers.
class TutorialFollower : public GameEventHandler {
 public:
  /// Another target, or with an empty name none.
  void SetMagnetName(std::string name);
  bool HasTarget() const { return unanswered < patience; }

  void HandleGameEvent(GameEvent& ge) override;
  void created() override { ShowWhatPoints(false); }
  void enabled() override;
  void disabled() override;
  void update() override;

 protected:
  SETTING(std::string, MagnetName, "");
  virtual void Follow(GameEvent& answer) = 0;
  virtual void Request() = 0;
  Routine Call();
  RoutineHandle CallMagnetControl;  ///< a request is on its way

 private:
  static constexpr float patience = 0.3f;  // seconds
  void ShowWhatPoints(bool on);
  float unanswered = patience;
};

/// A pointer that goes to a place.
class TutorialMagnetCall : public TutorialFollower {
 public:
  std::vector<GameEventType> EventList() override { return {GameEventType::Magnet_Receive}; }

 protected:
  void Follow(GameEvent& answer) override;
  void Request() override;
};

/// A frame that lies around its target.
class TutorialMagnetWidgetCall : public TutorialFollower {
 public:
  std::vector<GameEventType> EventList() override { return {GameEventType::Magnet_ReceiveWidget}; }
  void created() override;

 protected:
  void Follow(GameEvent& answer) override;
  void Request() override;
  Ref<engine::Widget> Widget;
};
