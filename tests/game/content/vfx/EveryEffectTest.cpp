#include "everyEffect.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/menus/mainMenu/TitleBackground.h"
#include "game/menus/saveSlots/SaveSlotScreen.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/screens/end/ZereUnlockScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "support/PlayedRoom.h"
#include "support/Visit.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using support::EffectCase;

namespace {

class EveryEffect : public testing::TestWithParam<int> {
protected:
    static constexpr int LONGEST = 30, TOLD_AFTER = 3; // seconds

    void enter(const Ref<AbstractRoom>& room) {
        played.driver.frameLength = 0.1f;
        played.enter(room);
        played.driver.frameLength = 1.f / float(GetParam());
        played.driver.frames();
    }
    void fight(const char* encounter) {
        Dungeon::monsterList = {encounter, encounter};
        Dungeon::player->currentHp = Dungeon::player->maxHp = 900;
        enter(make<MonsterRoom>());
    }
    // Ends the first life of a boss that has two: with the second its wings of fire light up.
    AbstractMonster& lightWingsOfFire() {
        fight("Awakened One");
        AbstractMonster& boss = *Dungeon::monstersInRoom()->monsters.back();
        DamageInfo lastBlow(Dungeon::player, 999);
        boss.takeHit(lastBlow);
        boss.switchState("REBIRTH");
        return boss;
    }

    // Runs an effect by itself: nothing else of the game moves or is drawn.
    void runToItsEnd(const EffectCase& effect) {
        SCOPED_TRACE(effect.name);
        SpriteBatch batch;
        for (auto* list : LISTS) list->clear();
        effect.start();
        bool wasSeen = false;
        for (int frame = 0; frame < LONGEST * GetParam() && isAnyLeft(); ++frame) {
            if (effect.end && frame == TOLD_AFTER * GetParam()) effect.end();
            played.driver.recordingGL.clear();
            for (auto* list : {&Dungeon::topLevelEffects, &Dungeon::effectList}) updateEffects(*list);
            for (auto& queued : std::exchange(Dungeon::effectsQueue, {})) showEffect(queued);
            for (auto& queued : std::exchange(Dungeon::topLevelEffectsQueue, {})) showTopEffect(queued);
            draw(batch);
            ASSERT_TRUE(drewOnlyNumbers()) << "in frame " << frame;
            wasSeen |= !played.driver.recordingGL.draws.empty();
        }
        EXPECT_FALSE(isAnyLeft());
        EXPECT_TRUE(wasSeen || !effect.isSeen);
    }

    // Runs the whole game until all effects that appear in the first `seconds` are over.
    void watch(const char* what, int seconds) {
        SCOPED_TRACE(what);
        std::set<Ref<AbstractGameEffect>> shown;
        for (int frame = 0; frame < LONGEST * GetParam(); ++frame) {
            played.driver.recordingGL.clear();
            played.driver.frames();
            ASSERT_TRUE(drewOnlyNumbers()) << "in frame " << frame;
            std::erase_if(shown, [](const auto& effect) { return effect->done; });
            if (frame < seconds * GetParam())
                for (const auto* list : LISTS) shown.insert(list->begin(), list->end());
            else if (shown.empty())
                return;
        }
        ADD_FAILURE() << shown.size() << " effects do not end";
    }

    support::PlayedRoom played;

private:
    static constexpr std::array LISTS{&Dungeon::effectList, &Dungeon::effectsQueue, &Dungeon::topLevelEffects,
                                      &Dungeon::topLevelEffectsQueue};

