#pragma once
// The sheets on this device: one file that keeps all of them, packed as they were downloaded, and the pack that the
// game was shipped with for the first start.
#include <memory>
#include <vector>

#include "engine/value/Value.h"

namespace Excel {
enum class LanguageList : int;
}

class ReadLocalJsonData {
 public:
  /// The packed sheets by name, in the order in which they came: from the first CreateSheetList until the start-up load
  /// has written them to the device.
  static inline std::shared_ptr<engine::Map> TotalReadJsonString;
  /// The languages whose texts the pack holds.
  static inline std::vector<Excel::LanguageList> ReadableLanguage;

  /// Reads the pack: the device's, else the one that the game was shipped with.
  static void LoadPack();
  /// Reads the pack and the texts of the present language, or of a given one. Texts that cannot be built never stop the
  /// start: English stands in, or no texts at all, until the title has fetched sound ones.
  static void CreateSheetList();
  static void CreateSheetList(Excel::LanguageList language);

  /// Writes the pack to the device and lets go of it. A start goes on without: what is missing is fetched again.
  static void CreateDownloadFile();

 private:
  static void CreateTexts(Excel::LanguageList language);
};
