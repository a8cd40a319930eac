#include "game/powers/MarkerPowers.h"

#include "game/core/AbstractCreature.h"
#include "game/core/Settings.h"
#include "game/powers/PowerLibrary.h"

namespace quillmarn {

BackAttackPower::BackAttackPower(AbstractCreature* owner) : Marker(owner) {
    if (owner->hitbox.cX >= float(Settings::screenWidth) / 2) icon = "backAttack2";
}

PowerList markerPowers() {
    return powersOf<BackAttackPower, SurroundedPower, MinionPower, RegrowPower, SplitPower, UnawakenedPower,
                    ModeShiftPower, ThieveryPower>();
}

} // namespace quillmarn
