#pragma once
#include <string_view>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class SpeechTextEffect;

// A price label around the point, with what the merchant says from above. Its owner updates and draws it,
// words and all. The pointer drives it away.
class ShopSpeechBubble final : public AbstractGameEffect {
public:
    ShopSpeechBubble(float x, float y, std::string_view text);
    ~ShopSpeechBubble() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    const Ref<SpeechTextEffect> words;
};

} // namespace quillmarn
