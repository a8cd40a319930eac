// Fonts made from font files, down to the pixels that reach the graphics card.
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/FontFile.h"
#include "engine/graphics/g2d/FreeTypeFontGenerator.h"
#include "engine/graphics/g2d/PixmapPacker.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/EngineRuntimeException.h"
#include "support/DrawingTest.h"
#include "support/InstalledFonts.h"

#include <gmock/gmock.h>

#include <atomic>
#include <cstring>
#include <numeric>

// Declared here, since the sanitizer's library comes without its header.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*,
                                                                                        size_t),
                                                                       void (*onFree)(const volatile void*));

using namespace engine;

namespace {

// Keeps the pixels of all textures, and counts the quads drawn whose part of the picture is clear.
struct PixelGL : support::RecordingGL {
    // Uploads do not name their texture, so the one bound last is kept here for them.
    void glBindTexture(int target, int texture) override {
        RecordingGL::glBindTexture(target, texture);
        bound = texture;
    }
    // Ignores the format: pixels must point to four bytes for each pixel, or the copy reads past
    // the end.
    void glTexImage2D(int, int, int, int width, int height, int, int, int, const void* pixels) override {
        const auto* bytes = static_cast<const uint8_t*>(pixels);
        textures[bound] = {width, height, {bytes, bytes + size_t(width) * height * 4}};
        ++uploads;
    }
    void glTexSubImage2D(int, int, int x, int y, int width, int height, int, int,
                         const void* pixels) override {
        Picture& page = textures[bound];
        // Rows come without gaps and go into a page that must hold the whole rectangle. On a page
        // 10 wide, x = 3 and y = 2 make the first row start at pixel 23, byte 92.
        for (int row = 0; row < height; ++row) {
            std::copy_n(static_cast<const uint8_t*>(pixels) + size_t(row) * width * 4, width * 4,
                        page.pixels.begin() + (size_t(y + row) * page.width + x) * 4);
        }
        ++uploads;
    }
    // Turns the u and v of two opposite corners back into a rectangle of page pixels and looks for
    // alpha above zero in it. Pages are read as they are now, not as they were at the draw. The
    // upper corner has the smaller v, since v grows downwards.
    int emptyQuads() const {
        int empty = 0;
        for (const Draw& draw : draws) {
            const Picture& page = textures.at(draw.texture);
            for (size_t quad = 0; quad < draw.vertices.size(); quad += SPRITE_SIZE) {
                const float *low = &draw.vertices[quad], *high = low + 10; // lower left, upper right corner
                int lit = 0;
                for (int y = int(high[4] * page.height); y < int(low[4] * page.height); ++y)
                    for (int x = int(low[3] * page.width); x < int(high[3] * page.width); ++x)
                        lit += page.pixels[(size_t(y) * page.width + x) * 4 + 3] > 0;
                empty += lit == 0;
            }
        }
        return empty;
    }

