#include "engine/utils/Viewport.h"

#include "engine/graphics/OrthographicCamera.h"
#include "support/DrawingTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

using ViewportTest = support::DrawingTest;

TEST_F(ViewportTest, FitsTheWorldIntoTheMiddleOfTheScreen) {
    OrthographicCamera camera(1, 1);
    FitViewport viewport(1920, 1080, camera);
    viewport.apply(true);
    EXPECT_THAT(gl.calls.back().arguments, ElementsAre(0, 0, 1920, 1080));
    EXPECT_EQ(camera.position, (Vector3{960, 540, 0}));

    const struct {
        int width, height;
        std::vector<float> rectangle;
    } CASES[] = {
        {1000, 1000, {0, 218, 1000, 563}},
        {3840, 2160, {0, 0, 3840, 2160}},
        {1920, 1100, {0, 10, 1920, 1080}}, // a screen that shakes upwards
        {1940, 1080, {10, 0, 1920, 1080}},
    };
    for (const auto& [width, height, rectangle] : CASES) {
        viewport.updateSize(width, height);
        EXPECT_EQ(gl.calls.back().arguments, rectangle) << width << " x " << height;
    }

    struct : support::StillGraphics {
        int getBackBufferWidth() const override { return 3840; }
        int getBackBufferHeight() const override { return 2160; }
    } dense;
    Engine::graphics = &dense;
    viewport.place(10, 20, 300, 200);
    EXPECT_THAT(gl.calls.back().arguments, ElementsAre(20, 40, 600, 400));
}

TEST(Scaling, EveryRuleSizesTheSource) {
    const struct {
        Scaling rule;
        Vector2 size;
    } CASES[] = {{Scaling::fit, {300, 150}},      {Scaling::fill, {400, 200}},
                 {Scaling::fillX, {300, 150}},    {Scaling::fillY, {400, 200}},
                 {Scaling::stretch, {300, 200}},  {Scaling::stretchX, {300, 50}},
                 {Scaling::stretchY, {100, 200}}, {Scaling::none, {100, 50}}};
    for (const auto& [rule, size] : CASES) EXPECT_EQ(scaleTo(rule, 100, 50, 300, 200), size) << int(rule);
}

} // namespace