    static bool isAnyLeft() {
        return std::ranges::any_of(LISTS, [](const auto* list) { return !list->empty(); });
    }
    static void draw(SpriteBatch& batch) {
        batch.begin();
        for (const auto* list : LISTS)
            for (const auto& effect : *list) {
                effect->render(batch);
                effect->renderAt(batch, 500, 500);
                if (auto* flame = dynamic_cast<FlameAnimationEffect*>(effect.get()))
                    flame->renderScaled(batch, 500, 500, 1);
            }
        batch.end();
    }
    bool drewOnlyNumbers() const {
        for (const auto& draw : played.driver.recordingGL.draws)
            for (const float number : draw.vertices)
                if (!std::isfinite(number)) return false;
        return true;
    }
};

TEST_P(EveryEffect, IsSeenAndEndsAndDrawsOnlyAtPlacesThatAreNumbers) {
    fight("Cultist");
    for (const EffectCase& effect : support::everyEffect()) runToItsEnd(effect);
    for (const EffectCase& effect : support::everyCampfireEffect()) {
        enter(make<RestRoom>());
        runToItsEnd(effect);
    }
}

TEST_P(EveryEffect, ThatOnlyItsUserKnowsDoesLikewise) {
    fight("Time Eater");
    AbstractMonster* const monster = Dungeon::monstersInRoom()->monsters.front().get();
    monster->findPower("Time Warp")->amount = 9; // the third card ends the turn
    for (const char* id : {"Insight", "Omega", "Reaper"}) {
        const Ref<AbstractCard> card = CardLibrary::newCardCopy(id);
        card->freeToPlayOnce = true;
        Dungeon::player->hand.putOnTop(card);
        Dungeon::actionManager->enqueueCardPlay({card.get(), monster});
    }
    watch("cards", 4);
    EXPECT_TRUE(Dungeon::player->holdsPower("OmegaPower"));
    fight("Nemesis");
    Dungeon::player->addPotionToBelt(PotionHelper::potionById("FairyPotion")); // the new potion flashes
    watch("Nemesis", 1);
    lightWingsOfFire();
    watch("Awakened One", 1);
    CardLibrary::newCardCopy("FameAndFortune")->onOptionChosen();
    watch("a wish for gold", 1);
    support::enterEvent("Drelt Heart");
    for (int page = 0; page < 2; ++page) Dungeon::roomOfCurrentNode()->event->handleOption(0);
    watch("blows on the heart", 2);
    support::enterEvent("The Cleric");
    watch("an event", 1);
}

TEST_P(EveryEffect, OfTheWingsOfFireEndsAsFastAsItComes) {
    AbstractMonster& boss = lightWingsOfFire();
    const auto drawnAfter = [&](int seconds) {
        for (int frame = 0; frame < seconds * GetParam(); ++frame) boss.updateMonster();
        played.driver.recordingGL.clear();
        SpriteBatch batch;
        batch.begin();
        boss.draw(batch);
        batch.end();
        int numbers = 0;
        for (const auto& draw : played.driver.recordingGL.draws) numbers += int(draw.vertices.size());
        return numbers;
    };
    const int bare = drawnAfter(0), wings = drawnAfter(3) - bare;
    EXPECT_NEAR(drawnAfter(6) - bare, wings, wings / 4);
    EXPECT_GT(wings, 0);
}

using Effects = std::vector<Ref<AbstractGameEffect>>;

// For some seconds, updates `owner`, which keeps its effects in `lists` of its own. Then the dungeon
// takes over these effects, except the first few of each list, which are meant to last.
template <class Owner> struct Running final : AbstractGameEffect {
    Running(Owner* owner, float seconds, std::vector<Effects*> lists, size_t lasting)
        : owner(owner), lists(std::move(lists)), lasting(lasting) {
        duration = seconds;
    }
    void update() override {
        owner->update();
        AbstractGameEffect::update();
        if (!done) return;
        for (const Effects* list : lists) {
            EXPECT_FALSE(list->empty());
            for (size_t i = lasting; i < list->size(); ++i) queueEffect((*list)[i]);
        }
    }
    void render(SpriteBatch& batch) override {
        if constexpr (std::is_same_v<Owner, Backdrop>)
            for (const bool behind : {true, false}) owner->render(batch, behind);
        else
            owner->render(batch);
    }
    Owner* const owner;
    const std::vector<Effects*> lists;
    const size_t lasting;
};

TEST_P(EveryEffect, ThatAScreenKeepsDoesLikewise) {
    fight("Cultist");
    const auto run = [&]<class Owner>(const char* name, Owner& owner, float seconds,
                                      std::vector<Effects*> lists, size_t lasting = 0) {
        runToItsEnd({name, [&] { show<Running<Owner>>(&owner, seconds, lists, lasting); }});
    };
    Backdrop backdrop = Backdrop::ofDeath();
    run("death", backdrop, 2, {&backdrop.effects});
    for (const PlayerClass winner : ALL_CLIMBERS) {
        backdrop = Backdrop::ofVictory(winner);
        const bool hasEyes = winner == PlayerClass::DEFECT || winner == PlayerClass::WATCHER;
        run(nameOf(winner), backdrop, 2, {&backdrop.effects}, hasEyes);
    }
    TitleBackground title;
    run("title", title, 2, {&title.dust, &title.flames});

    DeleteSaveConfirmPopup warning([] {});
    warning.show();
    run("warning", warning, 1.5f, {&warning.warningEffects});

    ZereUnlockScreen unlocks;
    unlocks.open(UnlockTracker::unlocksForLevel(PlayerClass::ZEZAZUZI, 1));
    run("unlocks", unlocks, 2, {&unlocks.lightCones, &unlocks.shines});

    DoorUnlockScreen door;
    door.openInRun();
    run("door", door, 4.2f, {&door.effects}); // after 4.2 seconds the last lock still flashes, and sparks fly
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, EveryEffect, testing::Values(30, 60, 144),
                         testing::PrintToStringParamName());

} // namespace
