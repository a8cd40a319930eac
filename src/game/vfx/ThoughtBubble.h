#pragma once
#include <string>

#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

class ThoughtBubble final : public AbstractGameEffect {
public:
    ThoughtBubble(float x, float y, float seconds, std::string text, bool isPlayer);
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
