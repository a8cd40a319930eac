#include "engine/graphics/OrthographicCamera.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/Viewport.h"
#include "game/base/core/Options.h"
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
    EXPECT_EQ(MathHelper::easeFast(0, 100), 100); // never past the target, however long the frame
}

TEST_F(DrawingHelpersTest, AShakeSwingsDiesAwayAndLeavesWhatIsDrawnLaterInPlace) {
    engine::OrthographicCamera camera(1920, 1080);
    engine::FitViewport viewport(1920, 1080, camera);
    engine::SpriteBatch batch;
    ScreenShake shake;
    graphics.delta = 0.0625f;
    const auto widthsOfAShake = [&](bool isVertical) {
        shake.shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::MED, isVertical);
        std::vector<float> list;
        for (int frame = 0; frame < 20; ++frame) {
            shake.update();
            shake.drawShaken(batch, viewport, [&] {
                gl.clear();
                viewport.apply();
            });
            const auto &room = gl.calls.front().arguments, &panels = gl.calls.back().arguments;
            EXPECT_TRUE(room[0] <= 0 && room[0] + room[2] >= 1920) << "An edge shows at the side";
            EXPECT_TRUE(room[1] <= 0 && room[1] + room[3] >= 1080) << "An edge shows above or below";
            EXPECT_THAT(panels, testing::ElementsAre(0, 0, 1920, 1080));
            if (room != panels) list.push_back(room[2]);
        }
        return list;
    };

    const std::vector<float> shaken = widthsOfAShake(false);
    ASSERT_EQ(shaken.size(), 7u); // half a second, the last frame at exactly 0
    EXPECT_GT(shaken.front() - shaken.back(), 50);
    EXPECT_EQ(widthsOfAShake(true).size(), 7u);

    Settings::letterboxOffsetX = 100;
    EXPECT_THAT(widthsOfAShake(false), testing::IsEmpty());
    Settings::letterboxOffsetX = 0;
    Settings::screenShake = false;
    EXPECT_THAT(widthsOfAShake(false), testing::IsEmpty());
    Settings::screenShake = true;
}

TEST_F(DrawingHelpersTest, MissingPicturesAreNoneAndLoggedOnce) {
    files.contents["images/relics/some.png"] = support::ktx(1, 1, 4, "1234");
    testing::internal::CaptureStdout();
    ImageMaster::loadRelicImage("Some Relic", "some.png");
    ImageMaster::loadRelicImage("Some Relic", "other.png"); // the first picture stays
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
