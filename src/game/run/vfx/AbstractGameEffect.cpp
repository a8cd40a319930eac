#include "game/run/vfx/AbstractGameEffect.h"

#include "engine/Engine.h"
#include "game/base/core/Settings.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

AbstractGameEffect::AbstractGameEffect() : scale(Settings::scale) {}

void AbstractGameEffect::update() {
    duration -= engine::Engine::graphics->frameDelta();
    done = duration <= 0;
    const float half = startDuration / 2;
    if (done)
        color.a = 0;
    else if (duration < half)
        color.a = duration / half;
}

void renderEffects(SpriteBatch& batch, const std::vector<Ref<AbstractGameEffect>>& list, bool behind) {
    for (const auto& effect : list)
        if (effect->drawBehind == behind && !effect->drawLast) effect->render(batch);
}

void updateEffects(std::vector<Ref<AbstractGameEffect>>& list) {
    for (size_t i = 0; i < list.size(); ++i) {
        const Ref<AbstractGameEffect> effect = list[i]; // the list may move or be emptied meanwhile
        effect->update();
    }
    std::erase_if(list, [](const auto& effect) { return effect->done; });
}

void showEffect(Ref<AbstractGameEffect> effect) { AbstractDungeon::effectList.push_back(std::move(effect)); }
void queueEffect(Ref<AbstractGameEffect> effect) {
    AbstractDungeon::effectsQueue.push_back(std::move(effect));
}
void showTopEffect(Ref<AbstractGameEffect> effect) {
    AbstractDungeon::topLevelEffects.push_back(std::move(effect));
}
void queueTopEffect(Ref<AbstractGameEffect> effect) {
    AbstractDungeon::topLevelEffectsQueue.push_back(std::move(effect));
}

} // namespace quillmarn
