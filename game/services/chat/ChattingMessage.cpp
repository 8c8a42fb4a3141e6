/*
 * Packs what a player tells about himself into the text of a chat message and takes it apart
 * again. Content writes the format, and Read looks for it behind the last $R$, leaving defaults
 * for what is missing or unreadable; Message and isMessageLocal build on Read. The rest measures
 * UTF-8 by the first byte of each sign, in units of UTF-16 or in width, to cut messages and names
 * to size, and turns times of creation into seconds by which messages can be sorted.
 */
#include "game/services/chat/ChattingMessage.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <vector>

#include "engine/cloud/Chat.h"
#include "engine/device/Device.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/time/DateTime.h"
#include "game/services/chat/ChattingControl.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

// Gives at least one piece, the whole text when the separator is missing, so [0] and back() need
// no check. The pieces are views and last only as long as the text.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> pieces;
  for (std::size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + separator.size()))
    pieces.push_back(text.substr(0, at));
  pieces.push_back(text);
  return pieces;
}

template <class T>
void Read(std::string_view digits, T& number) {
  T read{};
  auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), read);
  // All or nothing: 57 is taken, while an empty text, 5x or a number too large leaves the default
  // as it was.
  if (fault == std::errc() && end == digits.data() + digits.size()) number = read;
}

// Nothing parts the language from the ranking behind it, so its width is fixed: 02357 is language
// 23 and ranking 57.
constexpr std::size_t languageDigits = 3;

int LenientNumber(std::string_view digits) { return GameManager::GetParse_Int(Value(digits)); }

constexpr std::size_t longestTold = 200, longestName = 100;  // bytes

/// How many units of UTF-16 a sign takes that begins with this byte; 0 inside of one.
int Units(char first) { return (first & 0xC0) == 0x80 ? 0 : std::uint8_t(first) >= 0xF0 ? 2 : 1; }

/// How wide it is: signs of Korean and its neighbours take the room of two letters. Those of Thai and Vietnamese, which
/// begin with a smaller byte, do not.
int Width(char first) { return (first & 0xC0) == 0x80 ? 0 : std::uint8_t(first) >= 0xE3 ? 2 : 1; }

/// The beginning of the text that takes no more than so much room; `measure` tells that of each byte.
std::string_view Beginning(std::string_view text, int room, int (*measure)(char)) {
  // Bytes inside a sign measure 0, so the room runs out only at a first byte and no sign is split.
  // With room for 3, ab and an emoji: 1 is left after b, the emoji takes 2, and ab remains.
  for (std::size_t i = 0; i < text.size(); i++)
    if ((room -= measure(text[i])) < 0) return text.substr(0, i);
  return text;
}

}  // namespace

// --- the format ------------------------------------------------------------------------------------------------------

std::string ChattingMessage::Content() const {
  using Chat = ChattingControl;
  return fmt::format("{}{}{}{:03}{}{}{}{}{}{}{}", text, Chat::ChattingSplit, Chat::ChattingLocalSplit, language,
                     ranking, Chat::ChattingPSplit, icon, Chat::ChattingPSplit, level, Chat::ChattingGSplit, guild);
}

std::optional<ChattingMessage> ChattingMessage::Read(const std::string& content) {
  auto pieces = Split(content, ChattingControl::ChattingSplit);
  if (pieces.size() < 2) return {};
  // Only the last $R$ counts, so a text may hold one itself: a$R$b$R$$L$0011P2P3G gives a$R$b.
  std::string_view told = pieces.back();
  ChattingMessage read;
  read.text = content.substr(0, content.size() - told.size() - ChattingControl::ChattingSplit.size());
  // Without $L$, or with fewer than three characters behind it, the language keeps its default and
  // told is read from its start.
  if (auto parts = Split(told, ChattingControl::ChattingLocalSplit);
      parts.size() > 1 && parts[1].size() >= languageDigits) {
    read.language = LenientNumber(parts[1].substr(0, languageDigits));
    told = parts[1].substr(languageDigits);
  }
  auto numbers = Split(told, ChattingControl::ChattingPSplit);
  // A piece may run on into the guild: 57P3GWolves has 3GWolves as its second, which is cut to 3,
  // and the level stays unset.
  auto number = [&](std::size_t at) { return Split(numbers[at], ChattingControl::ChattingGSplit)[0]; };
  ::Read(numbers[0], read.ranking);
  // The :: reaches the helper above, which the member of the same name would hide.
  if (numbers.size() > 1) ::Read(number(1), read.icon);
  if (numbers.size() > 2) ::Read(number(2), read.level);
  // The first G ends the numbers, so a guild called GoGo stays whole. The 1 relies on a separator
  // of one letter.
  if (std::size_t at = told.find(ChattingControl::ChattingGSplit); at != told.npos) read.guild = told.substr(at + 1);
  return read;
}

