// A run from outside: how it starts, goes from act to act, and gives way to the menu.
#include <algorithm>

#include "engine/graphics/Texture.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/localization/GameTips.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/TipTracker.h"
#include "game/content/acts/Acts.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/expectCards.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/daily/TrialHelper.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/Metrics.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/DungeonTransitionScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "platform/console/ConsoleApplication.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;

std::unique_ptr<DungeonTransitionScreen> Game::dungeonTransitionScreen;

namespace {

AbstractPlayer& createPlayer() {
    Dungeon::setPlayer(Game::characterManager->recreateCharacter(Game::chosenCharacter));
    return *Dungeon::player;
}

// Called before the random streams are made: a trial may bring a seed of its own.
void applyTrialMods(const AbstractTrial& trial) {
    Settings::isTrial = true;
    Settings::isDailyRun = false;
    Settings::isEndless = trial.lists("Endless");
    Settings::isFinalActAvailable = trial.finalActAvailable;
    AbstractPlayer::customMods = trial.dailyModIds;
    if (!trial.useRandomDailyMods) return ModHelper::setMods(trial.dailyModIds);
    SeedHelper::generateRandomSeed();
    ModHelper::activateModsFromSeed(*Settings::seed, Game::chosenCharacter);
}

void applyTrialStart(const AbstractTrial& trial, AbstractPlayer& player) {
    if (trial.maxHpOverride > 0) player.currentHp = player.maxHp = trial.maxHpOverride;
    if (!trial.keepStarterRelics) // only the climber's own relic goes; the others move up
        for (const auto& relic : std::exchange(player.relics, {}))
            if (relic->relicId != player.character.relic)
                relic->placeInRelicBar(player, int(player.relics.size()), false);
    for (const std::string& id : trial.extraStartingRelicIds) {
        RelicLibrary::relicById(id)->createCopy()->placeInRelicBarReplacing(player, int(player.relics.size()),
                                                                            false);
        Dungeon::relicsToRemoveOnStart.push_back(id);
    }
    if (!trial.keepStarterCards) player.masterDeck.emptyGroup();
    for (const std::string& id : trial.extraStartingCardIds)
        player.masterDeck.putOnTop(CardLibrary::newCardCopy(id));
}

void prepareNewRun() {
    if (!Game::trial && Settings::specialSeed)
        Game::trial = TrialHelper::trialForSeed(SeedHelper::seedToText(*Settings::specialSeed));
    Settings::updateFinalActAvailability();
    if (Game::trial) applyTrialMods(*Game::trial);
    logRun("FINAL ACT AVAILABLE: {}", Settings::isFinalActAvailable ? "True" : "False");
    // Some modifiers deal the deck at the blessing, so a daily run or a trial always begins with it.
    if (Settings::isDailyOrTrialRun() && !TipTracker::isRetired("ZERE_SKIP"))
        TipTracker::retireTip("ZERE_SKIP");
    if (Settings::isDailyRun) Dungeon::ascensionLevel = 0;
    Dungeon::isAscensionMode = Dungeon::ascensionLevel > 0;
    Dungeon::createRunRngs();
    AbstractPlayer& player = createPlayer();
    if (Game::trial) applyTrialStart(*Game::trial, player);
    walk(player.relics, [&](AbstractRelic& relic) {
        relic.composeOwnerDescription(player.chosenClass);
        relic.reactToAcquired();
    });
    // By now the deck holds only a trial's cards: the climber's own are dealt with the first act.
    for (const auto& card : player.masterDeck.cards)
        if (card->rarity != CardRarity::BASIC) CardHelper::recordObtainedCard(card->cardId, card->rarity);
}

void enterAct() {
    if (Game::loadingSave) {
        if (!Game::loadDungeonForAct(Game::nextDungeon, *Game::saveFile)) return;
        Game::restorePostCombatRoom(*Game::saveFile);
        Game::loadingSave = false;
    } else {
        std::unique_ptr<AbstractDungeon> act = Game::createDungeonForAct(Game::nextDungeon);
        if (!act) return;
        Dungeon::beginAct(std::move(act));
    }
    if (!Dungeon::currentRoom<EmptyRoom>()) return;
    Dungeon::dungeonMapScreen->open(true);
    if (!TipTracker::isRetired("ZERE_SKIP")) TipTracker::retireTip("ZERE_SKIP");
}

// Behind the title, the pictures that the act needs are read.
void showActTitle() {
    Game::dungeonTransitionScreen = std::make_unique<DungeonTransitionScreen>(Game::nextDungeon);
    RunPages::expect();
    expectCardsOf(Dungeon::player->character.cardColor);
}

} // namespace

