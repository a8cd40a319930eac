#pragma once
// What has the input and is drawn for as long as it is the current
// screen. The run and the menu each keep a table of their screens.
#include "game/base/core/Types.h"

namespace quillmarn {

class Screen {
public:
    virtual ~Screen() = default;
    virtual void update() = 0;
    virtual void render(SpriteBatch& batch) = 0;
};

} // namespace quillmarn
