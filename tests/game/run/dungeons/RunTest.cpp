// A run from its first fight on, played without a window.
#include "game/FirstFights.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputHelper.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "support/Fight.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using testing::ElementsAre;
using Dungeon = AbstractDungeon;

namespace {

struct Run : testing::Test {
    support::Fight services; // its own fight is left at once

    Run() {
        QuillmarnGame::metricData = std::make_unique<MetricData>();
        FirstFights::start(PlayerClass::ZEZAZUZI, 1);
    }
    ~Run() override {
        Dungeon::resetRunState();
        QuillmarnGame::dungeon = nullptr;
    }

    template <class Condition> bool framesUntil(Condition condition) {
        for (int frame = 0; frame < 60 * 20; ++frame) {
            if (condition()) return true;
            QuillmarnGame::dungeon->update();
        }
        return condition();
    }
    bool waitForTurn() {
        return framesUntil(
            [] { return Dungeon::player->hand.cardCount() == 5 && !Dungeon::actionManager->currentAction; });
    }
    static void fellMonsters() {
        walk(Dungeon::monstersInRoom()->monsters, [](AbstractMonster& monster) { monster.perish(); });
    }
};

std::vector<std::string> notes;
void note(const char* what) { notes.emplace_back(what); }

struct NoteRelic final : RelicOf<NoteRelic> {
    static constexpr RelicRow row{.id = "Notes", .image = "", .tier = SPECIAL};
    void reactToCombatSetUp() override { note("set up"); }
    void reactToCombatStartBeforeDraw() override { note("before the draw"); }
    void reactToCombatStart() override { note("start"); }
    void reactToTurnStart() override { note("turn"); }
    void reactToTurnStartAfterDraw() override { note("after the draw"); }
    void reactToCombatWon() override { note("won"); }
};

// Makes rare cards three times as likely.
struct Magnet final : RelicOf<Magnet> {
    static constexpr RelicRow row{.id = "Magnet", .image = "", .tier = SPECIAL};
    int adjustRareCardChance(int chance) override { return chance * 3; }
    bool isGlowing() const { return flashTimer > 0; }
};

} // namespace

TEST_F(Run, TheSeedDecidesWhomOneMeetsAndWhatOneDraws) {
    const auto describe = [&](int64_t seed) {
        FirstFights::start(PlayerClass::ZEZAZUZI, seed);
        EXPECT_TRUE(waitForTurn());
        std::string story = Dungeon::relicRng->counter > 0 ? "" : "no relics were shuffled; ";
        for (const std::string& key : Dungeon::monsterList) story += key + ", ";
        for (const auto& monster : Dungeon::monstersInRoom()->monsters)
            story += std::to_string(monster->maxHp) + monster->moveLabel + ", ";
        for (const auto& card : Dungeon::player->hand.cards) story += card->cardId + " ";
        return story;
    };
    const std::string first = describe(1);
    EXPECT_EQ(first, describe(1));
    EXPECT_NE(first, describe(2));
}

TEST_F(Run, EachFloorHasStreamsOfItsOwn) {
    const auto nextValues = [] {
        return std::vector{Dungeon::monsterHpRng->randomLong(), Dungeon::aiRng->randomLong(),
                           Dungeon::shuffleRng->randomLong(), Dungeon::cardRandomRng->randomLong(),
                           Dungeon::miscRng->randomLong()};
    };
    Dungeon::floorNum = 5;
    Dungeon::createFloorRngs();
    EXPECT_THAT(nextValues(), testing::Each(Random(1 + 5).randomLong()));

    // What a run draws during the whole climb goes on where it was.
    const int32_t drawn = Dungeon::monsterRng->counter;
    EXPECT_GT(drawn, 0);
    EXPECT_EQ(Dungeon::monsterRng->randomLong(), Random(1, drawn).randomLong());
}

TEST_F(Run, AFightTellsEverybodyInOrder) {
    FirstFights::prepareRun(PlayerClass::ZEZAZUZI, 1);
    Dungeon::player->relics = {make<NoteRelic>()};
    notes.clear();
    FirstFights::enterNextFight();
    EXPECT_THAT(notes, ElementsAre("set up"));
    ASSERT_TRUE(waitForTurn());
    EXPECT_THAT(notes, ElementsAre("set up", "before the draw", "start", "turn", "after the draw"));
    fellMonsters();
    framesUntil([] { return Dungeon::roomOfCurrentNode()->phase == RoomPhase::COMPLETE; });
    EXPECT_EQ(notes.back(), "won");
}

TEST_F(Run, AWonFightLeadsToTheNextAndIsForgotten) {
    ASSERT_TRUE(waitForTurn());
    const Ref<AbstractMonster> fallen = Dungeon::monstersInRoom()->monsters.front();
    const Ref<AbstractRoom> room = Dungeon::roomOfCurrentNode();
    Dungeon::player->currentHp = 50;
    fellMonsters();
    ASSERT_TRUE(framesUntil([&] { return room->phase == RoomPhase::COMPLETE; }));
    ASSERT_FALSE(room->rewards.empty());
    EXPECT_EQ(room->rewards.front()->type, RewardType::GOLD);
    EXPECT_EQ(room->rewards.front()->goldAmount, 12); // the first gold of this seed, and no potion
    EXPECT_EQ(room->rewards.size(), 1u);
    EXPECT_EQ(AbstractRoom::potionChanceBonus, 10);

    ASSERT_TRUE(framesUntil([] { return Dungeon::floorNum == 2; }));
    ASSERT_TRUE(waitForTurn());
    EXPECT_EQ(Dungeon::player->currentHp, 50 + 6); // Burning Blood
    EXPECT_EQ(room->refCount(), 1);
    EXPECT_EQ(fallen->refCount(), 1);
}

