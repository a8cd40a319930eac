// What a seed makes of each act: its map, its fights, its "?" rooms.
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/map/MapGenerator.h"
#include "game/run/monsters/MonsterHelper.h"
#include "support/Run.h"
#include "support/encounters.h"

#include <gmock/gmock.h>

#include <set>

using namespace quillmarn;
using testing::Contains;
using Dungeon = AbstractDungeon;

namespace {

std::pair<int, int> placeOfEmeraldKey() {
    for (const MapRoomNode* node : nodesOnWays(Dungeon::actMap))
        if (node->holdsEmeraldKey) return {node->x, node->y};
    return {-1, -1};
}

std::string mapWithoutBlankEnds() {
    std::string text;
    for (const char letter : MapGenerator::mapToText(Dungeon::actMap, true) + '\n') {
        if (letter == '\n') text.erase(text.find_last_not_of(' ') + 1);
        text += letter;
    }
    return text;
}

} // namespace

TEST(Acts, NoWayLeadsFromHearthToHearth) {
    support::Run run;
    for (int seed = 1; seed <= 50; ++seed) {
        run.restart(seed);
        for (const MapRoomNode* node : nodesOnWays(Dungeon::actMap))
            for (const MapRoomNode* before : node->parentList)
                EXPECT_FALSE(node->isOfKind(RoomKind::REST) && before->isOfKind(RoomKind::REST)) << seed;
    }
}

// Saved runs stand on maps that are built again from their seeds.
TEST(Acts, ASeedHasItsMaps) {
    support::Run run{.seed = 1, .hasFinalAct = true};
    EXPECT_EQ(mapWithoutBlankEnds(), R"(
              /   \
14           R     R
           / | \ /
13        M  M  E
          |/  / |
12        E  M  ?
          | \|/   \
11        R  M     ?
            \| \     \
10           M  R     ?
           / |  |       \
9         M  M  ?        M
        /    | \|      /
8      T     T  T     T
       | \     \| \     \
7      R  $     M  ?     M
       |    \ / |    \   |
6      M     E  M     ?  M
         \   |/       |/
5         R  R        R
        /  / |      /   \
4      M  ?  M     ?     M
         \| \  \ /     /
3         M  M  ?     M
          |    \| \ /
2         ?     M  $
        / |       \|
1      M  ?        M
         \|      /
0         M     M
)");
    EXPECT_EQ(Dungeon::mapRng->counter, 94);
    EXPECT_EQ(placeOfEmeraldKey(), std::pair(3, 13));
    run.beginAct("DurAriv");
    EXPECT_EQ(placeOfEmeraldKey(), std::pair(5, 5));
    run.beginAct("VerOvidev");
    EXPECT_EQ(placeOfEmeraldKey(), std::pair(5, 12));
    run.ascension = 1;
    run.restart(12345);
    EXPECT_EQ(placeOfEmeraldKey(), std::pair(4, 7));
}

TEST(Acts, EveryEncounterIsMetSomewhere) {
    std::set<std::string_view> met;
    met.insert(std::begin(support::IN_EVENTS), std::end(support::IN_EVENTS));
    met.insert(std::begin(support::ON_NO_FLOOR), std::end(support::ON_NO_FLOOR));
    support::Run run;
    for (const std::string_view act : ACT_IDS) {
        if (act != Dungeon::actId) Dungeon::beginAct(QuillmarnGame::createDungeonForAct(act));
        const ActRow& row = QuillmarnGame::dungeon->row;
        for (const auto* list : {&row.weak, &row.strong, &row.elites})
            for (const MonsterInfo& fight : *list) met.insert(fight.name);
        met.insert(row.bosses.begin(), row.bosses.end());
    }
    // The last act's row names no fights: there is one elite fight and one boss.
    met.insert({Dungeon::eliteMonsterList.front(), Dungeon::bossKey});
    for (const std::string& key : MonsterHelper::allKeys())
        EXPECT_TRUE(met.contains(key)) << key << ": name it in an act (Acts.cpp)";
}

TEST(Acts, OneFightIsEnough) {
    struct Small final : AbstractDungeon {
        explicit Small(const ActRow& row) : AbstractDungeon(row) {}
    };
    support::Run run;
    ActRow row = QuillmarnGame::dungeon->row;
    row.weak = row.strong = row.elites = {{"Cultist", 1}};
    Dungeon::beginAct(std::make_unique<Small>(row));
    EXPECT_THAT(Dungeon::monsterList, testing::Each("Cultist"));
    run.restart(1); // ends the act, which refers to `row`, before `row` goes
}

TEST(Acts, EachHasItsFightsWithoutRepeats) {
    const std::vector<std::string> keys = MonsterHelper::allKeys();
    const auto &fights = Dungeon::monsterList, &elites = Dungeon::eliteMonsterList;
    support::Run run;
    for (int seed = 0; seed < 30; ++seed) {
        run.restart(seed);
        if (fights[2] == "Small Slimes") {
            ASSERT_THAT(fights[3], testing::Not(testing::AnyOf("Large Slime", "Lots of Slimes")));
        }
        for (const char* next : {"DurAriv", "VerOvidev", "DuvAvuvir"}) {
            const size_t weak = Dungeon::actNum == 1 ? 3 : 2;
            ASSERT_EQ(fights.size(), weak + 13);
            ASSERT_EQ(elites.size(), 10u);
            for (size_t i = 1; i < elites.size(); ++i) ASSERT_NE(elites[i], elites[i - 1]);
            for (size_t i = weak + 1; i < fights.size(); ++i) {
                ASSERT_NE(fights[i], fights[i - 1]);
                ASSERT_NE(fights[i], fights[i - 2]);
            }
            for (const auto* list : {&fights, &elites})
                for (const std::string& key : *list) ASSERT_THAT(keys, Contains(key));
            Dungeon::beginAct(QuillmarnGame::createDungeonForAct(next));
        }
        EXPECT_EQ(elites, std::vector<std::string>(3, "Shield and Spear"));
    }
}
