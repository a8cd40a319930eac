// Relics that give energy each turn, at a price.
#include "game/content/relics/RelicOf.h"

namespace quillmarn {

RelicList energyRelics() { return oneOfEachRelic<>(); }

} // namespace quillmarn
