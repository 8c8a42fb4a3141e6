#pragma once
#include <string>
#include <string_view>

/// How sheets and larger fields of documents travel: Base64 of gzip of UTF-8.
class Base64Zip {
 public:
  /// The same text always gives the same bytes. An empty text gives a packed one that is not empty.
  static std::string Zip(std::string_view text);
  /// Throws std::runtime_error for what is no Base64 or no gzip. An empty text gives an empty text.
  static std::string UnZip(std::string_view packed);
  /// 32 lowercase hexadecimal digits.
  static std::string MD5Hash(std::string_view text);
};
