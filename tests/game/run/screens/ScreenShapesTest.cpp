#include "game/QuillmarnGame.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/rewards/Chests.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "support/GameDriver.h"
#include "support/Run.h"
#include "support/profile.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using enum CurrentScreen;
using Dungeon = AbstractDungeon;

namespace {

TEST(RunScreens, EachChoiceIsDrawnAndComesBackFromBelowTheMapOnScreensOfAnyShape) {
    const std::pair<CurrentScreen, void (*)()> CHOICES[] = {
        {HAND_SELECT, [] { Dungeon::handCardSelectScreen->open({.count = 2}); }},
        {GRID,
         [] {
             Dungeon::gridSelectScreen->open(
                 {.cards = Dungeon::player->masterDeck.cards, .purpose = CardQuestion::GIFT});
         }},
        {CARD_REWARD, [] { Dungeon::cardRewardScreen->openDraft(); }},
        {BOSS_REWARD, [] { make<BossChest>()->open(); }},
        {COMBAT_REWARD, [] { make<LargeChest>()->open(); }},
        {VICTORY, VictoryScreen::open}};
    for (const auto size : {support::SIXTEEN_BY_NINE, support::FOUR_BY_THREE, support::TWENTY_ONE_BY_NINE}) {
        QuillmarnGame game;
        support::GameDriver driver(game, support::Screen::NONE, support::Player::NEW, size);
        driver.frameLength = 0.2f;
        support::waitForProfile(driver);
        support::startInFirstFight(1);
        driver.frames(30);
        for (const auto& [id, open] : CHOICES) {
            SCOPED_TRACE(int(id));
            open();
            for (const CurrentScreen next : {MAP, id}) {
                driver.frames(2);
                const Hitbox& button = Dungeon::topPanel->map.hitbox;
                driver.tap(button.cX, button.cY);
                EXPECT_EQ(Dungeon::screen, next);
            }
            if (id != VICTORY) Dungeon::closeCurrentScreen();
        }
    }
}

} // namespace
