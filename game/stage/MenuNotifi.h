#pragma once
#include <map>
#include <string>
#include <string_view>

#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the tutorial is built: it is not stored.
class MenuNotifi : public FireBaseStorageControl {
 public:
  bool ContainsKey(std::string_view key) const { return seen.contains(key); }
  bool TryGetValue(std::string_view key, bool& done) const {
    auto found = seen.find(key);
    done = found != seen.end() && found->second;
    return found != seen.end();
  }
  void UpdateMenunotifi(const std::string& key) { seen[key] = true; }

 private:
  std::map<std::string, bool, std::less<>> seen;  // menu entries, tutorial steps, cut-scenes
};
REGISTER_PART(MenuNotifi);
