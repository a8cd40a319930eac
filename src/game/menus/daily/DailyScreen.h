#pragma once
// Today's run: its climber, its rules, how long it lasts, and who has done best in it.
#include <memory>
#include <optional>
#include <vector>

#include "game/menus/MenuScreen.h"
#include "game/run/daily/DailyRun.h"
#include "platform/console/PublisherIntegration.h"

namespace quillmarn {

class DailyScreen final : public MenuScreen {
public:
    DailyScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    using Board = std::optional<std::vector<platform::PublisherIntegration::LeaderboardRow>>;
    std::optional<DailyRun> today;
    std::shared_ptr<Board> board; // empty while it is on its way; its answer may outlive the screen
    ConfirmButton confirmButton;

private:
    void showDay();
    void renderRun(SpriteBatch& batch) const;
    void renderBoard(SpriteBatch& batch) const;

    std::vector<TextureRef> icons; // of the modifiers
};

} // namespace quillmarn
