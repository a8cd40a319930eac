#pragma once
// Effects that belong to cards on their way.
#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

// Burns the card away where it is.
class ExhaustCardEffect final : public AbstractGameEffect {
public:
    explicit ExhaustCardEffect(AbstractCard* card);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// What is left of a card in play when the fight is over: it grows and burns.
class CardDisappearEffect final : public AbstractGameEffect {
public:
    CardDisappearEffect(AbstractCard* card, float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// A card that the player has picked on a screen flies into the deck.
class FastCardObtainEffect final : public AbstractGameEffect {
public:
    FastCardObtainEffect(AbstractCard* card, float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
    void settle() override;
};

// A dot of the trail that a flying card leaves, around the point.
class CardTrailEffect final : public AbstractGameEffect {
public:
    CardTrailEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// The burst in which a played power reaches the player.
class EmpowerEffect final : public AbstractGameEffect {
public:
    EmpowerEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// A card made in the fight is in its pile as soon as the effect is made; the effect only shows it. Without a
// place it takes the next free one beside the others that are shown.
class ShowCardAndAddToHandEffect final : public AbstractGameEffect {
public:
    explicit ShowCardAndAddToHandEffect(AbstractCard* card);
    ShowCardAndAddToHandEffect(AbstractCard* card, float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const Ref<AbstractCard> card;
};

class ShowCardAndAddToDiscardEffect final : public AbstractGameEffect {
public:
    explicit ShowCardAndAddToDiscardEffect(AbstractCard* card);
    ShowCardAndAddToDiscardEffect(AbstractCard* card, float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    Ref<AbstractCard> card;
};

// The pile gets a copy.
class ShowCardAndAddToDrawPileEffect final : public AbstractGameEffect {
public:
    ShowCardAndAddToDrawPileEffect(AbstractCard* card, bool randomSpot, bool toBottom);
    ShowCardAndAddToDrawPileEffect(AbstractCard* card, float x, float y, bool randomSpot,
                                   bool spreadInSlots = false, bool toBottom = false);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    Ref<AbstractCard> card;
    bool randomSpot, spreadInSlots;
};

} // namespace quillmarn
