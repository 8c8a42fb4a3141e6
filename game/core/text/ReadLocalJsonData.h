#pragma once
// The sheets on this device: one file that keeps all of them, packed as they were downloaded, and the pack that the
// game was shipped with for the first start.
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/frame/Task.h"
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
  static engine::Task<void> CreateSheetListBeside();  ///< the same while frames go on

  /// Writes the pack to the device, beside the frame, and lets go of it. A start goes on without: what is missing is
  /// fetched again.
  static engine::Task<void> CreateDownloadFile();

 private:
  /// Where packs lie: the device's own, and the one that came with the game.
  struct Places {
    Places();
    std::filesystem::path own, shipped;
  };
  static std::shared_ptr<engine::Map> Read(const Places& places);  ///< from any thread
  static void Take(std::shared_ptr<engine::Map> pack);
  static void CreateTexts(Excel::LanguageList language);
};
