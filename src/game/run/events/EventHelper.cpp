#include "game/run/events/EventHelper.h"

#include <algorithm>
#include <optional>

#include "game/base/core/Random.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/QuietRooms.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using enum RoomKind;

// Each chance grows by its step. The sums stay floats: how they round decides rolls.
constexpr float ELITE_STEP = 0.1f, MONSTER_STEP = 0.1f, SHOP_STEP = 0.03f, TREASURE_STEP = 0.02f;
constexpr int ROLLS_FOR_A_CHEST = 4;

struct Chances {
    float elite = 0, monster = MONSTER_STEP, shop = SHOP_STEP, treasure = TREASURE_STEP;
    std::vector<float> asList() const { return {elite, monster, shop, treasure}; }
};
Chances chances;
std::optional<Chances> chancesAtLastRoll;

bool isDeadly() { return ModHelper::isModActive("DeadlyEvents"); }

bool tinyChestIsDue() {
    AbstractRelic* const chest = Dungeon::player->findRelic("Tiny Chest");
    if (!chest || ++chest->counter < ROLLS_FOR_A_CHEST) return false;
    chest->counter = 0;
    chest->startLongGlow();
    return true;
}

// Of a hundred slots each kind of room takes its share; a kind that finds none left takes the last.
RoomKind kindInSlot(int slot) {
    const auto slots = [](float chance) { return int(chance * 100); };
    const std::pair<RoomKind, int> bands[] = {
        {ELITE, isDeadly() && Dungeon::floorNum > 5 ? 2 * slots(chances.elite) : 0},
        {MONSTER, slots(chances.monster)},
        {SHOP, Dungeon::currentRoom<ShopRoom>() ? 0 : slots(chances.shop)},
        {TREASURE, slots(chances.treasure)}};
    RoomKind result = EVENT;
    for (int from = 0; const auto& [kind, size] : bands) {
        if (slot >= std::min(from, 99) && slot < from + size) result = kind;
        from += size;
    }
    return result;
}

RoomKind unlessWardedOff(RoomKind fight) {
    AbstractRelic* const bracelet = Dungeon::player->findRelic("Juzu Bracelet");
    if (!bracelet) return fight;
    bracelet->startLongGlow();
    return EVENT;
}

} // namespace

RoomKind EventHelper::rollUnknownRoom(Random& stream) {
    chancesAtLastRoll = chances;
    logRun("Rolling for room type... EVENT_RNG_COUNTER: {}", stream.counter);
    const float roll = stream.random();
    for (const auto& [label, value] : {std::pair("ROLL", roll),
                                       {"ELIT", chances.elite},
                                       {"MNST", chances.monster},
                                       {"SHOP", chances.shop},
                                       {"TRSR", chances.treasure}})
        logRun("{}: {}", label, value);
    const RoomKind kind = tinyChestIsDue() ? TREASURE : kindInSlot(int(roll * 100));

    chances.elite = kind != ELITE ? chances.elite + ELITE_STEP : isDeadly() ? ELITE_STEP : 0;
    chances.monster = (kind == MONSTER ? 0 : chances.monster) + MONSTER_STEP;
    chances.shop = (kind == SHOP ? 0 : chances.shop) + SHOP_STEP;
    const bool areMimics = Dungeon::chestsAreMimics();
    if (kind == TREASURE) chances.treasure = 0;
    if (kind == TREASURE || !areMimics) chances.treasure += TREASURE_STEP;
    if (isDeadly() && (kind == TREASURE) == areMimics) chances.treasure += TREASURE_STEP;

    if (kind == TREASURE && areMimics) return unlessWardedOff(ELITE);
    return kind == MONSTER ? unlessWardedOff(MONSTER) : kind;
}

// The room held a fight, so the Tiny Chest can have decided the roll only if chests are mimics.
void EventHelper::repeatLastRoll(Random& stream) {
    if (AbstractRelic* chest = Dungeon::player->findRelic("Tiny Chest"))
        chest->counter =
            (chest->counter == 0 && Dungeon::chestsAreMimics() ? ROLLS_FOR_A_CHEST : chest->counter) - 1;
    rollUnknownRoom(stream);
}

void EventHelper::resetChances() {
    chances = {};
    chancesAtLastRoll.reset();
}

std::vector<float> EventHelper::chancesAsList() { return chances.asList(); }
std::vector<float> EventHelper::chancesForSave() { return chancesAtLastRoll.value_or(chances).asList(); }

void EventHelper::setChancesFromList(const std::vector<float>& list) {
    resetChances();
    // The file keeps seven digits, and the eighth may decide a roll: each chance is summed up again.
    const auto summed = [&](size_t index, float step) {
        float sum = 0;
        while (sum + step / 2 < std::min(list.at(index), 100.0f)) sum += step;
        return sum;
    };
    chances = {summed(0, ELITE_STEP), summed(1, MONSTER_STEP), summed(2, SHOP_STEP),
               summed(3, TREASURE_STEP)};
}

} // namespace quillmarn
