#pragma once
// A line of text over a creature. It takes the first free place above the intent, so that no line lands on
// another. A line that rises keeps the rest of its way free, too.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

bool coversIntent(float x, float y, float width); // whether a line of text with that middle hides an intent

class StackedText : public AbstractGameEffect {
public:
    void render(SpriteBatch& batch) final { // nothing is drawn before the first update
        if (width > 0) renderLine(batch);
    }
    bool overlaps(const StackedText& other) const;
    float lineY() const { return y + lift(); }

protected:
    StackedText(float x, float headY, float climb = 0) : x(x), headY(headY), climb(climb) { drawLast = true; }
    void takePlace(float textWidth); // called in each update; only the first call counts
    virtual void renderLine(SpriteBatch& batch) = 0;
    virtual float lift() const; // above its place; never more than `climb`

    float x;

private:
    bool staysBelow(const StackedText& other) const;

    const float headY, climb;
    float y = 0, width = 0; // no width before it has a place
};

} // namespace quillmarn
