#pragma once
// The rest site, seen over the climber's shoulder: the fire, a thought, and the things to do. One of them is
// done; its effect completes the room.
#include <memory>
#include <string>
#include <vector>

#include "game/base/drawing/BobEffect.h"
#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/ui/campfire/CampfireOptions.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class CampfireUI {
public:
    CampfireUI();

    void update();
    void renderFire(SpriteBatch& batch); // behind the climber
    void render(SpriteBatch& batch);

    void choose(AbstractCampfireOption& option);
    void reopen(); // nothing came of the choice
    bool hasUsableOption() const;
    bool hidden() const { return hideDelay <= 0; }

    std::vector<std::unique_ptr<AbstractCampfireOption>> options;
    bool optionChosen = false;
    ConfirmButton confirmButton;

private:
    void offerOptions();
    void updateFire();
    void layOutOptions();
    void updateOptions();
    void select(AbstractCampfireOption* option);

    AbstractCampfireOption* selectedOption = nullptr; // by touch; confirmButton then uses it
    int focus = NO_FOCUS;
    Scroller scroller;
    std::string bubbleMessage;
    BobEffect bob{2};
    std::vector<Ref<AbstractGameEffect>> fireEffects, bubbles;
    float hideDelay, slideTimer, fireTimer = 0;
};

} // namespace quillmarn
