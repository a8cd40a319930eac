#include "engine/Input_Keys.h"

#include <initializer_list>
#include <stdexcept>
#include <string>

namespace engine {

namespace {
struct Block {
    int first;
    std::initializer_list<std::string_view> names;
};
const Block BLOCKS[] = {
    {0, {"Unknown", "Soft Left", "Soft Right", "Home", "Back", "Call", "End Call"}},
    {7, {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "*", "#"}},
    {19, {"Up", "Down", "Left", "Right", "Center", "Volume Up", "Volume Down", "Power", "Camera", "Clear"}},
    {29, {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L", "M",
          "N", "O", "P", "Q", "R", "S", "T", "U", "V", "W", "X", "Y", "Z"}},
    {55, {",",   ".",        "L-Alt",    "R-Alt", "L-Shift", "R-Shift", "Tab", "Space",
          "SYM", "Explorer", "Envelope", "Enter", "Delete",  "`",       "-",   "=",
          "[",   "]",        "\\",       ";",     "'",       "/",       "@"}},
    {78, {"Num", "Headset Hook", "Focus", "Plus", "Menu", "Notification", "Search"}},
    {85, {"Play/Pause", "Stop Media", "Next Media", "Prev Media", "Rewind", "Fast Forward", "Mute"}},
    {92, {"Page Up", "Page Down", "PICTSYMBOLS", "SWITCH_CHARSET"}},
    {96,
     {"A Button", "B Button", "C Button", "X Button", "Y Button", "Z Button", "L1 Button", "R1 Button",
      "L2 Button", "R2 Button", "Left Thumb", "Right Thumb", "Start", "Select", "Button Mode"}},
    {112, {"Forward Delete"}},
    {129, {"L-Ctrl", "R-Ctrl", "Escape", "End", "Insert"}},
    {144,
     {"Numpad 0", "Numpad 1", "Numpad 2", "Numpad 3", "Numpad 4", "Numpad 5", "Numpad 6", "Numpad 7",
      "Numpad 8", "Numpad 9"}},
    {243, {":", "F1", "F2", "F3", "F4", "F5", "F6", "F7", "F8", "F9", "F10", "F11", "F12"}},
};
} // namespace

std::string_view Input_Keys::keyName(int keycode) {
    if (keycode < 0)
        throw std::invalid_argument("keycode cannot be negative, keycode: " + std::to_string(keycode));
    if (keycode > 255)
        throw std::invalid_argument("keycode cannot be greater than 255, keycode: " +
                                    std::to_string(keycode));
    for (const Block& block : BLOCKS) {
        const size_t index = size_t(keycode - block.first);
        if (keycode >= block.first && index < block.names.size()) return block.names.begin()[index];
    }
    return {};
}

} // namespace engine
