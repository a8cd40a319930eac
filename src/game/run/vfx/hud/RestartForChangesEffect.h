#pragma once
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A line over the settings: what was changed shows at the next start.
class RestartForChangesEffect final : public AbstractGameEffect {
public:
    RestartForChangesEffect();
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
