// What players read: rich texts and tool-tips.
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/localization/GameDictionary.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "support/DrawingTest.h"
#include "support/InstalledFonts.h"
#include "support/Typewriter.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using testing::HasSubstr;

namespace {

struct Measured {
    const char* text;
    int lines;
    float lastLine; // its width, with the blank behind it
};

class RichText : public testing::Test {
protected:
    ~RichText() override { Settings::lineBreakViaCharacter = false; }
    BitmapFont font = support::Typewriter::font();

    void expect(std::initializer_list<Measured> cases) {
        for (const auto& [text, lines, lastLine] : cases) {
            SCOPED_TRACE(text);
            EXPECT_EQ(FontHelper::measureRichTextHeight(font, text, 100, 30), -30.0f * (lines - 1));
            EXPECT_EQ(FontHelper::measureRichTextWidth(font, text, 100), lastLine);
        }
    }
};

TEST_F(RichText, SetsWordsInLines) {
    expect({{"", 1, 0},
            {"A NL B", 2, 20},
            {"A B", 1, 40},
            {"A  B ", 1, 50},
            {"TAB A", 1, 70},
            {"#yfour #gfive!", 1, 110},
            {"#yfour #gfive!!", 2, 70},
            {"[E] damage", 1, 106},
            {"[E] damage!", 2, 80},
            {"#zfour [X]", 1, 110}, // neither colour nor icon
            {"incomprehensible", 2, 170}});
}

TEST_F(RichText, BreaksBetweenAnyCharactersWhereTheLanguageDoes) {
    Settings::lineBreakViaCharacter = true;
    LocalizedStrings::periodText = ".";
    expect(
        {{"abcdefghij", 1, 100}, {"abcdefghijk", 2, 10}, {"abcdefghij.", 1, 110}, {"abcdefghij.k", 2, 10}});
}

class Tips : public support::DrawingTest {
protected:
    Tips() {
        TipHelper::discard(); // tips that an earlier game has left
        FontHelper::tipHeaderFont = support::Typewriter::font();
        FontHelper::tipBodyFont = support::Typewriter::font();
        ImageMaster::TIP_TIP_TOP = ImageMaster::TIP_TIP_MID = ImageMaster::TIP_TIP_BOT =
            std::make_shared<engine::Texture>(engine::Pixmap(32, 32, engine::Format::RGBA8888));
        GameDictionary::keywords = {{"weak", "Deals less damage."}, {"[E]", "Plays cards."}};
    }
    ~Tips() override {
        FontHelper::tipHeaderFont = BitmapFont();
        FontHelper::tipBodyFont = BitmapFont();
        ImageMaster::TIP_TIP_TOP = ImageMaster::TIP_TIP_MID = ImageMaster::TIP_TIP_BOT = nullptr;
        GameDictionary::keywords.clear();
    }

