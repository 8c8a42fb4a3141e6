/*
 * Hands the table registry over to its readers. They follow an atomic pointer without locking,
 * while shared pointers under a lock keep the present registry and the one before it alive.
 */
#include "game/tables/SheetList.h"

#include "engine/frame/Log.h"
#include "game/tables/LanguageDic.h"
#include "game/tables/SheetPack.h"
#include "game/tables/TableReader.h"

namespace Excel {

SheetList::Instance SheetList::Inst;

SheetList::SheetList(const SheetPack&) { CustomCreate(); }
SheetList::~SheetList() = default;

void SheetList::CustomCreate() {}

std::shared_ptr<SheetList> SheetList::Instance::Hold() const {
  std::lock_guard guard(lock_);
  return held_;
}

void SheetList::Instance::Publish(std::shared_ptr<SheetList> next) {
  // Declared before the guard, so it is destroyed after the unlock and freeing a whole registry
  // blocks nobody.
  std::shared_ptr<SheetList> freed;  // outside the lock
  std::lock_guard guard(lock_);
  now_.store(next.get(), std::memory_order_release);
  if (held_) {
    // After A and B, publishing C retires B and frees A.
    freed = std::exchange(retired_, std::exchange(held_, nullptr));
  }
  held_ = std::move(next);
}

std::shared_ptr<const LanguageDic> SheetList::Localization() { return nullptr; }

}  // namespace Excel
