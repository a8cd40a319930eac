#pragma once
#include "game/run/orbs/AbstractOrb.h"

namespace quillmarn {

// A free place of the ring.
class EmptyOrbSlot final : public AbstractOrb {
public:
    EmptyOrbSlot(); // comes flying from the player
    EmptyOrbSlot(float x, float y);
    Ref<AbstractOrb> makeCopy() const override { return make<EmptyOrbSlot>(); }
    void recomputeWithFocus() override {}
    void reactToEvoke() override {}
    void renderOrb(SpriteBatch& batch) override;
};

// Gathers damage each turn, and deals it to the weakest monster when it is evoked.
class Dark final : public AbstractOrb {
public:
    Dark();
    Ref<AbstractOrb> makeCopy() const override { return make<Dark>(); }
    void recomputeWithFocus() override;
    void reactToEvoke() override;
    void reactToTurnEnd() override;
    void renderOrb(SpriteBatch& batch) override;
};

// Gives Block.
class Frost final : public AbstractOrb {
public:
    Frost();
    Ref<AbstractOrb> makeCopy() const override { return make<Frost>(); }
    void reactToEvoke() override;
    void reactToTurnEnd() override;
    void renderOrb(SpriteBatch& batch) override;

private:
    const bool flipsSides, flipsMiddle;
};

// Strikes a random monster.
class Lightning final : public AbstractOrb {
public:
    Lightning();
    Ref<AbstractOrb> makeCopy() const override { return make<Lightning>(); }
    void reactToEvoke() override;
    void reactToTurnEnd() override;
    void renderOrb(SpriteBatch& batch) override;
};

// Gives energy.
class Plasma final : public AbstractOrb {
public:
    Plasma();
    Ref<AbstractOrb> makeCopy() const override { return make<Plasma>(); }
    void recomputeWithFocus() override {} // Focus does nothing for it
    void reactToEvoke() override;
    void reactToTurnStart() override;
    void renderOrb(SpriteBatch& batch) override;
};

} // namespace quillmarn
