/*
 * Runs the load of the sheets against a storage kept in a map, and checks what is fetched, cached,
 * reported and built. serve() alters what the storage offers and ship() what the player's
 * export.csv holds; both must come before the load that is to see the change. begin() starts
 * AppMain with neighbours that record their calls, and load() runs frames until the routine ends.
 * Tests that load several times build on the cache that the earlier loads left.
 */
#include "game/core/start/AppMain.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/TestGame.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

using Excel::SheetList;
using testing::ElementsAre;
using testing::HasSubstr;

/// A game with the sheets that the build has packed, and a storage in the test's hands.
struct SheetLoad : testing::Test, TestGame {
  // Maps a file name to its content as served: sheets are packed by Base64Zip, while SheetVersion
  // is plain JSON.
  std::map<std::string, std::string> storage;
  std::vector<std::string> fetched;
  std::optional<std::string> refusal;  // what every request ends with
  std::vector<float> gauge;
  std::vector<std::string> popups;
  int updatePopups = 0;
  AppMain* title = nullptr;

  SheetLoad() {
    device.data = programFolder() / "data";
    for (auto& file : std::filesystem::directory_iterator(device.data / "storage" / "LIVE"))
      storage[file.path().filename()] = *readFile(file.path());
  }

  /// Changes a served sheet, with its place in the version file.
  void serve(const std::string& sheet, const std::string& from, const std::string& to) {
    // The text in from has to occur in the sheet, because replace() at npos throws
    // std::out_of_range. Only its first occurrence is changed.
    std::string text = Base64Zip::UnZip(storage[sheet]);
    text.replace(text.find(from), from.size(), to);
    storage[sheet] = Base64Zip::Zip(text);
    Value version = fromJson(storage["SheetVersion"]);
    // The version file lists the hash of the packed text, not of the plain one. Without the new
    // hash the load would have no sign that the sheet has changed.
    version.toMap().entry("SheetList").toMap().set(sheet, Base64Zip::MD5Hash(storage[sheet]));
    storage["SheetVersion"] = toJson(version);
  }

  /// Changes the sheets that the game was shipped with.
  void ship(const std::function<void(Map& pack)>& change) {
    // The pack is loaded first so that there is something to copy. The altered copy is written as
    // the player's file and loaded again, which leaves the build's own data untouched.
    ReadLocalJsonData::LoadPack();
    Map pack = *ReadLocalJsonData::TotalReadJsonString;
    change(pack);
    world.part<PlayerFiles>().write("export.csv", Base64Zip::Zip(toJson(pack)));
    ReadLocalJsonData::LoadPack();
  }

  void begin() {
    title = &node().add<AppMain>();
    title->neighbours = {
        [this](std::string file, auto done, auto failed) {
          fetched.push_back(file);
          bool fails = refusal || !storage.contains(file);
          // A failed request calls failed first and then done with an empty text, so a call of
          // done alone is no proof of success.
          if (fails) failed(refusal.value_or("no such file"));
          done(fails ? "" : storage[file]);
        },
        [this](std::string message) { popups.push_back(message); },
        [this] { updatePopups++; },
        [this](float value) { gauge.push_back(value); },
    };
    // Only these two start afresh with each load. popups and updatePopups go on counting over all
    // loads of a test.
    fetched.clear();
    gauge.clear();
    ReadLocalJsonData::CreateSheetList();
    running = title->start(title->Init());
  }
  bool load() {
    begin();
    while (running) frames();
    return title->IsLoaded();
  }
  RoutineHandle running;
};

TEST_F(SheetLoad, FetchesWhatHasChangedAndNothingElse) {
  ASSERT_TRUE(load());
  EXPECT_THAT(fetched, ElementsAre("SheetVersion"));
  EXPECT_EQ(SheetList::Inst->dic_CONST->TimeLimit, 30);

  serve("CONST", "TimeLimit\t30", "TimeLimit\t31");
  serve("EN", "Title\tNotice", "Title\tHear, hear");
  ASSERT_TRUE(load());
  EXPECT_THAT(fetched, ElementsAre("SheetVersion", "CONST", "EN"));
  EXPECT_EQ(SheetList::Inst->dic_CONST->TimeLimit, 31);
  EXPECT_EQ(LocalizationUI::GetUiText("NoticeTitle"), "Hear, hear");

  // Nothing was served anew, so the sheets fetched by the load before must now come from the
  // cache, with the changed value still in place.
  ASSERT_TRUE(load());
  EXPECT_THAT(fetched, ElementsAre("SheetVersion"));
  EXPECT_EQ(SheetList::Inst->dic_CONST->TimeLimit, 31);
}

TEST_F(SheetLoad, ThePlayersOwnDiskServesWhatTheBuildPacked) {
  node().add<FirebaseManager>();
  // The manager does not set its Inst at once, so frames run until it appears, but no more than
  // 100. begin() is not used here, which leaves AppMain with its own neighbours instead of the
  // recorders.
  for (int i = 0; i < 100 && !FirebaseManager::Inst; i++) frames();
  world.part<PlayerFiles>().write("export.csv", Base64Zip::Zip(R"({"EN":""})"));  // so that every sheet is fetched
  title = &node().add<AppMain>();
  running = title->start(title->Init());
  while (running) frames();
  ASSERT_TRUE(title->IsLoaded());
  EXPECT_EQ(SheetList::Inst->dic_CONST->TimeLimit, 30);
}

