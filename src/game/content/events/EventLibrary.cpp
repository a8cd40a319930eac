#include "game/base/localization/LocalizedStrings.h"
#include "game/content/events/EventOf.h"
#include "game/content/joinFamilies.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/EventHelper.h"

namespace quillmarn {

// Each list stands at the end of the source that holds its events.
EventList hallBargains(), hallHazards(), hallFights();
EventList marketBargains(), marketHazards(), marketFights();
EventList loftEvents(), heartEvents();
EventList shrines(), oneTimeEvents();

static const EventMaker* makerOf(std::string_view id) {
    static const EventList events =
        joinFamilies({hallBargains, hallHazards, hallFights, marketBargains, marketHazards, marketFights,
                      loftEvents, heartEvents, shrines, oneTimeEvents});
    const auto maker = std::ranges::find(events, id, &EventMaker::id);
    return maker == events.end() ? nullptr : &*maker;
}

Ref<AbstractEvent> EventHelper::eventById(std::string_view id) {
    if (const EventMaker* maker = makerOf(id)) return maker->build();
    logRunError("Unspecified key: {} in EventHelper.", id);
    return nullptr;
}

bool EventHelper::mayCome(std::string_view id) {
    const EventMaker* const maker = makerOf(id);
    return !maker || maker->mayCome();
}

std::vector<std::string> EventHelper::oneTimeEventIds() {
    std::vector<std::string> ids;
    for (const EventMaker& maker : oneTimeEvents()) ids.emplace_back(maker.id);
    return ids;
}

std::string EventHelper::eventNameById(std::string_view id) {
    return makerOf(id) ? LocalizedStrings::getEventStrings(id).NAME : "";
}

} // namespace quillmarn
