// Which names the server of a group takes, beside what the game's own windows let somebody type. It asks the server
// that CLOUD_SERVER names: tools/serve/temporary game_test --gtest_filter=NamesOnServer.*
#include <gtest/gtest.h>
#include <utf8proc.h>

#include "engine/cloud/shared/Connection.h"
#include "game/guild/join/QX_GuildPopupMakeBase.h"
#include "game/services/account/QX_NickNamePanel.h"
#include "game/tables/sheets/ShippedSheets.h"

namespace {

// UTF-8 takes one to four bytes for a sign, so the length has to go into the string along with the
// buffer, which has no zero at its end.
std::string Sign(int code) {
  utf8proc_uint8_t bytes[4];
  return {reinterpret_cast<char*>(bytes), std::size_t(utf8proc_encode_char(code, bytes))};
}

bool IsSign(int code) { return code < 0xd800 || code > 0xdfff; }  // the others are halves of one

}  // namespace

TEST(NamesOnServer, AreThoseThatTheGameAllows) {
  const char* address = std::getenv("CLOUD_SERVER");
  if (!address) GTEST_SKIP() << "without a server";
  ShippedSheets shipped;
  engine::cloud::shared::Connection server({{"dbname", address}});
  // Only this one fault means a forbidden sign. A name with another fault counts as allowed here,
  // and so it does for the guild below.
  auto nick = [](const std::string& name) { return QX_NickNamePanel::FaultOf(name, "") != "UI_ETC_136"; };
  auto guild = [](const std::string& name) { return QX_GuildPopupMakeBase::FaultOf(name) != "TribeText_063"; };
  struct {
    const char* what;
    std::string before, behind;
    bool (*isAllowed)(const std::string& name);
    const char* question;
  } rules[] = {
      {"behind the first sign of a player's name", "A", "", nick, "cloud.is_name('A' || chr(code))"},
      {"as the first sign of a player's name", "", "A", nick, "cloud.is_name(chr(code) || 'A')"},
      {"in a guild's name", "A", "", guild, "cloud.is_guild_name('A' || chr(code))"},
  };
  for (auto& rule : rules) {
    // The two series leave out the same gap as IsSign: 55295 is 0xd7ff and 57344 is 0xe000. Zero
    // is missing on both sides, as PostgreSQL cannot hold it in a text.
    std::string all = fmt::format(
        "SELECT code FROM (SELECT generate_series(1, 55295) UNION ALL SELECT generate_series(57344, 1114111)) AS signs "
        "(code) "
        "WHERE {} ORDER BY code",
        rule.question);
    auto found = server.run({{all.c_str()}});
    std::vector<int> allowed, expected;
    for (int row = 0; row < found[0].rows(); row++) allowed.push_back(int(found[0].integer(row, 0)));
    for (int code = 1; code <= 0x10ffff; code++)
      if (IsSign(code) && rule.isAllowed(rule.before + Sign(code) + rule.behind)) expected.push_back(code);
    std::vector<int> differing;
    // Needs both lists in ascending order; ORDER BY sees to the one and the counting loop to the
    // other.
    std::ranges::set_symmetric_difference(allowed, expected, std::back_inserter(differing));
    // The message is only put together on failure, so differing[0] is not touched when the list is
    // empty.
    EXPECT_TRUE(differing.empty()) << differing.size() << " signs " << rule.what << ", the first one is U+" << std::hex
                                   << differing[0];
    // Two empty lists would agree as well; this makes sure that something was compared.
    EXPECT_GT(expected.size(), 60u);
  }
}
