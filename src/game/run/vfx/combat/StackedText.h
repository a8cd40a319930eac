#pragma once
// A line of text over a creature. It takes the first free place above the intent, so that none lands on
// another.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

bool coversIntent(float x, float y, float width); // of a line of text with that middle

class StackedText : public AbstractGameEffect {
public:
    bool overlaps(const StackedText& other) const;

protected:
    StackedText(float x, float headY) : x(x), headY(headY) { drawLast = true; }
    void takePlace(float textWidth); // in each update; the first one counts
    float lineY() const;

    float x;

private:
    const float headY;
    float y = 0, width = 0; // no width before it has a place
};

} // namespace quillmarn
