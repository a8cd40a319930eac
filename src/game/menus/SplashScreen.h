#pragma once
// The splash before the title menu: the lantern is lifted out of the opening film, the game's name comes into
// its light, and then the title around them both. A tap cuts it short.
#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "platform/console/SplashVidController.h"

namespace quillmarn {

class SplashScreen {
public:
    SplashScreen();
    void update();
    void render(SpriteBatch& batch);
    bool showsTitle() const { return phase == Phase::FADE_OUT; } // the title is drawn behind the splash

    bool isDone = false;

private:
    enum class Phase : int8_t { INIT, BOUNCE, FADE, WAIT, HFADE, HWAIT, FADE_OUT };

    void begin(Phase next);
    void animate(float left);

    std::optional<platform::SplashVidController::Frame> film;
    TextureRef filmPicture, lantern, logo;
    const std::shared_ptr<engine::TextureAtlas> title;
    Phase phase = Phase::INIT;
    float timer = 0, pace = 1;
    float y, lowered = 0; // of the lantern; `lowered` is 1 where it hangs in the title
    float filmAlpha = 1, logoAlpha = 0, wholeAlpha = 1; // `wholeAlpha`: of all that covers the title
    bool playedSfx = false;
    Color bgColor = Color::BLACK, lanternColor{1, 1, 1, 0};
};

} // namespace quillmarn
