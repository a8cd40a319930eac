#pragma once
#include <string_view>

namespace engine {

// Key codes as key bindings store them.
struct Input_Keys {
    static constexpr int NUMBER_0 = 7, NUMBER_1 = 8, UP = 19, DOWN = 20, LEFT = 21, RIGHT = 22, A = 29,
                         D = 32, E = 33, M = 41, S = 47, X = 52, TAB = 61, SPACE = 62, ENTER = 66,
                         BACKSPACE = 67, FORWARD_DELETE = 112, ESCAPE = 131;

    // "Enter", "A", "F12"; empty for a code without a key. Fails for a code outside 0 to 255.
    static std::string_view keyName(int keycode);
};

} // namespace engine
