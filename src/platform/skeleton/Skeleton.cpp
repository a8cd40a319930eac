#include "platform/skeleton/Skeleton.h"

#include "engine/graphics/Color.h"
#include "platform/skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

Skeleton::Skeleton(std::shared_ptr<const SkeletonData> newData)
    : data(std::move(newData)), bones(data->joints.size()), pose(data->restPose) {
    for (size_t i = 0; i < bones.size(); ++i) bones[i].name = data->joints[i].name;
    updateWorldTransform();
}

void Skeleton::setColor(const engine::Color& color) {
    red = color.r, green = color.g, blue = color.b, alpha = color.a;
}

void Skeleton::updateWorldTransform() {
    Bone ground;
    ground.a = (flipX ? -1 : 1) * (1 - stretch / 2);
    ground.d = (flipY ? -1 : 1) * (1 + stretch);
    ground.b = ground.d * lean;
    for (size_t i = 0; i < bones.size(); ++i) {
        const int parentIndex = data->joints[i].parent;
        const Bone& parent = parentIndex < 0 ? ground : bones[size_t(parentIndex)];
        const float* local = &pose[i * CHANNELS];
        constexpr float RADIANS = std::numbers::pi_v<float> / 180;
        const float across = local[TURN] * RADIANS, up = (local[TURN] + local[LEAN]) * RADIANS;
        const float a = std::cos(across) * local[WIDTH], c = std::sin(across) * local[WIDTH];
        const float b = -std::sin(up) * local[HEIGHT], d = std::cos(up) * local[HEIGHT];

        Bone& bone = bones[i];
        bone.worldX = parent.worldX + parent.a * local[X] + parent.b * local[Y];
        bone.worldY = parent.worldY + parent.c * local[X] + parent.d * local[Y];
        bone.a = parent.a * a + parent.b * c, bone.b = parent.a * b + parent.b * d;
        bone.c = parent.c * a + parent.d * c, bone.d = parent.c * b + parent.d * d;
    }
}

float Skeleton::getTop() const {
    float top = 0;
    for (size_t i = 0; i < bones.size(); ++i) {
        const Cutout& picture = data->joints[i].picture;
        const Bone& bone = bones[i];
        for (const float side : {picture.left, picture.right})
            top = std::max(top, bone.worldY + bone.c * side + bone.d * picture.top);
    }
    return top;
}

bool Skeleton::isSeenAt(float fromX, float fromY) const {
    for (size_t i = 0; i < bones.size(); ++i) {
        const Cutout& picture = data->joints[i].picture;
        const bool isFaint = pose[i * CHANNELS + ALPHA] < 0.25f; // such as steam that goes up
        if (!picture.texture || isFaint) continue;
        const Bone& bone = bones[i];
        const float boneX = fromX - bone.worldX, boneY = fromY - bone.worldY,
                    size = bone.a * bone.d - bone.b * bone.c;
        const float right = (bone.d * boneX - bone.b * boneY) / size,
                    up = (bone.a * boneY - bone.c * boneX) / size, cells = float(picture.air.size());
        const float column = (right - picture.left) / (picture.right - picture.left) * cells,
                    row = (picture.top - up) / (picture.top - picture.bottom) * cells;
        if (column >= 0 && column < cells && row >= 0 && row < cells &&
            !(picture.air[size_t(row)] >> int(column) & 1))
            return true;
    }
    return false;
}

const Bone* Skeleton::findBone(std::string_view name) const { return &bones[size_t(data->findBone(name))]; }

} // namespace platform
