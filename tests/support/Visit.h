#pragma once
// A run that stands in an event, whose options it takes as a player does:
//
//     Visit visit{"The Cleric", [](AbstractPlayer& player) { player.gold = 60; }};
//     visit.take(1);
//     visit.pick();
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "support/Run.h"

#include "compat/Json.h"

namespace support {

struct Visit : Run {
    using Preparation = std::function<void(quillmarn::AbstractPlayer&)>;

    Visit(const std::string& event, const Preparation& prepare = {}, int ascension = 0, int64_t seed = 1);

    void tap(const quillmarn::Hitbox& box);
    void take(int option); // waits until the option has appeared
    void pick();           // the first cards of the grid, as many as it asks for
    void waitForCards();   // until what was shown has reached the deck

    quillmarn::EventDialog& dialog() const;
    std::string shownText();                               // all of the page, its options too
    const std::vector<compat::Json::Map>& entries() const; // of the run's record
};

// Goes on to a "?" of the map, which turns out to be that event, whatever it asks of a climber.
void enterEvent(const std::string& id);

std::vector<std::string> allEventIds();

} // namespace support
