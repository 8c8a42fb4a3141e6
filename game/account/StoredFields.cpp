/*
 * Holds the conversions that are the same for every record: values to texts for writing, and texts
 * back to booleans, big numbers and nested maps for reading. Whatever does not fit ends in Fail,
 * whose error gains the name of each enclosing field on its way out through At.
 */
#include "game/account/StoredFields.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/value/Json.h"

std::string StoredFields::TextOf(const engine::Value& value) {
  if (const std::string* text = value.ifText()) return *text;
  if (!value.isNumber()) Fail(value);
  return engine::toJson(value);
}

/// What is no number has no text either: LastDocument finds it before it is stored.
engine::Value StoredFields::AllTexts(engine::Value value) {
  if (value.isNumber() && !std::isfinite(value.number())) return value;
  if (value.isList()) {
    for (engine::Value& element : value.toList()) element = AllTexts(std::move(element));
    return value;
  }
  // Lists and maps keep their shape and only the leaves change: {"a":[1,2]} becomes
  // {"a":["1","2"]}.
  if (!value.isMap()) return TextOf(value);
  engine::Map texts;
  for (auto& [key, element] : value.map()) texts.set(key, AllTexts(element));
  return texts;
}

engine::Map StoredFields::Opened(const engine::Map& stored) {
  engine::Map opened;
  for (auto& [key, value] : stored)
    At(key, [&, &name = key, &from = value] {
      engine::Value read = from;
      const std::string* text = from.ifText();
      // Only a text that begins like a map or list is parsed. If it then proves to be no JSON,
      // that is an error and not a plain text.
      if (text && (text->starts_with('{') || text->starts_with('['))) {
        try {
          read = engine::fromJson(*text);
        } catch (const std::exception&) {
          Fail(from);
        }
      }
      // A map is opened again, so JSON texts inside JSON texts are found too; the elements of a
      // list stay as they are.
      opened.set(name, read.isMap() ? Opened(read.map()) : std::move(read));
    });
  return opened;
}

bool StoredFields::Truth(const engine::Value& value) {
  if (value.isBoolean()) return value.boolean();
  std::string text = value.text();
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = char(c + 32);
  // Capitals do not matter, so "True" passes, but "1" or an empty text fails.
  if (text != "true" && text != "false") Fail(value);
  return text == "true";
}

/// A big number takes any text, and what is no number for 0: here that would be the end of somebody's gold.
BigIntegerExtend StoredFields::BigNumber(const engine::Value& value) {
  std::string text = TextOf(value);
  std::string whole = text.substr(0, text.find('.'));
  try {
    BigIntegerExtend number(text);
    // A zero is believed only if nothing but zeros, signs and spaces stands before the point:
    // "0.5" and "" pass, "many" does not.
    if (number.isSigned() || whole.find_first_not_of("+-0 ") == whole.npos) return number;
  } catch (const std::invalid_argument&) {
  }
  Fail(value);
}

void StoredFields::Fail(const engine::Value& value) {
  throw Error(fmt::format(" holds {}, which does not fit there", engine::toJson(value).substr(0, 100)));
}
