// Relics that act when a turn starts or ends, or that count turns.
#include "game/content/relics/RelicOf.h"

namespace quillmarn {

RelicList turnRelics() { return oneOfEachRelic<>(); }

} // namespace quillmarn
