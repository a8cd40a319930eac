// Fonts made from font files, down to the pixels that reach the graphics card.
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/FontFile.h"
#include "engine/graphics/g2d/FreeTypeFontGenerator.h"
#include "engine/graphics/g2d/PixmapPacker.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/EngineRuntimeException.h"
#include "support/DrawingTest.h"
#include "support/InstalledFonts.h"

#include <fmt/format.h>

#include <atomic>
#include <cstring>

// Of the sanitizer's library, which comes without the header.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*,
                                                                                        size_t),
                                                                       void (*onFree)(const volatile void*));

using namespace engine;

namespace {

TEST(PixmapPacker, FillsAPageFromItsUpperLeftCorner) {
    PixmapPacker packer(512, 1);
    const auto pack = [&](int width, int height) {
        const auto place = packer.pack(Pixmap(width, height, Format::RGBA8888));
        return place ? fmt::format("{}: {}, {}", place->page, place->x, place->y) : "none";
    };
    EXPECT_EQ(pack(20, 30), "0: 1, 1");
    EXPECT_EQ(pack(10, 30), "0: 1, 32");
    EXPECT_EQ(pack(40, 10), "0: 22, 1");
    EXPECT_EQ(pack(20, 30), "0: 1, 63");
    EXPECT_EQ(pack(510, 10), "none"); // would not fit an empty page either, so it costs none
    EXPECT_EQ(pack(509, 509), "1: 1, 1");
}

// Keeps the alpha of all textures, and of each quad drawn how much of its picture is not clear.
struct PixelGL : support::RecordingGL {
    void glBindTexture(int target, int texture) override {
        RecordingGL::glBindTexture(target, texture);
        bound = texture;
    }
    void glTexImage2D(int, int, int, int width, int height, int, int, int, const void* pixels) override {
        const auto* bytes = static_cast<const uint8_t*>(pixels);
        textures[bound] = {width, height, {bytes, bytes + size_t(width) * height * 4}};
        ++uploads;
    }
    void glTexSubImage2D(int, int, int x, int y, int width, int height, int, int,
                         const void* pixels) override {
        Picture& page = textures[bound];
        for (int row = 0; row < height; ++row) {
            std::copy_n(static_cast<const uint8_t*>(pixels) + size_t(row) * width * 4, width * 4,
                        page.pixels.begin() + (size_t(y + row) * page.width + x) * 4);
        }
        ++uploads;
    }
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
    std::map<int, Picture> textures;
    int uploads = 0, bound = 0;
};

class FontTest : public support::DrawingTest {
protected:
    FontTest() {
        Engine::gl = &pixels;
        files.contents["font"] = support::textFont();
    }
    BitmapFont font(const FreeTypeFontParameter& style) {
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

TEST_F(FontTest, LettersStandEvenlyOnWholePixels) {
    BitmapFont still = font({.size = 24});
    const GlyphLayout layout(still, "mmmmmm");
    const float advance = layout.width / 6;
    SpriteBatch batch;
    batch.begin();
    still.drawLayout(batch, layout, -layout.width / 2 + 0.5f, 0, {100, 50.3f}); // across the pivot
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

TEST_F(FontTest, ALetterTooLargeForAPageIsLeftOutForGood) {
    BitmapFont huge = font({.size = 700});
    EXPECT_EQ(GlyphLayout(huge, "MM.").getGlyphs().size(), 1u);
}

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
    EXPECT_EQ(hand.getCapHeight(), 12);
    EXPECT_EQ(GlyphLayout(hand, "M l?").width, 13 + 6 + 6 + 5);
    EXPECT_EQ(GlyphLayout(hand, "Ml").width, 13 + 6 - 2);
    SpriteBatch batch;
    batch.begin();
    hand.draw(batch, "M", 100, 112); // the baseline lies at 100
    batch.end();
    const auto& low = pixels.draws.at(0).vertices;
    EXPECT_EQ(std::vector({low[0], low[1], low[3], low[4]}), (std::vector{101.f, 99.f, 8 / 64.f, 18 / 32.f}));

    const std::pair<const char*, const char*> changes[] = {
        {"padding=1,", "padding="}, {"lineHeight", "height"}, {"id=0", "id=1"}, {"page.png", "../page.png"},
        {"xadvance=13", ""},        {"page=0", "page=1"},     {"=-2", "=two"}};
    for (const auto& [part, change] : changes) {
        std::string damaged = text;
        files.contents["fonts/hand.fnt"] = damaged.replace(damaged.find(part), strlen(part), change);
        EXPECT_THROW(readFontFile(files.internalFile("fonts/hand.fnt")), EngineRuntimeException) << part;
    }
}

TEST_F(FontTest, WhatIsNoFontSaysSo) {
    EXPECT_THROW(FreeTypeFontGenerator(files.internalFile("none")), EngineRuntimeException);
    for (size_t length : {0, 100, 5000}) {
        files.contents["font"].resize(length);
        EXPECT_THROW(FreeTypeFontGenerator(files.internalFile("font")), EngineRuntimeException) << length;
    }
}

} // namespace