TEST_F(SheetLoad, ABadCellAsksForAnUpdateAndLeavesTheCache) {
  ASSERT_TRUE(load());
  // Taken after a good load, to show at the end that the refused sheet was not written into the
  // file.
  std::string cache = *world.part<PlayerFiles>().read("export.csv");
  serve("CONST", "TimeLimit\t30", "TimeLimit\t10x");
  EXPECT_FALSE(load());
  EXPECT_EQ(updatePopups, 1);
  EXPECT_EQ(SheetList::Inst, nullptr);
  EXPECT_THAT(logged.back().message, HasSubstr("column value: \"10x\" is no number"));
  EXPECT_EQ(*world.part<PlayerFiles>().read("export.csv"), cache);
}

TEST_F(SheetLoad, AFailureIsNoSuccessThoughTheOldTablesStand) {
  ASSERT_TRUE(load());
  // An empty text is still a set optional, so every request fails. The popup must say something
  // even though the reason is empty.
  refusal = "";  // not a word about what went wrong
  EXPECT_FALSE(load());
  EXPECT_EQ(popups.size(), 1u);
  EXPECT_NE(popups[0], "");

  refusal.reset();
  // The sheet name would lead out of the folder. That fetched holds only SheetVersion shows that
  // it was refused before any request for it.
  storage["SheetVersion"] = R"({"Version":1,"SheetList":{"../../account":"0"}})";
  EXPECT_FALSE(load());
  EXPECT_THAT(fetched, ElementsAre("SheetVersion"));

  // This name is well formed, but the storage has no such file, so the failure comes from the
  // request itself.
  storage["SheetVersion"] = R"({"Version":1,"SheetList":{"Nowhere":"0"}})";
  EXPECT_FALSE(load());
  EXPECT_EQ(popups.back(), LocalizationUI::GetUiText("DATA_FAILED"));
}

TEST_F(SheetLoad, ABrokenCacheCountsAsNone) {
  ASSERT_TRUE(load());
  auto& files = world.part<PlayerFiles>();
  std::string cache = *files.read("export.csv");
  // Three kinds of damage: a text cut off halfway, an empty file, and a sound package with no
  // sheets in it. After each, the load must restore exactly the same bytes.
  for (std::string broken : {cache.substr(0, cache.size() / 2), std::string(), Base64Zip::Zip("{}")}) {
    files.write("export.csv", broken);
    ASSERT_TRUE(load());
    EXPECT_EQ(*files.read("export.csv"), cache);
  }
}

TEST_F(SheetLoad, FramesGoOnWhileTablesAreBuilt) {
  begin();
  int whileBuilding = 0;
  while (running) {
    device.passFrames();
    world.frame(false);  // without waiting for the worker
    // A gauge of 4 or more means that the tables are being built. More than one such frame shows
    // that the build does not hold up the game until it is done.
    whileBuilding += !gauge.empty() && gauge.back() >= 4;
  }
  EXPECT_TRUE(title->IsLoaded());
  EXPECT_GT(whileBuilding, 1);
  EXPECT_TRUE(std::is_sorted(gauge.begin(), gauge.end()));
  EXPECT_EQ(gauge.front(), 3);
  EXPECT_LE(gauge.back(), 5);
}

TEST_F(SheetLoad, TheDevicesLanguageIsTakenWhenItHasTexts) {
  ship([](Map& pack) { pack.remove("DE"); });
  device.systemLanguage = Language::korean;
  ReadLocalJsonData::CreateSheetList();
  EXPECT_EQ(SheetList::Language(), Excel::LanguageList::KO);
  EXPECT_EQ(LocalizationUI::GetUiText("NoticeTitle"), "알림");
  EXPECT_EQ(world.part<Preferences>().text("userLanguage"), "KO");

  // DE was taken out of the pack above, so asking for it ends in English, although KO was in use
  // until now.
  SheetList::ChangeLanguage(Excel::LanguageList::DE);
  EXPECT_EQ(SheetList::Language(), Excel::LanguageList::EN);
}

TEST_F(SheetLoad, ALanguageWithoutTextsGivesEnglish) {
  ship([](Map& pack) { pack.remove("DE"); });
  device.systemLanguage = Language::german;
  EXPECT_EQ(SheetList::Language(), Excel::LanguageList::EN);
}

TEST_F(SheetLoad, UnsoundTextsDoNotStopTheStart) {
  world.part<Preferences>().set("userLanguage", "KO");
  ship([](Map& pack) { pack.set("KO", Base64Zip::Zip("a\tb\ta\tc")); });
  ReadLocalJsonData::CreateSheetList();
  EXPECT_EQ(LocalizationUI::GetUiText("NoticeTitle"), "Notice");

  // The title fetches a sound sheet.
  ASSERT_TRUE(load());
  // Only KO is fetched beside the version file, because its packed text no longer matches the
  // listed hash while the other sheets still do.
  EXPECT_THAT(fetched, ElementsAre("SheetVersion", "KO"));
  EXPECT_EQ(LocalizationUI::GetUiText("NoticeTitle"), "알림");
}

}  // namespace
