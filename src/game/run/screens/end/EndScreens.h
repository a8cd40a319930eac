#pragma once
// The end of a run: its score, line by line, and the way back to the menu.
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/end/RunResult.h"
#include "game/run/screens/end/UnlockBar.h"
#include "game/run/ui/buttons/RewardButtons.h"
#include "game/run/vfx/hud/EndEffects.h"

namespace quillmarn {

class EndScreen : public RunScreen {
public:
    void reopen() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    const RunEnding ending;
    const std::vector<ScoreLine> lines;
    ReturnToMenuButton returnButton;

protected:
    EndScreen(RunEnding ending, CurrentScreen id); // ends the run

private:
    bool isMoreToCome() const; // unlocks of this run still have to be shown
    void leave();
    void renderScore(SpriteBatch& batch) const;

    Backdrop backdrop;
    UnlockGain gain; // loses its climber and its bundle as they are shown
    UnlockBar unlockBar;
    float time = 0;
    bool hasLeft = false;
};

// After a death or a run that was given up (`player->dead`), and after a victory short of the true ending.
struct DeathScreen final : EndScreen {
    static void open(); // unless the run has ended already
    DeathScreen();
};

// After the true ending.
struct VictoryScreen final : EndScreen {
    static constexpr const char* PICTURE = "images/ending/summit.jpg";

    static void open();
    VictoryScreen();
    void render(SpriteBatch& batch) override;

private:
    TextureRef summit;
    float daylight = 0;
};

} // namespace quillmarn
