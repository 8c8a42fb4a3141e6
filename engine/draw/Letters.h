#pragma once
// The letters of all fonts: how wide each is, and what its pixels are. Only the text files of this room use it.
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Text.h"

namespace engine {

/// A letter is what is drawn as one: a base character with the marks that join it.
class Letters {
 public:
  explicit Letters(const std::filesystem::path& content);
  ~Letters();
  std::uint32_t find(std::string_view cluster, bool bold);
  void setLanguage(Language language);

  // In sizes of the letters.
  float advance(std::uint32_t letter) const;
  float kerning(std::uint32_t left, std::uint32_t right);

  int font(std::uint32_t letter) const;
  bool isMissing(std::uint32_t letter) const;  ///< no font has it
  LetterImage draw(std::uint32_t letter, int pixels, int outline);

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

}  // namespace engine
