#pragma once
#include <cstdint>

namespace quillmarn {

// The screen that takes input and draws over the room. NULL_SCREEN means that none is remembered.
enum class CurrentScreen : int8_t {
    NULL_SCREEN = -1,
    NONE,
    MASTER_DECK_VIEW,
    SETTINGS,
    INPUT_SETTINGS,
    GRID,
    MAP,
    FTUE,
    CHOOSE_ONE,
    HAND_SELECT,
    SHOP,
    COMBAT_REWARD,
    DISCARD_VIEW,
    EXHAUST_VIEW,
    GAME_DECK_VIEW,
    BOSS_REWARD,
    DEATH,
    CARD_REWARD,
    TRANSFORM,
    VICTORY,
    UNLOCK,
    DOOR_UNLOCK,
    CREDITS,
    NO_INTERACT,
    ZERE_UNLOCK
};

} // namespace quillmarn
