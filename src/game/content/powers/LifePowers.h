#pragma once
// Powers of monsters that curl up, heal, fade away, explode or leave spores behind.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Curls up behind Block at the first hit that hurts.
struct CurlUpPower final : PowerOf<CurlUpPower> {
    static constexpr PowerRow row{.id = "Curl Up", .icon = "closeUp"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;

private:
    bool isCurled = false; // another hit may land before the power is removed
};

// Counts its owner's turns down, and kills the owner in the last.
class FusePower : public AbstractPower {
public:
    void whileOwnTurnRuns() override;

protected:
    using AbstractPower::AbstractPower;
    virtual void burst() {}
};

struct FadingPower final : PowerOf<FadingPower, FusePower> {
    static constexpr PowerRow row{.id = "Fading", .icon = "fading"};
    using PowerOf::PowerOf;
};

struct ExplosivePower final : PowerOf<ExplosivePower, FusePower> {
    static constexpr PowerRow row{.id = "Explosive", .icon = "explosive"};
    using PowerOf::PowerOf;
    void burst() override;
};

struct RegenerateMonsterPower final : PowerOf<RegenerateMonsterPower> {
    static constexpr PowerRow row{.id = "Regenerate", .icon = "regen"};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// Makes the player Vulnerable when its owner dies.
struct SporeCloudPower final : PowerOf<SporeCloudPower> {
    static constexpr PowerRow row{.id = "Spore Cloud", .icon = "sporeCloud"};
    using PowerOf::PowerOf;
    void whenOwnerDies() override;
};

} // namespace quillmarn
