#include "game/base/drawing/TintEffect.h"

#include "engine/Engine.h"

namespace quillmarn {

void TintEffect::update() { color.lerp(target, engine::Engine::graphics->frameDelta() * speed); }

} // namespace quillmarn
