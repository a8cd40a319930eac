#include "game/content/potions/PotionOf.h"

namespace quillmarn {

PotionList uncommonPotions() { return oneOfEachPotion<>(); }

} // namespace quillmarn
