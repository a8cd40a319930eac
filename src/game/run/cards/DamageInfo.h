#pragma once
// One hit. Monsters keep the ones of their moves and queue those very objects,
// so a change between two hits of a move changes the later one.
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class DamageInfo final : public Shared {
public:
    DamageInfo(AbstractCreature* owner, int base, DamageType type = DamageType::NORMAL)
        : owner(owner), type(type), base(base), output(base) {}

    // Recomputes `output` from `base` with the modifiers of both sides.
    void applyModifiers(AbstractCreature& attacker, AbstractCreature& target);
    void applyTargetModifiersOnly(AbstractCreature& target);

    // Somebody's attack: neither thorns nor a loss of hit points.
    bool isAttack() const { return owner && type == DamageType::NORMAL; }
    // An attack by another: no blow that the target deals itself.
    bool isAttackOn(const AbstractCreature& target) const { return isAttack() && owner != &target; }

    // The damage to each monster of the current room, in the order of its group.
    static std::vector<int> damageMatrix(int base);
    static std::vector<int> buildDamageMatrix(int base, bool pure); // pure: the base unchanged
    static std::vector<int> orbDamageMatrix(int base, bool lockOn);

    // May be null. A plain pointer will do, as even dead monsters stay in their group for the whole fight.
    AbstractCreature* owner;
    DamageType type;
    int base, output;
    bool isModified = false;
};

} // namespace quillmarn
