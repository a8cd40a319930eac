#include "engine/Engine.h"
#include "engine/FileHandle.h"
#include "game/base/localization/GameDictionary.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/orbs/AbstractOrb.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

#include <set>

using namespace quillmarn;
using support::Fight;

namespace {

// A relic that writes down what it is told.
struct Diary final : AbstractRelic {
    static constexpr RelicRow row{.id = "Diary", .image = "", .tier = RelicTier::SPECIAL};
    Diary(std::string name, std::vector<std::string>& pages)
        : AbstractRelic(row), author(std::move(name)), pages(pages) {}
    Ref<AbstractRelic> createCopy() const override { return make<Diary>(author, pages); }
    void note(const char* what) { pages.push_back(author + " " + what); }

    void reactToAcquired() override { note("acquired"); }
    void reactToPlayerTurnEnd() override { note("turn end"); }
    void reactToTurnStart() override { note("turn start"); }
    void reactToTurnStartAfterDraw() override { note("after draw"); }
    void reactToCardPlayStarted(AbstractCard&, AbstractMonster*) override { note("play"); }
    void reactToCardUsed(AbstractCard&, UseCardAction&) override { note("used"); }
    int adjustHpLoss(int damage) override {
        note(std::to_string(damage).c_str());
        return damage - 1;
    }

    const std::string author;
    std::vector<std::string>& pages;
};

struct Diaries : Fight {
    std::vector<std::string> pages;

    Ref<AbstractRelic> give(const char* name) {
        const auto diary = make<Diary>(name, pages);
        diary->placeInRelicBar(player(), int(player().relics.size()), false);
        return diary;
    }
    std::vector<std::string> read() { return std::exchange(pages, {}); }
};

} // namespace

TEST(Relics, EachHasItsTextsItsPicturesAndItsPlaceInTheLibrary) {
    const Fight fight;
    GameDictionary::loadKeywords();
    int count = 0;
    std::set<std::string> names;
    for (int owner = -1; owner < 4; ++owner) {
        for (const auto& relic : RelicLibrary::relicsOf(PlayerClass(owner))) {
            SCOPED_TRACE(relic->relicId);
            ++count;
            const Ref<AbstractRelic> copy = relic->createCopy();
            EXPECT_EQ(copy->relicId, relic->relicId);
            for (const std::string& text : {copy->name, copy->description, copy->flavorText})
                EXPECT_TRUE(!text.empty() && text.find("MISSING") == text.npos) << text;
            EXPECT_EQ(copy->description.find('{'), std::string::npos);
            EXPECT_TRUE(names.insert(copy->name).second) << "another has that name";
            EXPECT_EQ(copy->tips.front().body, copy->description);
            EXPECT_GT(copy->priceForTier(), 0);
            for (const char* folder : {"images/relics/", "images/relics/outline/", "images/largeRelics/"})
                EXPECT_TRUE(
                    engine::Engine::files->internalFile(std::string(folder) + copy->row.image).exists());
        }
    }
    EXPECT_EQ(count, RelicLibrary::totalCount) << "one is not in the library's order";
}

TEST(Relics, AreToldInTheOrderInWhichTheyCame) {
    Diaries fight{{.hand = {"Strike_R"}, .relics = {"Circlet"}}};
    fight.give("A");
    fight.give("B");
    fight.play("Strike_R");
    EXPECT_EQ(fight.read(), (std::vector<std::string>{"A play", "B play", "A used", "B used"}));
    fight.player().block = 999;
    fight.endTurn();
    EXPECT_EQ(fight.read(), (std::vector<std::string>{"A turn end", "B turn end", "A turn start",
                                                      "B turn start", "A after draw", "B after draw"}));
    fight.player().block = 0;
    DamageInfo hit(&fight.monster(), 9);
    fight.player().takeHit(hit);
    EXPECT_EQ(fight.read(), (std::vector<std::string>{"A 9", "B 8"}));
}

