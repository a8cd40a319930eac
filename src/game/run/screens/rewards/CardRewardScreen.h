#pragma once
// The player takes one card of a few: for the deck, for the fight, or as one of the things a card can do.
#include <string>

#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/select/CardQuestion.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/buttons/RewardButtons.h"

namespace quillmarn {

class RewardItem;

class CardRewardScreen final : public CardQuestionScreen {
public:
    CardRewardScreen();
    ~CardRewardScreen() override;

    // The pick goes into the deck, and the reward, if any, off its list. Without cards nothing opens.
    void open(CardList offer, RewardItem* reward, std::string header);
    void openChoice(CardQuestion question, CardAnswer then); // the pick goes where `then` puts it
    void openDraft();                                        // builds a deck, card by card

    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    void take(AbstractCard& card); // one of `cards`
    bool takesEscape() const override { return !skipButton.isHidden; }

    CardList cards;
    Ref<RewardItem> rewardItem;
    SkipCardButton skipButton;
    SingingBowlButton bowlButton;
    ConfirmButton confirmButton;

private:
    enum class Mode : int8_t { DECK, CHOICE, DRAFT };

    CardList takeChosen() override { return std::exchange(chosen, {}); }
    void begin(Mode newMode, CardList offer, std::string newHeader, bool skipAllowed);
    void offerDraft();
    bool showPowerTip();
    void updateCards();
    void select(AbstractCard* card);
    void obtain(AbstractCard& card);
    void recordPick(const std::string& picked, const CardList& others) const;

    Mode mode = Mode::DECK;
    std::string header;
    bool maySkip = false;
    int draftedCards = 0, focus = NO_FOCUS;
    Ref<AbstractCard> hovered, selected; // selected: by touch, then the button takes it
    CardList chosen;                     // empty after a skip
    Scroller scroller;
    PeekButton peekButton;
};

} // namespace quillmarn
