#pragma once
// The door before the final act, with its three locks.
#include <array>
#include <functional>
#include <vector>

#include "game/base/widgets/ConfirmButton.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

class DoorUnlockScreen final : public RunScreen {
public:
    DoorUnlockScreen();
    ~DoorUnlockScreen() override;

    void loadPictures(); // called ahead of time, as they are large
    void openInRun();    // with three keys: lock after lock, and on into the final act
    // After a climber's first win. The locks of those who had won before are open; the winner's opens now.
    // The menu updates and draws it until a press calls `leave`.
    void openInMenu(PlayerClass winner, std::function<void()> leave);
    void update() override;
    void render(SpriteBatch& batch) override;

    std::vector<Ref<AbstractGameEffect>> effects;

private:
    enum class Lock : int8_t { SHUT, DUE, OPEN };
    enum class Phase : int8_t { LOCKS, DOOR, WAITING, OVER };

    void begin(std::array<Lock, 3> newLocks, std::function<void()> leave);
    void advance();
    void end();

    std::array<Lock, 3> locks{};
    Phase phase = Phase::OVER;
    float timer = 0, swing = 0;        // swing: how far the door stands open
    std::function<void()> leaveToMenu; // empty in a run
    ConfirmButton proceedButton;       // in the menu; in a run it goes on by itself
    TextureRef wall, leftHalf, rightHalf, lockPictures[3];
};

} // namespace quillmarn
