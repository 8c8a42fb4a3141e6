#pragma once
// The texts that the code asks for by id. Thousands of members: include this in .cpp files only; a header names the
// type with `namespace Excel { enum class LanguageEnum : int; }`.
#include <string>

namespace Excel {

enum class LanguageEnum : int {
#define TEXT_ID(name) name,
#define TEXT_ID_AS(name, key) name,
#include "game/tables/texts/TextIds.inc"
};

/// The key of a text id; the decimal number for a value that is no member.
std::string KeyOf(LanguageEnum id);

}  // namespace Excel
