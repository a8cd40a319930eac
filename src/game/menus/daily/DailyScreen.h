#pragma once
// Today's run: its climber, its rules, how long it lasts, and who has done best in it.
#include <optional>
#include <vector>

#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/leaderboards/LeaderboardTable.h"
#include "game/run/daily/DailyRun.h"

namespace quillmarn {

class DailyScreen final : public MenuScreen {
public:
    DailyScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    std::optional<DailyRun> today;
    LeaderboardTable table;
    GridSelectConfirmButton confirmButton;

private:
    void showDay();
    void renderRun(SpriteBatch& batch) const;

    std::vector<TextureRef> icons; // of the modifiers
    int focus = NO_FOCUS;
};

} // namespace quillmarn
