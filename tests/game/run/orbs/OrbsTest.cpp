#include "game/run/orbs/Orbs.h"
#include "game/run/actions/OrbActions.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

namespace {

std::string ring(const Fight& fight) {
    std::string ids;
    for (const auto& orb : fight.player().orbs) ids += orb->id + " ";
    return ids;
}

} // namespace

TEST(Orbs, AFullRingEvokesItsFrontOrb) {
    Fight fight{.character = PlayerClass::DEFECT}; // the Defect starts with a Lightning
    const int hp = fight.monster().currentHp;
    fight.run<ChannelAction>(make<Frost>());
    fight.run<ChannelAction>(make<Dark>());
    EXPECT_EQ(ring(fight), "Lightning Frost Dark ");
    fight.run<ChannelAction>(make<Plasma>());
    EXPECT_EQ(ring(fight), "Frost Dark Plasma ");
    EXPECT_EQ(fight.monster().currentHp, hp - 8);
    fight.run<EvokeOrbAction>(1);
    EXPECT_EQ(fight.player().block, 5);
    EXPECT_EQ(ring(fight), "Dark Plasma Empty ");
}

TEST(Orbs, ActEachTurn) {
    Fight fight{.character = PlayerClass::DEFECT, .relics = {"Circlet"}};
    AbstractPlayer& player = fight.player();
    fight.run<ChannelAction>(make<Dark>());
    fight.run<ChannelAction>(make<Plasma>());
    fight.run<ChannelAction>(make<Lightning>());
    const int hp = fight.monster().currentHp;
    fight.endTurn();
    EXPECT_EQ(player.orbs[0]->evokeAmount, 12) << "Dark grows";
    EXPECT_EQ(fight.energy(), 3 + 1) << "Plasma gives energy";
    EXPECT_EQ(fight.monster().currentHp, hp - 3) << "Lightning strikes";
    fight.run<EvokeOrbAction>(2);
    EXPECT_EQ(fight.monster().currentHp, hp - 3 - 12);
    EXPECT_EQ(fight.energy(), 4 + 2);
}

TEST(Orbs, EachTellsWhatItDoes) {
    const Fight fight;
    const Ref<AbstractOrb> orbs[] = {make<Dark>(), make<Frost>(), make<Lightning>(), make<Plasma>(),
                                     make<EmptyOrbSlot>()};
    for (const auto& orb : orbs) {
        SCOPED_TRACE(orb->id);
        EXPECT_EQ((orb->name + orb->description).find("MISSING"), std::string::npos) << orb->description;
        if (orb->evokeAmount > 0) {
            EXPECT_NE(orb->description.find("#b" + std::to_string(orb->evokeAmount)), std::string::npos);
        }
    }
}
