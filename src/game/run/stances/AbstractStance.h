#pragma once
// A stance of the player: a factor on damage given and taken, and what happens on the way in and out. Only
// ChangeStanceAction leads from one to another.
#include <string>
#include <string_view>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractStance : public Shared {
public:
    virtual void reactToTurnStart() {}
    virtual void reactToTurnEnd() {}
    virtual void reactToEntered() {}
    virtual void reactToLeft() {}
    virtual float adjustOutgoingDamage(float damage, DamageType) { return damage; }
    virtual float adjustCardDamage(float damage, DamageType type, AbstractCard&) {
        return adjustOutgoingDamage(damage, type);
    }
    virtual float adjustIncomingDamage(float damage, DamageType) { return damage; }
    virtual void reactToCardPlayed(AbstractCard&) {}
    virtual void updateStance() {}             // per frame: what surrounds the player
    virtual void renderStance(SpriteBatch&) {} // behind the body
    virtual void stopLoopSound() {}

    // "Calm", "Wrath", "Divinity" or "Neutral"; none (logged) for any other id.
    static Ref<AbstractStance> getStanceFromName(std::string_view id);

    const std::string id, name, description;

protected:
    explicit AbstractStance(const char* id);
};

struct NeutralStance final : AbstractStance {
    NeutralStance() : AbstractStance("Neutral") {}
};

} // namespace quillmarn
