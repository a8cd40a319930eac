#pragma once
// Shows what a run has earned, in turning light, above a button that leads back to the run's end.
#include <vector>

#include "game/run/screens/RunScreen.h"
#include "game/run/ui/buttons/RewardButtons.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class AbstractUnlock;

class UnlockScreen : public RunScreen {
public:
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;

    UnlockConfirmButton confirmButton;
    std::vector<Ref<AbstractGameEffect>> lightCones, shines;

protected:
    enum Text { CARDS, RELICS, CLIMBER, FOOTER };
    static const std::string& word(Text text);
    static void present(AbstractUnlock& unlock, float x); // puts the unlock in its place and announces it
    static void renderUnlock(SpriteBatch& batch, const AbstractUnlock& unlock);

    void updateLights();
    void renderLights(SpriteBatch& batch);

private:
    float shineTimer = 0;
    int64_t soundId = 0;
};

} // namespace quillmarn
