#pragma once
// Tells in the upper right corner that saves are on their way to or from the cloud.
#include "game/base/core/Types.h"

namespace quillmarn {

class SyncMessage {
public:
    void update(bool isSyncRunning);
    void render(SpriteBatch& batch) const;

private:
    float away = 1, alpha = 0, time = 0;
};

} // namespace quillmarn
