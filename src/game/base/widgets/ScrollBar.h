#pragma once
#include <optional>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

// The bar beside a long list, for its Scroller. It says where the player drags it, and shows where the list
// stands: 0 is its start, 1 its end. Places and lengths are those on the screen.
class ScrollBar {
public:
    ScrollBar(); // along the right edge of the screen
    ScrollBar(float centerX, float centerY, float height) : ScrollBar(centerX, centerY, height, false) {}

    void setCenter(float x, float y);
    void move(float dx, float dy) { setCenter(track.cX + dx, track.cY + dy); }
    void changeHeight(float height);
    void positionWithinOnRight(float rightX, float topY, float bottomY);
    float width() const { return track.width; }
    void reset() { gripPlace.reset(); } // the grip jumps to where the list stands

    std::optional<float> update(); // where the list is wanted, while the bar is held
    void render(SpriteBatch& batch, float place);

    static float TRACK_W();
    bool isBackgroundVisible = true;

protected:
    ScrollBar(float centerX, float centerY, float length, bool isHorizontal);

private:
    void renderTrack(SpriteBatch& batch) const;
    float along(float place, float inset) const; // x or y of a place; 0 and 1 are `inset` from the ends

    bool isHorizontal, isDragging = false;
    Hitbox track;
    std::optional<float> gripPlace; // x or y of the grip's middle, which glides to its place
};

struct HorizontalScrollBar final : ScrollBar {
    HorizontalScrollBar(float centerX, float centerY, float width)
        : ScrollBar(centerX, centerY, width, true) {}
};

} // namespace quillmarn
