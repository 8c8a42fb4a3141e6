/*
 * Turns a text id into its key by expanding the same TextIds.inc that makes the enum, here as
 * strings.
 */
#include "game/tables/texts/LanguageEnum.h"

#include <iterator>

namespace Excel {
namespace {
constexpr const char* keys[] = {
#define TEXT_ID(name) #name,
#define TEXT_ID_AS(name, key) #key,
#include "game/tables/texts/TextIds.inc"
};
}  // namespace

std::string KeyOf(LanguageEnum id) {
  auto place = static_cast<unsigned>(id);
  // As unsigned, -1 becomes a huge number, so this one comparison catches negative values too.
  return place < std::size(keys) ? keys[place] : std::to_string(int(id));
}

}  // namespace Excel
