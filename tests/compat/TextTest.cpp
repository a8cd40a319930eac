#include "compat/Text.h"

#include <gtest/gtest.h>

using Pieces = std::vector<std::string_view>;

TEST(Text, WordsAndLinesAreTakenApart) {
    EXPECT_EQ(compat::split("  a  b\tc "), (Pieces{"a", "b\tc"}));
    EXPECT_EQ(compat::split("char id=65 x=3", " ="), (Pieces{"char", "id", "65", "x", "3"}));
    EXPECT_EQ(compat::split(""), Pieces{});
    EXPECT_EQ(compat::splitLines("\xEF\xBB\xBF"
                                 "a\r\n\nb\rc"),
              (Pieces{"a", "", "b", "c"}));
    EXPECT_EQ(compat::splitLines("a\n"), Pieces{"a"});
}

TEST(Text, LettersOfEveryAlphabetChangeTheirCase) {
    EXPECT_EQ(compat::capitalized("éPUISÉ"), "Épuisé");
    EXPECT_EQ(compat::lowered("СЛАБОСТЬ, 力"), "слабость, 力");
}
