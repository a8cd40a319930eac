#include "game/QuillmarnGame.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

namespace {

// Doubles what potions do.
struct Bark final : AbstractRelic {
    static constexpr RelicRow row{.id = "SacredBark", .image = "", .tier = RelicTier::BOSS};
    Bark() : AbstractRelic(row) {}
    Ref<AbstractRelic> createCopy() const override { return make<Bark>(); }
};

} // namespace

TEST(Potions, EachHasItsTextsAndTellsItsPotency) {
    const Fight fight;
    const auto ids = PotionHelper::buildPotionIdList(PlayerClass::NONE, true);
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
    for (const std::string& id : ids) {
        SCOPED_TRACE(id);
        const auto potion = PotionHelper::potionById(id);
        EXPECT_EQ(potion->potionId, id);
        for (const PowerTip& tip : potion->tips)
            for (const std::string& text : {tip.header, tip.body})
                EXPECT_TRUE(!text.empty() && text.find("MISSING") == text.npos) << text;
        if (potion->potency > 1 && id != "Ambrosia" && id != "EntropicBrew") {
            EXPECT_NE(potion->description.find("#b" + std::to_string(potion->potency)), std::string::npos);
        }
        EXPECT_GT(potion->liquidColor.a + potion->spotsColor.a, 0);
    }
}

TEST(Potions, TheRunHasTheCharactersOwnFirst) {
    const Fight fight;
    PotionHelper::initForClass(PlayerClass::ZEZAZUZI);
    EXPECT_EQ(PotionHelper::potions.front(), "BloodPotion");
    PotionHelper::initForClass(PlayerClass::DEFECT);
    EXPECT_EQ(std::ranges::count(PotionHelper::potions, "BloodPotion"), 0);
    EXPECT_FALSE(PotionHelper::potionById("Potion Slot"));
    EXPECT_EQ(PotionHelper::potionById("Nobody's")->potionId, "Fire Potion");
}

TEST(Potions, DoWhatTheySay) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    const auto use = [&](const char* id, AbstractCreature* target = nullptr) {
        const auto potion = PotionHelper::potionById(id);
        EXPECT_TRUE(potion->isUsableNow());
        potion->applyPotionEffect(target);
        fight.settle();
    };
    const int energy = fight.energy(), cards = player.hand.cardCount(), hp = fight.monster().currentHp;
    use("Block Potion");
    EXPECT_EQ(player.block, 12);
    use("Energy Potion");
    EXPECT_EQ(fight.energy(), energy + 2);
    use("Swift Potion");
    EXPECT_EQ(player.hand.cardCount(), cards + 3);
    use("Fire Potion", &fight.monster());
    EXPECT_EQ(fight.monster().currentHp, hp - 20);
    use("Explosive Potion");
    EXPECT_EQ(fight.monster().currentHp, hp - 30);

    player.currentHp = 10;
    player.maxHp = 79;
    use("BloodPotion");
    EXPECT_EQ(player.currentHp, 25) << "20% of 79, rounded down";

    player.relics.push_back(make<Bark>());
    EXPECT_EQ(PotionHelper::potionById("Block Potion")->potency, 24);
}

TEST(Potions, FillTheBeltFromTheLeft) {
    const Fight fight;
    AbstractPlayer& player = fight.player();
    ASSERT_EQ(player.potionSlots(), 3);
    const Ref<AbstractPotion> second = PotionHelper::potionById("Fire Potion");
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Block Potion").get()));
    EXPECT_TRUE(player.addPotionToBelt(second.get()));
    EXPECT_EQ(second->slot, 1);
    player.emptyPotionSlot(player.potions[0].get());
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion").get()));
    EXPECT_EQ(player.potions[0]->potionId, "Swift Potion");
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion").get()));
    EXPECT_FALSE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion").get()));
}
