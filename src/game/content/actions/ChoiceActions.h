#pragma once
// Actions that ask the player for cards. Their prompts stand in the UI texts.
#include "game/content/Verbs.h"

namespace quillmarn {

// Asks for one card of the hand, unless only one fits, or for up to `upTo` of them. The picked cards are back
// in the hand when `use` gets them.
class PickFromHandAction : public AbstractGameAction, protected Verbs {
protected:
    struct Question {
        const char* prompt;
        size_t text = 0;
        int upTo = 0;                                // 0: one card; else any number up to this
        bool (*fits)(const AbstractCard&) = nullptr; // cards that do not fit are set aside meanwhile
        bool showsUpgrade = false;
    };
    using Use = std::function<void(const CardList& picked)>;
    static constexpr int ANY_NUMBER = 99;

    PickFromHandAction(const Question& question, Use use);

private:
    void act() override;

    const Question question;
    const Use use;
};

// Asks for `count` cards of a pile, on the grid. If there are no more than that, all are taken unasked.
class PickFromPileAction : public AbstractGameAction, protected Verbs {
protected:
    explicit PickFromPileAction(const char* prompt, int count = 1);
    virtual void offer(CardGroup& candidates) = 0;
    virtual void use(AbstractCard& card) = 0; // the card still lies in its pile

private:
    void act() override;

    const char* const prompt;
};

// Upgrades a card in hand, or all of them.
struct ArmamentsAction final : VerbAction {
    explicit ArmamentsAction(bool upgradeAll);
};

// The player discards any number of cards and draws as many.
struct GamblingChipAction final : PickFromHandAction {
    explicit GamblingChipAction(bool useSecondPrompt = false);
};

// The player picks one of some cards that stand for options, and that one is told `onOptionChosen`.
struct ChooseOneAction final : CallAction {
    explicit ChooseOneAction(CardList options);
};

} // namespace quillmarn
