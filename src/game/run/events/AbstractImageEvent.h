#pragma once
// An event on a panel that hides the room: a picture, a title, the text and the options.
#include "game/run/events/AbstractEvent.h"

namespace quillmarn {

class AbstractImageEvent : public AbstractEvent {
public:
    void update() override;
    void render(SpriteBatch& batch) override;
    void renderRoomOverlay(SpriteBatch&) override {}

protected:
    explicit AbstractImageEvent(const EventRow& row);
    void setImage(std::string_view picture);
    void beginEventCombat() override; // the panel makes way for the room
    void returnFromCombat();          // for an event that goes on after its fight

private:
    std::vector<Ref<AbstractGameEffect>> wisps;
};

} // namespace quillmarn
