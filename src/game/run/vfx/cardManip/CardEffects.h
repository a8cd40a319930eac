#pragma once
// Cards that are shown: made in a fight, obtained, burnt. Sources: CardEffects.cpp, CardBurning.cpp.
#include "game/run/cards/AbstractCard.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// ---- showing

// Shows a card until its time is over, or until something else takes the card up.
class CardEffect : public AbstractGameEffect {
public:
    ~CardEffect() override;
    void update() final;
    void render(SpriteBatch& batch) override;

protected:
    CardEffect(Ref<AbstractCard> card, float seconds);
    virtual void advance();                       // by a frame
    virtual void finish() {}                      // called when its time is over
    void takeUpAgain() { hold = card->takeUp(); } // from the hand, where it has just been put
    void growAt(float x, float y);
    void growTowards(float x, float y); // from where the card is
    // Puts the card beside that many others: in the middle, left, right, far left, far right, then anywhere.
    void takePlace(int others, float gap = 30);

    const Ref<AbstractCard> card;

private:
    AbstractCard::Hold hold;
};

// ---- cards made in a fight. They are in the hand or in their pile from the start. Without a place they take
// the next free one beside the others that are shown.

class ShowCardAndAddToHandEffect final : public CardEffect {
public:
    explicit ShowCardAndAddToHandEffect(Ref<AbstractCard> card);
    ShowCardAndAddToHandEffect(Ref<AbstractCard> card, float x, float y);

private:
    void enterHand();
};

class ShowCardAndAddToDiscardEffect final : public CardEffect {
public:
    explicit ShowCardAndAddToDiscardEffect(Ref<AbstractCard> card);
    ShowCardAndAddToDiscardEffect(Ref<AbstractCard> card, float x, float y);

private:
    void finish() override;
};

class ShowCardAndAddToDrawPileEffect final : public CardEffect {
public:
    ShowCardAndAddToDrawPileEffect(Ref<AbstractCard> card, bool randomSpot, bool toBottom);
    ShowCardAndAddToDrawPileEffect(Ref<AbstractCard> card, float x, float y, bool randomSpot,
                                   bool spreadInSlots = false, bool toBottom = false);

private:
    void finish() override;

    const bool randomSpot;
};

// ---- cards for the deck. They are in it when they have been shown, or when the effect is cut short.

class ObtainCardEffect : public CardEffect {
public:
    void settle() override;

protected:
    ObtainCardEffect(Ref<AbstractCard> card, float seconds); // done at once if a relic keeps off a curse

private:
    void finish() override;
};

class ShowCardAndObtainEffect final : public ObtainCardEffect {
public:
    ShowCardAndObtainEffect(Ref<AbstractCard> card, float x, float y, bool spreadInSlots = true);
};

class FastCardObtainEffect final : public ObtainCardEffect { // the card flies to the deck at once
public:
    FastCardObtainEffect(Ref<AbstractCard> card, float x, float y);
};

// A curse that cannot be removed comes back, trembling. It is in the deck from the start.
class ZezarovovedoviEffect final : public CardEffect {
public:
    ZezarovovedoviEffect(Ref<AbstractCard> card, float x, float y);
    void render(SpriteBatch& batch) override;

private:
    void advance() override;
    void finish() override;

    float delay = 2;
};

// ---- cards that are only looked at, or burn

class ShowCardBrieflyEffect final : public CardEffect {
public:
    explicit ShowCardBrieflyEffect(Ref<AbstractCard> card);
    ShowCardBrieflyEffect(Ref<AbstractCard> card, float x, float y);

private:
    void advance() override;
};

// Burns the card away where it is.
class ExhaustCardEffect final : public CardEffect {
public:
    explicit ExhaustCardEffect(Ref<AbstractCard> card);

private:
    void advance() override;

    bool isBurning = false;
};

// A card that is still in play when the fight is over: it grows and burns.
class CardDisappearEffect final : public CardEffect {
public:
    CardDisappearEffect(Ref<AbstractCard> card, float x, float y);

private:
    void advance() override;
};

// Burns a card that was removed from the deck.
class PurgeCardEffect final : public CardEffect {
public:
    explicit PurgeCardEffect(Ref<AbstractCard> card); // the card comes out of the deck's corner
    PurgeCardEffect(Ref<AbstractCard> card, float x, float y);
    void render(SpriteBatch& batch) override;

private:
    void advance() override;

    Color rarityColor;
    float height; // of its glow; `scale` is the width
};

// ---- around cards

// Three blows of a hammer, with sparks.
class UpgradeShineEffect final : public AbstractGameEffect {
public:
    UpgradeShineEffect(float x, float y);
    void update() override;
    void render(SpriteBatch&) override {}

private:
    const float x, y;
    int blows = 0;
};

// A puff of smoke in which a card appears.
class CardPoofEffect final : public AbstractGameEffect {
public:
    CardPoofEffect(float x, float y);
    void render(SpriteBatch&) override {}
};

// A dot of the trail that a flying card leaves, around the point.
class CardTrailEffect final : public AbstractGameEffect {
public:
    static Ref<CardTrailEffect> obtain(float x, float y); // reuses a dot that has ended
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    static inline std::vector<Ref<CardTrailEffect>> pool;
    float x = 0, y = 0;
};

// The burst in which a played power reaches the player.
class EmpowerEffect final : public AbstractGameEffect {
public:
    EmpowerEffect(float x, float y);
    void render(SpriteBatch&) override {}
};

} // namespace quillmarn
