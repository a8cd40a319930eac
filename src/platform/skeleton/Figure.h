#pragma once
// A figure of the bundle: its pictures, its bones, and what it is doing.
#include <memory>
#include <string>

namespace engine {
class TextureAtlas;
}

namespace platform {

class AnimationState;
class AnimationStateData;
class Skeleton;

struct Figure {
    std::shared_ptr<engine::TextureAtlas> atlas; // none without a window
    std::shared_ptr<Skeleton> skeleton;
    std::shared_ptr<AnimationStateData> animStateData;
    std::shared_ptr<AnimationState> animState;

    void load(const std::string& atlasPath, const std::string& skeletonPath, float scale);
    void animate(float delta); // moves on and takes its new pose
};

} // namespace platform
