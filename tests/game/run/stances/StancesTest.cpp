#include "game/content/cards/CardOf.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/stances/AbstractStance.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

// Notes the stances that it is told of.
struct Listener final : CardOf<Listener, CardColor::PURPLE, CardType::SKILL> {
    static constexpr auto row = basic("Listener", SELF, {.cost = 1});
    void play() {}
    void stanceChangedNotice(AbstractStance& stance) override { heard.push_back(stance.id); }
    std::vector<std::string> heard;
};

TEST(Stances, TellTheDiscardPile) {
    Fight fight;
    const auto discarded = make<Listener>(), held = make<Listener>();
    fight.player().discardPile.putOnTop(discarded);
    fight.player().hand.putOnTop(held);
    fight.run<ChangeStanceAction>("Calm");
    fight.run<ChangeStanceAction>("Calm");
    EXPECT_EQ(discarded->heard, std::vector<std::string>{"Calm"});
    EXPECT_TRUE(held->heard.empty());
}

TEST(Stances, ChangeDamageAndGiveEnergy) {
    Fight fight{.hand = {"Strike_R", "Strike_R", "Strike_R"}};
    const auto strike = [&] {
        const int hp = fight.monster().currentHp = 40;
        fight.play("Strike_R");
        return hp - fight.monster().currentHp;
    };
    EXPECT_EQ(strike(), 6);
    EXPECT_EQ(fight.energy(), 2);

    fight.run<ChangeStanceAction>("Calm");
    fight.run<ChangeStanceAction>("Calm");
    EXPECT_EQ(fight.energy(), 2) << "the same stance again is no change";
    fight.run<ChangeStanceAction>("Wrath");
    EXPECT_EQ(fight.energy(), 4) << "leaving Calm";
    EXPECT_EQ(strike(), 12);
    DamageInfo taken(&fight.monster(), 7);
    taken.applyModifiers(fight.monster(), fight.player());
    EXPECT_EQ(taken.output, 14);

    fight.run<ChangeStanceAction>("Divinity");
    EXPECT_EQ(fight.energy(), 3 + 3);
    EXPECT_EQ(strike(), 18);
    fight.endTurn();
    EXPECT_EQ(fight.player().stance->id, "Neutral");

    fight.run<ChangeStanceAction>("Nowhere");
    EXPECT_EQ(fight.player().stance->id, "Neutral");
}
