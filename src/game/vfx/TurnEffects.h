#pragma once
// Whose turn it is, written across the screen.
#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

// Making it opens the turn: energy, those who wait for it, the monsters' new intents.
class PlayerTurnEffect final : public AbstractGameEffect {
public:
    PlayerTurnEffect();
    void update() override;
    void render(SpriteBatch& batch) override;
};

class EnemyTurnEffect final : public AbstractGameEffect {
public:
    EnemyTurnEffect();
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
