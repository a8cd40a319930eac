#pragma once
// The bar beside the score, which fills with what the run has brought towards the climber's next unlock.
#include "game/run/unlock/AbstractUnlock.h"

namespace quillmarn {

class UnlockBar {
public:
    void update(const UnlockGain& gain);
    void render(SpriteBatch& batch, const UnlockGain& gain) const;

private:
    int pointsShown(const UnlockGain& gain) const;

    float time = 0;
    bool hasStarted = false, isFull = false;
};

} // namespace quillmarn
