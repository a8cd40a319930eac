#pragma once
// How to write an event. It is a row and its first page; each option carries its deed, which offers the next
// page:
//
//     struct Cleric final : ImageEventOf<Cleric> {
//         static constexpr EventRow row{.id = "The Cleric", .picture = "cleric.jpg"};
//         static constexpr Healing HEALING{20};
//         void begin() override { // text 0 is said already
//             offer(option(0, {{"gold", 35}, {"hp", HEALING}}).needs(gold(35)), [this] {
//                 loseGold(35), heal(HEALING); // the verbs of AbstractEvent.h
//                 conclude("Healed", 1); // into the run's record; text 1 is the last page
//             });
//             offerLeave(2);
//         }
//     };
//
// A `static bool mayCome()` beside the row says when it may be met; without one it always may.
//
// Name it in the list at the end of its source, and its id in the list of an act (content/acts/Acts.cpp);
// those of oneTime.cpp are met in any act. From then on seeded runs meet other events. Its texts stand in
// assets/localization/eng/events, its picture in assets/events (see tools/bundle/events/Events.h). An EventOf
// has no picture: it speaks across the room, and may draw into it.
//
// `begin` runs again when a run is continued, also after the event's fight: it may roll, but it gives
// nothing.
#include "compat/toInt.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/actions/player.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/Scaled.h"
#include "game/run/events/AbstractImageEvent.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

template <class Event, class Kind = AbstractEvent> struct EventOf : Kind {
    EventOf() : Kind(Event::row) {}
    static bool mayCome() { return true; }
};
template <class Event> using ImageEventOf = EventOf<Event, AbstractImageEvent>;

struct EventMaker {
    std::string_view id;
    bool (*mayCome)();
    Ref<AbstractEvent> (*build)();
};
using EventList = std::vector<EventMaker>;
template <class... Events> EventList eventsOf() {
    return {{Events::row.id, Events::mayCome, []() -> Ref<AbstractEvent> { return make<Events>(); }}...};
}

// ---- short words

using compat::toInt;
using Dungeon = AbstractDungeon;
using Intensity = ScreenShake::ShakeIntensity;
using ShakeDur = ScreenShake::ShakeDur;

bool isInAct(auto... ids) { return ((Dungeon::actId == ids) || ...); }
inline Random& chance() { return *Dungeon::miscRng; }
template <class List> auto drawnFrom(const List& list) {
    return list[chance().random(int(std::size(list)) - 1)];
}
inline float percentOfMaxHp(int percent) { return float(player().maxHp) * (float(percent) / 100); }
inline void playSound(const char* key) { Services::sound->play(key); }
inline void shakeScreen(Intensity intensity, ShakeDur length, bool isVertical = false) {
    Services::screenShake->shake(intensity, length, isVertical);
}

} // namespace quillmarn
