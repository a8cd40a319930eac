#pragma once
// The combat interface over the room: energy, piles, end of turn, buttons, the dimming behind screens.
#include <array>
#include <memory>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractPanel;
class BottomBgPanel;
class CancelButton;
class EndTurnButton;
class EnergyPanel;
class PilePanel;
class ProceedButton;

class OverlayMenu {
public:
    explicit OverlayMenu(AbstractPlayer* player);
    ~OverlayMenu();

    void update();
    void render(SpriteBatch& batch);
    void renderBlackScreen(SpriteBatch& batch);
    void showCombatPanels();
    void hideCombatPanels();
    void setBlackScreenTarget(float alpha);
    void showBlackScreen();
    void hideBlackScreen();

    AbstractPlayer* player;
    bool combatPanelsShown = true;
    std::vector<Ref<AbstractRelic>> relicQueue; // dropped into the room at the next update
    bool hoverActive = false;                   // a panel is pointed at in this frame
    float hoverTimer = 0;
    std::unique_ptr<BottomBgPanel> bottomBgPanel;
    std::unique_ptr<EnergyPanel> energyPanel;
    std::unique_ptr<PilePanel> drawPilePanel, discardPilePanel, exhaustPanel;
    std::unique_ptr<EndTurnButton> endTurnButton;
    std::unique_ptr<ProceedButton> proceedButton;
    std::unique_ptr<CancelButton> cancelButton;

    static float HAND_HIDE_Y(); // how much lower the discard pile lies outside a fight

private:
    std::array<AbstractPanel*, 4> panels() const;
    void updateBlackScreen();

    Color blackScreenColor{0, 0, 0, 0};
    float blackScreenTarget = 0;
};

} // namespace quillmarn
