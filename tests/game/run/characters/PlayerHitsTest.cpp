#include "game/content/potions/PotionOf.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/cards/DamageInfo.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;

namespace {

struct PlayerHits : testing::Test {
    support::Fight fight;
    AbstractPlayer& player = fight.player();

    void SetUp() override { player.currentHp = player.maxHp = 80; }
    void hit(int damage, DamageType type = DamageType::NORMAL) {
        player.takeHit(*make<DamageInfo>(&fight.monster(), damage, type));
    }
    void hold(Ref<AbstractRelic> relic) { player.relics.push_back(relic); }
};

TEST_F(PlayerHits, BlockGoesFirstUnlessHitPointsAreLostOutright) {
    struct Case {
        int block, damage;
        DamageType type;
        int blockLeft, lost;
    };
    for (const Case& each :
         {Case{0, 6, DamageType::NORMAL, 0, 6}, Case{10, 6, DamageType::NORMAL, 4, 0},
          Case{6, 6, DamageType::THORNS, 0, 0}, Case{4, 6, DamageType::NORMAL, 0, 2},
          Case{10, 6, DamageType::HP_LOSS, 10, 6}, Case{0, -3, DamageType::NORMAL, 0, 0}}) {
        player.currentHp = 80;
        player.block = each.block;
        hit(each.damage, each.type);
        EXPECT_EQ(player.block, each.blockLeft) << each.block << " block, " << each.damage << " damage";
        EXPECT_EQ(80 - player.currentHp, each.lost) << each.block << " block, " << each.damage << " damage";
    }
    EXPECT_EQ(player.damagedThisCombat, 3);
    EXPECT_EQ(GameActionManager::hpLossThisCombat, 6);
}

// A relic that only logs what it is told.
struct Watcher final : RelicOf<Watcher> {
    static constexpr RelicRow row{.id = "Watcher", .image = "", .tier = COMMON};
    void reactToHealthLow() override { log += "low "; }
    void reactToHealthRestored() override { log += "restored "; }
    void reactToHpLost(int damage) override { log += std::to_string(damage) + " "; }
    std::string log;
};

TEST_F(PlayerHits, RelicsHearOfHalfTheHitPointsOncePerCrossing) {
    const auto relic = make<Watcher>();
    hold(relic);
    hit(39);
    hit(1);
    hit(1);
    player.restoreHp(1);
    player.restoreHp(1);
    player.restoreHp(1);
    hit(5);
    EXPECT_EQ(relic->log, "39 1 low 1 restored 5 low ");
}

struct Tail final : RelicOf<Tail> {
    static constexpr RelicRow row{.id = "Lizard Tail", .image = "", .tier = RARE};
    void fireSpecialTrigger() override {
        counter = -2;
        player()->restoreHp(40);
    }
};
struct Bloom final : RelicOf<Bloom> {
    static constexpr RelicRow row{.id = "Mark of the Bloom", .image = "", .tier = SPECIAL};
};
struct Fairy final : PotionOf<Fairy> {
    static constexpr PotionRow row{.id = "FairyPotion", .size = S, .potency = 30};
    void use() { player()->restoreHp(24); }
};

TEST_F(PlayerHits, AFairySavesBeforeATailAndEachOnlyOnce) {
    const auto tail = make<Tail>();
    hold(tail);
    player.addPotionToBelt(make<Fairy>());
    const int free = player.potionSlots() - 1;
    int deaths = 0;
    const auto before = std::exchange(AbstractPlayer::onDeath, [&] { ++deaths; });

    hit(100);
    EXPECT_EQ(player.currentHp, 24);
    EXPECT_EQ(tail->counter, -1);
    EXPECT_EQ(
        std::ranges::count(player.potions, "Potion Slot", [](const auto& each) { return each->potionId; }),
        free + 1);
    hit(100);
    EXPECT_EQ(player.currentHp, 40);
    hit(100);
    hit(100); // another hit in the frame of the death
    EXPECT_TRUE(player.dead);
    EXPECT_EQ(deaths, 1);
    AbstractPlayer::onDeath = before;
}

TEST_F(PlayerHits, NothingSavesWhoeverIsMarked) {
    const auto before = std::exchange(AbstractPlayer::onDeath, [] {});
    hold(make<Bloom>());
    hold(make<Tail>());
    player.addPotionToBelt(make<Fairy>());
    player.block = 5;
    hit(85);
    EXPECT_TRUE(player.dead);
    EXPECT_EQ(player.block, 0);
    AbstractPlayer::onDeath = before;
}

TEST_F(PlayerHits, BlockEndsAt999) {
    player.gainBlock(1000);
    player.gainBlock(5);
    EXPECT_EQ(player.block, 999);
    player.loseBlockAmount(1000);
    EXPECT_EQ(player.block, 0);
}

TEST_F(PlayerHits, HitPointsStayWithinTheirMaximum) {
    hit(30);
    player.raiseMaxHp(10);
    EXPECT_EQ(player.maxHp, 90);
    EXPECT_EQ(player.currentHp, 60);
    player.lowerMaxHp(50);
    EXPECT_EQ(player.currentHp, 40);
    player.lowerMaxHp(100);
    EXPECT_EQ(player.maxHp, 1);
    EXPECT_EQ(player.currentHp, 1);
}

} // namespace
