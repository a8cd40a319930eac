#include "game/run/powers/PowerLibrary.h"
#include "game/content/joinFamilies.h"

#include <stdexcept>

namespace quillmarn {

// Each list stands at the end of the source that holds its powers.
PowerList armorPowers(), commonPowers(), growthPowers(), healthPowers(), hindrancePowers();
PowerList lifePowers(), limitPowers(), markerPowers(), reactionPowers(), replayPowers(), rulePowers(),
    turnPowers();
PowerList lumberPowers(), undertowPowers(), heartPowers();
PowerList stancePowers(), powersOfAutomaton();
PowerList powersOfRedAttacks(), powersOfRedSkills(), powersOfRedPowers();
PowerList powersOfGreenAttacks(), powersOfGreenSkills(), powersOfGreenPowers();
PowerList powersOfBlueAttacks(), powersOfBlueSkills(), powersOfBluePowers();
PowerList powersOfPurpleAttacks(), powersOfPurpleSkills(), powersOfPurplePowers();
PowerList powersOfColorlessAttacks(), powersOfColorlessSkills(), powersOfColorlessPowers();
PowerList powersOfGeneratedCards();

// clang-format off
static constexpr PowerList (*FAMILIES[])() = {
    armorPowers, commonPowers, growthPowers, healthPowers, hindrancePowers,
    lifePowers, limitPowers, markerPowers, reactionPowers, replayPowers, rulePowers, turnPowers,
    lumberPowers, undertowPowers, heartPowers,
    stancePowers, powersOfAutomaton,
    powersOfRedAttacks, powersOfRedSkills, powersOfRedPowers,
    powersOfGreenAttacks, powersOfGreenSkills, powersOfGreenPowers,
    powersOfBlueAttacks, powersOfBlueSkills, powersOfBluePowers,
    powersOfPurpleAttacks, powersOfPurpleSkills, powersOfPurplePowers,
    powersOfColorlessAttacks, powersOfColorlessSkills, powersOfColorlessPowers,
    powersOfGeneratedCards,
};
// clang-format on

const PowerList& PowerLibrary::all() {
    static const PowerList powers = joinFamilies(FAMILIES);
    return powers;
}

Ref<AbstractPower> PowerLibrary::build(std::string_view id, AbstractCreature* owner, int amount) {
    for (const PowerEntry& entry : all())
        if (entry.row.id == id) return entry.build(owner, amount);
    throw std::invalid_argument("There is no power " + std::string(id));
}

} // namespace quillmarn
