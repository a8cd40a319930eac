#pragma once
// The list of what the current room has for the player. The proceed button leaves it.
#include <string>
#include <vector>

#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

class CombatRewardScreen final : public RunScreen {
public:
    CombatRewardScreen();

    // open and openLabelled rebuild the list. After a fight it gains cards to choose from, once in each room.
    void open();
    void openLabelled(std::string label, bool escaped = false); // a player who ran away gets nothing
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override { clear(); }
    void update() override;
    void render(SpriteBatch& batch) override;

    void positionRewards();
    void remove(const RewardItem* reward); // the reward is used up, here and in the room
    void clear();

    std::vector<Ref<RewardItem>> rewards;
    bool isUntouched = false; // until something is taken, or a warning is given

private:
    void buildRewardList(AbstractRoom& room);
    void claimOne();
    bool isInWindow(const RewardItem& reward) const;
    void lower(float share); // moves the list down by a share of the screen's height; it rises again
    float lowered(float y) const;

    std::string title, tip;
    Scroller scroller;
    int focus = NO_FOCUS;
    float below = 0;
};

} // namespace quillmarn
