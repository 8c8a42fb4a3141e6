/*
 * Checks that what a player sends is rewritten under his own name, and that a command can write
 * only for the player who asks. The first test gives bodies straight to SignedReport and compares
 * the text that comes back. The second goes through AnswerSigned with a small command of its own,
 * and looks only at whether an error leaves the transaction. Both work on databases in memory.
 */
#include "game/account/cloud/SignedReport.h"

#include <gtest/gtest.h>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Database.h"

using namespace engine::cloud::local;

TEST(SignedReport, BearsTheNameOfItsSender) {
  auto database = openMemory();
  Records::transaction(*database, [](Records& records) {
    // SignedReport looks for the account under the branch and the player, here "LIVE_USER/bob", so
    // the branch in the path below has to match this key.
    records.set("LIVE_USER/bob", {{"accountLV", engine::Map{{"nick", "Bob"}}}});
    ServerRequest request;
    request.player = "bob", request.path = "LIVE/RaidSetMyLog";
    // A body in which nothing changes comes back letter for letter; any change writes the JSON
    // anew, which is why the space before the inner list is gone in `taken`. The guild's name has
    // 13 signs and keeps 12, although each of them takes three bytes.
    struct Case {
      const char *sent, *taken;
    } const cases[] = {
        {R"({"account":"bob","nick":"Ann"})", R"({"account":"bob","nick":"Bob"})"},
        {R"({"account":"bob","record":"{\"account\":\"bob\",\"nick\":\"Ann\"}"})",
         R"({"account":"bob","record":"{\"account\":\"bob\",\"nick\":\"Bob\"}"})"},
        {R"({"account":"\u0062ob","nick":"Ann"})", R"({"account":"bob","nick":"Bob"})"},
        {R"({"record":" [{\"account\":\"\\u0062ob\",\"nick\":\"Ann\"}]"})",
         R"({"record":"[{\"account\":\"bob\",\"nick\":\"Bob\"}]"})"},
        {R"([{"UserFirebaseID":"bob","UserNickName":"Ann"}])", R"([{"UserFirebaseID":"bob","UserNickName":"Bob"}])"},
        {R"({"account":"bob","foe":{"account":"ann","nick":"Ann"}})",
         R"({"account":"bob","foe":{"account":"ann","nick":"Ann"}})"},
        {R"({"account":"bob","text":"{bob"})", R"({"account":"bob","text":"{bob"})"},
        {R"({"tribeName":"거미거미거미거미거미거미와"})", R"({"tribeName":"거미거미거미거미거미거미"})"},
        {R"({"ACCOUNT":"bob","NICK":"Ann"})", R"({"account":"bob","nick":"Bob"})"},
        {R"({"record":"{\"Account\":\"bob\",\"nick\":7}"})", R"({"record":"{\"account\":\"bob\",\"nick\":\"Bob\"}"})"},
    };
    for (auto& one : cases) {
      request.body = one.sent;
      EXPECT_EQ(SignedReport(records, request), one.taken);
    }
    // Both texts are cut to 1000 signs, the one within the inner record too. With the keys and
    // quotes that makes a little over 2000, hence the bound of 2100.
    const std::string digits(50'000, '9');
    request.body = fmt::format(R"({{"log":"{{\"TeamAttack\":\"{}\"}}","team":"{}"}})", digits, digits);
    EXPECT_LT(SignedReport(records, request).size(), 2100u);
    // A zero sign is refused in a value as well as in a key, and so are two spellings of one
    // field. An error from an inner record comes through, since only a failure to read it as JSON
    // is caught.
    for (const char* refused :
         {R"({"text":"\u0000"})", R"({"record":"{\"a\\u0000\":1}"})", R"({"account":"bob","nick":"Bob","NICK":"Ann"})",
          R"({"account":"bob","record":"{\"account\":\"bob\",\"ACCOUNT\":\"ann\"}"})"}) {
      request.body = refused;
      EXPECT_THROW(SignedReport(records, request), engine::cloud::Error) << refused;
    }
  });
}

TEST(SignedReport, ChangesWhatIsItsSendersAndNothingElse) {
  // Writes the body down unless it holds "look", so that each case decides by its text whether the
  // request changes a record.
  static const ServerCommand note({1}, "Note", [](Records& records, const ServerRequest& request) -> std::string {
    if (request.body.find("look") == std::string::npos) records.set("NOTES/one", {{"body", request.body}});
    return "done";
  });
  // Naming another player passes as long as nothing is written. An "account" that is there but
  // empty, null or a list is not "bob" either, while a body without the field names nobody.
  struct Case {
    const char* sent;
    bool passes;
  } const cases[] = {
      {R"({"account":"bob"})", true},
      {R"({"account":"ann","look":1})", true},
      {"{}", true},
      {"", true},
      {R"({"account":"ann"})", false},
      {R"({"ACCOUNT":"ann"})", false},
      {R"({"account":"bob/x"})", false},
      {R"({"account":""})", false},
      {R"({"account":["bob"]})", false},
      {R"({"account":null})", false},
  };
  for (auto& one : cases) {
    auto database = openMemory();
    ServerRequest request;
    request.player = "bob", request.path = "LIVE/Note", request.port = 1, request.body = one.sent;
    // The check comes after the command has run, so the error has to leave through the
    // transaction's function.
    auto ask = [&] { Records::transaction(*database, [&](Records& records) { AnswerSigned(records, request); }); };
    if (one.passes)
      EXPECT_NO_THROW(ask()) << one.sent;
    else
      EXPECT_THROW(ask(), engine::cloud::Error) << one.sent;
  }
}
