/*
 * Checks where the two packing strategies place images and which pixels reach the texture. pack()
 * reports a place or a failure as text, and as a packer remembers what it holds, each expected
 * place depends on the calls before it. The last test blends two pixmaps without a packer.
 */
#include "engine/graphics/g2d/PixmapPacker.h"

#include "engine/utils/EngineRuntimeException.h"
#include "support/DrawingTest.h"

#include <fmt/format.h>

using namespace engine;
using enum PixmapPacker::Strategy;

namespace {

// Packs a pixmap and returns its place as "page: x, y", or the failure.
std::string pack(PixmapPacker& packer, int width, int height, const std::string& name = "") try {
    const auto place = packer.pack(name, Pixmap(width, height, Format::RGBA8888));
    return fmt::format("{}: {}, {}", place.page, place.x, place.y);
} catch (const EngineRuntimeException& failure) {
    return failure.what();
}

TEST(PixmapPacker, FillsAPageFromItsUpperLeftCorner) {
    PixmapPacker packer(512, 512, Format::RGBA8888, 1, false, Guillotine);
    EXPECT_EQ(pack(packer, 20, 30), "0: 1, 1");
    EXPECT_EQ(pack(packer, 10, 30), "0: 1, 32");
    EXPECT_EQ(pack(packer, 40, 10, "key"), "0: 22, 1");
    EXPECT_EQ(pack(packer, 40, 10, "key"), "Pixmap has already been packed with name: key");
    EXPECT_EQ(pack(packer, 20, 30), "0: 1, 63");
    EXPECT_EQ(pack(packer, 510, 10), "Page size too small for pixmap."); // no page is added for it
    // A margin of 1 at both edges and 1 more behind the image leave 512 - 3 = 509 at most.
    EXPECT_EQ(pack(packer, 509, 509), "1: 1, 1");
    EXPECT_EQ(packer.getRect("key").value().x, 22);
}

TEST(PixmapPacker, RowsStayOnTheirPageAndEarlierOnesAreFilledUp) {
    PixmapPacker packer(64, 64, Format::RGBA8888, 1, false, Skyline);
    EXPECT_EQ(pack(packer, 30, 25), "0: 1, 1");
    // 27 is 1 + 25 + 1. A third row would begin at 48 and end at 68, beyond the 64 of the page.
    EXPECT_EQ(pack(packer, 30, 20), "0: 0, 27");
    EXPECT_EQ(pack(packer, 30, 20), "1: 1, 1"); // a third row would hang over the edge
    EXPECT_EQ(pack(packer, 10, 10), "0: 32, 1");
}

using Pixels = support::DrawingTest;

TEST_F(Pixels, AnImagesEdgeIsRepeatedAroundIt) {
    struct : support::RecordingGL {
        std::string reds;
        void glTexImage2D(int, int, int, int width, int height, int, int, int, const void* pixels) override {
            for (int i = 0; i < width * height; ++i) reds += static_cast<const char*>(pixels)[i * 3];
        }
    } reading;
    Engine::gl = &reading;
    Pixmap image(2, 1, Format::RGBA8888);
    image.getPixels()[0] = 'a', image.getPixels()[4] = 'b';
    PixmapPacker packer(8, 7, Format::RGB888, 2, true, Guillotine);
    packer.transparentColor = Color(uint32_t('.') << 24);
    packer.pack(image);
    packer.updatePageTextures(TextureFilter::Linear, TextureFilter::Linear, false);
    // Rows of 8 from the top: the image lies at (2, 2) and its edge is repeated by one pixel, so
    // both letters appear doubled in rows 1 to 3.
    EXPECT_EQ(reading.reds.substr(0, 40), ".........aabb....aabb....aabb...........");
}

TEST_F(Pixels, TwoHalfClearOnesMakeThreeQuarters) {
    Pixmap below(1, 1, Format::RGBA8888), above(1, 1, Format::RGBA8888);
    below.getPixels()[3] = above.getPixels()[3] = 128;
    below.drawPixmapAt(above, 0, 0);
    // 128 + 128 * (255 - 128) / 255 = 191.75, cut off to 191.
    EXPECT_EQ(below.getPixels()[3], 191);
}

} // namespace