TEST(Relics, FliesToItsPlaceAndIsAcquiredThereOnce) {
    Diaries fight{{.relics = {"Circlet", "Circlet"}}};
    AbstractPlayer& player = fight.player();
    ASSERT_EQ(player.relics.size(), 1);
    EXPECT_EQ(player.relics[0]->counter, 2);

    const auto diary = make<Diary>("A", fight.pages);
    diary->appearAt(900, 500);
    diary->placeUnlessStarterReplacement();
    EXPECT_TRUE(fight.read().empty());
    player.discardRelicById("Circlet"); // the relic bar is packed anew while the Diary flies
    for (int frame = 0; frame < 200; ++frame) diary->updateRelic();
    EXPECT_EQ(fight.read(), std::vector<std::string>{"A acquired"});
    EXPECT_TRUE(diary->arrived);
    EXPECT_EQ(diary->currentX, AbstractRelic::barStartX());
}

TEST(Relics, ThoseThatCharactersSetOutWith) {
    {
        Fight fight{.hand = {"Strike_R"}};
        fight.player().currentHp = 50;
        fight.monster().currentHp = 1;
        fight.play("Strike_R");
        EXPECT_EQ(fight.player().currentHp, 56) << "Burning Blood";
    }
    {
        const Fight fight{.character = PlayerClass::THE_SILENT};
        EXPECT_EQ(fight.player().hand.cardCount(), 7) << "Ring of the Snake";
    }
    {
        const Fight fight{.character = PlayerClass::DEFECT};
        EXPECT_EQ(fight.player().orbs.at(0)->id, "Lightning") << "Cracked Core";
    }
    {
        const Fight fight{.character = PlayerClass::WATCHER};
        EXPECT_EQ(fight.player().hand.cards.at(0)->cardId, "Miracle") << "PureWater";
    }
}

TEST(Relics, RedSkullFollowsTheHealthBar) {
    Fight fight{.relics = {"Red Skull", "Vajra"}};
    AbstractPlayer& player = fight.player();
    const auto strength = [&] {
        fight.settle();
        return player.powerAmount("Strength");
    };
    EXPECT_EQ(strength(), 1);
    DamageInfo hit(nullptr, player.maxHp / 2, DamageType::HP_LOSS);
    player.takeHit(hit);
    EXPECT_EQ(strength(), 4);
    player.restoreHp(1);
    player.restoreHp(1);
    EXPECT_EQ(strength(), 1);
    player.takeHit(hit);
    EXPECT_EQ(strength(), 4);
}

TEST(Relics, WhetstoneUpgradesTwoAttacks) {
    const Fight fight{.deck = {"Bash", "Anger", "Cleave", "Clash", "Defend_R"}, .relics = {"Circlet"}};
    RelicLibrary::relicById("Whetstone")->createCopy()->placeInRelicBarAnimated();
    std::vector<std::string> upgraded; // the seed decides which
    for (const auto& card : fight.player().masterDeck.cards)
        if (card->upgraded) upgraded.push_back(card->cardId);
    EXPECT_EQ(upgraded, (std::vector<std::string>{"Clash", "Anger"}));
}

TEST(Relics, ARunFindsEverybodysAndItsOwn) {
    const Fight fight;
    std::vector<std::string> ids;
    RelicLibrary::addTierToPool(ids, RelicTier::COMMON, PlayerClass::DEFECT);
    const RelicList& shared = RelicLibrary::relicsOf(PlayerClass::NONE);
    const auto first =
        std::ranges::find(shared, RelicTier::COMMON, [](const auto& relic) { return relic->tier; });
    EXPECT_EQ(ids.front(), (*first)->relicId);
    EXPECT_EQ(ids.back(), "DataDisk");
    EXPECT_EQ(std::ranges::count(ids, "Red Skull"), 0);
    EXPECT_NE(RelicLibrary::relicById("Nobody's"), RelicLibrary::relicById("Nobody's"));
    EXPECT_EQ(RelicLibrary::relicById("Nobody's")->relicId, "Circlet");
}
