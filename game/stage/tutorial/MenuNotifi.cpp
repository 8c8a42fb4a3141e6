/*
 * Keeps a flag under a name for each thing that the player has been shown, and turns it into
 * stored data and back. Both after loading and after a new flag the sheet Tutorial is told to
 * build its list of steps again.
 */
#include "game/stage/tutorial/MenuNotifi.h"

#include "game/core/text/NJson.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(MenuNotifi);

MenuNotifi::MenuNotifi(std::string key, const engine::Map& userData) : FireBaseStorageControl(std::move(key)) {
  for (auto& [name, value] : userData)
    if (!NJson::FromValue(value, Data[name])) throw StoredFields::Error(name + " is neither true nor false");
  UpdateTutorial();
}

engine::Map MenuNotifi::GetAllData() {
  engine::Map all;
  for (auto& [name, done] : Data) all.set(name, done);
  return all;
}

bool MenuNotifi::TryGetValue(const std::string& key, bool& done) const {
  auto found = Data.find(key);
  // `done` is set in either case, so false may mean a missing key; the result tells the two apart.
  done = found != Data.end() && found->second;
  return found != Data.end();
}

bool MenuNotifi::IsDone(const Excel::Tutorial& step) const {
  bool done = false;
  return TryGetValue(std::to_string(step.ID), done) && done;
}

void MenuNotifi::UpdateMenunotifi(const std::string& key) {
  bool& done = Data[key];
  // A new key starts as false. One that was already set ends here, without another saving or
  // rebuilding.
  if (std::exchange(done, true)) return;
  UpdateFlagSet();
  UpdateTutorial();
}

void MenuNotifi::UpdateTutorial() const {
  // An account can be built before the sheets are there.
  if (Excel::SheetList::Inst && Excel::SheetList::Inst->dic_Tutorial)
    Excel::SheetList::Inst->dic_Tutorial->InitTutorialList(*this);
}
