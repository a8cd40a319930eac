#pragma once
// A room in which somebody speaks to the player. Without an event it is complete at once.
#include "game/run/events/AbstractEvent.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

class DialogRoom : public AbstractRoom {
public:
    void update() override;
    void render(SpriteBatch& batch) override;
    void renderTopLayer(SpriteBatch& batch) override;

protected:
    DialogRoom() { phase = RoomPhase::EVENT; }
    void begin(Ref<AbstractEvent> newEvent);
};

// The "?" of the map. On entering it may turn out to be another room; see EventHelper.
class EventRoom final : public DialogRoom {
public:
    EventRoom() { mapSymbol = '?'; }
    const char* savedName() const override { return "EventRoom"; }
    void enterRoom() override;
};

// The room below the first act's map, where the blessing is chosen.
class ZereRoom final : public DialogRoom {
public:
    explicit ZereRoom(bool isDone) : isDone(isDone) {}
    const char* savedName() const override { return "ZereRoom"; }
    void enterRoom() override;

    const bool isDone; // the blessing was chosen before the run was saved
};

// The room behind the third boss.
class VictoryRoom final : public DialogRoom {
public:
    enum class EventType : int8_t { HEART, NONE };

    explicit VictoryRoom(EventType eventType) : eventType(eventType) {}
    const char* savedName() const override { return "VictoryRoom"; }
    void enterRoom() override;

    const EventType eventType;
};

} // namespace quillmarn
