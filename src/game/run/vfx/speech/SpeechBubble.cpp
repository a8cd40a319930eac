#include "game/run/vfx/speech/SpeechBubble.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

constexpr float POP = 0.3f; // seconds, in and out

SpeechBubble::SpeechBubble(float speakerX, float speakerY, float seconds, std::string text, bool isPlayer,
                           bool isLoud)
    : isMirrored(!isPlayer), x(speakerX + scaled(isPlayer ? 170 : -170)), y(speakerY + scaled(116)),
      startScale(isLoud ? 0.7f : 0.5f),
      words(make<SpeechTextEffect>(x, speakerY + scaled(124), seconds, std::move(text),
                                   isLoud ? SpeechTextEffect::SHOUTS : SpeechTextEffect::SPEAKS)) {
    duration = seconds;
    color = {0.8f, 0.9f, 0.9f, 0};
    scale = scaled(startScale);
    queueEffect(words);
}

SpeechBubble::~SpeechBubble() = default;

void SpeechBubble::dismiss() { duration = words->duration = POP; }

void SpeechBubble::update() {
    const float delta = frameTime();
    age += delta;
    scale = scaled(Interpolation::swingIn.easeBetween(1.15f, startScale, std::max(1 - age / POP, 0.f)));
    duration -= delta;
    done = duration <= 0;
    color.a = MathUtils::lerpFloat(color.a, duration > POP ? 1.f : 0.f, std::min(delta * 12, 1.f));
    shadow = MathUtils::lerpFloat(shadow, scaled(16), std::min(delta * 4, 1.f));
}

void SpeechBubble::render(SpriteBatch& batch) {
    const TextureRef& picture = Images::DIALOG_SPEECH_BUBBLE_2;
    const float bob = scaled(2) * MathUtils::sinLookup(age * 4);
    const auto draw = [&](const Color& tint, float shift) {
        batch.setTint(tint);
        batch.drawTextureFull(picture, x - 256 + shift, y - 256 + bob - shift, 256, 256, 512, 512, scale,
                              scale, rotation, 0, 0, 512, 512, isMirrored, false);
    };
    draw({0, 0, 0, color.a / 4}, shadow);
    draw(color, 0);
}

} // namespace quillmarn
