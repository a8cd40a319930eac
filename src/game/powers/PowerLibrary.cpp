#include "game/powers/PowerLibrary.h"

#include "game/powers/CommonPowers.h"
#include "game/powers/FoePowers.h"

namespace quillmarn {

template <class Power> static constexpr PowerLibrary::Entry entry() {
    return {Power::row, [](AbstractCreature* owner, int amount) -> Ref<AbstractPower> {
                return make<Power>(owner, amount);
            }};
}

static constexpr PowerLibrary::Entry POWERS[] = {
    // everybody's
    entry<HeftPower>(), entry<FootingPower>(), entry<WindedPower>(), entry<ChippedPower>(),
    entry<SlipperyPower>(), entry<WeakPower>(), entry<VulnerablePower>(), entry<ComposedPower>(),
    // monsters'
    entry<PressurePower>(), entry<JarredFlamesPower>(), entry<SproutingPower>(), entry<SoaksInPower>(),
    entry<UnderfootPower>(), entry<CurfewPower>(), entry<RunUpPower>(), entry<GlarePower>(),
    entry<LedgerPower>()};

std::span<const PowerLibrary::Entry> PowerLibrary::all() { return POWERS; }

Ref<AbstractPower> PowerLibrary::build(std::string_view id, AbstractCreature* owner, int amount) {
    for (const Entry& entry : POWERS)
        if (entry.row.id == id) return entry.build(owner, amount);
    return nullptr;
}

} // namespace quillmarn
