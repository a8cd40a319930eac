#pragma once
// A figure cut from paper: bones that hang from one another, most of them with a picture.
// SkeletonJson reads one, AnimationState moves it, SkeletonMeshRenderer draws it.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct Color;
}

namespace platform {

struct SkeletonData;

// Where a bone has got to, from the skeleton's own position. Updated by updateWorldTransform.
struct Bone {
    std::string name;
    float worldX = 0, worldY = 0;
    float a = 1, b = 0, c = 0, d = 1; // columns (a, c) and (b, d)
};

class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const SkeletonData> data);

    void setColor(const engine::Color& color);
    void setPosition(float newX, float newY) { x = newX, y = newY; }
    void setFlip(bool newFlipX, bool newFlipY) { flipX = newFlipX, flipY = newFlipY; }
    // Leans the whole figure to the right by the share `newLean` of its height, makes it taller by the share
    // `newStretch`, and thinner by half of that.
    void setBend(float newLean, float newStretch) { lean = newLean, stretch = newStretch; }
    float getX() const { return x; }
    float getY() const { return y; }
    float getTop() const; // how high its pictures reach above its position, in this pose
    // Seen from its position, too; true also close by, in the same cell of a picture.
    bool isSeenAt(float fromX, float fromY) const;

    // Places all bones after their pose, a flip or the bend has changed.
    void updateWorldTransform();

    // Lives as long as the skeleton. The first bone, between the feet, stands in for one that is missing.
    const Bone* findBone(std::string_view name) const;
    const std::vector<Bone>& getBones() const { return bones; }

private:
    friend class AnimationState;
    friend class SkeletonMeshRenderer;

    std::shared_ptr<const SkeletonData> data;
    std::vector<Bone> bones; // never changes its size
    std::vector<float> pose; // CHANNELS values for each bone
    float x = 0, y = 0, lean = 0, stretch = 0, red = 1, green = 1, blue = 1, alpha = 1;
    bool flipX = false, flipY = false;
};

} // namespace platform
