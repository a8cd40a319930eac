#pragma once
#include <string>
#include <vector>

namespace support {

// What has lain before the player for two seconds is in sight and in its place: the hand, what is on offer, the
// monsters. And the hand of a fight that is over is not.
class SightWatch {
public:
    static constexpr float PATIENCE = 2; // seconds

    std::string findFault(float frameLength); // after each frame; empty when there is none

private:
    struct Eyes;
    struct Hidden {
        const void* thing;
        float seconds; // without a break
    };
    std::vector<Hidden> hidden;
};

} // namespace support
