#pragma once
// What relics, blights and potions show around them.
#include "game/run/potions/AbstractPotion.h"

namespace quillmarn {

// The picture swells and fades.
void showItemGlow(const TextureRef& picture, float x, float y, float rotation);
void showSmokePuff(float x, float y);           // for something that appears
void showPotionSparkle(AbstractPotion& potion); // common potions have none

} // namespace quillmarn
