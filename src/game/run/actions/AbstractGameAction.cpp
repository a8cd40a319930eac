#include "game/run/actions/AbstractGameAction.h"

#include "engine/Engine.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

AbstractGameAction::AbstractGameAction(ActionType type, float duration)
    : AbstractGameAction(type, duration, nullptr) {}

AbstractGameAction::AbstractGameAction(ActionType type, float duration, Ref<AbstractCreature> target,
                                       Ref<AbstractCreature> source, int amount)
    : actionType(type), duration(duration), target(std::move(target)), source(std::move(source)),
      amount(amount) {}

AbstractGameAction::~AbstractGameAction() = default;

void AbstractGameAction::frameUpdate() {
    if (firstUpdate()) {
        const bool screenWasUp = AbstractDungeon::isScreenUp;
        act();
        isAsking = !screenWasUp;
    }
    isAsking &= AbstractDungeon::isScreenUp;
    if (!isAsking) countDownDuration();
}

void AbstractGameAction::countDownDuration() {
    duration -= engine::Engine::graphics->frameDelta();
    if (!(duration > 0)) isDone = true;
}

bool AbstractGameAction::shouldAbandon() const {
    return !target || (source && source->dying) || target->isGoneFromFight();
}

} // namespace quillmarn
