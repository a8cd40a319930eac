#pragma once
// Drawing, shuffling, discarding, exhausting, and moving cards between piles. Sources: DrawActions.cpp,
// DiscardActions.cpp, PileActions.cpp.
#include <optional>
#include <vector>

#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/CardGroup.h"

namespace quillmarn {

void fetchFromDrawPile(AbstractCard& card); // into the hand or, if that is full, onto the discard pile

// ---- drawing

// One card after the other, with the discard pile shuffled in when the draw pile runs out.
class DrawCardAction final : public AbstractGameAction {
public:
    // With `endTurnDraw` it is the draw that begins a turn, and shows the turn's banner.
    DrawCardAction(Ref<AbstractCreature> source, int amount, bool endTurnDraw = false);
    explicit DrawCardAction(int amount, bool clearHistory = true);
    DrawCardAction(int amount, Ref<AbstractGameAction> followUp, bool clearHistory = true);
    void frameUpdate() override;

    static std::vector<Ref<AbstractCard>> drawnCards; // since the last draw that cleared the list

private:
    void end();
    void splitForShuffle();

    bool isPrepared = false, clearDrawHistory = true;
    Ref<AbstractGameAction> followUpAction;
};

class EmptyDeckShuffleAction final : public AbstractGameAction {
public:
    EmptyDeckShuffleAction(); // the shuffle relics are told here
    void frameUpdate() override;

private:
    int count = 0;
};

struct ShuffleAction final : CallAction {
    ShuffleAction(CardGroup& group, bool triggerRelics);
};

// ---- discarding and exhausting

struct MillAction final : CallAction { // discards the top cards of the draw pile
    explicit MillAction(int amount);
};

class DiscardAction final : public AbstractGameAction {
public:
    // With an `amount` below 0 the player discards any number of cards.
    DiscardAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount, bool isRandom,
                  bool endTurn = false);

private:
    void act() override;
    void discard(AbstractCard& card, bool tellCard = true);

    const bool isRandom, endTurn;
};

// Retained cards are set aside, ethereal ones exhaust, and the rest of the hand is discarded.
struct DiscardAtEndOfTurnAction final : CallAction {
    DiscardAtEndOfTurnAction();
};

struct DiscardSpecificCardAction final : CallAction {
    explicit DiscardSpecificCardAction(Ref<AbstractCard> card);
};

class ExhaustAction final : public AbstractGameAction {
public:
    ExhaustAction(int amount, bool isRandom, bool anyNumber, bool canPickZero = false, float seconds = 0.25f);
    ExhaustAction(bool isRandom, bool anyNumber, bool canPickZero); // with the whole hand as the amount
    static Ref<ExhaustAction> chosen(int amount, bool canPickZero = false) { // the player picks them
        return make<ExhaustAction>(amount, false, false, canPickZero);
    }

private:
    void act() override;

    const bool isRandom, anyNumber, canPickZero;
};

struct ExhaustSpecificCardAction final : CallAction {
    ExhaustSpecificCardAction(Ref<AbstractCard> card, CardGroup& group);
};
struct ExhaustAllEtherealAction final : CallAction {
    ExhaustAllEtherealAction();
};

// ---- into the hand

class BetterDiscardPileToHandAction final : public AbstractGameAction {
public:
    explicit BetterDiscardPileToHandAction(int numberOfCards, bool optional = false);
    BetterDiscardPileToHandAction(int numberOfCards, int newCost) = delete;           // use atCost
    static Ref<BetterDiscardPileToHandAction> atCost(int numberOfCards, int newCost); // for this turn

private:
    void act() override;
    void bringBack(AbstractCard& card);

    const bool optional;
    std::optional<int> newCost;
};

class BetterDrawPileToHandAction final : public AbstractGameAction {
public:
    explicit BetterDrawPileToHandAction(int numberOfCards, bool optional = false);

private:
    void act() override;

    const bool optional;
};

struct DiscardToHandAction final : CallAction {
    explicit DiscardToHandAction(Ref<AbstractCard> card);
};
struct DrawPileToHandAction final : CallAction { // random cards of a type
    DrawPileToHandAction(int amount, CardType type);
};
struct ConditionalDrawAction final : CallAction {
    ConditionalDrawAction(int amount, CardType absentType);
};

// ---- elsewhere

class PutOnDeckAction final : public AbstractGameAction {
public:
    PutOnDeckAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount, bool isRandom);

private:
    void act() override;

    const bool isRandom;
};

class ScryAction final : public AbstractGameAction {
public:
    explicit ScryAction(int amount); // -1: the whole draw pile

private:
    void act() override;
};

struct PlayTopCardAction final : CallAction {
    PlayTopCardAction(Ref<AbstractCreature> target, bool exhaustCards);
};
struct UnlimboAction final : CallAction {
    explicit UnlimboAction(Ref<AbstractCard> card);
};
struct HandCheckAction final : CallAction { // refreshes the values and the glow of the hand
    HandCheckAction();
};
struct ReduceCostAction final : CallAction { // by one
    explicit ReduceCostAction(Ref<AbstractCard> card);
    explicit ReduceCostAction(const InstanceId& id); // every copy in the fight
};
struct UpgradeRandomCardAction final : CallAction {
    UpgradeRandomCardAction();
};

} // namespace quillmarn
