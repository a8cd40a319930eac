#include "platform/console/SplashVidController.h"

#include "compat/LogManager.h"
#include "engine/Input_Keys.h"
#include "engine/graphics/Texture.h"
#include "engine/utils/Viewport.h"
#include "platform/console/ConsoleSave.h"

#include <algorithm>

namespace platform {

using engine::Engine;

namespace {
constexpr float FADE_IN = 0.8f, END = 3;
constexpr const char* USUAL_PICTURE =
    "movies/16x9_Landscape_1920.png"; // cut to the shape of any other screen

bool isOneOf(int value, std::initializer_list<int> values) {
    return std::ranges::find(values, value) != values.end();
}
} // namespace

std::optional<SplashVidController::Frame> SplashVidController::lastFrame;

std::shared_ptr<engine::Texture> SplashVidController::Frame::load() const {
    auto picture = std::make_shared<engine::Texture>(file);
    picture->setFilter(engine::TextureFilter::Linear, engine::TextureFilter::Linear);
    return picture;
}

void SplashVidController::Frame::draw(engine::SpriteBatch& batch,
                                      const std::shared_ptr<engine::Texture>& picture, float width,
                                      float height) const {
    const engine::Vector2 shown = engine::scaleTo(engine::Scaling::fill, float(picture->getWidth()),
                                                  float(picture->getHeight()), size * width, size * height);
    batch.drawTextureRect(picture, (width - shown.x) / 2, (height - shown.y) / 2, shown.x, shown.y);
}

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
    frame.file = Engine::files->exists(own, engine::FileType::Internal) ? own : USUAL_PICTURE;
    picture = frame.load();
    pad.emplace();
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
    lastFrame = frame;
    picture->dispose();
    batch.reset();
    pad.reset();
}

bool SplashVidController::isAnythingPressed() const {
    using Keys = engine::Input_Keys;
    return Engine::input->buttonDown(0) || pad->has(ControllerPresses::A) ||
           Engine::input->keyJustDown(Keys::ENTER) || Engine::input->keyJustDown(Keys::ESCAPE);
}

void SplashVidController::render() {
    Controller::pollAll();
    time += std::min(Engine::graphics->frameDelta(), 0.1f); // loading the picture does not count
    if (time >= END || (canBeShortened && isAnythingPressed())) Engine::app->requestExit();
    const float left = std::max(1 - time / END, 0.0f);
    frame.light = std::min(time / FADE_IN, 1.0f);
    frame.size = 1 + 0.06f * (1 - left * left); // the picture grows, ever more slowly

    Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
    batch->begin();
    batch->setTint({frame.light, frame.light, frame.light, 1});
    frame.draw(*batch, picture, float(Engine::graphics->getWidth()), float(Engine::graphics->getHeight()));
    batch->end();
}

} // namespace platform
