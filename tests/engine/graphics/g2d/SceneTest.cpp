// Draws on a real context and looks at the pixels.
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/drawing/ShaderHelper.h"
#include "platform/console/ConsoleFiles.h"
#include "support/DrawingTest.h"
#include "support/GameDriver.h"

using namespace engine;
using namespace std::string_literals;
using quillmarn::ShaderHelper;

namespace {

struct BundledShaders : support::MemoryFiles {
    platform::ConsoleFiles bundle;
    // A shader that a test puts into contents goes before the bundled one, which lets a test
    // replace a single shader. Paths outside shaders/ are left to the files in memory.
    std::optional<std::string> readBytes(const std::string& path, FileType type) override {
        return path.starts_with("shaders/") && !contents.contains(path) ? bundle.readBytes(path, type)
                                                                        : MemoryFiles::readBytes(path, type);
    }
};

// A picture of red and green above blue and white, drawn in every way there is, each 200 wide and high.
struct Scene : ApplicationListener {
    void create() override {
        // The upper row is red and green, the lower one blue and white. The s suffix keeps the
        // zero bytes, at the first of which a plain literal would end.
        files.contents["tiles/page.png"] = support::ktx(2, 2, 3,
                                                        "\xff\0\0"
                                                        "\0\xff\0"
                                                        "\0\0\xff"
                                                        "\xff\xff\xff"s);
        // Nearest filtering keeps the four colours apart when 2 pixels are stretched to 200.
        files.contents["tiles/tiles.atlas"] =
            "page.png\nformat: RGB888\nfilter: Nearest,Nearest\nrepeat: none\n"
            "tile\nrotate: false\nxy: 0,0\nsize: 2,2\norig: 2,2\noffset: 0,0\nindex: -1\n";
        // Has to come first, since the shaders and later the atlas are read through it.
        Engine::files = &files;
        ShaderHelper::initializeShaders();
    }
    // Picture n, counted from 0, begins at x = 200 * n and belongs to entry n of the expected
    // colours, so both must be changed together.
    void render() override {
        const TextureAtlas atlas("tiles/tiles.atlas");
        const TextureRegion* tile = atlas.findRegion("tile");
        SpriteBatch batch;
        batch.begin();
        batch.drawTextureRect(tile->texture, 0, 0, 200, 200);
        batch.drawRegionTransformed(tile, 200, 0, 100, 100, 200, 200, 1, 1, 90);
        // 100 wide and high, scaled by 2 about its lower left corner.
        batch.drawTextureFull(tile->texture, 400, 0, 0, 0, 100, 100, 2, 2, 0, 0, 0, 2, 2, true, false);
        // Takes the single pixel at (1, 0), the green one.
        batch.drawTextureSourceRect(tile->texture, 600, 0, 200, 200, 1, 0, 1, 1, false, false);
        batch.setTint({1, 1, 1, 0.5f});
        batch.drawRegion(tile, 800, 0, 200, 200);
        batch.setTint(Color::RED);
        batch.drawRegion(tile, 1000, 0, 200, 200);
        // Goes over the red tinted tile. The red tint has left red in the red and white quarters,
        // and the blue one now adds blue to the blue and white quarters, so the white one ends as
        // ff00ff.
        batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE);
        batch.setTint(Color::BLUE);
        batch.drawRegion(tile, 1000, 0, 200, 200);
        batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE_MINUS_SRC_ALPHA);
        batch.setTint(Color::WHITE);
        ShaderHelper::setShader(batch, ShaderHelper::Shader::GRAYSCALE);
        batch.drawRegion(tile, 1200, 0, 200, 200);
        ShaderHelper::setShader(batch, ShaderHelper::Shader::WHITE_SILHOUETTE);
        batch.drawRegion(tile, 1400, 0, 200, 200);
        ShaderHelper::setShader(batch, ShaderHelper::Shader::DEFAULT);
        batch.end();

        PolygonSpriteBatch polygons;
        const float tint = Color::WHITE.toFloatBits();
        // Lower left, upper left and upper right corner; without the fourth, the half below the
        // diagonal stays black.
        const float corners[] = {1600, 0, tint, 0, 1, 1600, 200, tint, 0, 0, 1800, 200, tint, 1, 0};
        const uint16_t triangle[] = {0, 1, 2};
        polygons.begin();
        polygons.drawTriangles(tile->texture, corners, triangle);
        polygons.end();
    }
    BundledShaders files;
};

} // namespace

TEST(Scene, PicturesAreTurnedMirroredTintedAndMixed) {
    Scene scene;
    support::GameDriver driver(scene, support::Screen::OFFSCREEN);
    driver.frames();

    constexpr uint32_t BLACK = 0, RED = 0xff0000, GREEN = 0x00ff00, BLUE = 0x0000ff, WHITE = 0xffffff;
    // The greys are 255 weighted by 0.299, 0.587 and 0.114: 76, 150 and 29 for red, green and
    // blue.
    const struct {
        const char* what;
        uint32_t topLeft, topRight, bottomLeft, bottomRight;
    } expected[] = {
        {"upright", RED, GREEN, BLUE, WHITE},
        {"turned", GREEN, WHITE, RED, BLUE},
        {"mirrored", GREEN, RED, WHITE, BLUE},
        {"a part of it", GREEN, GREEN, GREEN, GREEN},
        {"half there", 0x7f0000, 0x007f00, 0x00007f, 0x7f7f7f},
        {"red, and blue added", RED, BLACK, BLUE, 0xff00ff},
        {"grey", 0x4c4c4c, 0x969696, 0x1d1d1d, WHITE},
        {"silhouette", WHITE, WHITE, WHITE, WHITE},
        {"triangle", RED, GREEN, BLUE, BLACK},
    };
    float left = 0;
    for (const auto& picture : expected) {
        // y counts from the bottom. The points keep away from the middle, where the colours meet,
        // and for the triangle's sake the first three lie above the diagonal y = x and the last
        // one below it. A difference of 1 allows for rounding, as with half of 255.
        const auto expectNear = [&](uint32_t color, float x, float y) {
            const auto pixel = driver.pixel(left + x, y);
            for (int c = 0; c < 3; ++c)
                EXPECT_NEAR(pixel[c], color >> (16 - 8 * c) & 255, 1)
                    << picture.what << " at " << x << ", " << y;
        };
        expectNear(picture.topLeft, 40, 160);
        expectNear(picture.topRight, 150, 170);
        expectNear(picture.bottomLeft, 30, 50);
        expectNear(picture.bottomRight, 160, 40);
        left += 200;
    }
}

TEST(Scene, ADamagedShaderIsLoggedAndStoodInFor) {
    Scene scene;
    // Set before the driver runs the scene, so that it is found when the shader is first read.
    scene.files.contents["shaders/spritebatch.fs"] = "void main() {\n  gl_FragColor = nothing;\n}";
    support::GameDriver driver(scene, support::Screen::OFFSCREEN);
    testing::internal::CaptureStdout();
    driver.frames();
    const std::string log = testing::internal::GetCapturedStdout();
    EXPECT_NE(log.find("shaders/spritebatch.fs"), log.npos);
    EXPECT_EQ(std::ranges::count(log, '\n'), 2) << log; // one line for each of the two batches
    // Red and green still appear in the first picture, so a substitute shader has drawn it.
    EXPECT_NEAR(driver.pixel(40, 160)[0], 255, 1);
    EXPECT_NEAR(driver.pixel(150, 170)[1], 255, 1);
}
