#pragma once
// Drawing, shuffling, discarding, exhausting, and moving cards between piles.
#include <vector>

#include "game/actions/AbstractGameAction.h"
#include "game/cards/AbstractCard.h"

namespace quillmarn {

class DrawCardAction final : public AbstractGameAction {
public:
    DrawCardAction(AbstractCreature* source, int amount,
                   bool endTurnDraw = false); // endTurnDraw: opens a turn
    explicit DrawCardAction(int amount, bool clearHistory = true);
    DrawCardAction(int amount, Ref<AbstractGameAction> followUp, bool clearHistory = true);
    void frameUpdate() override;

    static std::vector<Ref<AbstractCard>> drawnCards; // since the last draw that cleared the list

private:
    bool shuffleCheckDone = false, clearDrawHistory = true;
    Ref<AbstractGameAction> followUpAction;
};

class EmptyDeckShuffleAction final : public AbstractGameAction {
public:
    EmptyDeckShuffleAction(); // the shuffle relics are told here
    void frameUpdate() override;

private:
    bool shuffled = false, vfxDone = false;
    int count = 0;
};

class ShuffleAction final : public AbstractGameAction {
public:
    ShuffleAction(CardGroup& group, bool triggerRelics);
    void frameUpdate() override;

private:
    CardGroup& group;
    bool triggerRelics;
};

class DiscardAction final : public AbstractGameAction {
public:
    DiscardAction(AbstractCreature* target, AbstractCreature* source, int amount, bool isRandom,
                  bool endTurn = false);
    void frameUpdate() override;

private:
    bool isRandom, endTurn;
};

class DiscardAtEndOfTurnAction final : public AbstractGameAction {
public:
    DiscardAtEndOfTurnAction();
    void frameUpdate() override;
};

class DiscardSpecificCardAction final : public AbstractGameAction {
public:
    explicit DiscardSpecificCardAction(AbstractCard* card);
    void frameUpdate() override;

private:
    Ref<AbstractCard> targetCard;
};

class ExhaustAction final : public AbstractGameAction {
public:
    ExhaustAction(int amount, bool isRandom, bool anyNumber = false, bool canPickZero = false,
                  float seconds = 0.25f); // amount 99: all
    void frameUpdate() override;

private:
    bool isRandom, anyNumber, canPickZero;
};

class ExhaustSpecificCardAction final : public AbstractGameAction {
public:
    ExhaustSpecificCardAction(AbstractCard* card, CardGroup& group);
    void frameUpdate() override;

private:
    Ref<AbstractCard> targetCard;
    CardGroup& group;
};

class ExhaustAllEtherealAction final : public AbstractGameAction {
public:
    void frameUpdate() override;
};

class BetterDiscardPileToHandAction final : public AbstractGameAction {
public:
    explicit BetterDiscardPileToHandAction(int numberOfCards, bool optional = false);
    static Ref<BetterDiscardPileToHandAction> atCost(int numberOfCards, int newCost);
    void frameUpdate() override;

private:
    int numberOfCards, newCost = 0;
    bool optional, setCost = false;
};

class BetterDrawPileToHandAction final : public AbstractGameAction {
public:
    explicit BetterDrawPileToHandAction(int numberOfCards, bool optional = false);
    void frameUpdate() override;

private:
    int numberOfCards;
    bool optional;
};

class PutOnDeckAction final : public AbstractGameAction {
public:
    PutOnDeckAction(AbstractCreature* target, AbstractCreature* source, int amount, bool isRandom);
    void frameUpdate() override;

private:
    bool isRandom;
};

class PlayTopCardAction final : public AbstractGameAction {
public:
    PlayTopCardAction(AbstractCreature* target, bool exhaustCards);
    void frameUpdate() override;

private:
    bool exhaustCards;
};

class ScryAction final : public AbstractGameAction {
public:
    explicit ScryAction(int amount); // -1: the whole draw pile
    void frameUpdate() override;
};

class DiscardToHandAction final : public AbstractGameAction {
public:
    explicit DiscardToHandAction(AbstractCard* card);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
};

class DrawPileToHandAction final : public AbstractGameAction {
public:
    DrawPileToHandAction(int amount, CardType type);
    void frameUpdate() override;

private:
    CardType cardType;
};

class ConditionalDrawAction final : public AbstractGameAction {
public:
    ConditionalDrawAction(int amount, CardType absentType);
    void frameUpdate() override;

private:
    CardType absentType;
};

class UnlimboAction final : public AbstractGameAction {
public:
    explicit UnlimboAction(AbstractCard* card);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
};

class HandCheckAction final : public AbstractGameAction {
public:
    void frameUpdate() override;
};

class ReduceCostAction final : public AbstractGameAction {
public:
    explicit ReduceCostAction(AbstractCard* card);
    ReduceCostAction(const InstanceId& id, int amount);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
    InstanceId id{};
};

class UpgradeRandomCardAction final : public AbstractGameAction {
public:
    UpgradeRandomCardAction();
    void frameUpdate() override;
};

} // namespace quillmarn
