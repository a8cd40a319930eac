#include "game/run/dungeons/runLog.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"

namespace quillmarn {

// TODO(EventLibrary): every event by its id
Ref<AbstractEvent> EventHelper::eventById(std::string_view id) {
    logRun("---------------------------\nERROR: Unspecified key: {} in "
           "EventHelper.\n---------------------------",
           id);
    return nullptr;
}

std::string EventHelper::eventNameById(std::string_view) { return {}; }

} // namespace quillmarn
