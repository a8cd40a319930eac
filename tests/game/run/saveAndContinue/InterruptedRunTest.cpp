// Whole runs from the blessing to the end, taking whatever is on offer. Fights are won without being played.
#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/shop/ShopStock.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "support/RandomMoves.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include "support/profile.h"
#include "support/regex.h"

using namespace quillmarn;
using enum CurrentScreen;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;

namespace {

struct Climb {
    int64_t seed;
    PlayerClass character;
    int ascension;
    bool hasFinalAct, isEndless;
    CurrentScreen end; // the last screen; an endless run is left after its fifth act
    int floors;
};

// What the climber does depends on the seed, the floor and what there is to see, so a reload changes nothing.
class Climber {
public:
    Climber(const Climb& climb, bool closesGame)
        : run{.character = climb.character,
              .ascension = climb.ascension,
              .mods = {"Flight"}, // any room of the next row is open, so also the emerald key's
              .hasFinalAct = climb.hasFinalAct,
              .isBlessed = true,
              .frameLength = 0.2f},
          closesGame(closesGame) {
        TipTracker::retireEveryTip();
        support::meetEveryBoss();
        run.restart(climb.seed);
        Settings::isEndless = climb.isEndless;
        run.player().currentHp = run.player().maxHp = 5000;
    }

    std::vector<std::string> climb() {
        for (idleSteps = 0; idleSteps < 500 && !isOver(); ++idleSteps) {
            Game::playtime = Game::screenTimer = 0; // only the whole game counts the timer down
            if (Game::dungeon && !Dungeon::isFadingIn && !Dungeon::dungeonMapScreen->isLeaving()) act();
            run.frames();
            noteSave();
        }
        return saves;
    }

private:
    static bool isOver() { return Dungeon::deathScreen || Dungeon::victoryScreen || Dungeon::actNum > 5; }
    size_t pick(size_t count) const { return size_t(run.seed + 7 * Dungeon::floorNum + 5 * choices) % count; }

