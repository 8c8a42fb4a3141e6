#include "game/core/events/Hearings.h"

/// Whoever is counted is already being deleted here, and no handler may be made for it any more.
Hearings::~Hearings() {
  std::erase_if(all, [](const Entry& entry) { return entry.handler.endsWithObject; });
  Close();
}

void Hearings::Open() {
  Close();
  isOpen = true;
  for (auto& [kind, handler] : all) GameEventSubject::RegisterHandler(kind, handler.make());
}

void Hearings::Close() {
  if (!std::exchange(isOpen, false)) return;
  for (auto& [kind, handler] : all) GameEventSubject::UnregisterHandler(kind, handler.make());
}
