// Which event a "?" room holds. One that was drawn does not come again.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

// Draws an event and strikes it off the lists. If none may come now, returns "" and leaves the stream alone.
std::string takeOneOf(std::initializer_list<Dungeon::Ids*> lists, Random& stream) {
    Dungeon::Ids candidates;
    for (const Dungeon::Ids* list : lists)
        std::ranges::copy_if(*list, std::back_inserter(candidates), EventHelper::mayCome);
    if (candidates.empty()) return {};
    const std::string id = candidates[size_t(stream.random(int(candidates.size()) - 1))];
    for (Dungeon::Ids* list : lists) std::erase(*list, id);
    logRun("Removed event: {} from pool.", id);
    return id;
}

} // namespace

void AbstractDungeon::fillSpecialEventList() { specialOneTimeEventList = EventHelper::oneTimeEventIds(); }

std::string AbstractDungeon::drawEventId(Random& stream) {
    const bool isShrineFirst = stream.random(1.0f) < shrineChance;
    std::string id;
    if (!isShrineFirst) id = takeOneOf({&eventList}, stream);
    if (id.empty()) id = takeOneOf({&shrineList, &specialOneTimeEventList}, stream);
    if (id.empty()) id = takeOneOf({&eventList}, stream);
    if (id.empty()) logRun("No events or shrines left");
    return id;
}

Ref<AbstractEvent> AbstractDungeon::drawEventForRoom(Random& stream) {
    const std::string id = drawEventId(stream);
    return id.empty() ? nullptr : EventHelper::eventById(id);
}

} // namespace quillmarn
