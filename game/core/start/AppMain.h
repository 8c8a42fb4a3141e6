#pragma once
// The title scene's controller: the terms, the load of the data sheets, the server, and then the login.
//
// Every start asks which sheets there are, fetches those that this device does not have as they should be, and builds
// the tables on a worker thread, while the title draws.
#include <atomic>
#include <functional>
#include <memory>
#include <string>

#include "game/core/Prelude.h"

class AppMainTitle;

class AppMain : public Component {
 public:
  // Templates. Without a title screen nothing begins by itself: that is how tests load the sheets alone.
  SETTING(std::string, MainTitleOb, "");
  SETTING(std::string, LoginPanelOb, "");
  SETTING(int, Sound, 10024);  ///< the title's music

  void created() override;
  void firstUpdate() override;
  void OnCallbackServerSelectCompleted();  ///< shows the login

  /// What the load asks of others; a test puts in its own.
  struct Neighbours {
    /// Hands the text of a file to `done`. After a failure `failed` runs first, then `done` with an empty text.
    std::function<void(std::string file, std::function<void(std::string)> done,
                       std::function<void(std::string)> failed)>
        GetDoloadUrl;
    std::function<void(std::string)> ViewFatalPopup;  ///< shows a message; closing it quits the game
    std::function<void()> UpdateNewVersionCallPopup;  ///< asks the player to update the game
    std::function<void(float)> SetProcess;            ///< the title's gauge: 3 to 4 for sheets, 4 to 5 for tables
  };
  Neighbours neighbours = Usual();

  /// Loads everything. The title goes on only when IsLoaded answers true after it; every failure was shown by then. The
  /// registry alone does not tell: after a restart the old one still stands.
  Routine Init();
  bool IsLoaded() const { return loaded; }

  /// Sees to it that the pack holds a sheet whose text has this MD5. A fetched one is taken as it is.
  void ReadTextFile(std::string isKey, std::string md5String,
                    std::function<void(bool ok, std::string error)> isComplete);

  static inline std::atomic<int> SheetListCount = 0;  ///< tables that the running load has finished
  static void GenerateTableParse() { SheetListCount++; }

 private:
  static Neighbours Usual();
  Routine StartUp();
  bool IsFrameSpent() const;
  void Fail(std::string error);

  Ref<AppMainTitle> title;
  bool isCallUserTerms = false;  // the terms have closed
  bool loaded = false;
  std::int64_t frameBegan = 0;  // of the load, on the device's clock
};
