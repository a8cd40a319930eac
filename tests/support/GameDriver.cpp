#include "support/GameDriver.h"

#include "compat/Timer.h"
#include "engine/Input_Keys.h"
#include "game/base/core/Settings.h"
#include "platform/console/ConsoleMouse.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/host/Keyboard.h"
#include "platform/host/TextBox.h"
#include "platform/host/TouchScreen.h"
#include "platform/host/Window.h"
#include "support/PlayerFolder.h"

#include <png.h>

#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace support {

using platform::Keyboard;
using platform::TextBox;
using platform::TouchScreen;

namespace {

int64_t now = 0;

struct NoDisplay : platform::Display {
    explicit NoDisplay(ScreenSize size) : size(size) {}
    int getWidth() const override { return size.width; }
    int getHeight() const override { return size.height; }
    void processMessages() override {}
    bool isCloseRequested() const override { return false; }
    void update() override {}

    const ScreenSize size;
};

// One window for all tests of a process, so that a texture that outlives its test does not free another one's
// GL name. A test with a smaller screen uses the lower left corner of the window.
platform::Display& offscreenWindow() {
    static platform::Display* const window = [] {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("MESA_SHADER_CACHE_DISABLE", "true", 1); // the leak check would report what a new cache keeps
        return new platform::Window("Test", {TWENTY_ONE_BY_NINE.width, FOUR_BY_THREE.height});
    }();
    return *window;
}

struct OffscreenDisplay : NoDisplay {
    explicit OffscreenDisplay(ScreenSize size) : NoDisplay(size) {
        if (size.width > window.getWidth() || size.height > window.getHeight())
            throw std::logic_error("The offscreen window is smaller than that.");
    }
    void processMessages() override { window.processMessages(); }
    bool isCloseRequested() const override { return window.isCloseRequested(); }
    void update() override { window.update(); }

    platform::Display& window = offscreenWindow();
};

std::shared_ptr<platform::Display> open(Screen screen, ScreenSize size) {
    if (screen == Screen::NONE) return std::make_shared<NoDisplay>(size);
    return std::make_shared<OffscreenDisplay>(size);
}

// The next test may count on the usual layout without starting the game, which would set it.
void layOutAsUsual() {
    NoDisplay usual(SIXTEEN_BY_NINE);
    platform::ConsoleGraphics graphics(usual);
    engine::Engine::graphics = &graphics;
    quillmarn::Settings::initializeDisplay();
    engine::Engine::graphics = nullptr;
}

void openFolder(Player player) {
    static std::optional<PlayerFolder> folder;
    if (player == Player::NEW) folder.reset();
    if (!folder) folder.emplace();
    folder->use();
}

} // namespace

GameDriver::GameDriver(engine::ApplicationListener& game, Screen screen, Player player, ScreenSize size)
    : size(size), display(open(screen, size)) {
    compat::timer::nanoTime = [] { return now; };
    TouchScreen::reset();
    TouchScreen::pointAt(0, 0); // where a new process has the pointer
    platform::ConsoleMouse::poll();
    Keyboard::reset();
    SilentAudio::played.clear();
    openFolder(player);
    if (screen == Screen::OFFSCREEN) gl = std::make_unique<platform::ConsoleOGL20>();
    application.emplace(game, *display, gl ? *gl : recordingGL, audio);
    application->initialize();
}

GameDriver::~GameDriver() {
    const bool wasUsual = size.width == SIXTEEN_BY_NINE.width && size.height == SIXTEEN_BY_NINE.height;
    application.reset();
    quillmarn::Settings::isControllerMode = false; // an arrow key turns it on
    quillmarn::Settings::isTouchScreen = true;
    if (!wasUsual) layOutAsUsual();
    compat::timer::nanoTime = compat::timer::steadyNanos;
}

bool GameDriver::frames(int count) {
    for (; count > 0; --count) {
        now += int64_t(double(frameLength) * 1e9);
        if (!application->runFrame()) return false;
    }
    return true;
}

void GameDriver::setClock(int64_t nanos) { now = nanos; }

void GameDriver::tap(float x, float y) {
    TouchScreen::touchDown(int(x), size.height - int(y));
    TouchScreen::touchUp(int(x), size.height - int(y));
    frames(2); // pressed, released
}

void GameDriver::drag(float fromX, float fromY, float toX, float toY, int steps) {
    TouchScreen::touchDown(int(fromX), size.height - int(fromY));
    for (int i = 1; i <= steps; ++i) {
        const float way = float(i) / float(steps);
        TouchScreen::touchMoved(int(std::lerp(fromX, toX, way)),
                                size.height - int(std::lerp(fromY, toY, way)));
        frames();
    }
    TouchScreen::touchUp(int(toX), size.height - int(toY));
    frames(2);
}

void GameDriver::pointAt(float x, float y) {
    TouchScreen::pointAt(int(x), size.height - int(y));
    frames();
}

void GameDriver::turnWheel(int steps) {
    TouchScreen::turnWheel(steps);
    frames(std::abs(steps));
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
    const std::string pixel = readPixels(int(x), int(y), 1, 1);
    return {uint8_t(pixel[0]), uint8_t(pixel[1]), uint8_t(pixel[2]), uint8_t(pixel[3])};
}

static void writePng(const std::string& file, const std::string& pixels, int width, int height) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    const int upwards = -4 * width; // GL's first row is the lowest
    if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), upwards, nullptr))
        throw std::runtime_error(file + ": " + image.message);
}

void GameDriver::savePicture(const std::string& file) {
    writePng(file, readPixels(0, 0, size.width, size.height), size.width, size.height);
}

void GameDriver::saveFilm(const std::string& file, int pictures, int framesBetween) {
    constexpr int COLUMNS = 4, SHRINK = 4;
    const int smallWidth = size.width / SHRINK, smallHeight = size.height / SHRINK;
    const int rows = (pictures + COLUMNS - 1) / COLUMNS;
    std::string sheet(size_t(size.width) * smallHeight * rows * 4, 0);
    for (int i = 0; i < pictures; ++i) {
        frames(framesBetween);
        const std::string pixels = readPixels(0, 0, size.width, size.height);
        const int left = i % COLUMNS * smallWidth, bottom = (rows - 1 - i / COLUMNS) * smallHeight;
        for (int y = 0; y < smallHeight; ++y) {
            for (int x = 0; x < smallWidth * 4; ++x) {
                int sum = 0; // of a block, in one channel
                for (int dy = 0; dy < SHRINK; ++dy)
                    for (int dx = 0; dx < SHRINK; ++dx)
                        sum += uint8_t(
                            pixels[size_t((y * SHRINK + dy) * size.width + x / 4 * SHRINK + dx) * 4 + x % 4]);
                sheet[size_t((bottom + y) * size.width + left) * 4 + x] = char(sum / (SHRINK * SHRINK));
            }
        }
    }
    writePng(file, sheet, size.width, smallHeight * rows);
}

} // namespace support
