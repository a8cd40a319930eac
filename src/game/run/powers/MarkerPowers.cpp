#include "game/run/powers/MarkerPowers.h"

#include "game/base/core/Settings.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

BackAttackPower::BackAttackPower(AbstractCreature* owner) : Marker(owner) {
    if (owner->hitbox.cX >= float(Settings::screenWidth) / 2) icon = "backAttack2";
}

PowerList markerPowers() {
    return powersOf<BackAttackPower, SurroundedPower, MinionPower, RegrowPower, SplitPower, UnawakenedPower,
                    ModeShiftPower, ThieveryPower>();
}

} // namespace quillmarn
