#pragma once
// Something that a run has earned, as the unlock screen shows it.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractUnlock final : public Shared {
public:
    enum class UnlockType : int8_t { CARD, RELIC, CHARACTER };

    explicit AbstractUnlock(const AbstractCard& original);
    explicit AbstractUnlock(const AbstractRelic& original);
    explicit AbstractUnlock(PlayerClass playerClass);
    ~AbstractUnlock() override;

    void prepareCharacterPreview();

    const std::string key;
    const UnlockType type;
    // The one of its type, and its own: a screen may move it about.
    Ref<AbstractCard> card;
    Ref<AbstractRelic> relic;
    Ref<AbstractPlayer> player;
};

// What a run's score did to its climber's unlock bar.
struct UnlockGain {
    int before = 0, after = 0, cost = 0; // no cost: there is no bar
    std::vector<Ref<AbstractUnlock>> bundle;
};

} // namespace quillmarn
