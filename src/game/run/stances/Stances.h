#pragma once
// The stances that can be heard and seen.
#include "engine/graphics/Color.h"
#include "game/run/stances/AbstractStance.h"

namespace quillmarn {

struct StanceRow {
    const char* id;
    const char *enterSound, *loopSound;
    Color flash;            // around the screen, on the way in
    void (*particle)();     // shows a particle around the player
    float particleInterval; // seconds from one to the next
    void (*aura)();
    float auraMin, auraMax;
};

class ActiveStance : public AbstractStance {
public:
    ~ActiveStance() override { stopLoopSound(); } // the player may leave the run in this stance
    void reactToEntered() override;
    void reactToLeft() override { stopLoopSound(); }
    void updateStance() override;
    void stopLoopSound() final;

protected:
    explicit ActiveStance(const StanceRow& row) : AbstractStance(row.id), row(row) {}

private:
    const StanceRow& row;
    int64_t loopId = 0; // of the sound that is playing
    float particleTimer = 0, auraTimer = 0;
};

// Gives energy when the player leaves it.
struct CalmStance final : ActiveStance {
    CalmStance();
    void reactToLeft() override;
};

// Doubles the attack damage that the player deals and takes.
struct WrathStance final : ActiveStance {
    WrathStance();
    float adjustOutgoingDamage(float damage, DamageType type) override;
    float adjustIncomingDamage(float damage, DamageType type) override;
};

// Gives energy, and triples the attack damage that the player deals, for one turn.
struct DivinityStance final : ActiveStance {
    DivinityStance();
    void reactToTurnStart() override;
    void reactToEntered() override;
    float adjustOutgoingDamage(float damage, DamageType type) override;
};

} // namespace quillmarn
