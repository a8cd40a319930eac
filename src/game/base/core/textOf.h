#pragma once
// The names of values as logs and data rows spell them.
#include <array>

#include "game/base/core/Types.h"

namespace quillmarn {

constexpr const char* textOf(CardType type) {
    return std::array{"ATTACK", "SKILL", "POWER", "STATUS", "CURSE"}.at(size_t(type));
}
constexpr const char* textOf(CardColor color) {
    return std::array{"RED", "GREEN", "BLUE", "PURPLE", "COLORLESS", "CURSE"}.at(size_t(color));
}
constexpr const char* textOf(CardRarity rarity) {
    return std::array{"BASIC", "SPECIAL", "COMMON", "UNCOMMON", "RARE", "CURSE"}.at(size_t(rarity));
}
constexpr const char* textOf(CardTarget target) {
    return std::array{"ENEMY", "ALL_ENEMY", "SELF", "NONE", "SELF_AND_ENEMY", "ALL"}.at(size_t(target));
}
constexpr const char* textOf(CardGroupType type) {
    return std::array{"DRAW_PILE",    "MASTER_DECK", "HAND",       "DISCARD_PILE",
                      "EXHAUST_PILE", "CARD_POOL",   "UNSPECIFIED"}
        .at(size_t(type));
}
constexpr const char* textOf(DamageType type) {
    return std::array{"NORMAL", "THORNS", "HP_LOSS"}.at(size_t(type));
}

constexpr const char* textOf(RelicTier tier) {
    return std::array{"DEPRECATED", "STARTER", "COMMON", "UNCOMMON", "RARE", "SPECIAL", "BOSS", "SHOP"}.at(
        size_t(tier));
}

} // namespace quillmarn
