/*
 * Compares two names after Unicode case folding of both, so "Éclair" equals "éclair"; a text that
 * cannot be folded is compared as it stands.
 */
#include "game/core/text/SameName.h"

#include <utf8proc.h>

#include <cstdlib>
#include <memory>
#include <string>

/// What is no sound text stays as it is.
static std::string Folded(std::string_view text) {
  utf8proc_uint8_t* folded = nullptr;
  auto size = utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(text.data()), utf8proc_ssize_t(text.size()),
                           &folded, UTF8PROC_CASEFOLD);
  // utf8proc_map allocates its result with malloc and leaves the freeing to the caller.
  std::unique_ptr<utf8proc_uint8_t, decltype(&std::free)> owner(folded, &std::free);
  return size < 0 ? std::string(text) : std::string(reinterpret_cast<char*>(folded), std::size_t(size));
}

bool SameName(std::string_view one, std::string_view other) { return Folded(one) == Folded(other); }
