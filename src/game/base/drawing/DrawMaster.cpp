#include "game/base/drawing/DrawMaster.h"

#include <algorithm>
#include <utility>

#include "engine/graphics/g2d/SpriteBatch.h"

namespace quillmarn {

void DrawMaster::draw(SpriteBatch& batch) {
    std::ranges::stable_sort(drawables, {}, [](const auto& item) { return item->drawOrder; });
    batch.setTint(Color::WHITE);
    for (const auto& item : std::exchange(drawables, {})) item->render(batch);
}

} // namespace quillmarn
