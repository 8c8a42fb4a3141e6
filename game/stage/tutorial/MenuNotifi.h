#pragma once
#include <string>
#include <string_view>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

namespace Excel {
struct Tutorial;
}

/// What the player has been shown: steps of the tutorial by their id, locked menus that have opened, cut-scenes.
class MenuNotifi : public FireBaseStorageControl {
 public:
  explicit MenuNotifi(std::string key) : FireBaseStorageControl(std::move(key)) { UpdateTutorial(); }
  MenuNotifi(std::string key, const engine::Map& userData);

  bool ContainsKey(const std::string& key) const { return Data.contains(key); }
  bool TryGetValue(const std::string& key, bool& done) const;
  bool IsDone(const Excel::Tutorial& step) const;
  void UpdateMenunotifi(const std::string& key);
  void UpdateTutorial() const;  ///< the list of the steps still to come

  engine::Map GetAllData() override;

 private:
  OrderedMap<std::string, bool> Data;
};
