#include "game/core/events/Hearings.h"

void Hearings::Open() {
  Close();
  isOpen = true;
  for (auto& [kind, handler] : all) GameEventSubject::RegisterHandler(kind, handler.make());
}

void Hearings::Close() {
  if (!std::exchange(isOpen, false)) return;
  for (auto& [kind, handler] : all) GameEventSubject::UnregisterHandler(kind, handler.make());
}
