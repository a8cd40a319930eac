#pragma once
// A run without a window, from a seed, with a player's folder of its own. It starts below the first act's
// map:
//
//     Run run{.seed = 7};
//     run.enter(RoomKind::ELITE);  // whatever the map says; or run.goTo(1), over the map, to column 1
//     run.winFight();
//     run.reload();                // the game is closed and the run continued from its save
//     EXPECT_EQ(run.room().rewards.size(), 2u);
//
// Every call runs frames of the real game until it waits for the player again. One at a time, and no Fight
// beside it.
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/rooms/AbstractRoom.h"
#include "support/PlayerFolder.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace support {

struct Run {
    int64_t seed = 1;
    quillmarn::PlayerClass character = quillmarn::PlayerClass::ZEZAZUZI;
    int ascension = 0;
    std::vector<std::string> mods = {};
    bool hasFinalAct = false;
    bool isBlessed = false; // begins with Zere's offers
    float frameLength = 1 / 60.f;

    // ---- the way on
    void goTo(int column); // of the next row; the room that is left counts as complete
    void goOn();           // to the leftmost of the next rooms, or to the boss
    void goToBoss();
    // Puts such a room in place of the leftmost next one and goes there. An EVENT is rolled as on the map.
    void enter(quillmarn::RoomKind kind);
    void enter(quillmarn::Ref<quillmarn::AbstractRoom> room); // this very room: an EventRoom is not rolled
    void beginAct(const std::string& id);                     // as after a boss's chest

    // ---- what a test may do besides
    void winFight(); // the monsters fall, and the rewards lie there
    quillmarn::AbstractRelic& giveRelic(const std::string& id);
    bool reload(); // false when there is no run to continue
    void restart(int64_t newSeed);
    std::string savedText() const;

    // ---- time
    void frames(int count = 1);
    bool framesUntil(const std::function<bool()>& condition); // false after a minute
    void settle();

    // ---- what there is to see
    quillmarn::AbstractPlayer& player() const { return *quillmarn::AbstractDungeon::player; }
    quillmarn::AbstractRoom& room() const { return *quillmarn::AbstractDungeon::roomOfCurrentNode(); }
    std::vector<quillmarn::MapRoomNode*> nextNodes() const; // from the left

    PlayerFolder folder = {};
    const std::shared_ptr<void> stage = begin(); // the last member: it is made from those above

private:
    std::shared_ptr<void> begin();
    void goTo(quillmarn::MapRoomNode& node);
    void arrive();
};

// Unlocks every climber, card and relic in a game that a GameDriver runs, once its profile is loaded.
void unlockEverything();
// Unlocks everything and starts a new run, which stands in its first fight.
void startInFirstFight(int64_t seed, quillmarn::PlayerClass character = quillmarn::PlayerClass::ZEZAZUZI);
// Unlocks everything and starts a new run, which waits below the first rooms of the map. No screen is open.
void startBelowMap(int64_t seed, quillmarn::PlayerClass character = quillmarn::PlayerClass::ZEZAZUZI);
// Goes straight into a room that need not be on the map.
void enterRoom(quillmarn::Ref<quillmarn::AbstractRoom> room);
void enterFight(const std::string& encounter);

} // namespace support
