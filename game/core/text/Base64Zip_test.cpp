/*
 * Sends texts through Base64Zip and compares the results with what went in, with data that other
 * tools packed and with well-known MD5 sums. Broken input has to end in std::runtime_error.
 */
#include "game/core/text/Base64Zip.h"

#include <gtest/gtest.h>

TEST(Base64Zip, BringsEveryTextBack) {
  std::string numbers;
  for (int i = 0; i < 100000; i++) numbers += std::to_string(i * 7919) + '\t';
  for (const std::string& text :
       {std::string(), std::string("a\tb\r\n\0c", 7), std::string("한국어 ไทย"), std::string(5000000, 'x'), numbers})
    EXPECT_EQ(Base64Zip::UnZip(Base64Zip::Zip(text)), text) << text.size();
  EXPECT_FALSE(Base64Zip::Zip("").empty());
  EXPECT_EQ(Base64Zip::UnZip(""), "");
  EXPECT_EQ(Base64Zip::Zip(numbers), Base64Zip::Zip(numbers));
}

TEST(Base64Zip, ReadsWhatOthersPacked) {
  // With the names and times that command-line tools add: "hello" in two members and with line ends, and "a\xFFb".
  EXPECT_EQ(Base64Zip::UnZip("H4sICAAQXl8C/24Ay0jN\r\nAQAb8QvlAwAAAB+LCAgAEF5fAv9uAM\n vJBwCdSpxVAgAAAA=="), "hello");
  EXPECT_EQ(Base64Zip::UnZip("H4sICAAQXl8C/24AS/yfBAADhcyGAwAAAA=="), "a\uFFFDb");
}

TEST(Base64Zip, RefusesWhatIsNotPacked) {
  const std::string packed = Base64Zip::Zip("some text that is long enough to be cut");
  std::string changed = packed;
  // Another Base64 letter at place 20 keeps the text readable as Base64 but alters byte 15, which
  // lies behind the ten fixed bytes of a gzip header.
  changed[20] = changed[20] == 'A' ? 'B' : 'A';
  // Dividing by 8 and multiplying by 4 cuts at about half, at a whole group of four letters, so it
  // is the gzip data that is incomplete.
  for (const std::string& text :
       {std::string("<html>"), std::string("aGVsbG8="), packed.substr(0, packed.size() / 8 * 4), changed,
        std::string("===="), "=" + packed.substr(1)})
    EXPECT_THROW(Base64Zip::UnZip(text), std::runtime_error) << text;
}

TEST(Base64Zip, HashesAsEveryoneDoes) {
  EXPECT_EQ(Base64Zip::MD5Hash(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Base64Zip::MD5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
}
