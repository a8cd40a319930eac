#include "game/run/characters/AnimatedNpc.h"

#include "engine/Engine.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/drawSkeletons.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"

namespace quillmarn {

AnimatedNpc::AnimatedNpc(float x, float y, const std::string& atlasPath, const std::string& skeletonPath,
                         const std::string& animationName) {
    if (!engine::Engine::gl) return; // without a window nobody sees it
    load(atlasPath, skeletonPath, Settings::renderScale);
    skeleton->setPosition(x, y);
    animState->setAnimation(0, animationName, true);
}

void AnimatedNpc::drawTinted(engine::SpriteBatch& batch, const engine::Color& color) {
    if (!skeleton) return;
    animate(engine::Engine::graphics->frameDelta());
    skeleton->setColor(color);
    drawSkeletons(batch, {skeleton.get()});
}

void AnimatedNpc::dispose() { static_cast<Figure&>(*this) = {}; }

void AnimatedNpc::setTimeScale(float scale) {
    if (animState) animState->setTimeScale(scale);
}

void AnimatedNpc::addAnimationListener(std::shared_ptr<platform::AnimationStateListener> listener) {
    if (animState) animState->addListener(std::move(listener));
}

} // namespace quillmarn
