#include "engine/Engine.h"
#include "engine/FileHandle.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "support/Fight.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

TEST(Blights, EachHasItsTextsAndPictures) {
    const Fight fight;
    for (const std::string& id : BlightHelper::allBlightIds()) {
        SCOPED_TRACE(id);
        const Ref<AbstractBlight> blight = BlightHelper::blightById(id);
        EXPECT_EQ(blight->blightId, id);
        EXPECT_EQ((blight->name + blight->description).find("MISSING"), std::string::npos);
        for (const char* folder : {"images/blights/", "images/blights/outline/"})
            EXPECT_TRUE(
                engine::Engine::files->internalFile(std::string(folder) + blight->row.image).exists());
    }
    EXPECT_FALSE(BlightHelper::blightById("Nobody's"));
}

TEST(Blights, ASecondOneAddsToTheFirst) {
    const Fight fight;
    AbstractPlayer& player = fight.player();
    const int handSize = player.masterHandSize;
    const auto take = [] {
        const Ref<AbstractBlight> blight = BlightHelper::blightById("Scatterbrain");
        blight->appearAt(900, 500);
        blight->obtain();
        for (int frame = 0; frame < 200; ++frame) blight->update();
    };
    take();
    EXPECT_EQ(player.masterHandSize, handSize - 1);
    take();
    EXPECT_EQ(player.masterHandSize, handSize - 2);
    ASSERT_EQ(player.blights.size(), 1);
    EXPECT_NE(player.blights[0]->description.find("#b2"), std::string::npos);
}

TEST(Blights, TheMazeEndsAfterFifteenCards) {
    Fight fight;
    const Ref<AbstractBlight> maze = BlightHelper::blightById("TimeMaze");
    maze->placeInBlightBarAt(fight.player(), 0, true);
    maze->reactToTurnStart();
    const Ref<AbstractCard> card = fight.card("Anger");
    for (int played = 0; played < 15; ++played) {
        EXPECT_TRUE(maze->allowsCardPlay(*card));
        maze->reactToCardPlayedCount(*card, nullptr);
    }
    EXPECT_FALSE(maze->allowsCardPlay(*card));
    EXPECT_EQ(card->unplayableReason, "I can play at most 15 cards each turn.");
    fight.player().block = 999;
    fight.endTurn();
    EXPECT_TRUE(maze->allowsCardPlay(*card));
}

TEST(Blights, ThoseOfAChestActAsOftenAsTheyWereTaken) {
    Fight fight{.hand = {"Bash"}, .frameLength = 0.05f};
    AbstractPlayer& player = fight.player();
    for (const char* id : {"Accursed", "TwistingMind", "VoidEssence", "GraspOfShadows", "MetallicRebirth"}) {
        const Ref<AbstractBlight> blight = BlightHelper::blightById(id);
        blight->placeInBlightBarAt(player, int(player.blights.size()), true);
        BlightHelper::blightById(id)->obtain();
        blight->reactToEnemyCreated(fight.monster());
        blight->reactToBossDefeated();
    }
    fight.frames(100);
    EXPECT_EQ(player.energy.baseEnergy, 1);
    EXPECT_EQ(player.masterDeck.filteredCopy(CardType::CURSE).cardCount(), 4);
    EXPECT_EQ(fight.monster().powerAmount("IntangiblePlayer"), 2);
    EXPECT_EQ(fight.monster().powerAmount("Plated Armor"), 20);
    fight.endTurn();
    EXPECT_EQ(player.hand.filteredCopy(CardType::STATUS).cardCount(), 2);
}

TEST(Blights, WhoHasFewHitPointsIsNotAskedToHalveThem) {
    const Fight fight;
    fight.player().maxHp = 20;
    for (int seed = 1; seed <= 50; ++seed) {
        AbstractDungeon::relicRng = std::make_unique<Random>(seed);
        const std::string first = BlightHelper::randomChestBlight()->blightId;
        EXPECT_NE(first, "BlightedDurian");
        EXPECT_NE(BlightHelper::chestBlightNotIn({first})->blightId, "BlightedDurian");
    }
}

TEST(Blights, EnemiesHitAsHardAsTheyShow) {
    support::Run run;
    Settings::isEndless = true;
    BlightHelper::blightById("DeadlyEnemies")->placeInBlightBarAt(run.player(), 0, true);
    AbstractDungeon::monsterList.front() = "Jaw Worm";
    run.enter(RoomKind::MONSTER);
    const int hp = run.player().currentHp, shown = run.room().monsters->monsters[0]->shownDamage;
    AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
    run.settle();
    EXPECT_GT(shown, 12);
    EXPECT_EQ(hp - run.player().currentHp, shown);
    Settings::isEndless = false;
}
