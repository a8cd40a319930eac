#pragma once
#include <string>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class SpeechTextEffect;

// What a creature says, beside the point: to its right for the player, else to its left.
class SpeechBubble : public AbstractGameEffect {
public:
    SpeechBubble(float x, float y, float seconds, std::string text, bool isPlayer)
        : SpeechBubble(x, y, seconds, std::move(text), isPlayer, false) {}
    ~SpeechBubble() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void dismiss(); // now, with its text

protected:
    SpeechBubble(float x, float y, float seconds, std::string text, bool isPlayer, bool isLoud);

private:
    const bool isMirrored;
    const float x, y, startScale;
    const Ref<SpeechTextEffect> words; // in the dungeon's list
    float age = 0, shadow = 0;
};

struct MegaSpeechBubble final : SpeechBubble { // shouted
    MegaSpeechBubble(float x, float y, float seconds, std::string text, bool isPlayer)
        : SpeechBubble(x, y, seconds, std::move(text), isPlayer, true) {}
};

struct InfiniteSpeechBubble final : SpeechBubble { // until it is dismissed
    InfiniteSpeechBubble(float x, float y, std::string text)
        : SpeechBubble(x, y, 1e9f, std::move(text), false) {}
};

} // namespace quillmarn
