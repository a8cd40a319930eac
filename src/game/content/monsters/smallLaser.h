#pragma once
#include "game/content/vfx/Beams.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

// Shows a thin beam of light from one creature to the other.
inline void queueSmallLaser(const AbstractCreature& from, const AbstractCreature& to, float seconds) {
    queueLast<SFXAction>("ATTACK_MAGIC_BEAM_SHORT", 0.5f);
    queueLast<VFXAction>(make<BorderFlashEffect>(Color::SKY));
    queueLast<VFXAction>(make<SmallLaserEffect>(to.hitbox.cX, to.hitbox.cY, from.hitbox.cX, from.hitbox.cY),
                         seconds);
}

} // namespace quillmarn
