#pragma once
// Something that a room has for the player, until it is taken or left behind.
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

enum class RewardType : int8_t { CARD, GOLD, RELIC, POTION, STOLEN_GOLD, EMERALD_KEY, SAPPHIRE_KEY };
constexpr const char* nameOf(RewardType type) { // in saved runs
    constexpr const char* NAMES[] = {"CARD",        "GOLD",        "RELIC",       "POTION",
                                     "STOLEN_GOLD", "EMERALD_KEY", "SAPPHIRE_KEY"};
    return NAMES[int(type)];
}

class RewardItem final : public Shared {
public:
    RewardItem(RewardType goldType, int gold);
    explicit RewardItem(AbstractRelic* relic);
    explicit RewardItem(AbstractPotion* potion);
    ~RewardItem() override;

    const RewardType type;
    int goldAmount = 0;
    const Ref<AbstractRelic> relic;
    const Ref<AbstractPotion> potion;
    std::vector<Ref<AbstractCard>> cards; // to choose from
};

} // namespace quillmarn
