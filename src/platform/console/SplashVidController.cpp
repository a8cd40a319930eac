#include "platform/console/SplashVidController.h"

#include "compat/LogManager.h"
#include "engine/graphics/OrthographicCamera.h"
#include "engine/graphics/Texture.h"
#include "engine/utils/Viewport.h"
#include "platform/console/ConsoleSave.h"

#include <algorithm>

namespace platform {

using engine::Engine;

namespace {
constexpr float FADE_IN = 1, FADE_OUT_AT = 3, END = 3.8f;
constexpr const char* USUAL_PICTURE =
    "movies/16x9_Landscape_1920.png"; // cut to the shape of any other screen

bool isOneOf(int value, std::initializer_list<int> values) {
    return std::ranges::find(values, value) != values.end();
}
} // namespace

std::string SplashVidController::chooseSplashMovie(int ratio, int pixelWidth) {
    if (ratio < 133 || ratio > 215) return "19.5x9_Landscape";
    if (ratio <= 142) return "4x3_Landscape";
    if (ratio <= 149) return "4.3x3_Landscape";
    if (ratio <= 159) return "4.6x3_Landscape";
    if (ratio <= 176)
        return isOneOf(pixelWidth, {1280, 1440}) ? "16x10_Landscape_1440" : "16x10_Landscape_2880";
    if (isOneOf(pixelWidth, {1136, 1334, 1366, 1920})) return "16x9_Landscape_1920";
    if (isOneOf(pixelWidth, {2208, 2560})) return "16x9_Landscape_2560";
    if (isOneOf(pixelWidth, {3840, 4096})) return "16x9_Landscape_4096";
    return "16x9_Landscape_5120";
}

void SplashVidController::create() {
    const int width = Engine::graphics->getWidth(), height = Engine::graphics->getHeight();
    const std::string own = "movies/" + chooseSplashMovie(width * 100 / height, width) + ".png";
    picture = std::make_shared<engine::Texture>(
        Engine::files->exists(own, engine::FileType::Internal) ? own : USUAL_PICTURE);
    picture->setFilter(engine::TextureFilter::Linear, engine::TextureFilter::Linear);
    batch.emplace(1);

    const std::string flag = ConsoleSave::documentsRoot() + "HasLaunchedOnce";
    canBeShortened = ConsoleSave::fileExists(flag);
    try {
        if (!canBeShortened) ConsoleSave::writeFile(flag, "");
    } catch (const std::exception& error) {
        compat::LogManager::obtainLogger().logErrorWithCause("Nothing can be saved: ", error);
    }
}

void SplashVidController::dispose() {
    picture->dispose();
    batch.reset();
}

void SplashVidController::render() {
    time += std::min(Engine::graphics->frameDelta(), 0.1f); // loading the picture is no part of it
    if (canBeShortened && Engine::input->buttonDown(0)) time = std::max(time, FADE_OUT_AT);
    if (time >= END) Engine::app->requestExit();

    const float light = std::clamp(std::min(time / FADE_IN, (END - time) / (END - FADE_OUT_AT)), 0.0f, 1.0f);
    const auto width = float(Engine::graphics->getWidth()), height = float(Engine::graphics->getHeight());
    engine::OrthographicCamera camera(width, height);
    camera.position = {width / 2, height / 2, 0};
    camera.zoom = 1 - 0.02f * time; // slowly nearer
    camera.update();

    Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
    batch->setProjectionMatrix(camera.combined);
    batch->begin();
    batch->setTint({light, light, light, 1});
    const engine::Vector2 size = engine::scaleTo(engine::Scaling::fill, float(picture->getWidth()),
                                                 float(picture->getHeight()), width, height);
    batch->drawTextureRect(picture, (width - size.x) / 2, (height - size.y) / 2, size.x, size.y);
    batch->end();
}

} // namespace platform
