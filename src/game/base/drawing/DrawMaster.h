#pragma once
// Things drawn over the screens, but below popups, by their `drawOrder`. Each asks anew in every frame.
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractDrawable : public Shared {
public:
    virtual void render(SpriteBatch& batch) = 0;
    int drawOrder = 0; // the highest lies on top
};

struct DrawMaster {
    static void draw(SpriteBatch& batch); // draws the drawables and forgets them
    static inline std::vector<Ref<AbstractDrawable>> drawables;
};

} // namespace quillmarn
