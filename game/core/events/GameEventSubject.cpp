/*
 * Keeps one list of handlers for each kind of event and calls them one after another inside the
 * send. Handlers may register, unregister or send again while they run: places in a list stay
 * fixed until its outermost send is over, and a shared pointer keeps the list alive even if
 * Destroy empties the registry meanwhile.
 */
#include "game/core/events/GameEventSubject.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "game/core/Game.h"

/// While a send is under way a removed handler leaves a hole, so that the places of the others stand.
class GameEventSubject::List {
 public:
  void Add(EventCaller handler) { handlers_.emplace_back(std::move(handler)); }

  void Remove(const EventCaller& handler) {
    auto found = std::find(handlers_.begin(), handlers_.end(), handler);
    if (found == handlers_.end()) return;
    if (sends_)
      found->reset();
    else
      handlers_.erase(found);
  }

  void Clear() {
    // Resets each place instead of clearing the vector, because a send under way still walks it by
    // index. Without one, Tidy erases the holes at once.
    for (auto& handler : handlers_) handler.reset();
    Tidy();
  }

  size_t Count() {
    Tidy();
    return size_t(std::count_if(handlers_.begin(), handlers_.end(), Listens));
  }

  void Send(GameEvent& ge) {
    // A handler may send the same kind again, so sends are counted and only the end of the
    // outermost one tidies. The destructor does this even when a handler throws.
    struct Under {
      List& list;
      explicit Under(List& l) : list(l) { list.sends_++; }
      ~Under() {
        list.sends_--;
        list.Tidy();
      }
    } under(*this);
    // The end is fixed before the first call: with two handlers, a third that one of them
    // registers is first called by the next send.
    for (size_t i = 0, end = handlers_.size(); i < end; i++) {
      if (!Listens(handlers_[i])) continue;
      EventCaller handler = *handlers_[i];  // the list may grow meanwhile
      // Each handler reads from the first value, however far the one before it has read.
      ge.Reset();
      handler(ge);
    }
  }

 private:
  static bool Listens(const std::optional<EventCaller>& handler) { return handler && handler->Alive(); }
  void Tidy() {
    if (!sends_) std::erase_if(handlers_, [](auto& handler) { return !Listens(handler); });
  }

  std::vector<std::optional<EventCaller>> handlers_;
  int sends_ = 0;
};

namespace {
std::unordered_map<GameEventType, GameEventSubject::Handlers> registry;
FORGET(GameEventSubject::Destroy);
}  // namespace

void GameEventSubject::RegisterHandler(GameEventType kind, EventCaller handler) {
  auto& list = registry[kind];
  if (!list) list = std::make_shared<List>();
  list->Add(std::move(handler));
}

void GameEventSubject::UnregisterHandler(GameEventType kind, const EventCaller& handler) {
  if (auto found = registry.find(kind); found != registry.end()) found->second->Remove(handler);
}

bool GameEventSubject::GameEventCount(GameEventType kind) {
  auto found = registry.find(kind);
  return found != registry.end() && found->second->Count() > 0;
}

bool GameEventSubject::GameEventCount(GameEventType kind, Handlers& list) {
  list = GameEventCount(kind) ? registry[kind] : nullptr;
  return list != nullptr;
}

void GameEventSubject::Destroy() {
  for (auto& [kind, list] : std::exchange(registry, {})) list->Clear();
}

size_t GameEventSubject::HandlerCount() {
  size_t count = 0;
  for (auto& [kind, list] : registry) count += list->Count();
  return count;
}

bool GameEventSubject::SendGameEvent(GameEventType kind) {
  GameEvent ge(kind);
  return SendGameEvent(ge);
}

void GameEventSubject::SendGameEvent(GameEventType kind, const Handlers& list) {
  GameEvent ge(kind);
  SendGameEvent(ge, list);
}

bool GameEventSubject::SendGameEvent(GameEvent& ge, Handlers list) {
  // The event converts to its kind for the lookup. A list that was handed in may have lost its
  // handlers since it was fetched, so it is counted again; in that case the payload stays as it
  // is.
  if (!list) GameEventCount(ge, list);
  if (!list || !list->Count()) return false;
  list->Send(ge);
  ge.Close();
  return true;
}
