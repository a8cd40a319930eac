#pragma once
// Shows the bundle of the level that a run has reached: three cards or three relics.
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/end/UnlockScreen.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

class ZereUnlockScreen final : public UnlockScreen {
public:
    void open(Unlocks bundle); // the bundle becomes AbstractDungeon::unlocks
    void reopen() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    int focus = NO_FOCUS;
};

} // namespace quillmarn
