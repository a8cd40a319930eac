#pragma once
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "platform/console/ControllerPresses.h"

namespace platform {

// A picture that comes out of the dark before the game. It ends by itself, and its last frame stays on the
// screen while the game loads.
class SplashVidController final : public engine::ApplicationListener {
public:
    struct Frame {
        std::shared_ptr<engine::Texture> load() const;
        void draw(engine::SpriteBatch& batch, const std::shared_ptr<engine::Texture>& picture, float width,
                  float height) const;

        std::string file;
        float light = 0, size = 1;
    };
    static std::optional<Frame> lastFrame; // the game's own splash begins with it

    // The picture's name for a screen. `ratio` is the screen's width divided by its height, in hundredths.
    static std::string chooseSplashMovie(int ratio, int pixelWidth);

    void create() override;
    void render() override;
    void dispose() override;

private:
    bool isAnythingPressed() const;

    std::optional<engine::SpriteBatch> batch;
    std::optional<ControllerPresses> pad;
    std::shared_ptr<engine::Texture> picture;
    Frame frame;
    bool canBeShortened = false; // only who has seen it once may cut it short
    float time = 0;
};

} // namespace platform
