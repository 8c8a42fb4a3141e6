#include "game/account/StoredFields.h"

#include <fmt/format.h>

#include "engine/value/Json.h"

std::string StoredFields::TextOf(const engine::Value& value) {
  if (const std::string* text = value.ifText()) return *text;
  if (!value.isNumber()) Fail(value);
  return engine::toJson(value);
}

bool StoredFields::Truth(const engine::Value& value) {
  if (value.isBoolean()) return value.boolean();
  std::string text = value.text();
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = char(c + 32);
  if (text != "true" && text != "false") Fail(value);
  return text == "true";
}

void StoredFields::Fail(const engine::Value& value) {
  throw Error(fmt::format(" holds {}, which does not fit there", engine::toJson(value).substr(0, 100)));
}
