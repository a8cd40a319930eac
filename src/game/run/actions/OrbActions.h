#pragma once
// Actions on the player's orbs: new ones come in at the back, and the front one is evoked first.
#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/orbs/AbstractOrb.h"

namespace quillmarn {

// Adds an orb. Without a free slot the front orb is evoked first or, if `autoEvoke` is off, nothing happens.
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

// Lightning strikes a random monster, or all of them. LockOnPower raises the damage; Strength does not.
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
