#pragma once
// The boards: for each climber the highest score, the fastest win and the most wins in a row.
#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/leaderboards/LeaderboardTable.h"
#include "game/menus/stats/FilterRow.h"

namespace quillmarn {

class LeaderboardScreen final : public MenuScreen {
public:
    LeaderboardScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    FilterRow climber, kind;
    LeaderboardTable table;

private:
    void showBoard();

    int focus = NO_FOCUS;
};

} // namespace quillmarn
