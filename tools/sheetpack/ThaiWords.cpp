#include "tools/sheetpack/ThaiWords.h"

#include <memory>
#include <vector>

#include <thai/thwbrk.h>

namespace sheetpack {
namespace {

constexpr std::string_view mark = "\u200B";

/// Each letter of a text with the place where it begins. Broken UTF-8 counts as one letter a byte.
struct Letters {
  std::vector<thwchar_t> codes;
  std::vector<std::size_t> starts;

  explicit Letters(std::string_view text) {
    for (std::size_t i = 0; i < text.size();) {
      auto first = static_cast<unsigned char>(text[i]);
      std::size_t length = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
      unsigned code = length == 1 ? first : first & (0x7F >> length);
      for (std::size_t k = 1; k < length && i + k < text.size(); k++) code = code << 6 | (text[i + k] & 0x3F);
      codes.push_back(thwchar_t(code));
      starts.push_back(i);
      i += length;
    }
    codes.push_back(0);
    starts.push_back(text.size());
  }
  bool thai(std::size_t at) const { return codes[at] >= 0x0E01 && codes[at] <= 0x0E5B; }
};

}  // namespace

std::string MarkThaiWords(std::string_view text) {
  static const std::unique_ptr<ThBrk, void (*)(ThBrk*)> words(th_brk_new(nullptr), th_brk_delete);
  Letters letters(text);
  std::vector<int> breaks(letters.codes.size());
  int count = words ? th_brk_wc_find_breaks(words.get(), letters.codes.data(), breaks.data(), breaks.size()) : 0;
  std::string marked;
  std::size_t done = 0;
  for (int i = 0; i < count; i++) {
    std::size_t at = std::size_t(breaks[i]);
    if (at == 0 || !letters.thai(at - 1) || !letters.thai(at)) continue;
    marked.append(text.substr(done, letters.starts[at] - done)).append(mark);
    done = letters.starts[at];
  }
  return marked.append(text.substr(done));
}

}  // namespace sheetpack
