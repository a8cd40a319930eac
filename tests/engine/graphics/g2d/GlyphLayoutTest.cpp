/*
 * Lays texts out in a font with round numbers and checks where the glyphs end up, without drawing
 * them. The expected values follow from that font: a letter is 10 wide, lines are 20 apart and a
 * single line is 14 high, so two lines make 34 and three make 54. linesOf() turns a layout into a
 * string for comparison. Later tests count kerning requests to see whether a layout was reused,
 * and write colour changes into the text they read back.
 */
#include "engine/utils/Align.h"
#include "support/Typewriter.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

using namespace engine;

namespace {

// "5:aaa|0:bbb": where each line begins and what stands in it.
std::string linesOf(const GlyphLayout& layout) {
    std::string lines;
    // No line lies at 1, so the first glyph opens a line as well. A line without glyphs leaves no
    // trace in the result.
    float y = 1;
    for (const auto& placed : layout.getGlyphs()) {
        if (placed.y != y) lines += (lines.empty() ? "" : "|") + std::to_string(int(placed.x)) + ":";
        y = placed.y;
        lines += char(placed.glyph->id);
    }
    return lines;
}

struct Case {
    const char* text;
    float targetWidth;
    int halign;
    const char* lines;
    float width, height;
};

class Wrapping : public testing::TestWithParam<Case> {};

TEST_P(Wrapping, BreaksAndAlignsLines) {
    const Case& wanted = GetParam();
    BitmapFont font = support::Typewriter::font();
    font.getData().breakChars = U",";
    GlyphLayout layout;
    layout.setTextAligned(font, wanted.text, Color::WHITE, wanted.targetWidth, wanted.halign, true);
    EXPECT_EQ(linesOf(layout), wanted.lines);
    EXPECT_EQ(layout.width, wanted.width);
    EXPECT_EQ(layout.height, wanted.height);
}

// Lines wider than the target stick out on the left when centred or set to the right: "aaaa," is
// 50 wide, starts at (45 - 50) / 2 = -2.5 in a width of 45, and linesOf() cuts that to -2.
INSTANTIATE_TEST_SUITE_P(
    , Wrapping,
    testing::Values(Case{"aaa bbb", 50, Align::center, "5:aaa |10:bbb", 40, 34},
                    // The blank behind a word needs room too.
                    Case{"aaa bbb ccc", 75, Align::left, "0:aaa |0:bbb ccc", 70, 34},
                    Case{"aaaaaaa", 35, Align::left, "0:aaa|0:aaa|0:a", 30, 54},
                    Case{"aaa bbb", 30, Align::right, "-10:aaa |0:bbb", 40,
                         34}, // no line begins with a blank
                    Case{"aaaa,bbb", 45, Align::center, "-2:aaaa,|7:bbb", 50, 34},
                    Case{"a\n\nb", 100, Align::left, "0:a|0:b", 10, 54},
                    Case{"a\n", 100, Align::left, "0:a", 10, 34}, Case{"", 100, Align::left, "", 0, 14},
                    Case{"aaa bbb", 10, Align::left, "0:aaa bbb", 70, 14}, // too narrow to wrap at all
                    Case{"a?\xC3\xA9z", 100, Align::left, "0:a\xE9z", 30, 14}));

TEST(GlyphLayout, ATextThatIsTooLongEndsInItsMark) {
    const struct {
        const char* text;
        float targetWidth;
        const char* lines;
        float width;
    } CASES[] = {{"abcde", 50, "0:abcde", 50},
                 {"abcdef", 50, "0:abc..", 50},
                 {"ab\ncd efg\nh", 45, "0:ab|0:cd..", 40},
                 {"abc", 15, "0:..", 20}};
    BitmapFont font = support::Typewriter::font();
    for (const auto& [text, targetWidth, lines, width] : CASES) {
        // The mark needs room too: 50 - 20 leaves 3 letters. Lines after a shortened one are
        // dropped, and the mark stays even where it is wider than the target.
        const GlyphLayout& layout = font.layOut(text, {.targetWidth = targetWidth, .truncate = ".."});
        EXPECT_EQ(linesOf(layout), lines);
        EXPECT_EQ(layout.width, width) << text;
    }
}

TEST(GlyphLayout, FollowsTheFontsScalesAndBlankLines) {
    BitmapFont font = support::Typewriter::font();
    font.getData().blankLineScale = 0.5f;
    const char* text = "a[RED]\u00E9\n\nc";
    // The step over the blank line is halved, hence 10 after the 20. Scaled by 3, the 44 become
    // 132.
    EXPECT_EQ(font.layOut(text).height, 14 + 20 + 10);
    font.getData().setScaleXY(2, 3);
    EXPECT_EQ(font.layOut(text).toString(),
              "40x132\na, #ffffffff, 0, 0, 20\n\u00E9, #ff0000ff, 20, 0, 20\nc, #ff0000ff, 0, -90, 20");
    EXPECT_THROW(font.getData().setScale(0), std::invalid_argument);
}

TEST(GlyphLayout, ATextIsLaidOutOnlyWhenItIsNew) {
    struct Counting : support::Typewriter {
        mutable int pairs = 0;
        // Laying out a text asks for the kerning of each pair, 5 for "fading", so a count that
        // stands still shows that an earlier layout was reused.
        int getKerning(const Glyph&, const Glyph&) const override { return ++pairs, 0; }
    };
    BitmapFont font(std::make_unique<Counting>(), true);
    const int& pairs = static_cast<Counting&>(font.getData()).pairs;
    for (size_t frame = 0; frame < 3 * LayoutMemory::CAPACITY; ++frame) {
        const int before = pairs;
        font.setColor({1, 1, 1, frame % 2 ? 0.5f : 1});
        EXPECT_EQ(font.layOut("fading").getColor(), font.getColor());
        EXPECT_EQ(pairs - before, frame == 0 ? 5 : 0);
        // These are more numbers than the memory holds, so they push each other out, while the
        // word asked for in every frame has to stay.
        const std::string counter = std::to_string(frame % (LayoutMemory::CAPACITY + 7));
        ASSERT_EQ(linesOf(font.layOut(counter)), "0:" + counter);
    }
}

TEST(GlyphLayout, MarkupColoursWhatFollowsAndLeavesOtherBracketsAlone) {
    BitmapFont font = support::Typewriter::font();
    font.setColor(Color::GRAY);
    const auto read = [&](const char* text) {
        std::string seen;
        Color last = Color::GRAY;
        const GlyphLayout layout(font, text);
        for (const auto& placed : layout.getGlyphs()) {
            const Color& color = layout.getColor(placed.color);
            if (!(color == last)) seen += "<" + color.toString() + ">";
            last = color;
            seen += char(placed.glyph->id);
        }
        return seen;
    };
    // An empty pair of brackets goes back one colour; the third one finds none left and does
    // nothing.
    EXPECT_EQ(read("a[RED]b[#00ff0080]c[]d[][]e"), "a<ff0000ff>b<00ff0080>c<ff0000ff>d<7f7f7fff>e");
    // Digits fill up from the left and missing ones are 0, so F00 becomes f00000 and not ff0000.
    EXPECT_EQ(read("[#F00]a"), "<f00000ff>a");
    for (const char* plain : {"[#]a", "[#123456789]a", "[nosuchcolour]a", "[#12"})
        EXPECT_EQ(read(plain), plain);
    EXPECT_EQ(read("[[RED]a"), "[RED]a");
}

} // namespace
