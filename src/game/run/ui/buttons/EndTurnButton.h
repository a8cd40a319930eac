#pragma once
// Ends the player's turn: by a tap, the key or a controller. Settings may ask for a long press.
#include <string>
#include <vector>

#include "game/base/drawing/Edges.h"
#include "game/base/input/Hitbox.h"

namespace quillmarn {

class EndTurnButton {
public:
    EndTurnButton();
    ~EndTurnButton();
    static Edges shownPlace(); // where its plank lies once it has slid in

    void enableButton();
    void disableButton();
    void pressEndTurn(bool fromPlayer); // queues the end of the turn
    void showButton();
    void hideButton();
    void update();
    void render(SpriteBatch& batch);

    bool isEnabled = false;
    bool isGlowing = false; // nothing is left to play
    Hitbox hitbox;

private:
    void updateGlow();
    void updateHold();
    void updateHover();
    bool wasPressed();
    bool isBlocked() const;
    void renderHoldBar(SpriteBatch& batch) const;
    void renderTip() const;
    const Color& labelColor() const;

    std::string label;
    float x;
    const float y;
    bool isHidden = true, somethingIsPlayable = false;
    bool isKeyMeant = false; // the key was pressed for this button, and is held
    float holdTimer = 0, glowTimer = 0;
    std::vector<Ref<AbstractGameEffect>> glowEffects;
};

} // namespace quillmarn
