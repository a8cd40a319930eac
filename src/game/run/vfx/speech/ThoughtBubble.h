#pragma once
#include <string>
#include <vector>

#include "game/base/drawing/FloatyEffect.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A thought in a cloud of puffs. A new thought drives the last one's cloud away.
class ThoughtBubble final : public AbstractGameEffect {
public:
    ThoughtBubble(float x, float y, float seconds, std::string text, bool isPlayer);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    struct CloudBubble {
        float x, y, size, growTime, fadeSpeed;
        bool isSmall;
        Color color;
        FloatyEffect drift;
    };

    std::vector<CloudBubble> clouds;
    float age = 0;
    bool dismissed = false;
};

} // namespace quillmarn
