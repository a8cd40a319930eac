#pragma once
#include "engine/graphics/Canvas.h"
#include "support/GameDriver.h"

#include <string_view>
#include <vector>

namespace support {

// Lets a game without a screen paint small what it would on a real one. To be made before the game.
struct RecordedCanvases final : engine::CanvasPainter {
    RecordedCanvases() { engine::Canvas::painter = this; }
    ~RecordedCanvases() override { engine::Canvas::painter = nullptr; }
    int createCanvas() override { return 1; }
    void deleteCanvas(int) override {}
    void paintOn(int) override {}
    void blendOnCanvas(int, int) override {}
};

// How many times over the frames since the last `clear` have painted the screen, each triangle counted with
// what of it lies on the screen.
double paintOf(const RecordingGL& gl, ScreenSize size = {});

// Where a player looks at the game for long. Each opens in a game that a GameDriver runs, once its profile is
// loaded, and comes to rest.
struct View {
    std::string_view name;
    double mostPaint; // the most that `paintOf` may find
    void (*open)();
};
const std::vector<View>& views();
// What a frame of the view paints, once the air is full of all that drifts there.
double paintOf(GameDriver& driver, const View& view);

} // namespace support
