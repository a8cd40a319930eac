#pragma once
// Somebody on the stair wants something: a text, options, and a deed behind each option. This kind speaks
// across the room; AbstractImageEvent has a panel and a picture. How to write one stands in
// content/events/EventOf.h.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/localization/fillIn.h"
#include "game/run/events/EventOption.h"
#include "game/run/events/EventOutcome.h"

namespace quillmarn {

class EventDialog;

struct EventRow {
    const char* id;                // finds the texts, too
    const char* picture = nullptr; // in images/events
    const char* sound = nullptr;   // on entering, where ambience is heard
    const char* music = nullptr;   // for as long as the visit lasts
};

class AbstractEvent : public Shared {
public:
    ~AbstractEvent() override;
    void init() override; // the first page

    // ---- for the room
    virtual void onRoomEntered();
    virtual void onRoomLeft() {}
    virtual void update(); // while no screen is up
    void updateDialogs();
    void navigateOptions();
    void handleOption(int index);
    virtual void reopenAfterCombat() {}
    virtual void restorePostCombat();    // a run goes on that was saved after this event's fight
    virtual void render(SpriteBatch&) {} // behind the creatures
    virtual void renderRoomOverlay(SpriteBatch& batch);
    void renderDialogs(SpriteBatch& batch);
    virtual void renderOverTopPanel(SpriteBatch&) {}
    void clearDialogs();
    void dispose() { clearDialogs(); }
    virtual bool isImageEvent() const { return false; }

    const EventRow& row;
    const std::unique_ptr<EventDialog> dialog;
    float openDelay;              // until the dialog opens; 0 from then on
    bool focused = true;          // the player is not through with it, nor in its fight
    bool fightRunning = false;    // or is over, and the event has not gone on
    bool skipCardReward = false;  // on the screen of rewards
    bool endsWithRewards = false; // after them comes the map
    bool locksPotions = false;    // none may be used or thrown away

protected:
    using Deed = std::function<void()>;
    using Places = std::initializer_list<Place>;

    explicit AbstractEvent(const EventRow& row);
    AbstractEvent(const EventRow& row, std::unique_ptr<EventDialog> dialog);
    virtual void begin() = 0; // offers the first options; text 0 is said unless it says another

    // ---- pages
    std::string text(int index, Places places = {}) const;
    EventOption option(int index, Places places = {}) const;
    enum class Phrase {
        PROCEED,
        LEAVE,
        CONTINUE,
        FIGHT,
        NEEDS_GOLD,
        NEEDS_RELIC,
        NEEDS_REMOVABLE,
        NEEDS_UPGRADABLE,
        PICK_REMOVE,
        PICK_TRANSFORM,
        PICK_UPGRADE
    };
    static std::string phrase(Phrase which, Places places = {}); // that all events share
    void say(std::string_view body);
    void offer(const EventOption& option, Deed deed); // a deed's first one replaces the old options
    void offerContinue(std::string_view body, Deed deed);
    void offerProceed(std::string_view body); // the last page
    void offerLeave(int closingText);         // for nothing
    void leaveToMap();

    // ---- fights. Rewards are put into the room before.
    void meet(const std::string& encounter); // they stand in the room
    virtual void beginEventCombat();

    // ---- the run's record
    void recordOutcome(std::string_view choice); // with all that has come of the visit since the last entry
    void recordOutcomeIgnored() { recordOutcome("Ignored"); }
    EventOutcome outcome;

    static AbstractRoom& room();

private:
    std::vector<Deed> deeds; // of the options
    bool isPageStale = false;
    std::string encounterKey;
    float bandAlpha = 0;
};

} // namespace quillmarn
