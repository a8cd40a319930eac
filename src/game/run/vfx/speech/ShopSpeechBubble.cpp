#include "game/run/vfx/speech/ShopSpeechBubble.h"

#include "game/base/drawing/screenTools.h"
#include "game/base/input/Hitbox.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

constexpr float SECONDS = 4, POP = 0.3f;

ShopSpeechBubble::ShopSpeechBubble(float x, float y, std::string_view text)
    : x(x), y(y), words(make<SpeechTextEffect>(x, y, SECONDS, text)) {
    duration = SECONDS;
    color.a = 0;
}

ShopSpeechBubble::~ShopSpeechBubble() = default;

void ShopSpeechBubble::update() {
    const Hitbox box(x - scaled(200), y - scaled(120), scaled(400), scaled(240));
    if (duration > POP && box.isPointedAt()) duration = words->duration = POP;
    duration -= frameTime();
    done = duration <= 0;
    color.a = std::clamp(std::min(SECONDS - duration, duration) / POP, 0.f, 1.f);
    words->update();
}

void ShopSpeechBubble::render(SpriteBatch& batch) {
    const float size = scaled(0.9f + 0.15f * color.a);
    batch.setTint(color);
    drawCentered(batch, Images::DIALOG_SPEECH_BUBBLE_3, x, y, size, 180); // its tail points up
    words->render(batch);
}

} // namespace quillmarn
