#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/screens/views/PileViewScreens.h"
#include "game/run/ui/panels/TopPanel.h"
#include "support/Fight.h"
#include "support/PlayedGame.h"
#include "support/Run.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using testing::ElementsAre;
using Dungeon = AbstractDungeon;
using Keys = engine::Input_Keys;

namespace {

constexpr int DECK_KEY = Keys::D, DRAW_PILE_KEY = Keys::A, DISCARD_PILE_KEY = Keys::S;

std::vector<std::string> idsOf(const CardGroup& group) {
    std::vector<std::string> ids;
    for (const auto& card : group.cards) ids.push_back(card->idWithUpgradeCount());
    return ids;
}

std::vector<std::string> lastOf(const std::vector<std::string>& ids, int count) {
    return {ids.end() - count, ids.end()};
}

struct Views : testing::Test, support::PlayedGame {
    Views() {
        support::reachMenu(driver);
        driver.frames(10);
        TipTracker::retireEveryTip();
        support::startInFirstFight(3);
        driver.frames(5 * 60);
        pause = 40;
    }
    static AbstractPlayer& player() { return *Dungeon::player; }
    static void fill(CardGroup& group, const std::vector<std::string>& ids) {
        group.cards.clear();
        for (const std::string& id : ids) group.cards.push_back(CardLibrary::newCardCopy(id));
    }
};

} // namespace

TEST_F(Views, TheDeckIsShownInAnyOrderAndKeepsItsOwn) {
    const std::vector<std::string> deck{"Wound", "Bash", "Defend_R", "Whirlwind", "Anger", "Doubt"};
    fill(player().masterDeck, deck);
    press(DECK_KEY);
    MasterDeckViewScreen& view = *Dungeon::deckViewScreen;
    const auto after = [&](int button) {
        tap(view.sortHeader.buttons[size_t(button)].hitbox);
        return idsOf(view.grid.cards);
    };
    EXPECT_EQ(idsOf(view.grid.cards), deck);
    EXPECT_THAT(after(0), testing::ElementsAreArray(deck.rbegin(), deck.rend()));
    EXPECT_THAT(lastOf(after(1), 3), ElementsAre("Doubt", "Defend_R", "Wound"));
    EXPECT_THAT(lastOf(after(2), 4), ElementsAre("Whirlwind", "Anger", "Defend_R", "Bash"));
    EXPECT_EQ(after(2).front(), "Bash");
    press(Keys::ESCAPE);
    EXPECT_FALSE(Dungeon::isScreenUp);
    EXPECT_EQ(idsOf(player().masterDeck), deck);
}

TEST_F(Views, ATapShowsACardLargeAndADragDoesNot) {
    fill(player().masterDeck, std::vector<std::string>(30, "Strike_R"));
    player().masterDeck.cards[1] = CardLibrary::newCardCopy("Bash");
    press(DECK_KEY);
    const Hitbox& first = Dungeon::deckViewScreen->grid.cards.cards[0]->hitbox;
    const SingleCardViewPopup& popup = *QuillmarnGame::cardPopup;
    driver.frames(120); // the cards have risen
    const float y = first.cY;
    driver.drag(first.cX, y, first.cX, y + 100);
    driver.frames(40);
    EXPECT_NEAR(first.cY, y + 100, 2);
    EXPECT_FALSE(popup.isOpen);

    tap(first);
    ASSERT_TRUE(popup.isOpen);
    driver.tap(960, 62);   // shows the card upgraded
    driver.tap(1360, 540); // the next card
    EXPECT_EQ(popup.shownCard()->baseDamage, 10);
    EXPECT_FALSE(player().masterDeck.cards[1]->upgraded);

    // The deck below the large card hears neither the key nor the tap that closes the card.
    press(DECK_KEY);
    tap(first);
    EXPECT_FALSE(popup.isOpen);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MASTER_DECK_VIEW);
    tap(first);
    EXPECT_FALSE(popup.shownCard()->upgraded);
}