    struct Picture {
        int width, height;
        std::vector<uint8_t> pixels;
    };
    // Sorted by texture name, which the font tests rely on to find the newest page at the end.
    std::map<int, Picture> textures;
    int uploads = 0, bound = 0;
};

class FontTest : public support::DrawingTest {
protected:
    FontTest() {
        // The base class is constructed first, so this replaces its GL: draws are found in
        // pixels.draws, not in gl.draws.
        Engine::gl = &pixels;
        files.contents["font"] = support::textFont();
    }
    BitmapFont font(FreeTypeFontParameter style) { // a font that draws characters only when they are needed
        style.characters.clear();
        style.incremental = true;
        return wholeFont(style);
    }
    BitmapFont wholeFont(const FreeTypeFontParameter& style) {
        // The generator is gone after this line, so an incremental font must be able to add
        // letters without it.
        return FreeTypeFontGenerator(files.internalFile("font")).generateFont(style);
    }
    PixelGL pixels;
};

TEST_F(FontTest, EveryLetterHasItsPictureOnWhicheverPageItCame) {
    BitmapFont large = font({.size = 200, .borderWidth = 5});
    SpriteBatch batch;
    for (const char* text : {"Mountain", "Quillmarn stairs", "Mountain"}) {
        batch.begin();
        large.draw(batch, text, 0, 500);
        batch.end();
    }
    EXPECT_GT(pixels.textures.size(), 1u);
    EXPECT_EQ(pixels.emptyQuads(), 0);
}

TEST_F(FontTest, FontsMadeAtOnceMayShareTheirPages) {
    const auto packer =
        std::make_shared<PixmapPacker>(128, 256, Format::RGBA8888, 1, false, PixmapPacker::Strategy::Skyline);
    BitmapFont fonts[] = {wholeFont({.size = 30, .packer = packer}),
                          wholeFont({.size = 20, .characters = "Qu", .packer = packer}),
                          wholeFont({.size = 30})};
    EXPECT_EQ(pixels.uploads, 0);
    SpriteBatch batch;
    batch.begin();
    for (BitmapFont& each : fonts) each.draw(batch, "Quill, \u00E9t\u00E9.", 0, 500);
    batch.end();
    EXPECT_EQ(pixels.emptyQuads(), 0);
    EXPECT_GT(packer->getPageCount(), 1u);
    EXPECT_EQ(fonts[0].getRegion().texture, fonts[1].getRegion().texture);
    // This font was made with Q and u alone, and the letters it lacks are dropped: six characters
    // leave three glyphs.
    EXPECT_EQ(fonts[1].layOut("Qu ill").getGlyphs().size(), 3u);
}

TEST_F(FontTest, TheStyleDecidesWeightAndSpacing) {
    // Makes a fresh font with an o and returns the alphas above zero on the newest page. layOut()
    // has to come before getRegions(), so that the letter is on the page when the page goes to its
    // texture.
    const auto ink = [&](const FreeTypeFontParameter& style) {
        BitmapFont made = font(style);
        made.layOut("o");
        made.getRegions();
        std::vector<int> alphas;
        const auto& page = pixels.textures.rbegin()->second.pixels;
        for (size_t i = 3; i < page.size(); i += 4)
            if (page[i]) alphas.push_back(page[i]);
        return alphas;
    };
    const auto weight = [&](const FreeTypeFontParameter& style) {
        const auto alphas = ink(style);
        return std::accumulate(alphas.begin(), alphas.end(), 0);
    };
    // The sum of alphas stands for weight: a higher gamma thins the half covered pixels at the
    // edges, a second rendering over the first thickens them.
    const int plain = weight({.gamma = 1, .renderCount = 1});
    EXPECT_LT(weight({.gamma = 1.8f, .renderCount = 1}), plain);
    EXPECT_GT(weight({.gamma = 1, .renderCount = 2}), plain);
    // Each() holds for an empty list too, so emptiness is ruled out separately.
    EXPECT_THAT(ink({.mono = true}), testing::AllOf(testing::Not(testing::IsEmpty()), testing::Each(255)));

    BitmapFont usual = font({.size = 24}),
               wide = font({.size = 24, .borderWidth = 2.5f, .spaceX = 1, .spaceY = 3});
    // Border and spacing together move each m on by 3 whole pixels, while the line height grows by
    // spaceY alone.
    EXPECT_EQ(wide.layOut("mm").width, usual.layOut("mm").width + 2 * 3);
    EXPECT_EQ(wide.getLineHeight(), usual.getLineHeight() + 3);
    EXPECT_GT(font({.size = 24, .kerning = false}).layOut("To").width, usual.layOut("To").width);
}

TEST_F(FontTest, ACacheKeepsItsTextsAsTheyWereAdded) {
    BitmapFont upright = font({.size = 24}), flipped = font({.size = 24, .flip = true});
    BitmapFontCache cache = upright.newFontCache(), mirrored = flipped.newFontCache();
    cache.addText("M", 0, 100);
    // A copy, because moving and adding text changes the vertices behind the view.
    const std::vector first(cache.getPageVertices().begin(), cache.getPageVertices().end());
    cache.setPosition(10.4f, 0);
    cache.setColor(Color::RED);
    cache.addText("M", 0, 100);
    const auto both = cache.getPageVertices();
    ASSERT_EQ(both.size(), 2u * SPRITE_SIZE);
    // Moving to 10.4 shifts the text already there by 10 whole pixels. Text added afterwards
    // starts from its own coordinates again but takes the new colour; the second M begins at float
    // 20.
    EXPECT_EQ(std::vector({both[0], both[2], both[20], both[22]}),
              std::vector({first[0] + 10, Color::WHITE.toFloatBits(), first[0], Color::RED.toFloatBits()}));

    mirrored.addText("M", 0, 100);
    // The corner is mirrored about y = 100: one at 80 would come to lie at 120.
    EXPECT_EQ(mirrored.getPageVertices()[1] - 100, 100 - first[1]);
}

TEST_F(FontTest, LettersStandEvenlyOnWholePixels) {
    BitmapFont still = font({.size = 24});
    const GlyphLayout layout(still, "mmmmmm");
    const float advance = layout.width / 6;
    SpriteBatch batch;
    batch.begin();
    // With an advance of 15, say, letters would start at -44.5, -29.5, -14.5, 0.5 and so on from
    // the pivot. Rounding halves away from zero would give -15 and 1, a step of 16 in the middle,
    // so both sides must be rounded in the same direction.
    still.drawLayout(batch, layout, -layout.width / 2 + 0.5f, 0, {100, 50.3f}); // on both sides of the pivot
    batch.end();
    const auto& corners = pixels.draws.at(0).vertices;
    for (size_t quad = 0; quad < corners.size(); quad += SPRITE_SIZE) {
        EXPECT_EQ(corners[quad], corners[0] + quad / SPRITE_SIZE * advance);
        for (const float position : {corners[quad], corners[quad + 1]})
            EXPECT_EQ(position, std::round(position));
    }

    const auto width = [&](const char* text) { return GlyphLayout(still, text).width; };
    EXPECT_EQ(width("To"), width("T") + width("o") - 2);
}

TEST_F(FontTest, ASignStandsForEachLetterThatNoFontHas) {
    BitmapFont latin = font({.size = 30});
    // Two Hebrew letters; a vowel point, a joiner, a variation selector and a bell show nothing by themselves.
    const auto& signs = latin.layOut("\u05D0\u05B0\u200D\uFE0F\a\u05D1").getGlyphs();
    ASSERT_EQ(signs.size(), 2u);
    EXPECT_GT(signs[1].glyph->letter.width, 0);
}

TEST_F(FontTest, ALetterTooLargeForAPageIsLeftOutForGood) {
    BitmapFont huge = font({.size = 700});
    EXPECT_EQ(GlyphLayout(huge, "MM.").getGlyphs().size(), 1u);
}

// Stands outside the test because the hooks are plain functions without captures, and is atomic
// because any thread may allocate. The hooks stay installed after the test.
std::atomic<int> allocations = 0;

TEST_F(FontTest, DrawingATextAgainNeedsNoMemory) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP() << "Only the sanitizer counts allocations";
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; },
                                              [](const volatile void*) {});
    BitmapFont small = font({.size = 22, .borderWidth = 2, .shadowOffsetX = 1, .shadowOffsetY = 1});
    small.getData().markupEnabled = true;
    SpriteBatch batch;
    batch.begin();
    const auto allocationsOfADraw = [&] {
        const int before = allocations;
        small.drawAligned(batch, "Deal [RED]8[] damage to all who stand here.", 0, 0, 200, 8, true);
        return allocations - before;
    };
    // The first draw makes the letters and the layout. It also shows that the counter works,
    // without which the 0 below would prove little.
    EXPECT_GT(allocationsOfADraw(), 0);
    const int uploads = pixels.uploads;
    EXPECT_EQ(allocationsOfADraw(), 0);
    EXPECT_EQ(pixels.uploads, uploads);
    batch.end();
}

