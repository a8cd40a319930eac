#pragma once
// What a "?" room turns out to be, and every event by its id.
// Sources: EventHelper.cpp (the roll), content/events/EventLibrary.cpp (the events).
#include <string>
#include <string_view>
#include <vector>

#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

class AbstractEvent;

struct EventHelper {
    // A new one; null, and logged, for an unknown id.
    static Ref<AbstractEvent> eventById(std::string_view id);
    static std::string eventNameById(std::string_view id); // empty for an unknown id
    static bool mayCome(std::string_view id);              // now, to this climber
    static std::vector<std::string> oneTimeEventIds();     // in the order in which seeded runs draw from them

    // Draws once. What did not come becomes likelier.
    static RoomKind rollUnknownRoom(Random& stream);
    // For a saved fight in a "?" room: moves the chances as its roll did. No relic counts that roll twice.
    static void repeatLastRoll(Random& stream);
    static void resetChances(); // for a new act

    // The chances of an elite, a fight, a shop and a chest, in this order.
    static std::vector<float> chancesAsList();
    static std::vector<float> chancesForSave(); // from before the last roll
    static void setChancesFromList(const std::vector<float>& list);
};

} // namespace quillmarn
