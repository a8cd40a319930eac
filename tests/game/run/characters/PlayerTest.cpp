// What the player has: deck, relics, belt, orbs.
#include "game/run/actions/common/PileActions.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;

namespace {

TEST(Player, EachCharacterStartsWithItsOwnThings) {
    const support::Fight fight; // sets up the game's services
    struct Start {
        PlayerClass character;
        int hp, cards, orbs;
        std::string relic, card;
    };
    for (const Start& start : {Start{PlayerClass::ZEZAZUZI, 80, 10, 0, "Burning Blood", "Bash"},
                               Start{PlayerClass::THE_SILENT, 70, 12, 0, "Ring of the Snake", "Neutralize"},
                               Start{PlayerClass::DEFECT, 75, 10, 3, "Cracked Core", "Dualcast"},
                               Start{PlayerClass::WATCHER, 72, 10, 0, "PureWater", "Vigilance"}}) {
        const Ref<AbstractPlayer> character = createCharacter(start.character, "Test");
        AbstractPlayer& player = *character;
        player.assembleStartingDeck();
        EXPECT_EQ(player.maxHp, start.hp);
        EXPECT_EQ(player.masterDeck.cardCount(), start.cards);
        EXPECT_EQ(player.masterDeck.topCard()->cardId, start.card);
        EXPECT_EQ(player.listRelicIds(), std::vector{start.relic});
        EXPECT_EQ(player.masterMaxOrbs, start.orbs);
        EXPECT_EQ(player.potionSlots(), 3);
        EXPECT_EQ(player.gold, 99);
    }
}

std::string ring(const AbstractPlayer& player) {
    std::string text;
    for (const auto& orb : player.orbs) text += orb->id + " ";
    return text;
}

TEST(Player, AFullRingEvokesItsFrontOrbForTheNextOne) {
    support::Fight fight{.character = PlayerClass::DEFECT, .relics = {"Burning Blood"}};
    AbstractPlayer& player = fight.player();
    player.evokeFrontOrb(); // does nothing, as there is no orb yet
    for (int i = 0; i < 2; ++i) player.slotInOrb(make<Dark>().get());
    EXPECT_EQ(ring(player), "Dark Dark Empty ");
    player.slotInOrb(make<Lightning>().get());
    player.slotInOrb(make<Lightning>().get());
    fight.settle();
    EXPECT_EQ(ring(player), "Dark Lightning Lightning ");
    EXPECT_LT(fight.monster().currentHp, fight.monster().maxHp) << "the dark one has struck";

    player.removeOrbSlots(1);
    EXPECT_EQ(ring(player), "Dark Lightning ");
    player.addOrbSlots(20, false);
    EXPECT_EQ(player.orbs.size(), 10u);
    EXPECT_EQ(player.countFilledOrbs(), 2);
}

TEST(Player, EndTurnLightsUpOnceNothingCanBePlayed) {
    const struct {
        std::vector<std::string> played;
        const char *left, *relic;
        bool lightsUp;
    } CASES[] = {{{"Bash", "Strike_R"}, "Regret", "Burning Blood", true},
                 {{"Bash", "Strike_R"}, "Regret", "Blue Candle", false}, // which plays curses
                 {{"Whirlwind"}, "Strike_R", "Burning Blood", true}};    // spends its energy late
    for (const auto& [played, left, relic, lightsUp] : CASES) {
        std::vector<std::string> hand = played;
        hand.push_back(left);
        support::Fight fight{.hand = hand, .relics = {relic}};
        for (const std::string& card : played) fight.play(card);
        EXPECT_EQ(AbstractDungeon::overlayMenu->endTurnButton->isGlowing, lightsUp) << left << relic;
    }
}

TEST(Player, EndTurnStaysDarkWhileACardIsOnItsWay) {
    const auto staysDark = [](support::Fight& fight) {
        for (int i = 0; i < 120; ++i) {
            fight.frames();
            ASSERT_FALSE(AbstractDungeon::overlayMenu->endTurnButton->isGlowing) << i;
        }
    };
    {
        support::Fight fight{.hand = {"Defend_R"}, .deck = {"Strike_R"}, .relics = {"Unceasing Top"}};
        fight.actions().enqueueCardPlay({fight.player().hand.topCard(), nullptr});
        staysDark(fight);
    }
    support::Fight fight{.hand = {"Defend_R"}, .deck = {"Strike_R"}};
    fight.play("Defend_R");
    EXPECT_TRUE(AbstractDungeon::overlayMenu->endTurnButton->isGlowing);
    queueLast<DrawCardAction>(&fight.player(), 1);
    staysDark(fight);
}

TEST(Player, AWonFightLeavesNoAimBehind) {
    support::Fight fight;
    AbstractPlayer& player = fight.player();
    player.hoveredCard = player.hand.cards.at(0);
    player.hoveredMonster = &fight.monster();
    player.isDraggingCard = player.inSingleTargetMode = true;
    player.prepareForCombat();
    EXPECT_FALSE(player.hoveredMonster);
    EXPECT_FALSE(player.hoveredCard);
    EXPECT_FALSE(player.inSingleTargetMode);
}

TEST(Player, AFightThatIsWonInFlightEndsOnce) {
    support::Fight fight{.hand = {"Strike_R"}, .relics = {"Burning Blood"}};
    AbstractPlayer& player = fight.player();
    player.currentHp = 50;
    fight.monster().currentHp = 1;
    fight.play("Strike_R");
    while (!fight.room().battleOver) fight.frames();
    AbstractDungeon::closeCurrentScreen(); // closes the rewards
    player.escapeTimer = 0.01f;
    fight.frames(5);
    EXPECT_EQ(player.escapeTimer, 0);
    EXPECT_EQ(player.currentHp, 56);
}

TEST(Player, ARecreatedCharacterTakesTheOldOnesPlace) {
    const support::Fight fight; // sets up the game's services
    CharacterManager characters;
    const Ref<AbstractPlayer> old = characters.getCharacter(PlayerClass::DEFECT);
    old->gold = 5;
    const AbstractPlayer* fresh = characters.recreateCharacter(PlayerClass::DEFECT);
    EXPECT_EQ(characters.getCharacter(PlayerClass::DEFECT), fresh);
    EXPECT_EQ(characters.allCharacters().size(), 4u);
    EXPECT_EQ(fresh->gold, 99);
    EXPECT_FALSE(characters.getCharacter(PlayerClass::NONE));
}

} // namespace
