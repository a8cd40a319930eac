#include "game/run/vfx/speech/ShopSpeechBubble.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/Hitbox.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

ShopSpeechBubble::ShopSpeechBubble(float x, float y, std::string_view text)
    : Balloon({.picture = Images::DIALOG_SPEECH_BUBBLE_3, .x = x, .y = y, .fullSize = 1.05f},
              make<SpeechTextEffect>(x, y, 4.f, text)) {
    rotation = 180; // its tail points up
}

void ShopSpeechBubble::update() {
    if (Hitbox(look.x - scaled(200), look.y - scaled(120), scaled(400), scaled(240)).isPointedAt()) dismiss();
    Balloon::update();
    words->update();
}

void ShopSpeechBubble::render(SpriteBatch& batch) {
    Balloon::render(batch);
    words->render(batch);
}

} // namespace quillmarn
