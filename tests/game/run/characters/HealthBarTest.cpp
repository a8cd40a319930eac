#include "engine/graphics/Pixmap.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/InputHelper.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "support/DrawingTest.h"
#include "support/Fight.h"

using namespace quillmarn;

namespace {

// Draws only the middle pieces of the health bars, and reads how wide they are.
struct HealthBar : support::DrawingTest {
    support::Fight fight;
    AbstractPlayer& player = fight.player();
    float fullWidth = 0; // of the first bar that is seen

    void SetUp() override {
        engine::Engine::gl = &gl;
        ImageMaster::COMBAT_BODY_7 =
            std::make_shared<engine::Texture>(engine::Pixmap(1, 1, engine::Format::RGBA8888));
        player.currentHp = player.maxHp = 40;
        player.refreshHealthBarTarget();
    }
    void TearDown() override { ImageMaster::COMBAT_BODY_7 = nullptr; }

    // The bars' widths in hit points: the background, what was lost just now, what is left.
    std::vector<int> widths() {
        engine::SpriteBatch batch;
        gl.clear();
        batch.begin();
        player.drawHealthBar(batch);
        batch.end();
        std::vector<int> hitPoints;
        for (const auto& draw : gl.draws)
            for (size_t quad = 0; quad + 20 <= draw.vertices.size(); quad += 20) {
                const float width = draw.vertices[quad + 10] - draw.vertices[quad];
                if (fullWidth == 0) fullWidth = width;
                hitPoints.push_back(int(std::lround(width / fullWidth * float(player.maxHp))));
            }
        return hitPoints;
    }
    void wait(float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) player.stepBars();
    }
};

TEST_F(HealthBar, WhatWasLostFollowsAMomentLater) {
    EXPECT_EQ(widths(), (std::vector{40, 40}));
    EXPECT_LT(fullWidth, player.hitbox.width) << "or it would run into a neighbour's";
    player.takeHit(*make<DamageInfo>(nullptr, 10));
    EXPECT_EQ(widths(), (std::vector{40, 40, 30}));
    wait(1.1f);
    EXPECT_EQ(widths(), (std::vector{40, 40, 30}));
    wait(2);
    EXPECT_EQ(widths(), (std::vector{40, 30, 30}));
    player.restoreHp(5);
    EXPECT_EQ(widths(), (std::vector{40, 35, 35})) << "healing shows at once";
}

TEST_F(HealthBar, TheEndOfItShowsWhatPoisonWillTake) {
    const auto afterPoison = [&] { return widths().back(); };
    player.addPowerInstance(make<PoisonPower>(&player, 5).get());
    EXPECT_EQ(afterPoison(), 35);
    player.addPowerInstance(make<IntangiblePlayerPower>(&player, 1).get());
    EXPECT_EQ(afterPoison(), 39);
}

TEST_F(HealthBar, PowersPastItsEndCanBePointedAt) {
    for (const char* id : {"Strength", "Dexterity", "Thorns", "Weakened", "Vulnerable", "Frail", "Poison"})
        player.addPowerInstance(PowerLibrary::build(id, &player, 2).get());
    widths(); // draws the icons
    InputHelper::mX = int(player.hitbox.x + player.hitbox.width + 10 * Settings::scale);
    InputHelper::mY = int(player.hitbox.y - 50 * Settings::scale);
    fight.frames();
    EXPECT_TRUE(player.healthHitbox.hovered);
    InputHelper::mX = InputHelper::mY = 0;
}

TEST_F(HealthBar, AnIconGlowsOnlyWhileItsPowerIsNew) {
    files.contents["powers/powers.atlas"] = "\npage.png\nsize: 1,1\nformat: RGBA8888\nfilter: Linear,Linear\n"
                                            "repeat: none\n48/strength\n  rotate: false\n  xy: 0, 0\n  size: "
                                            "1, 1\n  orig: 1, 1\n  offset: 0, 0\n  index: -1\n";
    files.contents["powers/page.png"] = support::ktx(1, 1, 4, "\xff\xff\xff\xff");
    engine::Engine::files = &files;
    AbstractPower::loadPowerAtlas();
    for (AbstractCreature* creature :
         {static_cast<AbstractCreature*>(&player), static_cast<AbstractCreature*>(&fight.monster())}) {
        const auto strength = make<StrengthPower>(creature, 2);
        creature->addPowerInstance(strength.get());
        strength->flashIcon();
        const auto icons = [&] {
            engine::SpriteBatch batch;
            gl.clear();
            batch.begin();
            strength->drawIcon(batch, 0, 0, Color::WHITE);
            batch.end();
            size_t quads = 0;
            for (const auto& draw : gl.draws) quads += draw.vertices.size() / 20;
            return quads;
        };
        EXPECT_EQ(icons(), 2u);
        fight.frames(150);
        EXPECT_EQ(icons(), 1u) << creature->id;
    }
}

} // namespace
