#pragma once
// The true ending: a climber's three pictures, one after another, and then the victory screen.
#include <array>

#include "game/base/core/Types.h"

namespace quillmarn {

class Cutscene {
public:
    explicit Cutscene(PlayerClass climber) : climber(climber) {}
    void update();
    void renderTop(SpriteBatch& batch) const;

private:
    static constexpr int PICTURES = 3;

    void load();

    const PlayerClass climber;
    std::array<TextureRef, PICTURES> pictures;
    TextureRef victory; // the victory screen's picture, loaded ahead
    bool isLoaded = false;
    int shown = 0;
    float age = 0, end = 0; // seconds, for the picture that is shown
};

// Draws the picture so large that it covers the whole screen.
void drawCovering(SpriteBatch& batch, const TextureRef& picture, float zoom = 1);

} // namespace quillmarn
