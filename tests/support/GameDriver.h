#pragma once
// Runs a game frame by frame and plays it with one finger, as a player would.
// Every frame takes exactly as long as it is told, so a test sees the same each time.
#include "platform/console/ConsoleApplication.h"
#include "support/RecordingGL.h"
#include "support/SilentAudio.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace platform {
class Display;
}

namespace support {

enum class Screen {
    NONE,     // GL calls are only recorded
    OFFSCREEN // a real context that nobody looks at
};

enum class Player {
    NEW, // with an empty folder
    SAME // who starts the game again
};

// The screen's size in pixels, for `GameDriver(game, Screen::OFFSCREEN, Player::NEW, FOUR_BY_THREE)`.
struct ScreenSize {
    int width = 1920, height = 1080;
};
constexpr ScreenSize SIXTEEN_BY_NINE{}, SIXTEEN_BY_TEN{1920, 1200}, FOUR_BY_THREE{1600, 1200},
    TWENTY_ONE_BY_NINE{2560, 1080};

// For a test that needs no more than a player's folder or a place for pictures.
struct NoGame final : engine::ApplicationListener {
    void create() override {}
    void render() override {}
};

class GameDriver {
public:
    explicit GameDriver(engine::ApplicationListener& game, Screen screen = Screen::NONE,
                        Player player = Player::NEW, ScreenSize size = {});
    ~GameDriver();

    bool frames(int count = 1); // false once the game has quit
    float frameLength = 1 / 60.f;
    static void setClock(int64_t nanos); // the next frame is as long as the leap

    // Positions are pixels of the window with y upwards, as the game lays out its screens.
    void tap(float x, float y);
    void drag(float fromX, float fromY, float toX, float toY, int steps = 6); // one frame for each step
    void pointAt(float x, float y);                                           // without pressing
    void turnWheel(int steps);                                                // up; negative: down
    void press(int key);                                                      // a code of engine/Input_Keys.h
    void type(std::string_view text); // into the open text box, then Enter

    std::array<uint8_t, 4> pixel(float x, float y); // red, green, blue, alpha; of an offscreen screen
    void savePicture(const std::string& file);      // as PNG
    // Runs the game and puts one frame of every few, small, on one sheet: how something moves.
    void saveFilm(const std::string& file, int pictures, int framesBetween = 3);

    RecordingGL recordingGL;
    SilentAudio audio;

private:
    std::string readPixels(int x, int y, int width, int height);

    const ScreenSize size;
    const std::shared_ptr<platform::Display> display;
    std::unique_ptr<engine::GL20> gl; // none without a screen
    std::optional<platform::ConsoleApplication> application;
};

} // namespace support