    void noteSave() {
        const bool isWon = Game::dungeon && run.room().battleOver && Dungeon::screen == COMBAT_REWARD;
        const std::pair now(Dungeon::floorNum, isWon);
        if (now <= lastSave || isOver()) return;
        lastSave = now;
        idleSteps = choices = 0;
        saves.push_back(std::regex_replace(run.savedText(), std::regex(R"(play_?time":\d+)"), ""));
        if (closesGame) run.reload();
    }

    void act() {
        switch (Dungeon::screen) {
        case NONE: return Dungeon::inCombat() ? fight() : lookAround();
        case MAP: return chooseRoom();
        case COMBAT_REWARD: return takeReward();
        case BOSS_REWARD: return Dungeon::bossRelicScreen->take(int(pick(3)));
        case GRID: return chooseCards();
        case CARD_REWARD:
        case HAND_SELECT: return support::RandomMoves::answer();
        case SHOP: return Dungeon::closeCurrentScreen();
        default: break;
        }
    }

    void fight() {
        if (run.room().battleOver || !support::gameWaitsForPlayer()) return;
        run.room().holdCombatOpen = false;
        for (const auto& monster : std::vector(run.room().monsters->monsters)) {
            monster->currentHp = 0;
            monster->perish();
        }
    }

    void chooseRoom() {
        if (!Dungeon::player->allRelicsPlaced() || Dungeon::dungeonMapScreen->chooseBoss()) return;
        const std::vector<MapRoomNode*> next = run.nextNodes();
        const auto key = std::ranges::find_if(next, &MapRoomNode::holdsEmeraldKey);
        Dungeon::dungeonMapScreen->choose(key != next.end() ? **key : *next.at(pick(next.size())));
    }

    void chooseCards() {
        GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
        const auto& shown = grid.shownCards().cards;
        const ptrdiff_t count = run.room().event ? 2 : 1; // some events ask for two
        grid.chosenCards.assign(shown.begin(), shown.begin() + std::min(count, std::ssize(shown)));
        grid.confirm();
    }

    // Takes the rewards from the last row on, where a key lies.
    void takeReward() {
        if (!Dungeon::player->allRelicsPlaced()) return;
        const auto& rewards = Dungeon::combatRewardScreen->rewards;
        const auto isWanted = [](const auto& reward) { return reward->type != RewardType::POTION; };
        const auto reward = std::find_if(rewards.rbegin(), rewards.rend(), isWanted);
        if (reward == rewards.rend()) return Dungeon::overlayMenu->proceedButton->press();
        (*reward)->isDone = true;
    }

    void lookAround() {
        if (!Dungeon::player->allRelicsPlaced()) return;
        AbstractRoom& room = run.room();
        if (room.event && room.event->focused) return answer(*room.event);
        if (auto* rest = Dungeon::currentRoom<RestRoom>(); rest && room.phase != RoomPhase::COMPLETE)
            return useCampfire(*rest->campfireUI);
        if (auto* treasury = Dungeon::currentRoom<TreasureRoom>(); treasury && open(*treasury->chest)) return;
        if (auto* treasury = Dungeon::currentRoom<TreasureRoomBoss>(); treasury && open(*treasury->chest))
            return;
        if (room.is<ShopRoom>() && choices++ == 0) {
            Dungeon::shopScreen->open();
            const auto wares = Dungeon::shopScreen->stock->wares();
            return Dungeon::shopScreen->buy(*wares[pick(wares.size())]);
        }
        if (!Dungeon::overlayMenu->proceedButton->isHidden) Dungeon::overlayMenu->proceedButton->press();
    }

    static bool open(AbstractChest& chest) {
        if (std::exchange(chest.isOpen, true)) return false;
        chest.open();
        return true;
    }

    static void useCampfire(CampfireUI& fire) {
        if (fire.optionChosen) return;
        const auto option = std::find_if(fire.options.rbegin(), fire.options.rend(),
                                         [](const auto& it) { return it->usable; });
        fire.choose(**option);
    }

    void answer(AbstractEvent& event) {
        std::vector<int> possible;
        for (int i = 0; const auto& option : event.dialog->options) {
            if (!option.isReady()) return;
            if (!option.isDisabled) possible.push_back(i);
            ++i;
        }
        if (!possible.empty()) {
            const int option = possible[pick(possible.size())];
            ++choices;
            event.handleOption(option);
        } else if (idleSteps > 100 && run.room().mapSymbol == "?") { // a minigame has no options: skip it
            Game::metricData->event_choices.push_back(
                {{"event_name", event.row.id}, {"floor", Dungeon::floorNum}});
            event.focused = false;
            Dungeon::dungeonMapScreen->open(false);
            run.room().phase = RoomPhase::COMPLETE;
        }
    }

    support::Run run;
    const bool closesGame;
    std::vector<std::string> saves;
    std::pair<int, bool> lastSave{0, true};
    int idleSteps = 0, choices = 0;
};

struct InterruptedRun : testing::TestWithParam<Climb> {};

TEST_P(InterruptedRun, GoesTheSameWayWhenTheGameIsClosedAfterEverySave) {
    const auto play = [](bool closesGame) {
        Climber climber(GetParam(), closesGame);
        const std::vector<std::string> saves = climber.climb();
        const AbstractRoom* room = Dungeon::roomOfCurrentNode();
        EXPECT_EQ(std::pair(int(Dungeon::screen), Dungeon::floorNum),
                  std::pair(int(GetParam().end), GetParam().floors))
            << (room && room->event ? room->event->row.id : "") << " " << closesGame;
        EXPECT_FALSE(Dungeon::player->dead);
        return saves;
    };
    const std::vector<std::string> straight = play(false), interrupted = play(true);
    for (size_t i = 0; i < straight.size(); ++i) ASSERT_EQ(interrupted.at(i), straight[i]) << "save " << i;
}

INSTANTIATE_TEST_SUITE_P(Runs, InterruptedRun,
                         testing::Values(Climb{1, PlayerClass::ZEZAZUZI, 0, false, false, DEATH, 51},
                                         Climb{2, PlayerClass::THE_SILENT, 20, true, false, VICTORY, 57},
                                         Climb{3, PlayerClass::DEFECT, 10, true, false, VICTORY, 56},
                                         Climb{4, PlayerClass::WATCHER, 0, false, true, MAP, 85}));

} // namespace
