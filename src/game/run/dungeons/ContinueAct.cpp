// The act of a run that goes on after the game was closed. Its map is built again from the seed.
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/CurrentRun.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/EventHelper.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/shop/RemovalCost.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

MapRoomNode* nodeAt(int x, int y) {
    const bool isOnMap =
        y >= 0 && y < std::ssize(Dungeon::actMap) && x >= 0 && x < std::ssize(Dungeon::actMap[size_t(y)]);
    return isOnMap ? Dungeon::actMap[size_t(y)][size_t(x)].get() : nullptr;
}

// Strikes the shrines visited in this act off the list. The act's path has an entry for each floor.
void strikeVisitedShrines(const SaveFile& save) {
    const int firstFloor = save.floor_num - int(save.path_x.size()) + 1;
    for (const EventVisit& visit : save.eventVisits())
        if (visit.floor >= firstFloor) std::erase(Dungeon::shrineList, visit.id);
}

void markPathTaken() {
    MapRoomNode* before = nullptr;
    for (size_t i = 0; i < Dungeon::pathX.size(); ++i) {
        MapRoomNode* const node = nodeAt(Dungeon::pathX[i], Dungeon::pathY[i]);
        if (before) before->markWayTo(node);
        before = node;
    }
}

Ref<MapRoomNode> savedNode(const SaveFile& save) {
    const auto aboveMap = [](Ref<AbstractRoom> room) { return make<MapRoomNode>(-1, 15, room); };
    if (save.wasIn("MonsterRoomBoss")) return aboveMap(make<MonsterRoomBoss>());
    if (save.wasIn("TreasureRoomBoss")) return aboveMap(make<TreasureRoomBoss>());
    MapRoomNode* const node = nodeAt(save.room_x, save.room_y);
    if (!node) return aboveMap(make<VictoryRoom>(VictoryRoom::EventType::HEART));

    const auto& row = Dungeon::actMap[size_t(node->y)];
    const bool leadsOn = std::ranges::any_of(row, &MapRoomNode::hasOutgoingEdges);
    const auto isOnAWay = [&](const Ref<MapRoomNode>& it) {
        return leadsOn ? it->hasOutgoingEdges() : !!it->room;
    };
    if (isOnAWay(node)) return node;
    compat::LogManager::obtainLogger().logWarning(
        "This player loaded into a room that no longer exists (due to a new map gen?)");
    return *std::ranges::find_if(row, isOnAWay);
}

// A "?" right after a shop is never a shop, so the roll has to know the room before.
Ref<AbstractRoom> roomBefore(const SaveFile& save) {
    const std::vector<std::string>& rooms = save.metrics.path_per_floor;
    const size_t back = save.post_combat ? 2 : 1;
    if (rooms.size() >= back && rooms[rooms.size() - back] == "$") return make<ShopRoom>();
    return make<EmptyRoom>();
}

} // namespace

void AbstractDungeon::continueAct(std::unique_ptr<AbstractDungeon> act, const SaveFile& save) {
    const Stopwatch watch;
    CurrentRun::dungeon = std::move(act);
    CurrentRun::dungeon->open();
    restoreFromSave(save);
    initCardPools();
    logRun("Dungeon load time: {}ms", watch.millis());
    CurrentRun::dungeon->furnish();
    restoreRoomFromSave(save);
}

void AbstractDungeon::restoreFromSave(const SaveFile& save) {
    floorNum = save.floor_num;
    actNum = save.act_num;
    bossCount = save.spirit_count;
    restoreRunRngs(save);
    monsterList = save.monster_list;
    eliteMonsterList = save.elite_monster_list;
    bossList = save.boss_list;
    setBossIcons(save.boss);
    eventList = save.event_list;
    specialOneTimeEventList = save.one_time_event_list;
    strikeVisitedShrines(save);
    commonRelicPool = save.common_relics;
    uncommonRelicPool = save.uncommon_relics;
    rareRelicPool = save.rare_relics;
    shopRelicPool = save.shop_relics;
    bossRelicPool = save.boss_relics;
    pathX = save.path_x;
    pathY = save.path_y;
    EventHelper::setChancesFromList(save.event_chances);
    AbstractRoom::potionChanceBonus = save.potion_chance;
    RemovalCost::purgeCost = save.purgeCost;
}

void AbstractDungeon::restoreRunRngs(const SaveFile& save) {
    logRun("Loading seeds: {}", *Settings::seed);
    const auto restore = [](const char* label, std::unique_ptr<Random>& stream, int32_t counter) {
        stream = std::make_unique<Random>(*Settings::seed, counter);
        logRun("{:<15}{}", label, counter);
    };
    restore("Monster seed:", monsterRng, save.monster_seed_count);
    restore("Event seed:", eventRng, save.event_seed_count);
    restore("Merchant seed:", merchantRng, save.merchant_seed_count);
    restore("Card seed:", cardRng, save.card_seed_count);
    restore("Treasure seed:", treasureRng, save.treasure_seed_count);
    restore("Relic seed:", relicRng, save.relic_seed_count);
    restore("Potion seed:", potionRng, save.potion_seed_count);
    rareChanceOffset = save.card_random_seed_randomizer;
    createFloorRngs();
    if (floorNum == 0) restore("Deck seed:", cardRandomRng, save.card_random_seed_count);
}

void AbstractDungeon::restoreRoomFromSave(const SaveFile& save) {
    if (save.isAtStart()) {
        if (save.wasIn("EmptyRoom")) return enterStartRoom(make<EmptyRoom>());
        logRun("Loading into Zere");
        return enterStartRoom(make<ZereRoom>(save.chose_zere_reward));
    }
    logRun("Loading into: {},{}", save.room_x, save.room_y);
    firstRoomChosen = true;
    markPathTaken();
    currMapNode = make<MapRoomNode>(0, -1, roomBefore(save));
    nextRoom = savedNode(save);
    enterNextRoom(&save);
}

} // namespace quillmarn
