#include "platform/skeleton/SkeletonData.h"

#include "compat/LogManager.h"

#include <algorithm>
#include <set>

namespace platform {

float Curve::at(float time) const {
    size_t low = 0, high = keys.size() / 2; // `low` becomes the last key that is not after the time
    while (high - low > 1) {
        const size_t middle = (low + high) / 2;
        (keys[2 * middle] <= time ? low : high) = middle;
    }
    const float* key = &keys[2 * low];
    if (time <= key[0] || 2 * low + 2 == keys.size()) return key[1];
    return key[1] + (key[3] - key[1]) * (time - key[0]) / (key[2] - key[0]);
}

void Animation::apply(std::vector<float>& pose, float time) const {
    for (const Curve& curve : curves) pose[curve.target] = curve.at(time);
}

static void logMissing(const std::string& file, const char* kind, std::string_view name) {
    static std::set<std::string> logged;
    const std::string message = file + " has no " + kind + " \"" + std::string(name) + "\"";
    if (logged.insert(message).second) compat::LogManager::obtainLogger().logWarning(message);
}

const Animation* SkeletonData::findAnimation(std::string_view name) const {
    const auto found = std::ranges::find(animations, name, &Animation::name);
    if (found != animations.end()) return &*found;
    logMissing(file, "animation", name);
    return nullptr;
}

int SkeletonData::findBone(std::string_view name) const {
    const auto found = std::ranges::find(joints, name, &Joint::name);
    if (found != joints.end()) return int(found - joints.begin());
    logMissing(file, "bone", name);
    return 0;
}

} // namespace platform
