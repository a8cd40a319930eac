#pragma once
// One thing that Zere offers at the start of a run, and what it costs.
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/events/EventOption.h"

namespace quillmarn {

enum class ZereRewardType : int8_t {
    // ---- category 0: a card
    THREE_CARDS,
    ONE_RANDOM_RARE_CARD,
    REMOVE_CARD,
    UPGRADE_CARD,
    TRANSFORM_CARD,
    RANDOM_COLORLESS,
    // ---- category 1: potions, a relic, health or gold
    THREE_SMALL_POTIONS,
    RANDOM_COMMON_RELIC,
    TEN_PERCENT_HP_BONUS,
    THREE_ENEMY_KILL,
    HUNDRED_GOLD,
    // ---- category 2: more, with a drawback
    RANDOM_COLORLESS_2,
    REMOVE_TWO,
    ONE_RARE_RELIC,
    THREE_RARE_CARDS,
    TWO_FIFTY_GOLD,
    TRANSFORM_TWO_CARDS,
    TWENTY_PERCENT_HP_BONUS,
    // ---- category 3: a boss relic in exchange for the player's first relic
    BOSS_RELIC
};

enum class ZereRewardDrawback : int8_t { NONE, TEN_PERCENT_HP_LOSS, NO_GOLD, CURSE, PERCENT_DAMAGE };

class ZereReward {
public:
    static constexpr int CATEGORIES = 4;

    // Keeps the stream, and draws from it when the reward is granted.
    ZereReward(ZereRewardType type, ZereRewardDrawback drawback, Random& stream);
    static ZereReward roll(int category, Random& stream);

    EventOption option() const;
    void grant();
    void finish(); // once the screen that `grant` may have opened is closed

    const ZereRewardType type;
    const ZereRewardDrawback drawback;

private:
    std::string label() const;
    void applyDrawback() const;
    void give();
    std::vector<Ref<AbstractCard>> drawBlessingCards(bool isColorless, bool rareOnly);
    void changeCards(const std::vector<Ref<AbstractCard>>& cards);

    Random& stream;
    const int maxHpBonus; // a tenth of the maximum HP
};

} // namespace quillmarn
