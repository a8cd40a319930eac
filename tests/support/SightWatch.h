#pragma once
#include <string>
#include <vector>

namespace support {

// Finds what is still out of sight or out of place after two seconds: cards of the hand, things on offer,
// monsters. Also a hand that stays when its fight is over.
class SightWatch {
public:
    static constexpr float PATIENCE = 2; // seconds

    std::string findFault(float frameLength); // after each frame; empty when there is none

private:
    struct Eyes;
    struct Hidden {
        const void* thing;
        float seconds; // how long it has been out of sight without a break
    };
    std::vector<Hidden> hidden;
};

} // namespace support
