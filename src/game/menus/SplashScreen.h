#pragma once
// The lantern drops onto the screen, then the title comes into its light. A tap hurries it on.
#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

class SplashScreen {
public:
    SplashScreen();
    void update();
    void render(SpriteBatch& batch);
    bool showsTitle() const { return phase == Phase::FADE_OUT; } // which is drawn below it

    bool isDone = false;

private:
    enum class Phase : int8_t { INIT, BOUNCE, FADE, WAIT, FADE_OUT };

    void begin(Phase next);
    void animate(float left);

    TextureRef lantern;
    Phase phase = Phase::INIT;
    float timer = 0, y;
    bool playedSfx = false;
    Color bgColor = Color::BLACK, lanternColor{1, 1, 1, 0};
};

} // namespace quillmarn
