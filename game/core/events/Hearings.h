#pragma once
#include <functional>
#include <initializer_list>
#include <vector>

#include "game/core/events/GameEventSubject.h"

/// What an object listens to: one list for each class, which opens and closes as a whole. With its object it is gone.
///
///   class Wardrobe : public Component {
///     Hearings hears{{GameEventType::COSTUME_SELECT, {this, &Wardrobe::OnSelect}},
///                    {GameEventType::GAMEINFO_TAP, {this, &Wardrobe::OnTab}}};
///     void enabled() override { hears.Open(); }
///     void disabled() override { hears.Close(); }
///   };
///
/// Widgets and panels have a list of kinds already, which opens with the panel (GameEventHandler, BasePanel); they need
/// this only for what they hear at other times.
class Hearings {
 public:
  using Caller = GameEventSubject::EventCaller;
  /// Makes the handler whenever the list opens: a handler keeps its object's memory, which this list is a part of.
  struct Handler {
    template <class T, class C>
    Handler(T* target, void (C::*operation)(GameEvent&))
        : make([=] { return Caller(target, operation); }), endsWithObject(std::is_base_of_v<engine::Counted, T>) {}
    Handler(void (*function)(GameEvent&)) : make([=] { return Caller(function); }) {}
    std::function<Caller()> make;
    bool endsWithObject = false;  ///< nodes and components are heard no more once they are destroyed
  };
  struct Entry {
    GameEventType kind;
    Handler handler;
  };

  Hearings(std::initializer_list<Entry> entries) : all(entries) {}
  Hearings(const Hearings&) = delete;
  Hearings& operator=(const Hearings&) = delete;
  ~Hearings();

  void Open();  ///< once more: whoever opened later is now heard before
  void Close();

 private:
  std::vector<Entry> all;
  bool isOpen = false;
};
