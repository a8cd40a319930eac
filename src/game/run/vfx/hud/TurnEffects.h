#pragma once
// Whose turn it is, written across the screen.
#include <string>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The rules of a new turn: energy, what reacts to it, the monsters' new intents.
void openPlayerTurn();

std::string turnNumberText(int turn); // "2nd round"

// A ribbon that unrolls and rolls up, with a title that falls into place.
class TurnBanner : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    explicit TurnBanner(const std::string& title);
    virtual void finish() {}

    std::string line; // to the right of the title; may be empty

private:
    const std::string& title;
    float bandHeight = 0, presence = 1;
};

// The banner of the player's turn. Making it opens the turn.
class PlayerTurnEffect final : public TurnBanner {
public:
    PlayerTurnEffect();

private:
    void finish() override;
};

class EnemyTurnEffect final : public TurnBanner {
public:
    EnemyTurnEffect();
};

// The banner that opens a fight: its title leaves to the left, and whose turn it is comes from the right.
class BattleStartEffect final : public AbstractGameEffect {
public:
    explicit BattleStartEffect(bool enemyTurn = false);
    // Intents show from the turn's sound on. The rules know them from the start, however quick the player is.
    static bool keepsIntentsWaiting();
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    void updateSwords(float delta);

    const bool isBossFight; // if so, swords clash
    const std::string message, turnLine;
    float bandHeight = 0, presence = 1, titleX, messageX;
    float titleTimer = 1, messageTimer = 1, swordTimer = 0.5f;
    float swordX, swordAngle = -50, swordAlpha = 0;
    bool turnSounded = false, clashed = false;
};

} // namespace quillmarn
