/*
 * Turns JSON text into a Value and back with rapidjson. For reading, the parser reports pieces to
 * Builder, which keeps a stack of the lists and maps still open and hands each finished one to the
 * one around it, until the outermost becomes the result. For writing, one recursive function
 * serves both the compact and the indented writer. A parse error leaves fromJson as a JsonError
 * with its place in the text.
 */
#include "engine/value/Json.h"

#include <cmath>

#include <fmt/format.h>

// The library adds offsets to the null pointer of its stack as long as that is empty, which the sanitizer would report.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/reader.h>
#pragma clang attribute pop

namespace engine {
namespace {

// Reading, writing and destroying go down by recursion: a text from outside must not be able to exhaust the stack.
constexpr std::size_t deepest = 200;

/// Puts together what the reader reports piece by piece.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
 public:
  bool Null() { return add(nullptr); }
  bool Bool(bool value) { return add(value); }
  bool Int(int value) { return add(value); }
  bool Uint(unsigned value) { return add(value); }
  bool Int64(std::int64_t value) { return add(value); }
  bool Uint64(std::uint64_t value) { return add(value); }
  bool Double(double value) { return add(value); }
  bool String(const char* text, rapidjson::SizeType length, bool) { return add(std::string(text, length)); }
  bool StartObject() { return open(Map()); }
  bool EndObject(rapidjson::SizeType) { return close(); }
  bool StartArray() { return open(List()); }
  bool EndArray(rapidjson::SizeType) { return close(); }
  // The key waits here until its value is complete. In {"a":{"b":1}} the inner map has an Open of
  // its own, so "a" is still there when that map closes.
  bool Key(const char* text, rapidjson::SizeType length, bool) {
    open_.back().key.assign(text, length);
    return true;
  }

  Value result;

 private:
  struct Open {
    Value value;
    std::string key;  // of the member that comes next
  };

  bool open(Value value) {
    open_.push_back({std::move(value), {}});
    // False makes the parser stop with a termination error: the 201st open level ends the reading.
    return open_.size() <= deepest;
  }
  bool close() {
    // Moved out before the pop, which would destroy it; add then sees the next outer container.
    Value finished = std::move(open_.back().value);
    open_.pop_back();
    return add(std::move(finished));
  }
  // With nothing open the value is the whole document. In a map, set leaves a repeated key at its
  // first place with its last value.
  bool add(Value value) {
    if (open_.empty())
      result = std::move(value);
    else if (auto& [parent, key] = open_.back(); parent.isList())
      parent.toList().push_back(std::move(value));
    else
      parent.toMap().set(key, std::move(value));
    return true;
  }

  std::vector<Open> open_;
};

template <class Writer>
void write(Writer& out, const Value& value) {
  auto text = [](const std::string& from) { return std::pair(from.data(), rapidjson::SizeType(from.size())); };
  switch (value.kind()) {
    case Value::Kind::null:
      out.Null();
      break;
    case Value::Kind::boolean:
      out.Bool(value.boolean());
      break;
    case Value::Kind::integer:
      out.Int64(value.integer());
      break;
    case Value::Kind::number:
      // The writer refuses infinite numbers and NaN, which would leave a key without a value and
      // break the text.
      if (std::isfinite(value.number()))
        out.Double(value.number());
      else
        out.Null();
      break;
    case Value::Kind::text: {
      auto [data, size] = text(*value.ifText());
      out.String(data, size);
      break;
    }
    case Value::Kind::list:
      out.StartArray();
      for (const Value& element : value.list()) write(out, element);
      out.EndArray();
      break;
    case Value::Kind::map:
      out.StartObject();
      for (auto& [name, member] : value.map()) {
        auto [data, size] = text(name);
        out.Key(data, size);
        write(out, member);
      }
      out.EndObject();
      break;
  }
}

}  // namespace

JsonError::JsonError(std::size_t at, std::size_t lineNumber, std::size_t column, std::string_view problem)
    : std::runtime_error(fmt::format("line {}, column {}: {}", lineNumber, column, problem)),
      offset(at),
      line(lineNumber) {}

Value fromJson(std::string_view json) {
  constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
  // These 3 bytes are kept from the parser and added again to the offset below, which therefore
  // counts from the start of the given text.
  std::size_t skipped = json.starts_with(byteOrderMark) ? byteOrderMark.size() : 0;
  rapidjson::MemoryStream stream(json.data() + skipped, json.size() - skipped);
  rapidjson::Reader reader;
  Builder builder;
  // The faster default may miss the last bits of a double; full precision lets a written number
  // come back unchanged.
  auto outcome = reader.Parse<rapidjson::kParseFullPrecisionFlag>(stream, builder);
  if (!outcome.IsError()) return std::move(builder.result);

  std::size_t offset = std::min(skipped + outcome.Offset(), json.size());
  std::string_view before = json.substr(0, offset);
  auto line = std::size_t(std::count(before.begin(), before.end(), '\n')) + 1;
  std::size_t column = offset - (before.rfind('\n') + 1) + 1;  // no line feed: npos + 1 is 0
  // Builder returns false nowhere but at the depth limit, so this code stands for that case.
  bool stopped = outcome.Code() == rapidjson::kParseErrorTermination;
  throw JsonError(offset, line, column, stopped ? "Nested too deeply." : rapidjson::GetParseError_En(outcome.Code()));
}

std::string toJson(const Value& value) {
  rapidjson::StringBuffer buffer;
  rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
  write(writer, value);
  return {buffer.GetString(), buffer.GetSize()};
}

std::string toIndentedJson(const Value& value) {
  rapidjson::StringBuffer buffer;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(buffer);
  writer.SetIndent(' ', 2);
  write(writer, value);
  return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace engine
