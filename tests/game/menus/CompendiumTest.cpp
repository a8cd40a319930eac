#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/menus/compendium/CardLibraryScreen.h"
#include "game/menus/compendium/ItemViewScreens.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Title.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Keys = engine::Input_Keys;

namespace {

struct Compendium : testing::Test, support::Title {
    Compendium() { pause = 20; }
};

} // namespace

TEST_F(Compendium, SeenCardsComeFirstAndUpgradesEndWithTheVisit) {
    UnlockTracker::noteCardSeen("Zezarovovedovi");
    auto& library = open<CardLibraryScreen>(CurScreen::CARD_LIBRARY);
    driver.tap(960 + 2.5f * 206, library.sortHeader.y() + 64); // the last tab: curses
    driver.frames(30);
    const auto& cards = library.grid.cards.cards;
    EXPECT_TRUE(std::ranges::all_of(cards, [](const auto& card) { return card->color == CardColor::CURSE; }));
    EXPECT_EQ(cards.front()->cardId, "Zezarovovedovi");
    EXPECT_FALSE(cards.back()->isSeen);

    // The focus goes up into the header, and round its end to the switch that shows upgrades.
    press({Keys::UP, Keys::UP, Keys::LEFT, Keys::ENTER});
    EXPECT_TRUE(AbstractCard::showUpgrades);
    press({Keys::DOWN, Keys::ENTER});
    EXPECT_TRUE(QuillmarnGame::cardPopup->isOpen);
    press({Keys::ESCAPE});
    EXPECT_TRUE(AbstractCard::showUpgrades);
    press({Keys::ESCAPE});
    EXPECT_FALSE(AbstractCard::showUpgrades);
}

TEST_F(Compendium, ACardIsWithinReachDownToTheEdge) {
    auto& library = open<CardLibraryScreen>(CurScreen::CARD_LIBRARY);
    const auto& cards = library.grid.cards.cards;
    const auto low = std::ranges::find_if(cards, [](const auto& card) { return card->hitbox.y < 30; });
    ASSERT_NE(low, cards.end());
    driver.tap((*low)->hitbox.cX, 40);
    EXPECT_TRUE(QuillmarnGame::cardPopup->isOpen);
}

TEST_F(Compendium, KeysLeadDownToTheLastShelfAndADragOpensNothing) {
    auto& relics = open<RelicViewScreen>(CurScreen::RELIC_VIEW);
    const Hitbox& box = relics.shelves[1][3]->hitbox;
    driver.drag(box.cX, box.cY, box.cX, box.cY + 120);
    EXPECT_FALSE(QuillmarnGame::relicPopup->isOpen);
    for (int row = 0; row < 30; ++row) press({Keys::DOWN});
    press({Keys::ENTER});
    ASSERT_TRUE(QuillmarnGame::relicPopup->isOpen);
    EXPECT_EQ(QuillmarnGame::relicPopup->shownRelic()->tier, RelicTier::SHOP);
}
