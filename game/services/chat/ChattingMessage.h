#pragma once
// What travels as the content of a chat message: the text, and behind it what its writer tells about himself, with
// nothing in between. Every client of a branch reads what every other one writes, so nothing here may change:
//
//   hi$R$$L$02357P3P120GWolves       the text; the language 023; place 57 of the road; face 3; level 120; the guild
//
// Messages of operators are plain text.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {
enum class Language;
namespace cloud {
struct ChatMessage;
}
}  // namespace engine

struct ChattingMessage {
  std::string text;
  int language = -1;
  std::uint64_t ranking = 0;
  int icon = 0;
  int level = 0;
  std::string guild;  ///< empty without one

  std::string Content() const;
  /// None when its writer has told nothing about himself.
  static std::optional<ChattingMessage> Read(const std::string& content);
  /// What a message says; besides it, what its writer told about himself.
  static std::string Message(const engine::cloud::ChatMessage& message, std::uint64_t& ranking, int& icon,
                             std::string& guild, int& language);
  /// Whether its writer's device speaks the language of this one.
  static bool isMessageLocal(const engine::cloud::ChatMessage& message);

  /// The number that a device's language has in messages.
  static int LanguageNumber(engine::Language language);
  static int DeviceLanguage();

  static constexpr std::string_view Operator = "@";  ///< stands in the ids of operators, and in no others
  static bool IsOperator(std::string_view senderId) { return senderId.find(Operator) != senderId.npos; }

  /// What can be sent: for each half of a sign that needs two of UTF-16, such as an emoji, there is one space.
  static std::string WithoutSurrogates(std::string_view text);
  /// What others send has no length that could be relied on: cuts a line at what a player may write, that of an
  /// operator later, and what the writer tells about himself where nothing true is left.
  static void Limit(engine::cloud::ChatMessage& message);
  static constexpr int LongestLine = 100, LongestOfOperator = 400;
  /// The text, or as much of it as has the room of the pattern, and three dots.
  static std::string Shortened(std::string_view text, std::string_view pattern);

  /// Seconds since 1970-01-01 00:00 UTC of "2026-01-31T12:00:00.000Z" or "...+09:00"; 0 for what is no time.
  static double Seconds(const std::string& createdAt);
};
