#pragma once
// Tells the player of achievements, as there is no platform here that would. It takes no input.
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct AchievementNotice {
    static void tellOf(std::string_view key);
    static void update();
    static void render(SpriteBatch& batch);

    static inline std::vector<std::string> keys; // those earned while the notice shows are told of together
    static inline float secondsLeft = 0;
};

} // namespace quillmarn
