#pragma once
// A figure that moves but takes no part in fights: the merchant, whoever greets the climber, the heart.
#include <memory>
#include <string>

#include "engine/graphics/Color.h"
#include "platform/skeleton/Figure.h"

namespace engine {
class SpriteBatch;
}
namespace platform {
class AnimationStateListener;
}

namespace quillmarn {

class AnimatedNpc : public platform::Figure {
public:
    // Loops the named animation until animState is given another.
    AnimatedNpc(float x, float y, const std::string& atlasPath, const std::string& skeletonPath,
                const std::string& animationName);

    void draw(engine::SpriteBatch& batch) { drawTinted(batch, tint); }
    void drawTinted(engine::SpriteBatch& batch, const engine::Color& color);
    void dispose();
    void setTimeScale(float scale); // 0 freezes the figure
    void addAnimationListener(std::shared_ptr<platform::AnimationStateListener> listener);

    engine::Color tint{1, 1, 1, 1};
};

} // namespace quillmarn
