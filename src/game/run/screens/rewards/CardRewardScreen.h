#pragma once
// One card of a few: for the deck, for the fight, or as one of the things a card can do.
#include <string>
#include <vector>

#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/buttons/RewardButtons.h"

namespace quillmarn {

class RewardItem;

class CardRewardScreen final : public RunScreen {
public:
    using Cards = std::vector<Ref<AbstractCard>>;

    CardRewardScreen();
    ~CardRewardScreen() override;

    // Without cards none of them opens anything.
    // The pick goes into the deck, and the reward, if there is one, off its list.
    void open(Cards offer, RewardItem* reward, std::string header);
    // Whoever asked takes `combatPick` once the screen has closed.
    void openCombatChoice(Cards offer, std::string header, bool skipAllowed);
    void openChooseOne(Cards options); // the pick is told `onOptionChosen`
    void openDraft();                  // a deck, card by card

    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    void take(AbstractCard& card); // one of `cards`
    bool takesEscape() const override { return !skipButton.isHidden; }

    Cards cards;
    Ref<AbstractCard> combatPick; // none after a skip
    Ref<RewardItem> rewardItem;
    SkipCardButton skipButton;
    SingingBowlButton bowlButton;
    ConfirmButton confirmButton;

private:
    enum class Mode : int8_t { DECK, COMBAT, CHOOSE_ONE, DRAFT };

    void begin(Mode newMode, Cards offer, std::string newHeader, bool skipAllowed);
    void offerDraft();
    bool showPowerTip();
    void updateCards();
    void select(AbstractCard* card);
    void obtain(AbstractCard& card);
    void recordBowlChoice() const;

    Mode mode = Mode::DECK;
    std::string header;
    bool maySkip = false;
    int draftedCards = 0, focus = NO_FOCUS;
    Ref<AbstractCard> hovered, selected; // a finger selects, and the button takes
    Scroller scroller;
    PeekButton peekButton;
};

} // namespace quillmarn
