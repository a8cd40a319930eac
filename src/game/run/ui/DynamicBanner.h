#pragma once
#include <string>

#include "game/base/core/Types.h"
#include "game/base/drawing/TintEffect.h"

namespace quillmarn {

// The title of the screen that is up, on a banner that swings into place.
class DynamicBanner {
public:
    DynamicBanner();

    void appear() { appearAt(label, targetY); } // with its last title and height
    void appearWith(std::string title) { appearAt(std::move(title), DEFAULT_Y()); }
    void appearAt(std::string title, float height);
    void appearInstantlyWith(std::string title) { appearInstantlyAt(std::move(title), DEFAULT_Y()); }
    void appearInstantlyAt(std::string title, float height);
    void hide();
    void update();
    void render(SpriteBatch& batch) const;

    static float DEFAULT_Y();
    bool isShown = false;

private:
    std::string label;
    float targetY = 0, animTimer = 0;
    TintEffect tint;
};

} // namespace quillmarn
