#pragma once
#include <functional>

#include "game/base/core/Types.h"
#include "game/base/drawing/Edges.h"

namespace quillmarn {

// Fog, and the light of a fire, are many large and faint pictures over one another. Here they are painted
// small and then laid over the screen all at once, which looks the same for a fraction of the paint.
struct Haze {
    enum class Kind : int8_t { FOG, LIGHT }; // fog covers what is behind it, light is added to it
    static void paint(SpriteBatch& batch, Kind newKind, const std::function<void()>& draw);
    static void show(SpriteBatch& batch, const Edges& part, const Edges& covered = {});
};

} // namespace quillmarn
