/*
 * Checks SameName on names in several scripts, and on near misses.
 */
#include "game/core/text/SameName.h"

#include <gtest/gtest.h>

TEST(SameName, MindsNoCapitals) {
  for (auto [one, other] : {std::pair("Ferns", "fERNS"),
                            {"Ölflecken", "öLFLECKEN"},
                            {"Éclair", "éclair"},
                            {"Ёжики", "ёЖИКИ"},
                            {"ĐƯỜNG Ơ", "đường ơ"},
                            {"月の庭", "月の庭"}})
    EXPECT_TRUE(SameName(one, other)) << one;
  // × and ÷ lie 32 code points apart, as many Latin capitals and their small letters do, yet are
  // no such pair.
  for (auto [one, other] : {std::pair("Ferns", "Fern"), {"Fern", "Ferns"}, {"a×b", "a÷b"}, {"ô", "ơ"}, {"", "a"}})
    EXPECT_FALSE(SameName(one, other)) << one;
}
