#include "game/run/daily/ModHelper.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;

namespace {

struct RunModifiers : testing::Test {
    support::Fight fight;
    ~RunModifiers() override { ModHelper::setMods({}); }
};

TEST_F(RunModifiers, LethalityAndTerminalArmThePlayerToo) {
    ModHelper::setMods({"Lethality", "Terminal"});
    fight.player().prepareForCombat();
    fight.settle();
    EXPECT_EQ(fight.player().powerAmount("Strength"), 3);
    EXPECT_EQ(fight.player().powerAmount("Plated Armor"), 5);
}

} // namespace
