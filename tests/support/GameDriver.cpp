#include "support/GameDriver.h"

#include "engine/Input_Keys.h"
#include "platform/compat/Timer.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/host/Keyboard.h"
#include "platform/host/TextBox.h"
#include "platform/host/TouchScreen.h"
#include "platform/host/Window.h"

#include <png.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include <cstdlib>
#include <stdexcept>

namespace support {

using platform::Keyboard;
using platform::TextBox;
using platform::TouchScreen;

namespace {

int64_t now = 0;

struct NoDisplay : platform::Display {
    int getWidth() const override { return 1920; }
    int getHeight() const override { return 1080; }
    void processMessages() override {}
    bool isCloseRequested() const override { return false; }
    void update() override {}
};

std::unique_ptr<platform::Display> openOffscreen() {
#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler theDriverKeepsSomeMemory;
#endif
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    return std::make_unique<platform::Window>("Test");
}

} // namespace

GameDriver::GameDriver(engine::ApplicationListener& game, Screen screen) {
    compat::timer::nanoTime = [] { return now; };
    TouchScreen::reset();
    Keyboard::reset();
    if (screen == Screen::OFFSCREEN) {
        display = openOffscreen();
        gl = std::make_unique<platform::ConsoleOGL20>();
    } else {
        display = std::make_unique<NoDisplay>();
    }
    application.emplace(game, *display, gl ? *gl : recordingGL);
    application->initialize();
}

GameDriver::~GameDriver() {
    application.reset();
    compat::timer::nanoTime = compat::timer::steadyNanos;
}

bool GameDriver::frames(int count) {
    for (; count > 0; --count) {
        now += int64_t(double(frameLength) * 1e9);
        if (!application->runFrame()) return false;
    }
    return true;
}

GameDriver::Point GameDriver::toScreen(float x, float y) const {
    const float scale = float(display->getWidth()) / 1920;
    return {int(x * scale), display->getHeight() - int(y * scale)};
}

void GameDriver::tap(float x, float y) {
    const Point point = toScreen(x, y);
    TouchScreen::touchDown(point.x, point.y);
    TouchScreen::touchUp(point.x, point.y);
    frames(2); // pressed, released
}

void GameDriver::drag(float fromX, float fromY, float toX, float toY) {
    constexpr int STEPS = 6;
    const Point from = toScreen(fromX, fromY);
    TouchScreen::touchDown(from.x, from.y);
    for (int i = 1; i <= STEPS; ++i) {
        const float way = float(i) / STEPS;
        const Point point = toScreen(fromX + (toX - fromX) * way, fromY + (toY - fromY) * way);
        TouchScreen::touchMoved(point.x, point.y);
        frames();
    }
    const Point to = toScreen(toX, toY);
    TouchScreen::touchUp(to.x, to.y);
    frames(2);
}

void GameDriver::press(int key) {
    Keyboard::press(key);
    frames();
    Keyboard::release(key);
    frames();
}

void GameDriver::type(std::string_view text) {
    TextBox::type(text);
    press(engine::Input_Keys::ENTER);
}

std::string GameDriver::readPixels(int x, int y, int width, int height) {
    if (!gl) throw std::logic_error("There is nothing to see without an offscreen screen.");
    std::string pixels(size_t(width) * height * 4, 0);
    gl->glReadPixels(x, y, width, height, engine::gl::RGBA, engine::gl::UNSIGNED_BYTE, pixels.data());
    return pixels;
}

std::array<uint8_t, 4> GameDriver::pixel(float x, float y) {
    const float scale = float(display->getWidth()) / 1920;
    const std::string pixel = readPixels(int(x * scale), int(y * scale), 1, 1);
    return {uint8_t(pixel[0]), uint8_t(pixel[1]), uint8_t(pixel[2]), uint8_t(pixel[3])};
}

void GameDriver::savePicture(const std::string& file) {
    const int width = display->getWidth(), height = display->getHeight();
    const std::string pixels = readPixels(0, 0, width, height);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    // GL's first row is the lowest.
    if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data() + pixels.size() - size_t(width) * 4,
                                 -width * 4, nullptr))
        throw std::runtime_error(file + ": " + image.message);
}

} // namespace support
