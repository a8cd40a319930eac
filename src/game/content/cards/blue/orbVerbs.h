#pragma once
// What the blue cards do with orbs.
#include "game/content/cards/CardOf.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/orbs/Orbs.h"

namespace quillmarn {

template <class Orb> void channel(int count = 1) {
    for (int i = 0; i < count; ++i) queueLast<ChannelAction>(make<Orb>());
}

template <class Orb> int countChanneledThisCombat() {
    return int(std::ranges::count_if(AbstractDungeon::actionManager->orbsChanneledThisCombat,
                                     &AbstractOrb::is<Orb>));
}

} // namespace quillmarn
