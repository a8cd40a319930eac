#include "game/run/rooms/EventRoom.h"

#include "game/base/core/Random.h"
#include "game/run/CurrentRun.h"
#include "game/run/blessing/ZereEvent.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/EventHelper.h"
#include "game/run/saveAndContinue/SaveFile.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

void DialogRoom::begin(Ref<AbstractEvent> newEvent) {
    event = std::move(newEvent);
    if (event)
        event->onRoomEntered();
    else
        phase = RoomPhase::COMPLETE;
}

void DialogRoom::update() {
    AbstractRoom::update();
    const Ref<AbstractEvent> running = event;
    if (!running) return;
    if (!Dungeon::isScreenUp) running->update();
    if (running->openDelay > 0 || running->focused || phase == RoomPhase::COMBAT) return;
    phase = RoomPhase::COMPLETE;
    running->reopenAfterCombat();
}

void DialogRoom::render(SpriteBatch& batch) {
    if (event) event->render(batch);
    if (event && (!event->isImageEvent() || event->fightRunning)) event->renderRoomOverlay(batch);
    AbstractRoom::render(batch);
}

void DialogRoom::renderTopLayer(SpriteBatch& batch) {
    AbstractRoom::renderTopLayer(batch);
    if (event) event->renderOverTopPanel(batch);
}

void EventRoom::enterRoom() {
    if (!Dungeon::loadingPostCombat) {
        Random stream = *Dungeon::eventRng; // a copy: the draw does not move the run's own stream
        return begin(Dungeon::drawEventForRoom(stream));
    }
    // The event has already left the act's list, but the run's record knows it.
    const std::vector<EventVisit> visits = CurrentRun::saveFile->eventVisits();
    if (!visits.empty() && visits.back().floor == Dungeon::floorNum)
        event = EventHelper::eventById(visits.back().id);
}

void ZereRoom::enterRoom() { begin(make<ZereEvent>(isDone)); }

void VictoryRoom::enterRoom() {
    begin(eventType == EventType::HEART ? EventHelper::eventById("Drelt Heart") : nullptr);
}

} // namespace quillmarn
