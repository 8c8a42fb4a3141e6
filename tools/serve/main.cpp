// torvale-serve ADDRESS FOLDER ROOM: the program of the operators beside the database of a group. It puts their
// documents there, does the server's own work, and answers what the games ask of the server. FOLDER is where the
// database lies; with less than ROOM megabytes free there, all but the accounts waits. ./serve starts it; it ends with
// SIGTERM, or by itself when the database has gone.
#include <csignal>
#include <iostream>

#include "engine/cloud/local/LocalChat.h"
#include "engine/cloud/local/Operators.h"
#include "engine/cloud/local/ServerWork.h"
#include "engine/cloud/shared/SharedDatabase.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/SignedReport.h"

namespace {

using namespace engine;
using namespace engine::cloud::local;
using engine::cloud::shared::SharedDatabase;
using Clock = std::chrono::steady_clock;

volatile std::sig_atomic_t ended = 0;

ServerMoment present(SharedDatabase& database) {
  ServerMoment now;
  now.time = database.clock() / 1000;
  now.storage = programFolder() / "data" / "storage";
  return now;
}

/// A branch in which players play and the name of a command, and nothing that would lead into other documents.
bool isAddress(std::string_view path) {
  size_t slash = path.find('/');
  std::string_view branch = slash == path.npos ? "" : path.substr(0, slash);
  std::string_view command = slash == path.npos ? path : path.substr(slash + 1);
  auto all = [](std::string_view text, auto isGood) { return std::all_of(text.begin(), text.end(), isGood); };
  return (branch.empty() || branch == "CHAT" || LiveBranches::Contains(branch)) && !command.empty() &&
         all(command, [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); });
}

/// Whether there was one. `fatal`: the question during which the connection was lost. It may be the reason, and is not
/// asked again: everybody would wait for it for ever.
bool answerNext(SharedDatabase& database, const ServerWorks::Transaction& together, std::int64_t& fatal) {
  auto asked = database.request();
  if (!asked) return false;
  std::string text;
  bool success = false;
  try {
    if (asked->id == fatal) throw cloud::Error("the connection was lost over this question");
    if (!isAddress(asked->path)) throw cloud::Error("this is no address of the server");
    ServerRequest request;
    static_cast<ServerMoment&>(request) = present(database);
    request.port = asked->port, request.path = asked->path, request.body = asked->body;
    request.player = asked->player;
    together([&](Records& records) {
      text = AnswerSigned(records, request);
      database.finish(*asked, true, text);
    });
    success = true;
  } catch (const cloud::shared::Disconnected&) {
    fatal = asked->id;
    throw;
  } catch (const std::exception& error) {
    text = error.what();
  }
  if (!success) together([&](Records&) { database.finish(*asked, false, text); });
  return true;
}

/// The disk that the database lies on.
struct Disk {
  std::filesystem::path folder;
  std::uintmax_t least;  // bytes
  bool hadRoom = true;

  bool hasRoom() {
    std::error_code unknown;
    auto space = std::filesystem::space(folder, unknown);
    bool has = unknown || space.available > least;
    if (std::exchange(hadRoom, has) != has) {
      if (has)
        log::info("there is room again on the disk of {}", folder.string());
      else
        log::warning("only {} MB are left on the disk of {}: letters, logs and new players wait",
                     space.available / 1'000'000, folder.string());
    }
    return has;
  }
  /// What the database and this program say: its beginning is forgotten, or strangers could fill the disk with it.
  void cutLogs() const {
    constexpr std::uintmax_t longest = 10'000'000;
    for (const char* name : {"data/server.log", "program.log"}) {
      std::error_code none;
      auto file = folder / name;
      if (auto size = std::filesystem::file_size(file, none); none || size < longest) continue;
      std::filesystem::copy_file(file, file.string() + ".before", std::filesystem::copy_options::overwrite_existing,
                                 none);
      std::filesystem::resize_file(file, 0, none);
    }
  }
};

/// `there`: when the database last answered.
void serve(SharedDatabase& database, Disk& disk, Clock::time_point& there, std::int64_t& fatal) {
  ServerWorks works;
  // The database tells the works what others write, but not what is written from here.
  auto together = [&](const std::function<void(Records&)>& work) {
    works.changed(Records::transaction(database, work));
  };
  ServerMoment begin = present(database);
  together([&](Records& records) {
    playOperators(records, programFolder() / "../../content/cloud");
    LocalChat::openChannels(records, begin.time);
  });
  auto worked = Clock::time_point();
  while (!ended) {
    auto now = Clock::now();
    if (now - worked >= std::chrono::seconds(1)) {
      // Who asks something meanwhile does not wait until all seasons have ended and all letters are written.
      auto soon = [] { return Clock::now() + std::chrono::milliseconds(500); };
      works.catchUp(database, present(database), together, soon());
      works.payDebts(database, present(database), together, soon());
      database.tidy();
      database.noteRoom(disk.hasRoom());
      disk.cutLogs();
      worked = there = Clock::now();
    }
    try {
      if (!answerNext(database, together, fatal)) database.waitForRequest(std::chrono::milliseconds(500));
    } catch (const cloud::shared::Disconnected&) {
      there = Clock::now();  // whoever gave up and was started anew would not know which question it was
      throw;
    }
  }
}

}  // namespace

int main(int count, char** words) {
  if (count != 4) {
    std::cerr << "usage: torvale-serve ADDRESS FOLDER ROOM\n";
    return 2;
  }
  std::signal(SIGTERM, [](int) { ended = 1; });
  std::signal(SIGINT, [](int) { ended = 1; });
  auto database = cloud::shared::operate(words[1]);
  database->mindOthers(false);
  Disk disk{words[2], std::strtoull(words[3], nullptr, 10) * 1'000'000};
  // Whoever started this starts the database again, too.
  constexpr auto patience = std::chrono::seconds(5);
  std::int64_t fatal = 0;
  for (auto there = Clock::now(); !ended && Clock::now() - there < patience;) {
    try {
      serve(*database, disk, there, fatal);
    } catch (const cloud::shared::Disconnected& error) {
      log::warning("the database cannot be reached: {}", error.what());
    } catch (const std::exception& error) {
      there = Clock::now();
      log::error("the cloud is interrupted: {}", error.what());
    }
    if (!ended) std::this_thread::sleep_for(std::chrono::seconds(1));
  }
  return ended ? 0 : 1;
}
