#include "game/cards/CardLibrary.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/potions/PotionHelper.h"
#include "game/relics/AbstractRelic.h"
#include "game/saveAndContinue/AsyncSaver.h"
#include "game/saveAndContinue/SaveFile.h"
#include "support/Fight.h"
#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using SaveType = SaveFile::SaveType;

namespace {

struct ContinueTest : testing::Test {
    support::PlayerFolder folder;
    support::Fight fight{.seed = 5};
    AbstractPlayer& player = fight.player();

    ~ContinueTest() override {
        Settings::hasRubyKey = false;
        AbstractDungeon::ascensionLevel = 0;
    }
    void saveAs(const SaveFile& file) {
        SaveAndContinue::save(file);
        AsyncSaver::flushAndWait();
    }
};

TEST_F(ContinueTest, ARunGoesOnAsItWasLeft) {
    player.currentHp = 41;
    player.gold = 230;
    player.energy.baseEnergy = 4;
    player.masterHandSize = 6;
    player.masterDeck.putOnTop(CardLibrary::cardFromSave({"Bash", 1, 7}).get());
    player.relics.front()->counter = 3;
    player.setPotionSlots(4);
    player.putPotionInSlot(2, PotionHelper::potionById("Block Potion").get());
    Settings::hasRubyKey = true;
    QuillmarnGame::playtime = 77;
    QuillmarnGame::monstersSlain = 9;
    QuillmarnGame::metricData->path_taken = {"M", "?"};
    AbstractDungeon::ascensionLevel = 12;
    const SaveFile left(SaveType::POST_ZERE);
    saveAs(left);

    player.currentHp = player.maxHp = player.gold = 1;
    player.energy = EnergyManager();
    player.masterHandSize = 5;
    player.masterDeck.emptyGroup();
    player.relics.clear();
    player.setPotionSlots(0);
    Settings::hasRubyKey = false;
    QuillmarnGame::resetRunScoreCounters();
    QuillmarnGame::metricData->clear();
    AbstractDungeon::ascensionLevel = 0;
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    EXPECT_EQ(saveText(SaveFile(SaveType::POST_ZERE)), saveText(left));
}

TEST_F(ContinueTest, ABottleHoldsItsCardOrTheLastOfThatName) {
    const struct {
        CardSave bottled;
        int expected; // its place in the deck
    } CASES[] = {{{"Bash", 1, 0}, 1}, {{"Bash", 0, 0}, 0}, {{"Bash", 5, 0}, 2}, {{"Anger", 0, 0}, -1}};
    for (const auto& [bottled, expected] : CASES) {
        SaveFile save(SaveType::POST_ZERE);
        save.cards = {{"Bash", 0, 0}, {"Bash", 1, 0}, {"Bash", 1, 3}, {"Strike_R", 5, 0}};
        save.bottled_flame = bottled;
        saveAs(save);
        ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(player.masterDeck.cards[size_t(i)]->inBottleFlame, i == expected) << bottled.upgrades;
    }
}

TEST_F(ContinueTest, SavesFromElsewhereDoNoHarm) {
    SaveFile save(SaveType::POST_ZERE);
    save.relics = {"Burning Blood", "No Such Relic"};
    save.relic_counters = {1, 2, 3, 4};
    save.potions = {"Block Potion", "No Such Potion", "", "Block Potion", "Block Potion"};
    save.potion_slots = 0;
    save.cards = {{"No Such Card", 0, 0}};
    saveAs(save);
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    EXPECT_EQ(player.potionSlots(), 3);
    EXPECT_EQ(player.relics.size(), 2u);
    EXPECT_EQ(player.masterDeck.cardCount(), 1);

    SaveAndContinue::deleteSave(player.chosenClass);
    EXPECT_FALSE(QuillmarnGame::loadPlayerSave(player));
}

} // namespace
