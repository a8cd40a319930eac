#pragma once
// Something that a run has earned, as the unlock screen shows it.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractUnlock final : public Shared {
public:
    enum class UnlockType : int8_t { CARD, RELIC, LOADOUT, CHARACTER, MISC };

    explicit AbstractUnlock(const AbstractCard& original);
    explicit AbstractUnlock(const AbstractRelic& original);
    explicit AbstractUnlock(PlayerClass playerClass);
    AbstractUnlock(std::string key, UnlockType type); // a LOADOUT or MISC: there is nothing to look at
    ~AbstractUnlock() override;

    void prepareCharacterPreview();
    void onShownInUnlockScreen(SpriteBatch& batch) const; // the words below a relic or a climber

    const std::string key;
    const UnlockType type;
    // Only the member of the unlock's type is set. It is a copy, which a screen may move about.
    Ref<AbstractCard> card;
    Ref<AbstractRelic> relic;
    Ref<AbstractPlayer> player;
};

// What a run has brought, and what its score did to its climber's unlock bar.
struct UnlockGain {
    int before = 0, after = 0, cost = 0; // cost 0: there is no bar
    int nextCost = 0;                    // of the next bar, once this one is full
    Ref<AbstractUnlock> climber;
    std::vector<Ref<AbstractUnlock>> bundle; // of the level reached
};

} // namespace quillmarn
