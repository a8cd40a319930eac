#pragma once
// What surrounds the player in a stance.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

void showCalmParticle();
void showWrathParticle();
void showDivinityParticle();

void showCalmAura();
void showWrathAura();
void showDivinityAura();

void showWrathBurst(); // on the way in
void showDivinityBurst();

} // namespace quillmarn
