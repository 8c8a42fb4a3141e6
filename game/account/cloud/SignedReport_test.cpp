#include "game/account/cloud/SignedReport.h"

#include <gtest/gtest.h>

#include "engine/cloud/local/Database.h"

using namespace engine::cloud::local;

TEST(SignedReport, BearsTheNameOfItsSender) {
  auto database = openMemory();
  Records::transaction(*database, [](Records& records) {
    records.set("LIVE_USER/bob", {{"accountLV", engine::Map{{"nick", "Bob"}}}});
    ServerRequest request;
    request.player = "bob", request.path = "LIVE/RaidSetMyLog";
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
    };
    for (auto& one : cases) {
      request.body = one.sent;
      EXPECT_EQ(SignedReport(records, request), one.taken);
    }
  });
}
