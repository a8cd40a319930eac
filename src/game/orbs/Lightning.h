#pragma once
#include "game/orbs/AbstractOrb.h"

namespace quillmarn {

// Strikes a random monster at the end of each turn, and harder when it is evoked.
class Lightning final : public AbstractOrb {
public:
    Lightning();
    Ref<AbstractOrb> makeCopy() const override { return make<Lightning>(); }
    void refreshDescription() override;
    void reactToEvoke() override;
    void reactToTurnEnd() override;
    void playEvokeEffect() override;
    void playChannelSound() override;
    void updateAnimation() override;
    void renderOrb(SpriteBatch& batch) override;
};

} // namespace quillmarn
