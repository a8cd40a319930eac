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

} // namespace quillmarn
