#include "platform/skeleton/Figure.h"

#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/SkeletonJson.h"

namespace platform {

void Figure::load(const std::string& atlasPath, const std::string& skeletonPath, float scale) {
    atlas = engine::Engine::gl ? engine::TextureAtlas::shared(atlasPath) : nullptr;
    SkeletonJson json(atlas.get());
    json.setScale(scale);
    const auto data = json.readSkeletonData(engine::Engine::files->internalFile(skeletonPath));
    skeleton = std::make_shared<Skeleton>(data);
    animState = nullptr; // refers to the old animStateData
    animStateData = std::make_shared<AnimationStateData>(data);
    animState = std::make_shared<AnimationState>(*animStateData);
}

void Figure::animate(float delta) {
    animState->update(delta);
    animState->apply(*skeleton);
    skeleton->updateWorldTransform();
}

} // namespace platform
