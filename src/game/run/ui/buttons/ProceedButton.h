#pragma once
#include "game/base/widgets/Button.h"

namespace quillmarn {

// Leads on when a room has nothing more to offer. The room and the screen that is up decide where to.
class ProceedButton final : public Button {
public:
    ProceedButton();

    void update();
    void render(SpriteBatch& batch) const;
    void press();

private:
    bool isOnlyChoice() const;
    void leaveBoss();
    void leaveRewards(AbstractRoom& room);
    void leaveAct(AbstractRoom& room);
    void goTo(int x, int y, Ref<AbstractRoom> room);
    bool showRewardTip();

    bool rewardTipPending = true;
};

} // namespace quillmarn
