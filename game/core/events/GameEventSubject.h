#pragma once
// The event bus: whoever wants to know registers a handler for a kind, whoever has news sends it.
//
//   GameEventSubject::RegisterHandler(GameEventType::COSTUME_SELECT, {this, &Wardrobe::OnSelect});
//   GameEventSubject::SendGameEvent(GameEventType::COSTUME_SELECT, id);          // void OnSelect(GameEvent& ge)
//
// Main thread only. Handlers run inside the send, in the order of their registration.
#include <cstring>
#include <memory>

#include "engine/frame/Ref.h"
#include "game/core/events/GameEvent.h"

class GameEventSubject {
 public:
  /// An object and one of its operations, or a plain function. Equal when both are the same. A handler of a component
  /// (or of anything else that is counted) falls silent when its object is destroyed; any other object must unregister.
  class EventCaller {
   public:
    template <class T, class C>
    EventCaller(T* target, void (C::*operation)(GameEvent&)) : target_(static_cast<C*>(target)) {
      static_assert(sizeof operation <= sizeof operation_);
      std::memcpy(operation_, &operation, sizeof operation);
      call_ = [](const EventCaller& self, GameEvent& ge) {
        void (C::*bound)(GameEvent&);
        std::memcpy(&bound, self.operation_, sizeof bound);
        (static_cast<C*>(self.target_)->*bound)(ge);
      };
      if constexpr (std::is_base_of_v<engine::Counted, T>) owner_ = static_cast<engine::Counted*>(target);
    }
    EventCaller(void (*function)(GameEvent&)) {
      std::memcpy(operation_, &function, sizeof function);
      call_ = [](const EventCaller& self, GameEvent& ge) {
        void (*bound)(GameEvent&);
        std::memcpy(&bound, self.operation_, sizeof bound);
        bound(ge);
      };
    }
    void operator()(GameEvent& ge) const { call_(*this, ge); }
    bool Alive() const { return !owner_.held() || owner_; }
    bool operator==(const EventCaller& other) const {
      return target_ == other.target_ && call_ == other.call_ &&
             !std::memcmp(operation_, other.operation_, sizeof operation_);
    }

   private:
    void* target_ = nullptr;
    char operation_[2 * sizeof(void*)] = {};
    void (*call_)(const EventCaller&, GameEvent&);
    engine::Ref<engine::Counted> owner_;
  };
  class List;
  using Handlers = std::shared_ptr<List>;  ///< those of one kind, as GameEventCount answers them

  /// Registered twice, a handler is called twice, and needs two removals.
  static void RegisterHandler(GameEventType kind, EventCaller handler);
  static void UnregisterHandler(GameEventType kind, const EventCaller& handler);
  static bool GameEventCount(GameEventType kind);
  static bool GameEventCount(GameEventType kind, Handlers& list);
  static void Destroy();              ///< nobody listens any more
  static std::size_t HandlerCount();  ///< of all kinds: a number that grows from screen to screen is a leak

  /// Each answers whether anybody listened. Without listeners nothing is built.
  static bool SendGameEvent(GameEventType kind);
  static bool SendGameEvent(GameEvent& ge, Handlers list = {});
  static void SendGameEvent(GameEventType kind, const Handlers& list);
  /// The values one after another; a list writes each of its own.
  template <class... Values>
    requires(sizeof...(Values) > 0)
  static bool SendGameEvent(GameEventType kind, const Values&... values) {
    Handlers list;
    if (!GameEventCount(kind, list)) return false;
    GameEvent ge(kind, true);
    (ge.Write(values), ...);
    return SendGameEvent(ge, std::move(list));
  }
  template <class T>
  static bool SendGameEvent(GameEventType kind, std::initializer_list<T> values) {
    return SendGameEvent<std::initializer_list<T>>(kind, values);
  }
};
