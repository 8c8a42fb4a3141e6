/*
 * Packs texts as gzip inside Base64 and unpacks them again, and makes the MD5 hash of a text as
 * hexadecimal digits. Unpacking undoes the layers in reverse order and then replaces bytes that
 * are not UTF-8, so the result can differ from the packed input if that was not valid UTF-8.
 * Malformed input ends in an exception, while an empty text unpacks to an empty one.
 */
#include "game/core/text/Base64Zip.h"

#include <libdeflate.h>
#include <openssl/evp.h>

#include <limits>
#include <memory>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/draw/Breaks.h"

namespace {

constexpr int DefaultLevel = 6;
constexpr std::size_t MostGrowth = 1032;  // deflate cannot make more out of a byte

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string FromBase64(std::string_view text) {
  std::string digits;
  digits.reserve(text.size());
  for (char c : text)
    if (std::string_view(" \t\r\n\v\f").find(c) == std::string_view::npos) digits += c;
  // Without any = the search gives npos, and min turns that into the full length, so the padding
  // is 0. From the first = on, nothing but = may follow.
  std::size_t end = std::min(digits.find('='), digits.size()), padding = digits.size() - end;
  if (padding > 2 || digits.find_first_not_of('=', end) != digits.npos || digits.size() % 4 != 0 ||
      digits.size() > std::size_t(std::numeric_limits<int>::max()))
    throw std::runtime_error("the packed text is no Base64");
  std::string bytes(digits.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Bytes(digits), int(digits.size())) < 0)
    throw std::runtime_error("the packed text is no Base64");
  // The decoder writes three bytes for each four digits and counts padding as zeros. For "SGk=" it
  // writes 3 bytes, and one is cut off to leave "Hi".
  bytes.resize(bytes.size() - padding);
  return bytes;
}

/// Bytes that are no UTF-8 become U+FFFD.
std::string ToUtf8(std::string text) {
  if (std::all_of(text.begin(), text.end(), [](char c) { return c > 0; })) return text;
  std::string sound;
  sound.reserve(text.size());
  for (std::string_view rest = text; !rest.empty();) {
    std::string_view from = rest;
    // takeCharacter shortens rest, so the difference in size is the length of the character just
    // read. A genuine U+FFFD in the text comes out unchanged.
    if (engine::takeCharacter(rest) == 0xFFFD)
      sound += "\uFFFD";
    else
      sound += from.substr(0, from.size() - rest.size());
  }
  return sound;
}

}  // namespace

std::string Base64Zip::Zip(std::string_view text) {
  std::unique_ptr<libdeflate_compressor, decltype(&libdeflate_free_compressor)> packer(
      libdeflate_alloc_compressor(DefaultLevel), libdeflate_free_compressor);
  std::string bytes(libdeflate_gzip_compress_bound(packer.get(), text.size()), '\0');
  bytes.resize(libdeflate_gzip_compress(packer.get(), text.data(), text.size(), bytes.data(), bytes.size()));
  // Base64 makes the text a third longer and its length is returned as an int. Half the range
  // leaves enough space for that.
  if (bytes.size() > std::size_t(std::numeric_limits<int>::max() / 2))
    throw std::length_error("the text is too long to be packed");
  std::string packed((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the function ends it with a zero
  packed.resize(
      std::size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(packed.data()), Bytes(bytes), int(bytes.size()))));
  return packed;
}

std::string Base64Zip::UnZip(std::string_view packed) {
  if (packed.empty()) return {};
  const std::string bytes = FromBase64(packed);
  std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(
      libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
  std::string text;
  // A gzip stream may consist of several members. Each says its length at the end, which only a guess can use here.
  for (std::size_t at = 0, room = bytes.size() * 4 + 64; at < bytes.size();) {
    // What earlier members gave is kept, and each attempt writes behind it. A failed attempt is
    // cut back to this length before the next.
    const std::size_t length = text.size();
    std::size_t taken = 0, written = 0;
    text.resize(length + room);
    auto outcome = libdeflate_gzip_decompress_ex(unpacker.get(), bytes.data() + at, bytes.size() - at,
                                                 text.data() + length, room, &taken, &written);
    text.resize(length + written);
    // For 100 packed bytes the room starts at 464 and is multiplied by 4 up to 118784. That
    // exceeds the greatest possible growth of 103200, so if it is still too small the input is
    // refused.
    if (outcome == LIBDEFLATE_INSUFFICIENT_SPACE && room < bytes.size() * MostGrowth) {
      text.resize(length);
      room *= 4;
    } else if (outcome != LIBDEFLATE_SUCCESS) {
      throw std::runtime_error("the packed text is no gzip");
    } else {
      // Moves on to the next member. Bytes behind the last one that are no gzip make the next
      // round throw.
      at += taken;
    }
  }
  return ToUtf8(std::move(text));
}

std::string Base64Zip::MD5Hash(std::string_view text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  if (!EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr))
    throw std::runtime_error("this machine offers no MD5");
  std::string hex;
  // Two digits for each byte keep leading zeros, so 7 becomes "07" and the 16 bytes of an MD5
  // always give 32 characters.
  for (unsigned i = 0; i < length; i++) hex += fmt::format("{:02x}", digest[i]);
  return hex;
}
