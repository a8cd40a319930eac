#pragma once
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// How many effects of that class the dungeon shows. One that is being made, or queued, is not among them.
template <class Effect>
int countShown(const std::vector<Ref<AbstractGameEffect>>& list = AbstractDungeon::effectList) {
    int count = 0;
    for (const auto& effect : list) count += !effect->done && dynamic_cast<const Effect*>(effect.get());
    return count;
}

} // namespace quillmarn
