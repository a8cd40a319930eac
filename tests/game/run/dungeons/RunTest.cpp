// A run from its first fight on, played without a window.
#include "support/Run.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/vfx/AbstractGameEffect.h"

#include <gmock/gmock.h>

#include <set>

using namespace quillmarn;
using testing::ElementsAre;
using Dungeon = AbstractDungeon;

namespace {

struct ARun : testing::Test, support::Run {
    ARun() { goOn(); }

    // Goes to a room that the map really has, and has again after a reload.
    void goToFirst(RoomKind kind) {
        const std::vector<MapRoomNode*> nodes = nodesOnWays(Dungeon::actMap);
        const MapRoomNode& node = **std::ranges::find_if(nodes, [=](auto* it) { return it->isOfKind(kind); });
        if (node.y > 0) Dungeon::currMapNode = node.parentList.front();
        goTo(node.x);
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

// A relic that makes rare cards three times as likely.
struct Magnet final : RelicOf<Magnet> {
    static constexpr RelicRow row{.id = "Magnet", .image = "", .tier = SPECIAL};
    int adjustRareCardChance(int chance) override { return chance * 3; }
    bool isGlowing() const { return flashTimer > 0; }
};

} // namespace

TEST_F(ARun, TheSeedDecidesWhomOneMeetsAndWhatOneDraws) {
    const auto describe = [&](int64_t newSeed) {
        restart(newSeed);
        goOn();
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

TEST_F(ARun, EachFloorHasStreamsOfItsOwn) {
    const auto nextValues = [] {
        return std::vector{Dungeon::monsterHpRng->randomLong(), Dungeon::aiRng->randomLong(),
                           Dungeon::shuffleRng->randomLong(), Dungeon::cardRandomRng->randomLong(),
                           Dungeon::miscRng->randomLong()};
    };
    Dungeon::floorNum = 5;
    Dungeon::createFloorRngs();
    EXPECT_THAT(nextValues(), testing::Each(Random(1 + 5).randomLong()));

    // Streams that belong to the whole run go on where they were.
    const int32_t drawn = Dungeon::monsterRng->counter;
    EXPECT_GT(drawn, 0);
    EXPECT_EQ(Dungeon::monsterRng->randomLong(), Random(1, drawn).randomLong());
}

TEST_F(ARun, AFightTellsEverybodyInOrder) {
    restart(1);
    Dungeon::player->relics = {make<NoteRelic>()};
    notes.clear();
    Dungeon::enterRoom(nextNodes().front());
    EXPECT_THAT(notes, ElementsAre("set up"));
    settle();
    EXPECT_THAT(notes, ElementsAre("set up", "before the draw", "start", "turn", "after the draw"));
    winFight();
    EXPECT_EQ(notes.back(), "won");
}

TEST_F(ARun, AWonFightLeadsToTheNextAndIsForgotten) {
    const Ref<AbstractMonster> fallen = Dungeon::monstersInRoom()->monsters.front();
    const Ref<AbstractRoom> room = Dungeon::roomOfCurrentNode();
    Dungeon::player->currentHp = 50;
    winFight();
    ASSERT_FALSE(room->rewards.empty());
    EXPECT_EQ(room->rewards.front()->type, RewardType::GOLD);
    EXPECT_EQ(room->rewards.front()->goldAmount, 12); // the first gold of this seed, and no potion
    EXPECT_EQ(room->rewards.size(), 1u);
    EXPECT_EQ(AbstractRoom::potionChanceBonus, 10);

    goOn();
    EXPECT_EQ(Dungeon::player->currentHp, 50 + 6); // Burning Blood
    EXPECT_EQ(fallen->refCount(), 1);

    AbstractRoom::potionChanceBonus = 60;
    winFight();
    EXPECT_EQ(AbstractRoom::potionChanceBonus, 50); // the potion among the rewards has lowered this bonus
}

TEST_F(ARun, AFlightEndsNoLaterFight) {
    PotionHelper::potionById("SmokeBomb")->applyPotionEffect(nullptr);
    winFight();
    goOn();
    frames(300);
    EXPECT_FALSE(room().battleOver);
}

TEST_F(ARun, WhatAFightBringsIsThereOnceAfterAReload) {
    const struct {
        const char *mod, *relic;
        std::optional<RoomKind> kind; // none: the boss
        int relics, cardRows, curses;
    } CASES[] = {{"Vintage", "Prayer Wheel", RoomKind::MONSTER, 1, 2, 0},
                 {"Vintage", "Prayer Wheel", RoomKind::ELITE, 1, 1, 0},
                 {"Elite Swarm", "Black Star", RoomKind::ELITE, 2, 1, 0},
                 {"Cursed Run", "Anchor", {}, 0, 1, 1}}; // the curse still flies at the save
    for (const auto& [mod, relic, kind, relics, cardRows, curses] : CASES) {
        mods = {mod};
        restart(1);
        giveRelic(relic);
        const int cards = player().masterDeck.cardCount();
        kind ? goToFirst(*kind) : goToBoss();
        winFight();
        for (const bool closes : {false, true}) {
            SCOPED_TRACE(mod + std::to_string(closes));
            if (closes) reload();
            frames(200);
            const auto& rows = Dungeon::combatRewardScreen->rewards;
            EXPECT_EQ(std::ranges::count(rows, RewardType::RELIC, &RewardItem::type), relics);
            EXPECT_EQ(std::ranges::count(rows, RewardType::CARD, &RewardItem::type), cardRows);
            EXPECT_EQ(player().masterDeck.cardCount(), cards + curses);
        }
    }
}

TEST_F(ARun, WithoutAnEndCountsOn) {
    Settings::isEndless = true;
    for (const char* act : {"DurAriv", "VerOvidev", "Vadidova"}) {
        beginAct(act);
        enter(RoomKind::ELITE);
        winFight();
    }
    Settings::isEndless = false;
    EXPECT_EQ(CurrentRun::elites1Slain, 1);

    CurrentRun::playtime = 7 * 24 * 3600;
    const auto before = CurrentRun::playtime;
    frames(120);
    EXPECT_NEAR(CurrentRun::playtime - before, 2, 0.1f);
}

TEST_F(ARun, TheEliteWithTheKeyHasOneOfFourGifts) {
    hasFinalAct = true;
    std::set<std::string> gifts;
    for (int64_t newSeed = 1; newSeed <= 16; ++newSeed) {
        restart(newSeed);
        Dungeon::eliteMonsterList = {"Gremlin Nob"};
        nextNodes().front()->holdsEmeraldKey = true;
        enter(RoomKind::ELITE);
        const AbstractMonster& elite = *room().monsters->monsters.front();
        std::string gift = elite.maxHp > 100 ? "HP" : "";
        for (const auto& power : elite.powers) gift += power->id + std::to_string(power->amount);
        gifts.insert(gift);
    }
    EXPECT_THAT(gifts, ElementsAre("HP", "Metallicize4", "Regenerate3", "Strength2"));
}

// As when a saved run names an encounter that no longer exists.
TEST_F(ARun, AFightAgainstNobodyIsOverAtOnce) {
    Dungeon::monstersInRoom()->monsters.clear();
    EXPECT_TRUE(framesUntil([] { return !Dungeon::inCombat(); }));
}

TEST_F(ARun, NothingOfItReachesTheNext) {
    const auto firstSave = [&] {
        restart(1);
        goOn();
        QuillmarnGame::playtime = 0;
        return saveText(SaveFile(SaveFile::SaveType::ENTER_ROOM));
    };
    const std::string untouched = firstSave();
    const Ref<AbstractPlayer> fallen = Dungeon::player;
    winFight();
    enter(RoomKind::EVENT);
    enter(RoomKind::ELITE);
    AbstractPlayer::customMods = {"Blight Chests"};
    Settings::hasRubyKey = Settings::isEndless = Settings::seedSet = true;
    RemovalCost::purgeCost = 100;
    CardHelper::obtainedCards["Bash"] = 1;
    Dungeon::rollCardReward();
    queueLast<LoseHPAction>(fallen.get(), nullptr, 999);
    ASSERT_TRUE(framesUntil([&] { return fallen->dead; }));

    EXPECT_EQ(firstSave(), untouched);
    EXPECT_FALSE(Dungeon::isScreenUp);
    EXPECT_EQ(fallen->refCount(), 1);
}

TEST_F(ARun, RelicsThatMakeACardRareGlow) {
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

TEST_F(ARun, TheEndTurnButtonIsTappedOrHeld) {
    const struct {
        bool wantsLongPress;
        int frames;
        bool endsTurn;
        bool isHeldSinceConfirm = false; // the key, whose press a screen has taken
    } CASES[] = {
        {false, 2, true}, {true, 2, false}, {true, 18, false}, {true, 30, true}, {true, 30, false, true}};
    for (const auto& [wantsLongPress, frames, endsTurn, isHeldSinceConfirm] : CASES) {
        restart(1);
        goOn();
        EndTurnButton& button = *Dungeon::overlayMenu->endTurnButton;
        ASSERT_TRUE(framesUntil([&] { return button.isEnabled; }));
        for (int frame = 0; frame < 60; ++frame) button.update(); // the button slides in
        Settings::longPressEnabled = wantsLongPress;
        InputHelper::mX = 1640;
        InputHelper::mY = 210;
        button.update();
        CInputActionSet::proceed.pressed = isHeldSinceConfirm;
        InputHelper::isMouseDown = InputHelper::justClickedLeft = !isHeldSinceConfirm;
        for (int frame = 0; frame < frames; ++frame) {
            button.update();
            InputHelper::justClickedLeft = false;
        }
        InputHelper::isMouseDown = CInputActionSet::proceed.pressed = false;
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

TEST_F(ARun, EffectsMayAddOthersWhileTheyAreUpdated) {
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
