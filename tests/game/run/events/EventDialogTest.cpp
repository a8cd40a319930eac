#include "engine/Input_Keys.h"
#include "engine/graphics/Texture.h"
#include "game/QuillmarnGame.h"
#include "game/base/drawing/ImageMaster.h"
#include "support/GameDriver.h"
#include "support/Visit.h"
#include "support/profile.h"

#include <gmock/gmock.h>

#include <tuple>

using namespace quillmarn;
using support::Visit;

TEST(EventDialog, MarksColourAndMoveWholeWords) {
    const auto words = MarkedWord::allOf("#r~é~ NL  @x@ ~~ # #pfoo #wbar");
    using Seen = std::tuple<std::string, WordColor, WordEffect, bool>;
    std::vector<Seen> seen;
    for (const MarkedWord& word : words) seen.emplace_back(word.text, word.color, word.effect, word.endsLine);
    constexpr auto PLAIN = WordColor::DEFAULT;
    constexpr auto STILL = WordEffect::NONE;
    EXPECT_EQ(seen, (std::vector<Seen>{{"é", WordColor::RED, WordEffect::WAVY, false},
                                       {"", PLAIN, STILL, true},
                                       {"x", PLAIN, WordEffect::SHAKY, false},
                                       {"~~", PLAIN, STILL, false},
                                       {"#", PLAIN, STILL, false},
                                       {"foo", WordColor::PURPLE, STILL, false},
                                       {"#wbar", PLAIN, STILL, false}}));
    EXPECT_EQ(MarkedWord::allOf("#pfoo", false)[0].text, "#pfoo");
    EXPECT_EQ(MarkedWord{"階段é"}.letters().size(), 3u);
}

TEST(EventDialog, OpensAlsoWhenItsDelayEndsOnAFrame) {
    support::Run run{.frameLength = 0.25f};
    support::enterEvent("Big Fish");
    run.frames(5);
    EXPECT_FALSE(run.room().event->dialog->isShown);
    run.frames();
    EXPECT_TRUE(run.room().event->dialog->isShown);
}

TEST(EventDialog, ADisabledOptionTellsWhyAndCannotBeTaken) {
    Visit visit{"The Cleric", [](AbstractPlayer& player) { player.gold = 34; }};
    EXPECT_EQ(visit.dialog().options[0].text, "[Be darned] Needs 35 gold.");
    visit.take(0);
    EXPECT_EQ(visit.player().gold, 34);
    EXPECT_EQ(visit.dialog().options.size(), 3u);
}

TEST(EventDialog, AHastySecondTapDoesNotTakeAnOptionOfTheNextPage) {
    Visit visit{"Golden Idol"};
    visit.take(0);
    visit.tap(visit.dialog().options[2].hitbox);
    EXPECT_EQ(visit.player().maxHp, 80);
    visit.take(2);
    EXPECT_EQ(visit.player().maxHp, 74);
}

struct EventByKeys : testing::Test {
    using Keys = engine::Input_Keys;
    QuillmarnGame game;
    support::GameDriver driver{game};

    EventByKeys() {
        driver.frameLength = 0.2f;
        support::waitForProfile(driver);
        support::startBelowMap(1);
    }
    void enter(const char* id) {
        support::enterEvent(id);
        driver.frames(20);
    }
    void press(int key) {
        driver.press(key);
        driver.frames(2);
    }
    bool showsTip() {
        support::RecordingGL& gl = driver.recordingGL;
        ImageMaster::TIP_TIP_TOP->bind();
        const int paper = int(gl.calls.back().arguments[1]);
        gl.clear();
        driver.frames();
        return std::ranges::count(gl.draws, paper, &support::RecordingGL::Draw::texture) > 0;
    }
};

TEST_F(EventByKeys, TheFocusGoesRoundTheOptions) {
    enter("Big Fish");
    // The first press only brings the focus.
    for (const int key : {Keys::UP, Keys::UP, Keys::UP, Keys::ENTER}) press(key);
    EXPECT_EQ(AbstractDungeon::player->maxHp, 85); // the second of three options
}

TEST_F(EventByKeys, TheFocusTellsWhatARelicDoes) {
    enter("Golden Idol");
    for (const bool isRelicOffered : {true, false}) {
        press(Keys::DOWN);
        EXPECT_EQ(showsTip(), isRelicOffered);
    }
}
