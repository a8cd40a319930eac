#include "game/run/powers/PowerLibrary.h"

#include <stdexcept>

namespace quillmarn {

static constexpr PowerList (*FAMILIES[])() = {
    armorPowers, commonPowers, growthPowers, healthPowers, hindrancePowers,
    lifePowers,  limitPowers,  markerPowers, replayPowers,
};

const PowerList& PowerLibrary::all() {
    static const PowerList powers = [] {
        PowerList all;
        for (const auto family : FAMILIES)
            for (const PowerEntry& entry : family()) all.push_back(entry);
        return all;
    }();
    return powers;
}

Ref<AbstractPower> PowerLibrary::build(std::string_view id, AbstractCreature* owner, int amount) {
    for (const PowerEntry& entry : all())
        if (entry.row.id == id) return entry.build(owner, amount);
    throw std::invalid_argument("There is no power " + std::string(id));
}

} // namespace quillmarn
