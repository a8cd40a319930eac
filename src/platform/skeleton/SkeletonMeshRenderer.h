#pragma once

namespace engine {
class PolygonSpriteBatch;
}

namespace platform {

class Skeleton;

// Draws skeletons, whose pictures have premultiplied alpha. Leaves the batch with the blending for that.
class SkeletonMeshRenderer {
public:
    void draw(engine::PolygonSpriteBatch& batch, const Skeleton& skeleton) const;
};

} // namespace platform