// ---- from the menu

bool QuillmarnGame::startRun() {
    mainMenuScreen = nullptr;
    engine::Texture::releaseAllOnDemand(); // the run's textures are read behind the act's title
    AbstractPlayer::onDeath = DeathScreen::open;
    metricData->clear();
    if (!loadingSave) {
        prepareNewRun();
    } else if (ModHelper::clearActiveMods(); !loadPlayerSave(createPlayer())) {
        leaveRun();
        return false;
    }
    mode = GameMode::GAMEPLAY;
    nextDungeon = loadingSave ? saveFile->level_name : "Vadidova";
    showActTitle();
    dungeonTransitionScreen->isComplete = loadingSave;
    return true;
}

// ---- from act to act

std::unique_ptr<AbstractDungeon> QuillmarnGame::createDungeonForAct(std::string_view actId) {
    if (actId == "Vadidova") return std::make_unique<Vadidova>();
    if (actId == "DurAriv") return std::make_unique<DurAriv>();
    if (actId == "VerOvidev") return std::make_unique<VerOvidev>();
    if (actId == "DuvAvuvir") return std::make_unique<DuvAvuvir>();
    return nullptr;
}

bool QuillmarnGame::loadDungeonForAct(std::string_view actId, const SaveFile& save) {
    std::unique_ptr<AbstractDungeon> act = createDungeonForAct(actId);
    if (!act) return false;
    Dungeon::continueAct(std::move(act), save);
    return true;
}

void QuillmarnGame::updateRun() {
    // A run that was left stands still during the fade, or a last blow could end it and delete its save. One
    // that is over moves on.
    if (startOver && !Dungeon::deathScreen && !Dungeon::victoryScreen) return;
    if (dungeonTransitionScreen) {
        dungeonTransitionScreen->update();
        if (!dungeonTransitionScreen->isComplete) return;
        dungeonTransitionScreen = nullptr;
        return enterAct();
    }
    if (!dungeon) return logRunError("Eh-?");
    dungeon->update();
    if (!Dungeon::dungeonFinished || Dungeon::isFadingOut) return;
    dungeon = nullptr;
    Dungeon::scene->fadeAmbienceOut();
    showActTitle();
}

void QuillmarnGame::renderRun(SpriteBatch& batch) {
    if (dungeonTransitionScreen) {
        dungeonTransitionScreen->render(batch);
    } else if (dungeon) {
        dungeon->render(batch);
    }
}

// ---- back to the menu

void QuillmarnGame::leaveRun() {
    if (dungeon) {
        SaveAndContinue::restoreSave(Dungeon::player->chosenClass);
        Dungeon::player->closePrefs(); // drops what an unfinished fight has counted
        AsyncSaver::waitUntilSafe();   // a run that has ended is over, even if the game is killed now
    }
    AsyncSaver::flush(); // a slow disk may write the files behind the title
    Dungeon::resetRunState();
    dungeon = nullptr;
    dungeonTransitionScreen = nullptr;
    trial = nullptr;
    saveFile = nullptr;
    loadingSave = startOver = false;
    metricData->clear();
    mode = GameMode::CHAR_SELECT;
}

void QuillmarnGame::returnToMenu() {
    storeSlotSummary();
    const auto stage = [](const char* name, const auto& steps) {
        const Stopwatch watch;
        steps();
        logRun("{}: {}ms", name, watch.millis());
    };
    stage("Dungeon Reset", leaveRun);
    engine::Texture::releaseAllOnDemand(); // the next run has another climber and other monsters
    platform::ConsoleApplication::returnFreeMemory();
    stage("Shop Screen Rest, Tips Initialize, Metric Data Clear", [] { gameTips->initialize(); });
    stage("New Main Menu Screen", [] {
        mainMenuScreen = std::make_unique<MainMenuScreen>();
        mainMenuScreen->createDeferredScreens();
        mainMenuScreen->titleBackground.slide = 0;
    });
    stage("New Transition Screen, Tip Tracker Refresh", TipTracker::readTipFlags);
    if (std::exchange(showCredits, false)) mainMenuScreen->open(CurScreen::CREDITS);
    fadeInFromBlack(2);
}

} // namespace quillmarn
