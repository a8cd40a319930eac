#pragma once
// Introduces the climber whom a run has unlocked.
#include "game/run/screens/end/UnlockScreen.h"
#include "game/run/unlock/AbstractUnlock.h"

namespace quillmarn {

class UnlockCharacterScreen final : public UnlockScreen {
public:
    void open(Ref<AbstractUnlock> climber);
    void reopen() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    Ref<AbstractUnlock> unlock; // set while the screen is open
};

} // namespace quillmarn