TEST_F(FontTest, ADrawnFontComesFromATextAndItsPictures) {
    files.contents["fonts/page.png"] = support::ktx(64, 32, 4, std::string(64 * 32 * 4, '\xff'));
    const std::string text = "info face=\"Hand\" size=20 padding=1,1,1,1 spacing=0,0\n"
                             "common lineHeight=20 base=16 scaleW=64 scaleH=32 pages=1\n"
                             "page id=0 file=\"page.png\"\nchars count=3\n"
                             "char id=-1 x=0 y=0 width=4 height=4 xoffset=0 yoffset=0 xadvance=5\n"
                             "char id=77 x=8 y=4 width=12 height=14 xoffset=1 yoffset=3 xadvance=13 page=0\n"
                             "char id=108 x=20 y=4 width=4 height=14 xoffset=1 yoffset=3 xadvance=6 page=0\n"
                             "kernings count=1\nkerning first=77 second=108 amount=-2\n";
    files.contents["fonts/hand.fnt"] = text;
    BitmapFont hand = readFontFile(files.internalFile("fonts/hand.fnt"));
    // M is 14 high, less 1 of padding above and below.
    EXPECT_EQ(hand.getCapHeight(), 12);
    // The file has no blank, which takes the 6 of l, and no question mark, which takes the 5 of id
    // -1. The blank also keeps the kerning of M and l from applying.
    EXPECT_EQ(GlyphLayout(hand, "M l?").width, 13 + 6 + 6 + 5);
    EXPECT_EQ(GlyphLayout(hand, "Ml").width, 13 + 6 - 2);
    SpriteBatch batch;
    batch.begin();
    hand.draw(batch, "M", 100, 112); // the baseline lies at 100
    batch.end();
    // x is 100 plus the offset of 1. The picture ends 3 + 14 = 17 below the top of the line and
    // the base is 16, so it reaches 1 below the baseline; v is (4 + 14) / 32.
    const auto& low = pixels.draws.at(0).vertices;
    EXPECT_EQ(std::vector({low[0], low[1], low[3], low[4]}), (std::vector{101.f, 99.f, 8 / 64.f, 18 / 32.f}));

    EXPECT_EQ(hand.getData().spaceXadvance, 1 + 6 + 1);
    // The width ends with the last letter's ink.
    EXPECT_EQ(hand.layOut("lll", {.targetWidth = 14, .wrap = true}).width, 6 + 1 + 4 - 1);

    AtlasRegion packed(hand.getRegion().texture, 32, 16, 14, 12); // cut from (10, 4) to (24, 16) of the page
    // offsetY counts from the bottom: 32 - 4 - 12 = 16.
    packed.offsetX = 10, packed.offsetY = 16, packed.originalHeight = 32, packed.packedHeight = 12;
    const TextureRegion* pages[] = {&packed};
    const Glyph::Picture cut =
        readFontFile(files.internalFile("fonts/hand.fnt"), pages).getData().getGlyph('M')->letter;
    // M covers (8, 4) to (20, 18) of the page, of which (10, 4) to (20, 16) is left. Losing 2
    // columns on the left moves x from 1 to 3, and losing 2 rows below lifts y from -1 to 1.
    EXPECT_EQ(std::vector({cut.x, cut.y, cut.width, cut.height}), std::vector({3, 1, 10, 12}));
    EXPECT_EQ(std::vector({cut.u, cut.v2}), std::vector({0.5f, 0.5f}));

    // Starts from the intact text each time, so changes do not add up. Replaces the first
    // occurrence of the part, which must exist, or replace() throws.
    const auto changed = [&](const char* part, const char* change) {
        files.contents["fonts/hand.fnt"] = std::string(text).replace(text.find(part), strlen(part), change);
        return readFontFile(files.internalFile("fonts/hand.fnt"));
    };
    files.contents["fonts/my page.png"] = files.contents["fonts/page.png"];
    EXPECT_EQ(changed("\"page.png\"", "my page.png").getRegion().regionWidth, 64);
    EXPECT_EQ(changed("page id=0", "page").getCapHeight(), 12);
    EXPECT_EQ(changed("page=0", "page=first").getCapHeight(), 12);
    // Without an M the height comes from the digit 1, 18 - 2 = 16, and not from the lower l.
    EXPECT_EQ(changed("id=77 x=8 y=4 width=12 height=14", "id=49 x=8 y=4 width=12 height=18").getCapHeight(),
              16);

    const std::pair<const char*, const char*> changes[] = {
        {"padding=1,", "padding="}, {"lineHeight", "height"}, {"id=0", "id=1"}, {"page.png", "../page.png"},
        {"xadvance=13", ""},        {"page=0", "page=1"},     {"=-2", "=two"},  {"pages=1", "pages=2"}};
    // Each damage must leave a usable font and name the file in the log. Output is captured anew
    // for every change, so that none hides behind the message of another.
    for (const auto& [part, change] : changes) {
        testing::internal::CaptureStdout();
        EXPECT_GT(changed(part, change).layOut("still takes room").width, 0);
        EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("fonts/hand.fnt")) << part;
    }
}

TEST_F(FontTest, WhatIsNoFontSaysSo) {
    EXPECT_THROW(FreeTypeFontGenerator(files.internalFile("none")), EngineRuntimeException);
    // The first pass empties the file and resize() then fills it with zero bytes, so the later
    // lengths hold nothing of the font.
    for (size_t length : {0, 100, 5000}) {
        files.contents["font"].resize(length);
        EXPECT_THROW(FreeTypeFontGenerator(files.internalFile("font")), EngineRuntimeException) << length;
    }
}

} // namespace
