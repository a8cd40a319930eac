#pragma once
#include <vector>

#include "engine/math/CatmullRomSpline.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// Sets off any way and circles. All that is seen of it is its tail: sparks along where it last was.
class Comet : public AbstractGameEffect {
protected:
    Comet(engine::Vector2 from, size_t tailFrames);

    void turn(float degrees); // always to its own side
    void fly(float pixels);
    void drawTail(SpriteBatch& batch, float size, float taper) const; // from the head, each spark smaller

    engine::Vector2 at;

private:
    const float side;
    const size_t tailFrames;
    std::vector<engine::Vector2> recent;
    engine::CatmullRomSpline tail;
};

} // namespace quillmarn
