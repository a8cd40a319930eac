/*
 * Feeds atlas texts and image bytes from an in-memory file table to the loaders, then checks the
 * regions, the GL calls recorded and the lines logged. The fixture first puts a page image in
 * place. Its loading helper stores the text, builds the atlas while stdout is captured and leaves
 * the result in a member for the test to look at. Damaged input is expected to throw nothing: it
 * gives one log line, and an empty atlas or a texture one pixel wide.
 */
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/graphics/Pixmap.h"
#include "support/DrawingTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

const std::string PAGE = "\npage.png\nsize: 64,32\nformat: RGBA8888\nfilter: Linear,Nearest\nrepeat: none\n";

// The values come as text so that a test can pass malformed ones. The fixed orig and offset lines
// matter to the flip check below.
std::string region(const std::string& name, const char* rotate, const char* xy, const char* size, int index) {
    return name + "\n  rotate: " + rotate + "\n  xy: " + xy + "\n  size: " + size +
           "\n  orig: 12, 24\n  offset: 1, 3\n  index: " + std::to_string(index) + "\n";
}

class TextureAtlasTest : public support::DrawingTest {
protected:
    TextureAtlasTest() {
        files.contents["cards/page.png"] = support::ktx(64, 32, 4, std::string(64 * 32 * 4, '\xff'));
    }

    // Loads the atlas and returns what was logged.
    std::string load(const std::string& text) {
        files.contents["cards/cards.atlas"] = text;
        testing::internal::CaptureStdout();
        // The capture has to surround the constructor, since loading happens there. The new atlas
        // replaces the former one, so region pointers from an earlier load dangle.
        atlas = std::make_unique<TextureAtlas>("cards/cards.atlas");
        return testing::internal::GetCapturedStdout();
    }

    std::unique_ptr<TextureAtlas> atlas;
};

} // namespace

TEST_F(TextureAtlasTest, IndexedRegionsComeFirstAndTurnedOnesLieOnTheirSide) {
    // The file order is -1, 2, 0. The odd spelling of TRUE must still count as true, and nothing
    // may be logged.
    EXPECT_EQ(load(PAGE + region("b", "false", "0, 0", "10, 20", -1) +
                   region("a", " TRUE ", "20, 4", "10, 20", 2) + region("a", "false", "0, 0", "10, 20", 0)),
              "");
    const auto& regions = atlas->getRegions();
    ASSERT_EQ(regions.size(), 3u);
    EXPECT_THAT((std::vector{regions[0].index, regions[1].index, regions[2].index}), ElementsAre(0, 2, -1));
    const AtlasRegion& turned = regions[1];
    // A turned region of 10 by 20 covers 20 by 10 on the page, so u2 is (20 + 20) / 64 = .625 and
    // v2 is (4 + 10) / 32 = .4375.
    EXPECT_THAT((std::vector{turned.u, turned.v, turned.u2, turned.v2}),
                ElementsAre(.3125f, .125f, .625f, .4375f));
    EXPECT_EQ(turned.packedWidth, 20);
    EXPECT_EQ(turned.getRotatedPackedWidth(), 10);
    // Two regions are called "a". The lookup gives the first after sorting, index 0, although
    // index 2 stands earlier in the file.
    EXPECT_EQ(atlas->findRegion("a"), &regions[0]);
    EXPECT_EQ(atlas->findRegion("c"), nullptr);

    // Flips a copy, so the atlas keeps its own region as it was.
    AtlasRegion single = *atlas->findRegion("b");
    single.flip(true, true);
    EXPECT_TRUE(single.isFlipX() && single.isFlipY());
    // Flipping measures the offset from the opposite side: 12 - 1 - 10 = 1 across and 24 - 3 - 20
    // = 1 down.
    EXPECT_THAT((std::vector{single.offsetX, single.offsetY}), ElementsAre(1, 1));
}

