#include "game/QuillmarnGame.h"
#include "game/run/screens/DungeonTransitionScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "support/Menu.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;

TEST(LoadingAhead, NoLargePictureHoldsUpTheRugAsItSlidesIn) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    support::startBelowMap(1);
    const auto widestLoadedByAFrame = [&] {
        driver.recordingGL.clear();
        driver.frames();
        float widest = 0;
        for (const auto& call : driver.recordingGL.calls)
            if (call.name == "glTexImage2D") widest = std::max(widest, call.arguments[3]);
        return widest;
    };

    QuillmarnGame::dungeonTransitionScreen = std::make_unique<DungeonTransitionScreen>("Vadidova");
    driver.frames();
    QuillmarnGame::dungeonTransitionScreen = nullptr;
    support::enterRoom(makeRoom(RoomKind::SHOP));
    EXPECT_GT(widestLoadedByAFrame(), 1000);

    AbstractDungeon::shopScreen->open();
    for (int frame = 0; frame < 30; ++frame) EXPECT_LT(widestLoadedByAFrame(), 1000) << frame;
}
