#pragma once
// Shows what a run has unlocked, three cards, three relics or a climber, and leads back to the run's end.
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/buttons/RewardButtons.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class ZereUnlockScreen final : public RunScreen {
public:
    void open(Unlocks bundle); // it becomes AbstractDungeon::unlocks
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    UnlockConfirmButton confirmButton;

private:
    void updateLights();

    std::vector<Ref<AbstractGameEffect>> lightCones;
    float shineTimer = 0;
    int focus = NO_FOCUS;
    int64_t soundId = 0;
};

} // namespace quillmarn