TEST_F(TextureAtlasTest, APageIsLoadedAsItsLinesSay) {
    // Lines may end in a bare carriage return, even mixed with newlines, and the size line may be
    // left out.
    files.contents["text/cards.atlas"] =
        "page.png\rformat: RGB565\rfilter: MipMapLinearNearest,MipMap\rrepeat: none\r" +
        region("a", "false", "0, 0", "10, 20", -1);
    const TextureAtlas elsewhere(files.internalFile("text/cards.atlas"), files.internalFile("cards"));
    elsewhere.findRegion("a")->texture->bind();
    // Later calls overwrite earlier ones, so the last value set counts. Key 0 is borrowed for the
    // internal format passed to glTexImage2D.
    std::map<float, float> parameters;
    for (const auto& [name, arguments] : gl.calls) {
        if (name == "glTexParameterf") parameters[arguments[1]] = arguments[2];
        if (name == "glTexImage2D") parameters[0] = arguments[2];
    }
    EXPECT_EQ(parameters[0], gl::RGB);
    EXPECT_EQ(parameters[gl::TEXTURE_MIN_FILTER], 9985);
    EXPECT_EQ(parameters[gl::TEXTURE_MAG_FILTER], gl::LINEAR); // GL magnifies without mipmaps
    EXPECT_EQ(gl.count("glGenerateMipmap"), 1);

    // The bytes are the same under both names, so the ending alone decides whether they are read.
    files.contents["page.ktx"] = files.contents["page.zktx"] = files.contents["cards/page.png"];
    EXPECT_EQ(Texture("page.ktx").getWidth(), 64);
    EXPECT_EQ(Texture("page.zktx").getWidth(), 1);
}

TEST_F(TextureAtlasTest, DamagedAtlasesAreLoggedAndEmpty) {
    const std::string good = region("a", "false", "0, 0", "10, 20", -1);
    // Where the page itself is sound, a good region comes before the damage, which catches a
    // loader that keeps what it has read so far. The value 2147483647 would overflow an int once
    // the height is added. The last three pages lie outside the atlas's directory.
    const std::string damaged[] = {
        PAGE + good + "b\n  rotate: false\n", // ends too early
        PAGE + good + region("b", "maybe", "0, 0", "1, 1", 0),
        PAGE + good + region("b", "false", "0", "1, 1", 0), // a value is missing
        PAGE + good + region("b", "false", "0, x", "1, 1", 0),
        PAGE + good + region("b", "false", "0, 2147483647", "1, 1", 0),
        PAGE + good + region("b", "false", "0, -2147483648", "1, 1", 0),
        "page.png\nformat: RGBA9999\nfilter: Linear,Linear\nrepeat: none\n" + good,
        "page.png\nformat: RGBA8888\nfilter: MipMapBest,Linear\nrepeat: none\n" + good,
        PAGE + good + "no colon\nnone here\n",
        "../page.png\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n" + good,
        "..\\..\\page.png\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n" + good,
        "/page.png\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n" + good,
    };
    for (const std::string& text : damaged) {
        const std::string log = load(text);
        EXPECT_THAT(log, HasSubstr("cards/cards.atlas")) << text;
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
        EXPECT_EQ(atlas->findRegion("a"), nullptr) << text;
    }
}

TEST_F(TextureAtlasTest, ADamagedImageIsLoggedAndClear) {
    const std::string image = support::ktx(2, 2, 4, std::string(16, '\xff'));
    const auto with = [&](size_t at, char value) { return std::string(image).replace(at, 1, 1, value); };
    // Offsets follow the KTX header, low byte first: width at 36, comment length at 60, image size
    // at 64 and pixels from 68. A cut at 67 therefore ends inside the image size, and 15 is one
    // less than the 16 bytes that 2 by 2 pixels need.
    const std::string damaged[] = {"",
                                   image.substr(0, 67),
                                   image.substr(0, image.size() - 1),
                                   with(28, 2),      // a format nobody reads
                                   with(36, 3),      // wider than its pixels
                                   with(39, 127),    // wider than anything
                                   with(63, '\xff'), // a comment of four gigabytes
                                   with(64, 15)};
    for (const std::string& bytes : damaged) {
        files.contents["bad.png"] = bytes;
        testing::internal::CaptureStdout();
        const Texture texture("bad.png");
        const std::string log = testing::internal::GetCapturedStdout();
        EXPECT_THAT(log, HasSubstr("bad.png"));
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
        EXPECT_EQ(texture.getWidth(), 1);
    }

    // The file may have the other byte order, and a comment may stand before the image.
    std::string swapped = support::ktx(2, 1, 3, "");
    // The first 12 bytes identify the format and have no byte order. The words after them must be
    // turned before the comment is inserted, or its letters would be turned too.
    for (size_t i = 12; i < swapped.size(); i += 4) std::reverse(&swapped[i], &swapped[i] + 4);
    swapped[63] = 3;
    swapped.insert(64, "abc");
    // The low byte now comes last, so this makes the image size 6, for two pixels of three bytes.
    swapped.back() = 6;
    files.contents["good.jpg"] = swapped + "RGBrgb";
    const Pixmap pixmap(files.internalFile("good.jpg"));
    EXPECT_EQ(pixmap.getWidth(), 2);
    EXPECT_EQ(pixmap.getFormat(), Format::RGB888);
    EXPECT_EQ(std::string(pixmap.getPixels().begin(), pixmap.getPixels().end()), "RGBrgb");
}
