#pragma once
#include <string>

#include "game/run/vfx/speech/Balloon.h"

namespace quillmarn {

// What a creature says, beside the point: to its right for the player, else to its left. The words go into
// the dungeon's list.
class SpeechBubble : public Balloon {
public:
    SpeechBubble(float x, float y, float seconds, const std::string& text, bool isPlayer)
        : SpeechBubble(x, y, seconds, text, isPlayer, SAID) {}

protected:
    enum Manner : int8_t { SAID, SHOUTED, SAID_BESIDE }; // SAID_BESIDE: the tail is level with the words
    SpeechBubble(float x, float y, float seconds, const std::string& text, bool isPlayer, Manner manner);
};

struct MegaSpeechBubble final : SpeechBubble { // shouted
    MegaSpeechBubble(float x, float y, float seconds, const std::string& text, bool isPlayer)
        : SpeechBubble(x, y, seconds, text, isPlayer, SHOUTED) {}
    void pop(float toGo) override;
};

struct InfiniteSpeechBubble final : SpeechBubble { // stays until it is dismissed
    InfiniteSpeechBubble(float x, float y, const std::string& text)
        : SpeechBubble(x, y, 1e9f, text, false, SAID_BESIDE) {}
    void pop(float toGo) override;
};

} // namespace quillmarn
