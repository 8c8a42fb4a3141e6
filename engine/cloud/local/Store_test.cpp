/*
 * Drives the local cloud through its back end and checks what is stored afterwards, first on the
 * store of a plain test world, then in a folder that is opened again after an end, some damage or
 * a kill. The calls give tasks, so a test awaits each in the world whose queue brings the answer,
 * or forgets it and lets frames pass. Two devices are two worlds with a back end each. In the
 * tests on disk the end of an `OnDisk` is a step of its own: it finishes the writes before the
 * file is read, changed or opened again.
 */
#include "engine/cloud/local/Store.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>

#include <fstream>

#include "engine/cloud/Auth.h"
#include "engine/cloud/Errors.h"
#include "engine/cloud/Stats.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/frame/TestKill.h"
#include "engine/value/Json.h"

using namespace engine;
using namespace engine::cloud;
using local::LocalBackend;

namespace {

// The order of the members counts: `backend` is built on `test.world`, and `documents` refers into
// `backend`.
struct StoreTest : testing::Test {
  TestWorld test;
  LocalBackend backend{test.world};
  Documents& documents = backend.documents();

  template <class T>
  T wait(Task<T> task) {
    return answer(test, std::move(task));
  }
  // Compares as text, so that the order of the keys and the form of the numbers count too. The
  // text of a map begins with a brace and cannot be mistaken for "absent".
  std::string stored(std::string path) {
    auto fields = wait(documents.get(std::move(path)));
    return fields ? toJson(*fields) : "absent";
  }
};

Value json(const char* text) { return fromJson(text); }

TEST_F(StoreTest, WritesChangeWhatTheySayAndNothingElse) {
  // The number is 2^53 + 1, which a double cannot hold: on a way through one it would come back as
  // 9007199254740992.
  constexpr const char* before = R"({"a":{"x":1,"deep":{"k":1}},"n":9007199254740993,"list":[1,2]})";
  struct Case {
    const char* name;
    // A pointer to the member, so that one loop can try `set`, `merge` and `update` alike.
    Task<> (Documents::*write)(std::string, Map);
    Map fields;
    const char* after;
  } cases[] = {
      {"set replaces all", &Documents::set, {{"b", 1}}, R"({"b":1})"},
      {"merge goes key by key at every depth", &Documents::merge, json(R"({"a":{"deep":{"l":2}},"b":true})").map(),
       R"({"a":{"x":1,"deep":{"k":1,"l":2}},"n":9007199254740993,"list":[1,2],"b":true})"},
      {"update replaces each named field whole", &Documents::update, json(R"({"a":{"y":2}})").map(),
       R"({"a":{"y":2},"n":9007199254740993,"list":[1,2]})"},
      {"increment adds exactly, and to nothing",
       &Documents::update,
       {{"n", increment(1)}, {"m", increment(-2)}},
       R"({"a":{"x":1,"deep":{"k":1}},"n":9007199254740994,"list":[1,2],"m":-2})"},
      {"increment in a merge",
       &Documents::merge,
       {{"a", Map{{"x", increment(0.5)}}}},
       R"({"a":{"x":1.5,"deep":{"k":1}},"n":9007199254740993,"list":[1,2]})"},
      {"union appends what is missing, once",
       &Documents::update,
       {{"list", arrayUnion({2, 3, 3})}},
       R"({"a":{"x":1,"deep":{"k":1}},"n":9007199254740993,"list":[1,2,3]})"},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    // Replaces the whole document, so nothing of the case before is left.
    wait(documents.set("USER/a", json(before).map()));
    // An increment of an absent field begins at 0, so "m" becomes -2 and stands at the end. The
    // union of [1,2] with 2, 3, 3 finds the 2 there and appends one 3.
    wait((documents.*one.write)("USER/a", one.fields));
    EXPECT_EQ(stored("USER/a"), one.after);
  }
  EXPECT_EQ(stored("USER/b"), "absent");
  // An update needs a document that is there, while a merge makes one: its increment of 7 begins
  // at nothing and leaves 7.
  EXPECT_THROW(wait(documents.update("USER/b", {{"a", 1}})), Absent);
  wait(documents.merge("USER/b", {{"n", increment(7)}}));
  EXPECT_EQ(stored("USER/b"), R"({"n":7})");
  wait(documents.remove("USER/b"));
  EXPECT_EQ(stored("USER/b"), "absent");
  // "USER" alone names a collection and no document. The second path has four parts, as many as a
  // document may have, but one of them is empty.
  EXPECT_THROW(wait(documents.get("USER")), Error);
  EXPECT_THROW(wait(documents.set("USER//a/b", {})), Error);
}

TEST_F(StoreTest, ATransactionDoesAllOfItOrNothing) {
  wait(documents.set("USER/a", {{"gold", 5}}));
  auto pay = [](std::int64_t price) {
    return [price](Transaction& together) -> Value {
      // There is no such letter: removing what is absent must not make the transaction fail.
      together.remove("USER/a/mailBox/1");
      std::int64_t gold = (*together.get("USER/a"))["gold"].integer() - price;
      together.update("USER/a", {{"gold", gold}});
      together.set("USER/b", {{"gold", price}});
      // Reads its own write back before anything is committed, and throws only after both players
      // were written, so there is something to undo.
      if (together.get("USER/a")->find("gold")->integer() < 0) throw std::runtime_error("too dear");
      List rich;
      for (auto& user : together.find("USER", {.where = {{"gold", Compare::greater, 2}}})) rich.push_back(user.id);
      return rich;
    };
  };
  // 5 - 3 leaves "a" with 2, and "b" gets 3. The query inside the transaction sees both writes and
  // finds only "b" above 2.
  EXPECT_EQ(wait(documents.transact("USER/a", pay(3))), Value(List{"b"}));
  // 2 - 4 is below zero, so the writes of -2 and 4 are taken back and the amounts of the first
  // payment stay.
  EXPECT_THROW(wait(documents.transact("USER/a", pay(4))), std::runtime_error);
  EXPECT_EQ(stored("USER/a"), R"({"gold":2})");
  EXPECT_EQ(stored("USER/b"), R"({"gold":3})");
}

TEST_F(StoreTest, ATransactionLeavesOutWhatCannotBeDoneBesidesIt) {
  // No server takes such a name into its index, and it says so only when a later part reads, or at the end.
  const Map odd{{"accountLV", Map{{"nick", std::string(1, '\0')}}}};
  // The same test also runs with the store on a server, where two of the parts below end
  // differently.
  bool isOnServer = bool(local::Store::onServer);
  auto work = [odd](Transaction& together) -> Value {
    together.set("USER/own", {});
    auto nothing = [](Transaction&) {};
    auto put = [&](const char* id, std::function<void(Transaction&)> then) {
      // Copies `id` and `then`, so that the part does not depend on the variables of `put`.
      together.besides([=](Transaction& part) {
        part.set(fmt::format("USER/{}", id), {});
        then(part);
      });
    };
    put("a", [&](Transaction& part) { part.set("LIVE_USER/a", odd); });
    put("b", [](Transaction& part) { part.get("USER/x"); });
    put("c", [](Transaction&) { throw Error("nobody may do that"); });
    put("d", [&](Transaction& part) { part.set("LIVE_USER/d", odd); });
    put("e", nothing);
    return {};
  };
  auto there = [&] {
    std::string all;
    for (auto& one : wait(documents.find("USER"))) all += one.id + " ";
    return all;
  };
  wait(documents.transact("USER/own", work));
  // "c" had written its user before it threw, and loses it in both cases. On a server "a" and "d"
  // go as well, but "b", whose read brings the refusal of "a" to light, stays.
  EXPECT_EQ(there(), isOnServer ? "b e own " : "a b d e own ");

  // A part that throws a plain `Error` is merely left out, as "c" was. One that throws
  // `Unavailable` ends the whole transaction, and then "f", which had gone well before it, must
  // not stay either.
  for (bool isLost : {false, true}) {
    SCOPED_TRACE(isLost ? "a part finds nobody" : "the transaction itself fails");
    auto failing = [isLost](Transaction& together) -> Value {
      together.besides([](Transaction& part) { part.set("USER/f", {}); });
      together.besides([isLost](Transaction&) {
        if (isLost) throw Unavailable("the line is gone");
      });
      if (!isLost) throw Error("nobody may do that");
      return {};
    };
    EXPECT_THROW(wait(documents.transact("USER/own", failing)), Error);
    EXPECT_EQ(stored("USER/f"), "absent");
  }
}

TEST_F(StoreTest, ATransactionReadsWhatIsThereHoweverOftenItsLikeHasReadBefore) {
  TestWorld other;
  // Shares the store but not the world, so its writes come from another device.
  LocalBackend second(other.world, backend.store(), {.device = "second"});
  // Makes the same reads in the same order at each run, before and after writes of its own, so
  // that an answer kept from an earlier run would show.
  auto look = [](Transaction& together) -> Value {
    std::string all = together.get("G/a") ? "a" : "-";
    for (auto& one : together.find("G")) all += one.id;
    together.set("G/own", {});
    together.remove("G/b");
    all += '/';
    for (auto& one : together.find("G")) all += one.id;
    all += together.get("G/b") ? "b" : "-";
    // Leaves no "own" to the next run; the removal of "b" stays.
    together.remove("G/own");
    return all;
  };
  // First run: no "a", the list is "b", then "own" after the writes, and "b" is gone: "-b/own-".
  // In the third "a" is found and the list is "ac", which makes "aac", then "acown" and "-".
  for (auto [written, expected] : {std::pair("G/b", "-b/own-"), {"G/c", "-c/cown-"}, {"G/a", "aac/acown-"}}) {
    answer(other, second.documents().set(written, {}));
    EXPECT_EQ(wait(documents.transact("G", look)), Value(expected));
  }
}

TEST_F(StoreTest, QueriesFilterOrderAndLimit) {
  auto add = [&](std::string id, const char* fields) { wait(documents.set("RANK/" + id, json(fields).map())); };
  add("b", R"({"rank":2,"who":{"nick":"Ann"}})");
  // The quote has to stay a part of the value when it is stored, and also when the query below
  // looks for it.
  add("a", R"({"rank":10,"who":{"nick":"Bo'; DROP TABLE documents;--"}})");
  add("d", R"({"rank":"1"})");
  add("c", R"({"who":{"nick":"Ann"}})");
  // Lies in a collection below RANK/a and must not turn up among the documents of RANK, though its
  // rank would fit.
  wait(documents.set("RANK/a/LOG/1", {{"rank", 1}}));

  auto ids = [&](Query query) {
    std::string all;
    for (auto& found : wait(documents.find("RANK", std::move(query)))) all += found.id;
    return all;
  };
  EXPECT_EQ(ids({}), "abcd");
  // A comparison with a number leaves out "d", whose rank is a text, and "c", which has none.
  EXPECT_EQ(ids({.where = {{"rank", Compare::less, 101}}}), "ab");
  // Rank 2 comes before 10; ordered as texts it would be the other way round.
  EXPECT_EQ(ids({.where = {{"rank", Compare::less, 101}}, .order = "rank"}), "ba");
  // Both conditions must hold: 2 is not above 2.5, and 10 is still allowed by the second.
  EXPECT_EQ(ids({.where = {{"rank", Compare::greater, 2.5}, {"rank", Compare::lessOrEqual, 10}}}), "a");
  EXPECT_EQ(ids({.where = {{"who.nick", Compare::equal, "Ann"}}, .limit = 1}), "b");
  EXPECT_EQ(ids({.where = {{"who.nick", Compare::equal, "Bo'; DROP TABLE documents;--"}}}), "a");
  EXPECT_EQ(ids({.descending = true, .limit = 3}), "dcb");
  // Without an `order` the ids decide, also backwards: of "a" and "b" the last comes first, and
  // the limit counts after the filter.
  EXPECT_EQ(ids({.where = {{"rank", Compare::less, 101}}, .descending = true, .limit = 1}), "b");
  EXPECT_EQ(ids({.order = "rank", .descending = true, .limit = 2}), "da");  // texts stand behind numbers
}

TEST_F(StoreTest, AnswersKeepTheOrderOfTheCallsAndNeverComeInside) {
  wait(documents.set("USER/a/ConnectTime/UserVan", {{"UserVan", 5}}));
  std::string order;
  auto note = [&](Task<std::optional<Map>> task, std::string name) -> Task<> {
    // What a lambda captures lies in the lambda and not in the coroutine's frame. The copied
    // pointer is in the frame and is there after the wait.
    std::string* to = &order;
    co_await task;
    *to += name;
  };
  note(documents.get("USER/a"), "1").forget();
  Subscription watch = documents.watch("USER/a/ConnectTime",
                                       [&](std::vector<Document> found) { order += fmt::format("w{}", found.size()); });
  note(documents.get("USER/a"), "2").forget();
  documents.set("USER/a/ConnectTime/LastConnectTime", {{"LastConnectTime", 6}}).forget();
  note(documents.get("USER/a"), "3").forget();
  // Not one answer may arrive within the call that asked for it.
  EXPECT_EQ(order, "");
  test.frames(2);
  // The watch tells its first content, one document, in its place between reads 1 and 2. The write
  // makes it two, told before read 3 is answered.
  EXPECT_EQ(order, "1w12w23");

  // What is on its way to a listener that stops is dropped.
  documents.set("USER/a/ConnectTime/UserVan", {{"UserVan", 7}}).forget();
  test.world.queue().settle();
  // Stops after the write but before the frames that would have told of it, so the text stays as
  // it was.
  watch.stop();
  test.frames(2);
  EXPECT_EQ(order, "1w12w23");
}

TEST_F(StoreTest, TwoDevicesShareOneStore) {
  TestWorld other;
  LocalBackend second(other.world, backend.store(), {.device = "second"});
  std::vector<std::string> seen;
  Subscription live =
      backend.live().watch("LIVE/NoticeMessage", [&](LiveChange change) { seen.push_back(change.json); });
  test.frames();
  answer(other, second.live().merge("LIVE/NoticeMessage", {{"a", 1}}));
  answer(other, second.live().merge("LIVE/NoticeMessage", {{"b", "2"}}));
  test.frames();
  // Each change brings the whole value and not merely what was merged: the second still holds "a".
  EXPECT_EQ(seen, (std::vector<std::string>{"", R"({"a":1})", R"({"a":1,"b":"2"})"}));
  answer(other, second.live().merge("LIVE/NoticeMessage/c", {{"d", 3}}));
  answer(other, second.live().merge("LIVE/NoticeMessage/c", {{"e", 4}}));
  test.frames();
  EXPECT_EQ(seen.back(), R"({"a":1,"b":"2","c":{"d":3,"e":4}})") << "a member of the value";

  // The guest belongs to the store, so both devices get the same id. Who is signed in belongs to
  // the device: the second begins with nobody, and its leaving does not sign out the first.
  auto guest = wait(backend.auth().signIn({}));
  EXPECT_FALSE(second.auth().user());
  EXPECT_EQ(answer(other, second.auth().signIn({})).id, guest.id);
  second.auth().signOut();
  other.frames(2);
  EXPECT_FALSE(second.auth().user());
  EXPECT_TRUE(backend.auth().user());
}

// --- what outlives the process ---

std::string bytesOf(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(in), {});
}

// One run of the game on a folder. `backend` is a pointer because the folder has to be set in the
// device first; declared after `test`, it is destroyed before the world it uses.
struct OnDisk {
  TestWorld test;
  std::unique_ptr<LocalBackend> backend;
  explicit OnDisk(const TestFolder& folder) {
    test.device.player = folder.path;
    backend = std::make_unique<LocalBackend>(test.world);
  }
  Documents& documents() { return backend->documents(); }
  template <class T>
  T wait(Task<T> task) {
    return answer(test, std::move(task));
  }
};

TEST(StoreOnDisk, WritesThatNobodyAwaitsAreFinishedBeforeTheEnd) {
  TestFolder folder;
  {
    OnDisk first(folder);
    // Nobody waits for these, and no frame passes. Only the end of `first` makes sure of them, as
    // the store finishes what was begun.
    for (int i = 0; i < 50; i++) first.documents().set(fmt::format("LOG/{:02}", i), {{"i", i}}).forget();
    first.backend->stats().log("Stage_clear5");
  }
  OnDisk second(folder);
  EXPECT_EQ(second.wait(second.documents().find("LOG")).size(), 50u);
}

TEST(StoreOnDisk, TwoGamesMayMakeItAtTheSameMoment) {
  for (int i = 0; i < 100; i++) {
    TestFolder folder;
    // Both are begun before either is awaited, so that they can meet while the file is being made.
    // That is a matter of luck, hence a hundred new folders.
    OnDisk first(folder), second(folder);
    ASSERT_EQ(first.wait(first.backend->auth().prepare()), "available") << i;
    ASSERT_EQ(second.wait(second.backend->auth().prepare()), "available") << i;
  }
}

TEST(StoreOnDisk, TheGuestStaysTheSame) {
  TestFolder folder;
  std::string id;
  {
    OnDisk first(folder);
    EXPECT_EQ(first.wait(first.backend->auth().prepare()), "available");
    // Preparing signs nobody in on a new folder. In the second run below it brings back the player
    // who was signed in.
    EXPECT_FALSE(first.backend->auth().user());
    id = first.wait(first.backend->auth().signIn({})).id;
    EXPECT_EQ(id.size(), 28u);
  }
  OnDisk second(folder);
  auto& auth = second.backend->auth();
  second.wait(auth.prepare());
  ASSERT_TRUE(auth.user());
  EXPECT_EQ(auth.user()->id, id);

  // A further login of the same player leads to the same player, and a player of his own elsewhere.
  EXPECT_TRUE(second.wait(auth.link({.provider = provider::store})).has(provider::store));
  auth.signOut();
  second.test.frames(2);
  EXPECT_FALSE(auth.user());
  // A login not yet seen makes a new player. He cannot link the `store` login, which belongs to
  // the first one, and signing in with that leads back to the first id.
  EXPECT_NE(second.wait(auth.signIn({.provider = provider::social})).id, id);
  EXPECT_THROW(second.wait(auth.link({.provider = provider::store})), Refused);
  EXPECT_EQ(second.wait(auth.signIn({.provider = provider::store})).id, id);
  EXPECT_EQ(second.wait(auth.signIn({})).id, id);
  EXPECT_THROW(second.wait(auth.signIn({.provider = provider::email, .token = "secret", .email = "a@b.c"})), Refused);
}

TEST(StoreOnDisk, ADamagedFileIsAnErrorAndStaysAsItWas) {
  TestFolder folder;
  std::filesystem::path file = folder.path / "cloud.db";
  {
    OnDisk first(folder);
    // 150,000 bytes of text, so that the overwritten range from 8192 to 40,000 lies well inside
    // the file.
    for (int i = 0; i < 50; i++)
      first.wait(first.documents().set(fmt::format("USER/{}", i), {{"text", std::string(3000, 'x')}}));
  }
  // Read only after `first` has ended and its store is closed, so that the copy is a complete file
  // to damage.
  std::string sound = bytesOf(file);
  ASSERT_GT(sound.size(), 100'000u);

  // An SQLite file begins with a mark of 16 bytes. The first case puts a text of the same length
  // there, so nothing else moves.
  struct Case {
    const char* name;
    std::function<void(std::string&)> damage;
  } cases[] = {
      {"another kind of file", [](std::string& bytes) { bytes.replace(0, 16, "something else!!"); }},
      {"cut off", [](std::string& bytes) { bytes.resize(bytes.size() / 2); }},
      {"overwritten pages", [](std::string& bytes) { std::fill(bytes.begin() + 8192, bytes.begin() + 40'000, 'z'); }},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    std::string bytes = sound;
    one.damage(bytes);
    // The stream is a temporary and closes at the end of this line, before the store opens the
    // file.
    std::ofstream(file, std::ios::binary) << bytes;
    {
      OnDisk damaged(folder);
      EXPECT_NE(damaged.wait(damaged.backend->auth().prepare()), "available");
      EXPECT_THROW(damaged.wait(damaged.documents().get("USER/1")), Unavailable);
      EXPECT_THROW(damaged.wait(damaged.documents().set("USER/1", {})), Unavailable);
    }
    // Compared by hand, as EXPECT_EQ would print both files in full when they differ.
    EXPECT_TRUE(bytesOf(file) == bytes);
  }
}

TEST(StoreOnDisk, OneUnreadableDocumentIsNotAnAbsentOne) {
  TestFolder folder;
  {
    OnDisk first(folder);
    first.wait(first.documents().set("USER/a", {{"n", 1}}));
    first.wait(first.documents().set("USER/b", {{"n", 1}}));
  }
  sqlite3* raw = nullptr;
  sqlite3_open((folder.path / "cloud.db").c_str(), &raw);
  // Breaks the JSON of one row past the store; the database itself stays sound.
  ASSERT_EQ(sqlite3_exec(raw, "UPDATE documents SET json='{\"n\":' WHERE path='USER/a'", nullptr, nullptr, nullptr),
            SQLITE_OK);
  sqlite3_close(raw);
  OnDisk second(folder);
  // If this were answered as absent, a caller could begin a new document over the old one. A merge
  // has to read the old content first and fails likewise.
  EXPECT_THROW(second.wait(second.documents().get("USER/a")), Unavailable);
  EXPECT_THROW(second.wait(second.documents().merge("USER/a", {{"n", 2}})), Unavailable);
  auto others = second.wait(second.documents().find("USER"));
  ASSERT_EQ(others.size(), 1u) << "it does not hide the others";
  EXPECT_EQ(others[0].id, "b");
}

TEST(StoreOnDisk, AWriteThatWasCutOffWhileTheStoreWasMadeIsUndone) {
  TestFolder making, killed;
  sqlite3* raw = nullptr;
  sqlite3_open((making.path / "cloud.db").c_str(), &raw);
  // A failed ASSERT leaves only this lambda, and the test goes on behind the call.
  auto run = [&](const char* text) {
    ASSERT_EQ(sqlite3_exec(raw, text, nullptr, nullptr, nullptr), SQLITE_OK) << text;
  };
  // With room for one page in its cache, SQLite has to write changed pages into the file before
  // the commit. So the copy below holds half a transaction and the journal to undo it.
  run("PRAGMA cache_size=1; CREATE TABLE some(n); INSERT INTO some VALUES(zeroblob(50000)); BEGIN IMMEDIATE");
  run("UPDATE some SET n=zeroblob(60000); CREATE TABLE more(n); INSERT INTO more VALUES(zeroblob(50000))");
  std::filesystem::copy(making.path, killed.path);  // what a kill at this moment leaves
  sqlite3_close(raw);
  // Without a journal there would be nothing to undo, and the test would prove nothing.
  ASSERT_TRUE(std::filesystem::exists(killed.path / "cloud.db-journal"));
  OnDisk next(killed);
  EXPECT_EQ(next.wait(next.backend->auth().prepare()), "available");
  next.wait(next.documents().set("USER/a", {{"n", 1}}));
}

TEST(StoreOnDisk, WhoHasPlayedHereNeverBeginsAnewWithoutAWord) {
  TestFolder folder;
  {
    OnDisk first(folder);
    first.wait(first.backend->auth().signIn({}));
  }
  // These may hold content of their own, so they go too and only the damaged file is left.
  for (const char* rest : {"-wal", "-shm"}) std::filesystem::remove(folder.path / (std::string("cloud.db") + rest));
  // Opening the stream empties the file, and one byte is put in. That a player was here must
  // therefore be known from elsewhere than this file.
  std::ofstream(folder.path / "cloud.db").put('x');
  OnDisk next(folder);
  EXPECT_THAT(next.wait(next.backend->auth().prepare()), testing::HasSubstr("empty"));
}

/// A file may not grow any further, as on a full disk.
struct NoRoom {
  rlimit before{};
  NoRoom() {
    // By default this signal ends the process. Ignored, it lets the write fail with an error that
    // the store can report.
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Lowers only the soft limit: the hard one is kept, since without special rights it could not
    // be raised again. The limit holds for the whole process.
    rlimit none{4096, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  ~NoRoom() { setrlimit(RLIMIT_FSIZE, &before); }
};

TEST(StoreOnDisk, WithoutRoomItIsNotReachableUntilThereIsSomeAgain) {
  TestFolder folder;
  OnDisk game(folder);
  game.wait(game.documents().set("USER/a", {{"n", 1}}));
  {
    NoRoom full;
    EXPECT_THROW(game.wait(game.documents().set("USER/a", {{"text", std::string(100000, 'x')}})), Unwritable);
    EXPECT_FALSE(game.backend->reachable());
    // Reading needs no room, and shows that the failed write left the old content.
    EXPECT_EQ((*game.wait(game.documents().get("USER/a")))["n"].integer(), 1);
    // Waiting alone must not make it reachable while there is still no room.
    game.test.frames(300);
    EXPECT_FALSE(game.backend->reachable());
  }
  game.test.frames(130);
  game.backend->reachable();  // whoever asks makes it look
  game.test.frames(2);
  EXPECT_TRUE(game.backend->reachable());
  game.wait(game.documents().set("USER/a", {{"n", 2}}));
}

/// Saves as the game does, in two writes, and reports each finished pair until it is killed.
[[noreturn]] void saveForEver(const TestFolder& folder, int report) {
  OnDisk game(folder);
  // Goes on behind the last finished pair. Killed after the parts of 8 but before its level, it
  // finds level 7 and writes 8 again.
  auto level = game.wait(game.documents().get("USER/a"));
  for (std::int64_t i = level ? (*level)["level"].integer() + 1 : 1;; i++) {
    Map parts;
    for (int part = 0; part < 40; part++)
      parts.set(fmt::format("part{}", part), Map{{"i", i}, {"text", std::string(500, 'x')}});
    // The first round has no document yet, and an update would fail with `Absent`.
    if (i == 1)
      game.wait(game.documents().merge("USER/a", parts));
    else
      game.wait(game.documents().update("USER/a", parts));
    // Written only when the parts are answered, so the level can be one behind them but not ahead.
    game.wait(game.documents().merge("USER/a", {{"level", i}}));
    if (write(report, &i, sizeof i) != sizeof i) _exit(1);
  }
}

TEST(StoreOnDisk, AKilledProcessLeavesEachWriteWholeOrUndone) {
  TestFolder folder;
  // A fixed seed repeats the same row of saves and delays; where exactly a kill falls still
  // depends on the machine.
  Random random(7);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 40;
  std::int64_t answered = 0;
  for (int round = 0; round < kills; round++) {
    int saves = random.range(0, 4) + 1, delay = random.range(0, 3000);
    answered = killedAmid(answered, saves, delay, [&](int report) { saveForEver(folder, report); });

    OnDisk after(folder);
    ASSERT_EQ(after.wait(after.backend->auth().prepare()), "available");
    auto found = after.wait(after.documents().get("USER/a"));
    ASSERT_TRUE(found);
    std::int64_t i = (*found)["part0"]["i"].integer(), level = (*found)["level"].integer();
    // One ahead means that the kill came between the two writes of a pair.
    EXPECT_TRUE(i == level || i == level + 1) << i << " " << level;
    // The level may be higher than the last report, as a kill can also fall between the write and
    // its report.
    EXPECT_GE(level, answered) << "an answered write is lost";
    // The forty parts were one write, so a single differing number would be half of one.
    for (int part = 0; part < 40; part++) EXPECT_EQ((*found)[fmt::format("part{}", part)]["i"].integer(), i);
  }
}

}  // namespace
