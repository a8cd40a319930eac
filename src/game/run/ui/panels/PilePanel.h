#pragma once
// A pile of the fight at the edge of the screen, with the number of its cards. A press shows them.
#include <string>
#include <vector>

#include "game/base/drawing/BobEffect.h"
#include "game/base/input/Hitbox.h"
#include "game/run/ui/panels/AbstractPanel.h"

namespace quillmarn {

class PilePanel final : public AbstractPanel {
public:
    enum class Pile : int8_t { DRAW, DISCARD, EXHAUST };

    PilePanel(Pile pile, AbstractPlayer& player);
    ~PilePanel() override;

    void popIcon(); // a card has come in
    void update() override;
    void render(SpriteBatch& batch) override;

    Hitbox hitbox;

private:
    struct Look;
    static const Look& lookOf(Pile pile);

    void updateGlow();
    void smoulder();
    void updateClicks();
    void openView();
    bool isInFight() const;
    void renderIcon(SpriteBatch& batch);
    void renderTip() const;
    std::string tipText() const;

    const Pile pile;
    const Look& look;
    AbstractPlayer& player;
    const CardGroup& cards;
    std::vector<Ref<AbstractGameEffect>> glowBehind, glowInFront;
    float iconScale = 1, particleTimer = 0;
    BobEffect bob{1};
};

} // namespace quillmarn
