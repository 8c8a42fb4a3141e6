/*
 * Packs values into a byte string and takes them out again. No types are stored, so a reader must
 * ask for the same types in the same order as the writer. Writing and reading share one position,
 * so a payload has to be rewound with Reset before its first value can be read.
 */
#include "game/core/events/GameEvent.h"

#include <bit>
#include <cstring>
#include <stdexcept>

#include "game/core/numbers/BigIntegerExtend.h"

static_assert(std::endian::native == std::endian::little, "payloads are little-endian");

void GameEvent::Init(GameEventType inEventType, bool isUseMemoryStream) {
  eventType = inEventType;
  useMemoryStream = isUseMemoryStream;
  stream.clear();
  position = 0;
}

void GameEvent::Close() {
  useMemoryStream = false;
  stream = {};
  position = 0;
}

void GameEvent::Append(const void* bytes, std::size_t count) {
  if (!useMemoryStream) throw std::logic_error("an event without a payload cannot carry a value");
  // Writing goes on where the last value was written or read, as in a file.
  stream.replace(position, std::min(count, stream.size() - position), static_cast<const char*>(bytes), count);
  position += count;
}

void GameEvent::Take(void* bytes, std::size_t count) {
  // The position never passes the end, so this subtraction cannot wrap.
  if (count > stream.size() - position) throw std::out_of_range("the event carries no further value");
  std::memcpy(bytes, stream.data() + position, count);
  position += count;
}

void GameEvent::Write(std::string_view text) {
  std::size_t rest = text.size();
  // The length goes first, seven bits to a byte and the low ones first, with the top bit set while
  // more follow: 300 becomes 0xAC 0x02.
  for (; rest >= 0x80; rest >>= 7) Append(char(rest | 0x80));
  Append(char(rest));
  Append(text.data(), text.size());
}

void GameEvent::Write(const BigIntegerExtend& number) { Write(number.ToOriginString(false)); }

std::string GameEvent::ReadString() {
  std::size_t length = 0;
  for (int shift = 0;; shift += 7) {
    unsigned char group = Take<unsigned char>();
    length |= std::size_t(group & 0x7F) << shift;
    if (!(group & 0x80)) break;
    // A fifth byte that still announces another is no length.
    if (shift >= 28) throw std::out_of_range("the event carries no text here");
  }
  if (length > stream.size() - position) throw std::out_of_range("the event's text is cut off");
  std::string text = stream.substr(position, length);
  position += length;
  return text;
}
