#include "support/paint.h"
#include "game/QuillmarnGame.h"
#include "support/Menu.h"

#include <gtest/gtest.h>

// On a weak graphics chip, the more pixels a frame paints, the longer the player waits for it.
TEST(Paint, NoViewPaintsTheScreenOverAndOver) {
    const support::RecordedCanvases canvases;
    quillmarn::QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    for (const support::View& view : support::views())
        EXPECT_LT(support::paintOf(driver, view), view.mostPaint) << view.name;
}
