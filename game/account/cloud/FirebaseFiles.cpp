// The data files that the title loads.
#include "engine/cloud/Errors.h"
#include "engine/cloud/Files.h"
#include "engine/cloud/Live.h"
#include "engine/device/Device.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/start/AppMainTitle.h"

namespace {

/// Where the storage of the data files stands, for the second attempt; empty: where the first one looked.
constexpr const char* storageRoot = "";

// Each step replaces the text of the one before, so after a failure it still names the step that
// was reached.
void Show(std::string_view step, const std::string& file) {
  AppMainTitle::ErrorMsg = fmt::format("{} ({})", step, file);
}

// The texts are taken by value because a coroutine outlives the call that starts it; files is only
// a reference and has to live until the end.
Task<std::string> Attempt(cloud::Files& files, std::string folder, std::string file, std::string prefix, bool second) {
  using namespace std::chrono_literals;
  Show(prefix + "Initialize data path.", file);
  std::string address = co_await files.address(folder + "/" + file, second ? storageRoot : "");
  Show(prefix + "Create data path.", file);
  // The first attempt gives up after 20 seconds, the second has no limit of its own.
  Task<std::string> text = files.read(address, second ? std::nullopt : std::optional(20'000ms));
  Show(prefix + "Request game settings information.", file);
  std::string read = co_await std::move(text);
  Show(prefix + (prefix == "3." ? "Apply game settings." : "Data was imported."), file);
  Show(prefix + "Apply game settings.", file);
  co_return read;
}

}  // namespace

Task<std::string> FirebaseManager::DataFolder() {
  if (dataStoreagCheck.empty()) {
    // Set before anything can fail, so a missing or unreadable record leaves LIVE. Once set, it is
    // not worked out again, even if the record changes.
    dataStoreagCheck = "LIVE";
    try {
      Value record = fromJson((co_await Cloud().live().get("USER_CONNECT/Android")).value_or("{}"));
      if (const Value* review = record.map().find("REVIEW")) {
        auto [ours, first] = VersionNumbers(world().device().version(), review->text());
        // A build at or above the REVIEW version reads the review folder: 1.0.0 against 1.0.0
        // does, 1.0.0 against 99.0.0 does not.
        if (ours >= first) dataStoreagCheck = "REVIEW";
      }
    } catch (const std::exception& error) {
      log::warning("the folder of the data files is a guess: {}", error.what());
    }
  }
  co_return dataStoreagCheck;
}

// A failure is told through errorLog and then answered with an empty text, so a caller cannot tell
// it from an empty file by the answer alone.
Task<std::string> FirebaseManager::GetDoloadFileAsync(std::string FileName, ErrorAction errorLog) {
  auto& files = Cloud().files();
  std::string problem;
  try {
    Show("Initialize game settings.", FileName);
    std::string folder = co_await DataFolder();
    Show("Load game settings information.", FileName);
    // C++ allows no co_await inside a catch block. The handlers therefore only note the prefix,
    // "2." after a storage error and "3." after any other, and the second attempt runs below them.
    const char* second;
    try {
      co_return co_await Attempt(files, folder, FileName, "", false);
    } catch (const cloud::StorageError&) {
      second = "2.";
    } catch (const std::exception&) {
      second = "3.";
    }
    co_return co_await Attempt(files, folder, FileName, second, true);
  } catch (const cloud::StorageError& error) {
    problem = fmt::format("Storage Exception\n{}\n({})", error.what(), error.what());
  } catch (const std::exception& error) {
    problem = error.what();
  }
  errorLog(problem);
  co_return "";
}

void FirebaseManager::GetDoloadUrl(std::string FileName, std::function<void(std::string)> DownloadUrl,
                                   ErrorAction errorLog) {
  // A static function and not a lambda with captures: parameters are kept in the coroutine's
  // frame, while captures would be gone with the lambda after the first wait. DownloadUrl is
  // called after a failure too, with an empty text.
  struct Load {
    static Task<> run(Task<std::string> text, std::function<void(std::string)> done) { done(co_await text); }
  };
  Load::run(GetDoloadFileAsync(std::move(FileName), std::move(errorLog)), std::move(DownloadUrl)).forget();
}