std::string ChattingMessage::Message(const cloud::ChatMessage& message, std::uint64_t& ranking, int& icon,
                                     std::string& guild, int& language) {
  auto read = Read(message.text);
  // Plain text yields the defaults, so no output keeps the value of an earlier message.
  ChattingMessage told = read.value_or(ChattingMessage());
  ranking = told.ranking, icon = told.icon, guild = told.guild, language = told.language;
  if (read) return told.text;
  // What operators say to everybody may be the key of a text: each reads it in his own language.
  return IsOperator(message.sender.id) ? LocalizationUI::GetUiText(message.text) : message.text;
}

bool ChattingMessage::isMessageLocal(const cloud::ChatMessage& message) {
  std::uint64_t ranking;
  int icon, language;
  std::string guild;
  Message(message, ranking, icon, guild, language);
  // Plain text has the language -1, which no device has. Devices in unlisted languages share 99
  // and count as local to each other.
  return language == ChattingMessage::DeviceLanguage();
}

/// Written down one by one: other versions of the game know them by these numbers, whatever the order of the languages
/// is in this one. New languages take new numbers, of three digits at most.
int ChattingMessage::LanguageNumber(Language language) {
  switch (language) {
    case Language::english:
      return 1;
    case Language::korean:
      return 2;
    case Language::german:
      return 3;
    case Language::russian:
      return 4;
    case Language::vietnamese:
      return 5;
    case Language::spanish:
      return 6;
    case Language::chineseSimplified:
      return 7;
    case Language::chineseTraditional:
      return 8;
    case Language::thai:
      return 9;
    case Language::portuguese:
      return 10;
    case Language::french:
      return 11;
    case Language::japanese:
      return 12;
    case Language::other:
      break;
  }
  return 99;
}

int ChattingMessage::DeviceLanguage() { return LanguageNumber(Game::World().device().language()); }

// --- texts and times -------------------------------------------------------------------------------------------------

std::string ChattingMessage::WithoutSurrogates(std::string_view text) {
  std::string sent;
  for (std::size_t i = 0; i < text.size(); i++) {
    if (Units(text[i]) < 2) {
      sent += text[i];
      continue;
    }
    // A sign of four bytes takes two units in UTF-16, so two spaces keep the length counted that
    // way.
    sent += "  ";
    while (i + 1 < text.size() && !Units(text[i + 1])) i++;
  }
  return sent;
}

std::string ChattingMessage::Shortened(std::string_view text, std::string_view pattern) {
  int room = 0;
  // The pattern only lends its width: five Korean signs make room for ten letters. The dots come
  // on top of that.
  for (char c : pattern) room += Width(c);
  std::string_view shown = Beginning(text, room, Width);
  return std::string(shown) + (shown.size() < text.size() ? "..." : "");
}

void ChattingMessage::Limit(cloud::ChatMessage& message) {
  std::string& content = message.text;
  // Without a $R$ rfind gives npos, which min turns into the end: all of it is text, and told is
  // empty.
  std::size_t end = std::min(content.rfind(ChattingControl::ChattingSplit), content.size());
  int most = IsOperator(message.sender.id) ? LongestOfOperator : LongestLine;
  std::string_view text(content.data(), end), told = std::string_view(content).substr(end);
  std::string_view shown = Beginning(text, most, Units);
  // Dropped whole, since a piece of it could be read as a wrong number or guild.
  if (told.size() > longestTold) told = {};
  // The views point into content; format finishes the new string before the assignment replaces
  // what they show.
  if (shown.size() < text.size() || told.size() < content.size() - end)
    content = fmt::format("{}{}{}", shown, shown.size() < text.size() ? "..." : "", told);
  if (message.sender.nickname.size() > longestName) message.sender.nickname.clear();
  if (message.sender.profile.size() > longestName) message.sender.profile.clear();
}

double ChattingMessage::Seconds(const std::string& createdAt) {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, end = 0, zoneHour = 0, zoneMinute = 0;
  double second = 0;
  char sign = 'Z';
  // %n does not count among the five, so end tells whether the last colon was there as well.
  if (std::sscanf(createdAt.c_str(), "%4d-%2d-%2dT%2d:%2d:%n", &year, &month, &day, &hour, &minute, &end) < 5 || !end)
    return 0;
  const char* rest = createdAt.c_str() + end;
  // from_chars expects a point whatever the locale, and stops where the zone begins.
  auto [zone, fault] = std::from_chars(rest, createdAt.c_str() + createdAt.size(), second, std::chars_format::fixed);
  if (fault != std::errc()) return 0;
  std::sscanf(zone, "%c%2d:%2d", &sign, &zoneHour, &zoneMinute);
  // +09:00 gives 32400, so 10:00:01.5 on the first day of 1970 becomes 36001.5 - 32400 = 3601.5. A
  // plain Z leaves 0.
  double ahead = (zoneHour * 60 + zoneMinute) * 60 * (sign == '-' ? -1 : 1);
  return double(DateTime::Of(year, month, day, hour, minute).Seconds) + second - ahead;
}
