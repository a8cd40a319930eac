#pragma once
#include "game/orbs/AbstractOrb.h"

namespace quillmarn {

// A free place of the ring.
class EmptyOrbSlot final : public AbstractOrb {
public:
    EmptyOrbSlot();
    Ref<AbstractOrb> makeCopy() const override;
    void refreshDescription() override;
    void reactToEvoke() override {}
    void playChannelSound() override {}
    void renderOrb(SpriteBatch& batch) override;
};

// Grows each turn, then hits the weakest monster.
class Dark final : public AbstractOrb {
public:
    Dark();
    Ref<AbstractOrb> makeCopy() const override;
    void refreshDescription() override;
    void reactToEvoke() override;
    void reactToTurnEnd() override;
    void playChannelSound() override;
    void renderOrb(SpriteBatch& batch) override;
};

} // namespace quillmarn
