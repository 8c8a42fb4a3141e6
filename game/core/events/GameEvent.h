#pragma once
// One posted event: its kind and, when it carries anything, values that are read back in the order and with the types
// in which they were written.
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/events/GameEventType.h"

class BigIntegerExtend;

class GameEvent {
 public:
  GameEvent() = default;
  explicit GameEvent(GameEventType inEventType, bool isUseMemoryStream = false) {
    Init(inEventType, isUseMemoryStream);
  }
  /// Starts anew: with an empty payload, or as an event that carries nothing.
  void Init(GameEventType inEventType, bool isUseMemoryStream);

  GameEventType Type() const { return eventType; }
  /// So that a handler can switch on the event itself.
  operator GameEventType() const { return eventType; }
  bool UseMemoryStream() const { return useMemoryStream; }

  void Write(int value) { Append(value); }
  void Write(std::int64_t value) { Append(value); }
  void Write(std::uint64_t value) { Append(value); }
  void Write(float value) { Append(value); }
  void Write(double value) { Append(value); }
  void Write(bool value) { Append(value); }
  void Write(std::string_view text);
  void Write(const std::string& text) { Write(std::string_view(text)); }
  void Write(const char* text) { Write(std::string_view(text)); }
  void Write(const BigIntegerExtend& number);  ///< as a text that keeps the fraction; readers build the number from it
  template <class T>
  void Write(const std::vector<T>& values) {
    for (const T& value : values) Write(value);
  }
  template <class T>
  void Write(std::initializer_list<T> values) {
    for (const T& value : values) Write(value);
  }

  // Reading past the end throws std::out_of_range.
  int ReadInt() { return Take<int>(); }
  std::int64_t ReadLong() { return Take<std::int64_t>(); }
  std::uint64_t ReadULong() { return Take<std::uint64_t>(); }
  float ReadFloat() { return Take<float>(); }
  double ReadDouble() { return Take<double>(); }
  bool ReadBool() { return Take<char>() != 0; }
  std::string ReadString();

  void Reset() { position = 0; }  ///< back to the first value
  void Close();                   ///< drops the payload; Init gives a new one
  const std::string& Bytes() const { return stream; }

 private:
  template <class T>
  void Append(T value) {
    Append(&value, sizeof value);
  }
  template <class T>
  T Take() {
    T value;
    Take(&value, sizeof value);
    return value;
  }
  void Append(const void* bytes, std::size_t count);
  void Take(void* bytes, std::size_t count);

  GameEventType eventType{};
  bool useMemoryStream = false;
  std::string stream;
  std::size_t position = 0;
};
