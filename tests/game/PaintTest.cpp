#include "support/paint.h"
#include "game/QuillmarnGame.h"
#include "support/Menu.h"

#include <gtest/gtest.h>

// Where no strong graphics chip is, what a frame paints is what a player waits for.
TEST(Paint, NoViewPaintsTheScreenOverAndOver) {
    const support::RecordedCanvases canvases;
    quillmarn::QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    for (const support::View& view : support::views())
        EXPECT_LT(support::paintOf(driver, view), view.mostPaint) << view.name;
}
