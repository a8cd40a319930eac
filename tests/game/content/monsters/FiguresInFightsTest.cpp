#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/rooms/MonsterRoom.h"
#include "support/Fight.h"
#include "support/GameDriver.h"

#include <gtest/gtest.h>

using namespace quillmarn;

// Monsters that hold others, or that others hold: knives, wings of fire, a listener, a grip on the player.
TEST(FiguresInFights, AreLoadedWithTheFightAndReleasedWithItsRoom) {
    support::NoGame nothing;
    for (const char* encounter : {"Dezavuriz", "Gremlin Leader", "Collector", "Reptomancer", "Awakened One",
                                  "The Heart", "Drelt Growth"}) {
        support::GameDriver window(nothing);
        support::Fight fight{.monsters = encounter, .ascension = 17};
        fight.endTurn();
        std::vector<std::weak_ptr<engine::TextureAtlas>> figures;
        for (const auto& monster : fight.room().monsters->monsters) figures.push_back(monster->atlas);
        for (const auto& figure : figures) EXPECT_FALSE(figure.expired()) << encounter;

        const Ref<MapRoomNode> keptByTheMap = AbstractDungeon::currMapNode, next = make<MapRoomNode>(0, 1);
        next->assignRoom(make<MonsterRoom>());
        AbstractDungeon::enterRoom(next);
        for (const auto& figure : figures) EXPECT_TRUE(figure.expired()) << encounter;
    }
}
