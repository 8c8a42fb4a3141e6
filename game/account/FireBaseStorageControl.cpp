/*
 * Keeps the table from class names to the functions that make parts, filled by Register and read
 * by Find, and marks the live account as changed.
 */
#include "game/account/FireBaseStorageControl.h"

#include <map>

#include "game/account/Account.h"

namespace {
// The keys are views, so a registered name must outlive the table, as a literal does.
std::map<std::string_view, AccountPartClass>& classes() {
  static std::map<std::string_view, AccountPartClass> all;  // filled while other statics are made
  return all;
}
}  // namespace

// An entry without a create function counts as not registered.
const AccountPartClass* AccountPartClass::Find(std::string_view name) {
  auto found = classes().find(name);
  return found == classes().end() || !found->second.create ? nullptr : &found->second;
}

bool AccountPartClass::Register(std::string_view name, AccountPartClass made) {
  // A later registration replaces the earlier one, and the result is then false.
  return classes().insert_or_assign(name, made).second;
}

void FireBaseStorageControl::UpdateFlagSet() {
  if (Account::Inst) Account::Inst->UpdateCall = true;
}
