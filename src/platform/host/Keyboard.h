#pragma once
#include <bitset>
#include <utility>

namespace platform {

// The keyboard, by the key codes of engine/Input_Keys.h; 0 is no key and does nothing. While a text box is
// open, the keys go there.
class Keyboard {
public:
    static void press(int key, bool isRepeat = false);
    static void release(int key) { down.reset(key); }
    static void endFrame() { lastDown = std::exchange(justDown, {}); }
    static void reset();

    static bool hasPress() { return justDown.any(); } // that no frame has seen
    // A key's third press in a row counts as hammering. Two may be meant: a card is taken and played.
    static bool isHammeredOn(int key) { return isJustDown(key) && lastDown[key] && !isStep(key); }
    static inline bool (*isStep)(int key) = [](int) { return false; }; // moves a focus: each press counts

    static bool isDown(int key) { return isKey(key) && down[key]; }
    static bool isJustDown(int key) { return isKey(key) && justDown[key]; }

private:
    static bool isKey(int key) { return key >= 0 && key < 256; }
    static inline std::bitset<256> down, justDown, lastDown;
};

} // namespace platform
