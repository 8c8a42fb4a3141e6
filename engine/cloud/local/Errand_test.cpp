/*
 * Checks the order, retries and transactions of Errands against a store in memory. One kind of
 * errand counts its runs in a document and writes names into a string, and a flag makes it fail
 * for bob. The document is rolled back with a failed transaction while the string is not, so the
 * two show different things.
 */
#include "engine/cloud/local/Errand.h"

#include <gtest/gtest.h>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Database.h"

using namespace engine;
using namespace engine::cloud;
using namespace engine::cloud::local;

namespace {

std::string done;
bool isHeld = false;

const Errand note("TestNote", [](Records& records, const ServerMoment&, const Map& what) {
  std::string name = what["name"].text();
  records.merge("TEST/notes", {{"count", increment(1)}});
  // Thrown after the merge on purpose: the count can stay right only if the transaction takes the
  // merge back.
  if (name == "bob" && isHeld) throw Unavailable("somebody holds what is his");
  done += name + " ";
  if (name == "cid") note.owe(records, "dan", {{"name", "dan"}});
});

TEST(ServerErrands, AreDoneOnceInTheirOrderAndWaitForNobody) {
  auto database = openMemory();
  int transactions = 0;
  auto together = [&](const std::function<void(Records&)>& work) {
    transactions++;
    Records::transaction(*database, work);
  };
  ServerMoment now;
  now.storage = "sheets", now.time = 1'700'000'000;
  together([](Records& records) {
    for (const char* name : {"bob", "cid", "ann"}) note.owe(records, name, {{"name", name}});
    // Noted twice, ann keeps one note, now with number 4, and still runs once.
    note.owe(records, "ann", {{"name", "ann"}});
  });
  auto count = [&] { return Records(*database).get("TEST/notes").value_or(Map())["count"].integer(); };

  isHeld = true, done.clear();
  Errands errands;
  errands.run(*database, now, together);
  errands.run(*database, now, together);
  // The joint attempt stops at bob before a name is added. One by one cid and ann succeed, and a
  // second look finds dan.
  EXPECT_EQ(done, "cid ann dan ");
  EXPECT_EQ(count(), 3) << "who fails leaves nothing behind";

  isHeld = false;
  // At 59 seconds the pause of 60 still holds; one more second ends it.
  now.time += 59;
  errands.run(*database, now, together);
  EXPECT_EQ(done, "cid ann dan ");
  now.time += 1;
  errands.run(*database, now, together);
  EXPECT_EQ(done, "cid ann dan bob ");

  Errands afterRestart;
  afterRestart.run(*database, now, together);
  EXPECT_EQ(count(), 4);

  together([](Records& records) {
    for (const char* name : {"eve", "fay", "gus"}) note.owe(records, name, {{"name", name}});
  });
  transactions = 0;
  Errands().run(*database, now, together);
  EXPECT_EQ(count(), 7);
  EXPECT_EQ(transactions, 1) << "each forces a write of a player's disk";
}

}  // namespace
