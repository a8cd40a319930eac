#pragma once
#include <string_view>

#include "game/run/vfx/speech/Balloon.h"

namespace quillmarn {

// A price label around the point, with what the merchant says from above. Its owner updates and draws it,
// words and all. The pointer drives it away.
class ShopSpeechBubble final : public Balloon {
public:
    ShopSpeechBubble(float x, float y, std::string_view text);
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
