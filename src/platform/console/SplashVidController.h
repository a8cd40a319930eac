#pragma once
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"

namespace platform {

// A picture that comes and goes before the game. It ends by itself.
class SplashVidController final : public engine::ApplicationListener {
public:
    // The film for a screen: its ratio of width to height in hundredths, and its width in pixels.
    static std::string chooseSplashMovie(int ratio, int pixelWidth);

    void create() override;
    void render() override;
    void dispose() override;

private:
    std::optional<engine::SpriteBatch> batch;
    std::shared_ptr<engine::Texture> picture;
    bool canBeShortened = false; // only who has seen it once may cut it short
    float time = 0;
};

} // namespace platform