    struct Box {
        float left, bottom, right, top;
    };
    // The boxes that a frame shows. The letters of these fonts have no pictures, so all quads belong to
    // boxes: for each, three of shadow, then its top, middle and bottom.
    std::vector<Box> frame() {
        gl.clear();
        SpriteBatch sb;
        sb.begin();
        TipHelper::render(sb);
        sb.end();
        std::vector<Box> boxes;
        for (const auto& draw : gl.draws) {
            for (size_t quad = 3; quad * engine::SPRITE_SIZE < draw.vertices.size(); quad += 6) {
                const float* top = &draw.vertices[quad * engine::SPRITE_SIZE];
                const float* bottom = top + 2 * engine::SPRITE_SIZE;
                boxes.push_back({bottom[0], bottom[1], top[10], top[11]});
            }
        }
        return boxes;
    }
    std::vector<Box> powerTips(float x, float y, int count) {
        TipHelper::queuePowerTips(
            x, y, std::vector(count, PowerTip("Power", "What it does to whom, and for how long.")));
        return frame();
    }
};

TEST_F(Tips, TheFirstToAskGetsTheFrame) {
    TipHelper::renderGenericTip(500, 500, "first", "");
    TipHelper::renderGenericTip(800, 500, "second", "");
    ASSERT_EQ(frame().size(), 1u);
    EXPECT_EQ(frame().size(), 0u);

    TipHelper::renderGenericTip(500, 500, "while a card is carried", "");
    TipHelper::discard();
    TipHelper::renderGenericTip(800, 500, "afterwards", "");
    ASSERT_EQ(frame().size(), 1u);
}

TEST_F(Tips, StandBesideTheCardWhereThereIsRoom) {
    const std::vector<std::string> keywords{"weak", "unknown to the dictionary", "[E]"};
    TipHelper::renderTipForCard(1400, 600, keywords);
    const auto right = frame();
    ASSERT_EQ(right.size(), 2u);
    EXPECT_EQ(right[0].left, 1400 + 150 + 12);
    EXPECT_EQ(right[0].top, 600 + 210);
    EXPECT_LT(right[1].top, right[0].bottom);

    TipHelper::renderTipForCard(1441, 600, keywords);
    EXPECT_EQ(frame().at(0).right, 1441 - 150 - 12);
}

TEST_F(Tips, AlwaysStayOnTheScreen) {
    for (float x : {-50, 900, 1900}) {
        for (float y : {-20, 500, 1100}) {
            for (int count : {1, 3, 12}) {
                SCOPED_TRACE(testing::Message() << count << " at " << x << ", " << y);
                const auto boxes = powerTips(x, y, count);
                ASSERT_EQ(boxes.size(), size_t(count));
                for (const Box& box : boxes) {
                    EXPECT_GE(box.left, 0);
                    EXPECT_LE(box.right, 1920);
                    EXPECT_GE(box.bottom, 0);
                    EXPECT_LE(box.top, 1080);
                }
            }
        }
    }
}

// ---- the fonts themselves

class Fonts : public support::DrawingTest {
protected:
    Fonts() { Settings::biggerText = false; }
    std::string initialize() {
        testing::internal::CaptureStdout();
        FontHelper::initialize();
        return testing::internal::GetCapturedStdout();
    }
};

TEST_F(Fonts, GrowWithTheScreenAndTheWishForBiggerText) {
    files.contents["font/text.ttf"] = support::textFont();
    initialize();
    const float usual = FontHelper::measureTextWidth(FontHelper::charTitleFont, "The Stair Hall");
    Settings::biggerText = true;
    initialize();
    EXPECT_NEAR(FontHelper::measureTextWidth(FontHelper::charTitleFont, "The Stair Hall"), 1.2f * usual, 15);
}

TEST_F(Fonts, EachHasTheLettersOfEveryScriptThatTheBundleHas) {
    for (const char* file : {"text.ttf", "bold.ttf", "italic.ttf", "banner.otf", "number.otf", "names.ttc",
                             "alphabets.ttf", "thai.ttf"})
        files.contents[std::string("font/") + file] = support::installedFont(file);
    initialize();
    const std::pair<const char*, BitmapFont&> fonts[] = {
#define FONT(name, ...) {#name, FontHelper::name},
#include "game/base/drawing/FontHelper.def"
    };
    for (const auto& [name, font] : fonts)
        for (const char32_t letter : std::u32string_view(U"\u0119\u0416\u540D\u0E01")) {
            const engine::Glyph* const glyph = font.getData().getGlyph(letter);
            EXPECT_TRUE(glyph && glyph->letter.width > 0) << name << " " << uint32_t(letter);
        }
}

TEST_F(Fonts, AFontThatIsMissingIsReportedOnceAndReplaced) {
    files.contents["font/text.ttf"] = support::textFont();
    files.contents["font/bold.ttf"] = "damaged";
    const std::string log = initialize();
    EXPECT_EQ(log.find("font/bold.ttf"), log.rfind("font/bold.ttf"));
    EXPECT_THAT(log, HasSubstr("ERROR: font/bold.ttf"));
    const engine::Glyph* const chinese = FontHelper::tipHeaderFont.getData().getGlyph(U'\u4E00');
    ASSERT_NE(chinese, nullptr);
    EXPECT_EQ(chinese->index, 0u) << "a real font, whose sign stands for what it lacks";

    files.contents.clear();
    initialize();
    EXPECT_GT(FontHelper::measureTextWidth(FontHelper::tipHeaderFont, "still takes room"), 0);
}

} // namespace
