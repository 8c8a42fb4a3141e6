/*
 * Checks, with records in memory, what becomes of a request to speak before its line is stored.
 * Speaker.cpp hooks itself in when the program starts, so it has to be linked in but is not called
 * here.
 */
#include <gtest/gtest.h>

#include "engine/cloud/local/Database.h"
#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "game/services/chat/ChattingMessage.h"

namespace {

using namespace engine::cloud::local;

TEST(Speaker, SpeaksUnderHisOwnNameAndFaceWhateverHisProgramSays) {
  auto database = openMemory();
  Records records(*database);
  records.setLive("CHAT/CHANNELS", R"(["LIVE"])");
  records.set("LIVE_USER/bob", {{"accountLV", engine::Map{{"nick", "Bob"}, {"iconNum", 4}}}});
  ServerRequest request;
  request.path = "CHAT/Say", request.player = "bob";
  request.body = engine::toJson(engine::Map{{"channel", "channel-LIVE"},
                                            {"name", "Ann"},
                                            {"profile", "7"},
                                            {"text", ChattingMessage{"hi", 1, 57, 7, 120, "Wolves"}.Content()}});
  answerRequest(records, request);
  engine::Value said = engine::fromJson(records.live("CHAT/channel-LIVE").value_or("[]"));
  ASSERT_EQ(said.list().size(), 1);
  EXPECT_EQ(said.list()[0]["name"].text(), "Bob");
  EXPECT_EQ(said.list()[0]["profile"].text(), "4");
  // Only the face changes, from the 7 that was sent to the account's 4; the rest of the packed
  // text stays.
  EXPECT_EQ(said.list()[0]["text"].text(), (ChattingMessage{"hi", 1, 57, 4, 120, "Wolves"}.Content()));

  request.player = "nobody";
  EXPECT_THROW(answerRequest(records, request), engine::cloud::Error);

  records.setLive("LIVE/ChattingBlock", R"({"bob":1000})");
  // A silence holds while its end lies after the line: 1000 > 999 refuses, 1000 > 1000 does not,
  // and a throw at the second would fail the test.
  request.player = "bob", request.time = 999;
  EXPECT_THROW(answerRequest(records, request), engine::cloud::Error);
  request.time = 1000;
  answerRequest(records, request);
}

}  // namespace