TEST_F(Views, KeysAloneReachTheHeaderAndEveryCard) {
    fill(player().masterDeck, {"Bash", "Anger", "Defend_R"});
    press({DECK_KEY, Keys::UP, Keys::UP, Keys::RIGHT, Keys::RIGHT, Keys::ENTER, Keys::DOWN, Keys::RIGHT,
           Keys::ENTER});
    ASSERT_TRUE(QuillmarnGame::cardPopup->isOpen);
    EXPECT_EQ(QuillmarnGame::cardPopup->shownCard()->cardId, "Defend_R"); // the second cheapest
    press(Keys::ESCAPE);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MASTER_DECK_VIEW);
}

TEST_F(Views, TheDrawPileKeepsItsOrderToItself) {
    const int draws =
        Dungeon::shuffleRng->counter + Dungeon::cardRandomRng->counter + Dungeon::miscRng->counter;
    const auto shown = [&](const std::vector<std::string>& pile) {
        fill(player().drawPile, pile);
        press(DRAW_PILE_KEY);
        EXPECT_EQ(Dungeon::screen, CurrentScreen::GAME_DECK_VIEW);
        const auto ids = idsOf(Dungeon::drawPileViewScreen->grid.cards);
        press(DRAW_PILE_KEY);
        EXPECT_FALSE(Dungeon::isScreenUp);
        EXPECT_EQ(idsOf(player().drawPile), pile);
        return ids;
    };
    const std::vector<std::string> sorted{"Defend_R", "Strike_R", "Bludgeon", "Wound"};
    EXPECT_EQ(shown({"Wound", "Strike_R", "Bludgeon", "Defend_R"}), sorted);
    EXPECT_EQ(shown({"Bludgeon", "Defend_R", "Wound", "Strike_R"}), sorted);
    EXPECT_EQ(Dungeon::shuffleRng->counter + Dungeon::cardRandomRng->counter + Dungeon::miscRng->counter,
              draws);
}

TEST_F(Views, ViewsOverAChoiceLeadBackToIt) {
    fill(player().discardPile, {"Bash"});
    queueLast<DiscardAction>(&player(), &player(), 1, false);
    driver.frames(60);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::HAND_SELECT);
    const auto hand = idsOf(player().hand);
    for (const auto& [key, screen] : {std::pair{DRAW_PILE_KEY, CurrentScreen::GAME_DECK_VIEW},
                                      {DISCARD_PILE_KEY, CurrentScreen::DISCARD_VIEW},
                                      {DECK_KEY, CurrentScreen::MASTER_DECK_VIEW},
                                      {Keys::ESCAPE, CurrentScreen::HAND_SELECT}}) {
        press(key);
        EXPECT_EQ(Dungeon::screen, screen) << key;
    }
    EXPECT_EQ(idsOf(player().hand), hand);
}

TEST_F(Views, ARelicOfTheBarIsShownLargeAndPages) {
    RelicLibrary::relicById("Vajra")->createCopy()->placeInRelicBar(player(), 1, true);
    driver.frames(10);
    tap(player().relics[0]->hitbox);
    const SingleRelicViewPopup& popup = *QuillmarnGame::relicPopup;
    ASSERT_TRUE(popup.isOpen);
    press(Keys::RIGHT);
    press(Keys::RIGHT);
    EXPECT_EQ(popup.shownRelic()->relicId, "Vajra");
    driver.tap(960, 540);
    EXPECT_TRUE(popup.isOpen);
    driver.tap(200, 540);
    EXPECT_FALSE(popup.isOpen);

    for (const int key : {Keys::TAB, Keys::DOWN, Keys::RIGHT, Keys::ENTER}) press(key);
    EXPECT_TRUE(popup.isOpen);
    press(Keys::ESCAPE);
    EXPECT_TRUE(player().relics[1]->hitbox.hovered) << "the focus has left the relic that was read";
}
