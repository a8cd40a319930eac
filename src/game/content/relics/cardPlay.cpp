// Relics that act on what the player does in a fight: cards played, drawn, discarded or exhausted.
#include "game/content/relics/RelicOf.h"

namespace quillmarn {

namespace {

// Poison is stronger. Whatever applies it asks for the relic.
struct SneckoSkull final : RelicOf<SneckoSkull> {
    static constexpr RelicRow row{
        .id = "Snake Skull", .image = "snakeSkull.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
};

} // namespace

RelicList cardPlayRelics() { return oneOfEachRelic<SneckoSkull>(); }

} // namespace quillmarn
