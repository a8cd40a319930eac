#pragma once
// The past runs of the save slot as a list, from which each opens as a page.
#include <deque>
#include <optional>
#include <vector>

#include "game/menus/MenuScreen.h"
#include "game/menus/runHistory/RunPage.h"
#include "game/menus/stats/FilterRow.h"

namespace quillmarn {

class RunHistoryScreen final : public MenuScreen {
public:
    RunHistoryScreen();
    void open() override; // reads the files anew
    void update() override;
    void render(SpriteBatch& batch) override;

    struct Row {
        const RunData* run;
        Hitbox hitbox;
    };
    FilterRow filter; // all, each climber, daily runs
    std::vector<Row> rows;
    std::optional<RunPage> shownRun;

private:
    void readSome();
    void applyFilter();
    void updateList();
    void renderList(SpriteBatch& batch);

    std::vector<std::string> unread; // files
    std::deque<RunData> runs;        // the newest first; rows point at them
    Scroller scroller;
    int focus = NO_FOCUS;
};

} // namespace quillmarn
