#pragma once
// What all figures of one drawing share: bones, pictures and animations, as read from its file.
#include "platform/skeleton/AnimationState.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Texture;
}

namespace platform {

// What can move in a bone. A pose is a list of CHANNELS values for each bone.
enum Channel { X, Y, TURN, WIDTH, HEIGHT, LEAN, ALPHA, CHANNELS };

// One value of the pose over time, in straight lines between its keys.
struct Curve {
    size_t target;           // its place in the pose
    std::vector<float> keys; // time, value, time, value, ...
    float at(float time) const;
};

struct Animation {
    std::string name;
    float length;
    std::vector<Curve> curves;
    std::vector<Event> events; // in the order of the file

    void apply(std::vector<float>& pose, float time) const;
};

struct Cutout {
    std::shared_ptr<engine::Texture> texture; // none: nothing to draw
    float u, v, u2, v2;
    float left, bottom, right, top; // from the bone
    // Which of the picture's 16 by 16 cells are empty: a number for each row, from the top, whose lowest bit is
    // on the left.
    std::array<uint16_t, 16> air;
};

struct SkeletonData {
    struct Joint {
        std::string name;
        int parent; // an earlier joint, or -1
        Cutout picture;
    };

    std::string file;
    std::vector<Joint> joints;
    std::vector<int> drawingOrder;
    std::vector<float> restPose;
    std::vector<Animation> animations;

    const Animation* findAnimation(std::string_view name) const; // one that is missing is logged once
    int findBone(std::string_view name) const;                   // a missing one is logged once and gives 0
};

} // namespace platform
