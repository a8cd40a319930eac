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
    void goTo(Ref<AbstractRoom> room, int x = -1, int y = 15); // by default above the map
    bool showRewardTip();

    bool rewardTipPending = true;
};

void labelProceedButton(const char* record, int text = 0); // with a text of that UI record

} // namespace quillmarn
