#include "game/run/vfx/speech/Balloon.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

constexpr float POP = 0.3f; // seconds, in and out

Balloon::Balloon(const Look& look, Ref<SpeechTextEffect> text)
    : look(look), words(std::move(text)), width(look.startSize), height(look.startSize) {
    duration = words->duration;
    color.a = 0;
}

Balloon::~Balloon() = default;

void Balloon::dismiss() { duration = words->duration = std::min(duration, POP); }

void Balloon::pop(float toGo) {
    width = height = Interpolation::swingIn.easeBetween(look.fullSize, look.startSize, toGo);
}

void Balloon::update() {
    const float delta = frameTime();
    age += delta;
    pop(std::max(1 - age / POP, 0.f));
    duration -= delta;
    done = duration <= 0;
    color.a = MathUtils::lerpFloat(color.a, duration > POP ? 1.f : 0.f, std::min(delta * 12, 1.f));
    shadow = MathUtils::lerpFloat(shadow, scaled(16), std::min(delta * 4, 1.f));
}

void Balloon::render(SpriteBatch& batch) {
    const float bob = scaled(2) * MathUtils::sinLookup(age * look.bobSpeed);
    const auto draw = [&](const Color& tint, float shift) {
        batch.setTint(tint);
        drawStretched(batch, look.picture, look.x + shift, look.y + bob - shift,
                      scaled(look.isMirrored ? -width : width), scaled(height), rotation);
    };
    draw({0, 0, 0, color.a / 4}, shadow);
    draw(color, 0);
}

} // namespace quillmarn
