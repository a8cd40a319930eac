#include "game/content/vfx/Comet.h"

#include "game/base/drawing/VfxImages.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

Comet::Comet(engine::Vector2 from, size_t tailFrames) : at(from), side(eitherWay()), tailFrames(tailFrames) {
    rotation = between(0, 360);
}

void Comet::turn(float degrees) { rotation += side * degrees; }

void Comet::fly(float pixels) {
    at.add(pixels * MathUtils::cosDegLookup(rotation), pixels * MathUtils::sinDegLookup(rotation));
    if (recent.size() > tailFrames) recent.erase(recent.begin());
    recent.push_back(at);
    tail.set(recent, false);
}

void Comet::drawTail(SpriteBatch& batch, float size, float taper) const {
    constexpr int SPARKS = 59;
    if (recent.size() < 4) return; // too few for a curve
    engine::Vector2 spark;
    for (int i = SPARKS; i > 0; --i, size *= taper) {
        tail.valueAt(spark, float(i) / SPARKS);
        drawCentered(batch, Images::GLOW_SPARK_2, spark.x, spark.y, size, rotation);
    }
}

} // namespace quillmarn
