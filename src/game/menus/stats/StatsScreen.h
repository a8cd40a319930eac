#pragma once
// The climbers' statistics side by side, and below them the achievements.
#include <vector>

#include "game/base/widgets/Scroller.h"
#include "game/menus/MenuScreen.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

class StatsScreen final : public MenuScreen, public StatsCounters {
public:
    StatsScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    struct Column {
        PlayerClass climber; // NONE: all together
        std::vector<std::string> values;
    };
    std::vector<Column> columns; // a locked climber has none

private:
    void refreshData();
    void renderStats(SpriteBatch& batch) const;
    void renderAchievements(SpriteBatch& batch) const;
    float yOf(float depth) const;

    Scroller scroller;
};

} // namespace quillmarn
