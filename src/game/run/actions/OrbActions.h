#pragma once
// The player's ring of orbs: in at the back, out at the front.
#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/orbs/AbstractOrb.h"

namespace quillmarn {

// A full ring evokes its front orb to make room, or else drops the new one.
class ChannelAction final : public AbstractGameAction {
public:
    explicit ChannelAction(Ref<AbstractOrb> orb, bool autoEvoke = true);

private:
    void act() override;

    const Ref<AbstractOrb> orb;
    const bool autoEvoke;
};

struct EvokeOrbAction final : CallAction {
    explicit EvokeOrbAction(int times);
};
struct EvokeWithoutRemovingOrbAction final : CallAction {
    explicit EvokeWithoutRemovingOrbAction(int times);
};
// Shows the evoking of the first orbs.
struct AnimateOrbAction final : CallAction {
    explicit AnimateOrbAction(int orbCount);
};

// Lightning strikes a random monster, or all of them. Only a lock on a monster changes the damage.
struct LightningOrbEvokeAction final : CallAction {
    LightningOrbEvokeAction(Ref<DamageInfo> info, bool hitAll);
};

// The orb flares and strikes a random monster, if one is left.
struct LightningOrbPassiveAction final : CallAction {
    LightningOrbPassiveAction(Ref<DamageInfo> info, Ref<AbstractOrb> orb);
};

struct IncreaseMaxOrbAction final : CallAction {
    explicit IncreaseMaxOrbAction(int slots);
};

// Every orb does what it does at the start and at the end of a turn.
struct ImpulseAction final : CallAction {
    ImpulseAction();
};
struct DarkImpulseAction final : CallAction { // ImpulseAction for Dark orbs only
    DarkImpulseAction();
};

} // namespace quillmarn
