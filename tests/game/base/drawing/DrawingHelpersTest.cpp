#include "engine/graphics/OrthographicCamera.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/Viewport.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/ShaderHelper.h"
#include "support/DrawingTest.h"

#include <gmock/gmock.h>

using namespace quillmarn;

class DrawingHelpersTest : public support::DrawingTest {};

TEST_F(DrawingHelpersTest, EasingCoversAShareAndLands) {
    graphics.delta = 0.05f;
    EXPECT_FLOAT_EQ(MathHelper::easeCard(0, 100), 30);
    EXPECT_EQ(MathHelper::easeCard(99, 100), 100); // less than a pixel away
    graphics.delta = 0.2f;
    EXPECT_EQ(MathHelper::easeFast(0, 100), 100); // not past it, however long the frame
}

TEST_F(DrawingHelpersTest, AShakeSwingsDiesAwayAndPutsThePictureBack) {
    engine::OrthographicCamera camera(1920, 1080);
    engine::FitViewport viewport(1920, 1080, camera);
    ScreenShake shake;
    const auto widths = [&](int frames) {
        std::vector<float> list;
        for (gl.clear(); frames > 0; --frames) shake.update(viewport);
        for (const auto& call : gl.calls) {
            if (call.name != "glViewport") continue;
            const auto& area = call.arguments;
            EXPECT_TRUE(area[0] <= 0 && area[0] + area[2] >= 1920) << "An edge shows at the side";
            EXPECT_TRUE(area[1] <= 0 && area[1] + area[3] >= 1080) << "An edge shows above or below";
            list.push_back(area[2]);
        }
        return list;
    };
    graphics.delta = 0.0625f;
    EXPECT_TRUE(widths(3).empty());

    shake.shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::MED, false);
    const std::vector<float> shaken = widths(20);
    ASSERT_EQ(shaken.size(), 8u); // half a second, the last frame at exactly 0
    EXPECT_GT(std::ranges::max(shaken) - std::ranges::min(shaken), 50);
    EXPECT_EQ(shaken.back(), 1920);
    shake.shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::MED, true);
    EXPECT_EQ(widths(20).back(), 1920);

    Settings::screenShake = false;
    shake.shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::MED, false);
    EXPECT_THAT(widths(20), testing::ElementsAre(1920));
    Settings::screenShake = true;
}

TEST_F(DrawingHelpersTest, MissingPicturesAreNoneAndLoggedOnce) {
    files.contents["images/relics/some.png"] = support::ktx(1, 1, 4, "1234");
    testing::internal::CaptureStdout();
    ImageMaster::loadRelicImage("Some Relic", "some.png");
    ImageMaster::loadRelicImage("Some Relic", "other.png"); // the first one stays
    EXPECT_EQ(ImageMaster::loadImage("images/relics/outline/some.png"), nullptr);
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "Warning: Missing picture: images/relics/outline/some.png\n");
    EXPECT_NE(ImageMaster::getRelicImage("Some Relic"), nullptr);
    EXPECT_EQ(ImageMaster::getRelicOutline("Some Relic"), nullptr);
}

TEST_F(DrawingHelpersTest, AMissingShaderIsLoggedAndTheDefaultOneDraws) {
    testing::internal::CaptureStdout();
    ShaderHelper::initializeShaders();
    EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("shaders/grayscale"));

    engine::SpriteBatch batch;
    const auto programInUse = [&] {
        float program = 0;
        for (const auto& call : gl.calls)
            if (call.name == "glUseProgram") program = call.arguments[0];
        return program;
    };
    batch.begin();
    const float usual = programInUse();
    ShaderHelper::setShader(batch, ShaderHelper::Shader::GRAYSCALE);
    EXPECT_EQ(programInUse(), usual);
    EXPECT_NE(usual, 0);
    batch.end();
}
