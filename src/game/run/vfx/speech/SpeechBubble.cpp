#include "game/run/vfx/speech/SpeechBubble.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

static float beside(float x, bool isPlayer) { return x + scaled(isPlayer ? 170 : -170); }

SpeechBubble::SpeechBubble(float x, float y, float seconds, const std::string& text, bool isPlayer,
                           Manner manner)
    : Balloon(
          {.picture = manner == SAID_BESIDE ? Images::DIALOG_SPEECH_BUBBLE_1 : Images::DIALOG_SPEECH_BUBBLE_2,
           .x = beside(x, isPlayer),
           .y = y + scaled(116),
           .isMirrored = !isPlayer,
           .startSize = manner == SHOUTED ? 0.7f : 0.5f,
           .bobSpeed = manner == SHOUTED ? 5.f : 4.f},
          make<SpeechTextEffect>(beside(x, isPlayer), y + scaled(124), seconds, text,
                                 manner == SHOUTED ? SpeechTextEffect::SHOUTS : SpeechTextEffect::SPEAKS)) {
    queueEffect(words);
}

// The bubble has its size almost at once, then shrinks a little, in the same steps at any frame rate.
void MegaSpeechBubble::pop(float toGo) {
    constexpr float STEPS = 18;
    width = look.startSize;
    for (float step = STEPS - 1; step >= toGo * STEPS; --step)
        width = Interpolation::swingIn.easeBetween(width, look.fullSize, step / STEPS);
    height = width;
}

// The bubble widens into shape.
void InfiniteSpeechBubble::pop(float toGo) {
    width = Interpolation::circleIn.easeBetween(look.fullSize, look.startSize, toGo);
    height = Interpolation::swingIn.easeBetween(look.fullSize, 0.8f, toGo);
}

} // namespace quillmarn