// As when a saved run names one that no longer exists.
TEST_F(Run, AFightAgainstNobodyIsOverAtOnce) {
    Dungeon::monstersInRoom()->monsters.clear();
    EXPECT_TRUE(framesUntil([] { return Dungeon::floorNum == 2; }));
}

TEST_F(Run, AfterADefeatAnotherRunBegins) {
    ASSERT_TRUE(waitForTurn());
    const Ref<AbstractPlayer> fallen = Dungeon::player;
    AbstractPlayer::customMods = {"Blight Chests"};
    services.run<LoseHPAction>(fallen.get(), nullptr, 999);
    ASSERT_TRUE(framesUntil([&] { return Dungeon::player != fallen; }));
    ASSERT_TRUE(waitForTurn());
    EXPECT_EQ(Dungeon::player->currentHp, Dungeon::player->maxHp);
    EXPECT_EQ(Dungeon::floorNum, 1);
    EXPECT_FALSE(Dungeon::isScreenUp);
    EXPECT_TRUE(AbstractPlayer::customMods.empty());
    EXPECT_EQ(fallen->refCount(), 1);
}

TEST_F(Run, RelicsThatMakeACardRareGlow) {
    const struct {
        int roll;
        bool applyRelics;
        CardRarity rarity;
        bool glows;
    } CASES[] = {{2, true, CardRarity::RARE, false},      {3, true, CardRarity::RARE, true},
                 {8, true, CardRarity::RARE, true},       {9, true, CardRarity::UNCOMMON, false},
                 {3, false, CardRarity::UNCOMMON, false}, {39, false, CardRarity::UNCOMMON, false},
                 {40, false, CardRarity::COMMON, false},  {46, true, CardRarity::COMMON, false}};
    for (const auto& [roll, applyRelics, rarity, glows] : CASES) {
        const Ref<Magnet> magnet = make<Magnet>();
        Dungeon::player->relics = {magnet};
        EXPECT_EQ(Dungeon::roomOfCurrentNode()->cardRarityForAdjusted(roll, applyRelics), rarity) << roll;
        EXPECT_EQ(magnet->isGlowing(), glows) << roll;
    }
}

TEST_F(Run, TheEndTurnButtonIsTappedOrHeld) {
    const struct {
        bool wantsLongPress;
        int frames;
        bool endsTurn;
    } CASES[] = {{false, 2, true}, {true, 2, false}, {true, 18, false}, {true, 30, true}};
    for (const auto& [wantsLongPress, frames, endsTurn] : CASES) {
        FirstFights::start(PlayerClass::ZEZAZUZI, 1);
        EndTurnButton& button = *Dungeon::overlayMenu->endTurnButton;
        ASSERT_TRUE(framesUntil([&] { return button.isEnabled; }));
        for (int frame = 0; frame < 60; ++frame) button.update(); // it slides in
        Settings::longPressEnabled = wantsLongPress;
        InputHelper::mX = 1640;
        InputHelper::mY = 210;
        button.update();
        InputHelper::isMouseDown = InputHelper::justClickedLeft = true;
        for (int frame = 0; frame < frames; ++frame) {
            button.update();
            InputHelper::justClickedLeft = false;
        }
        InputHelper::isMouseDown = false;
        InputHelper::justReleasedClickLeft = true;
        button.update();
        InputHelper::justReleasedClickLeft = false;
        EXPECT_EQ(Dungeon::player->endTurnQueued, endsTurn) << wantsLongPress << " " << frames;
        EXPECT_EQ(button.isEnabled, !endsTurn);
    }
    Settings::longPressEnabled = false;
}

// ---- effects

namespace {

struct Spark final : AbstractGameEffect {
    Spark(
        int life, std::function<void()> onUpdate = [] {})
        : life(life), onUpdate(std::move(onUpdate)) {}
    void update() override {
        ++updates;
        onUpdate();
        done = --life <= 0;
    }
    void render(SpriteBatch&) override {}

    int life, updates = 0;
    std::function<void()> onUpdate;
};

} // namespace

TEST_F(Run, EffectsMayAddOthersWhileTheyAreUpdated) {
    const Ref<Spark> added = make<Spark>(2), queued = make<Spark>(2);
    const Ref<Spark> first = make<Spark>(1, [&] {
        showEffect(added);
        queueEffect(queued);
    });
    Dungeon::effectList = {first};
    QuillmarnGame::dungeon->update();
    EXPECT_EQ(added->updates, 1);
    EXPECT_EQ(queued->updates, 0);
    QuillmarnGame::dungeon->update();
    EXPECT_EQ(first->updates, 1);
    EXPECT_EQ(added->updates, 2);
    EXPECT_EQ(queued->updates, 1);
    EXPECT_THAT(Dungeon::effectList, testing::Not(testing::Contains(first)));
}
