#pragma once
#include <vector>

#include "engine/math/CatmullRomSpline.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A comet sets off in any direction and circles. Only its tail is seen: sparks along where it last was.
class Comet : public AbstractGameEffect {
protected:
    Comet(engine::Vector2 from, size_t tailFrames);

    void turn(float degrees); // always to the same side, picked by chance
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
