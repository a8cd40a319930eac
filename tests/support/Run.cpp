#include "support/Run.h"

#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/DungeonTransitionScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "support/RandomMoves.h"
#include "support/Windowless.h"

#include <stdexcept>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;

namespace {

void skipActTitle() {
    Game::dungeonTransitionScreen->isComplete = true;
    Game::updateRun();
}

void closeScreens() {
    Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
    if (Dungeon::screen != CurrentScreen::NONE) Dungeon::closeCurrentScreen();
}

// Starts a run without the blessing, like a player's first one.
void startNewRun(
    int64_t seed, PlayerClass character, const std::function<void()>& beforeFirstAct = [] {}) {
    if (TipTracker::isRetired("ZERE_SKIP")) TipTracker::reactivateTip("ZERE_SKIP");
    Game::chosenCharacter = character;
    Settings::seed = seed;
    Game::startRun();
    beforeFirstAct();
    skipActTitle();
    closeScreens();
}

void require(bool isDone, const char* what) {
    if (!isDone) throw std::logic_error(what);
}

} // namespace

void unlockEverything() {
    for (const std::string_view key : UnlockTracker::lockableKeys()) UnlockTracker::forceUnlock(key);
}

void startBelowMap(int64_t seed, PlayerClass character) {
    unlockEverything();
    Game::leaveRun();
    startNewRun(seed, character);
    Dungeon::topLevelEffects.clear();
}

void startInFirstFight(int64_t seed, PlayerClass character) {
    startBelowMap(seed, character);
    Dungeon::firstRoomChosen = true;
    Dungeon::enterRoom(nodesOnWays(Dungeon::actMap).front());
}

void enterRoom(Ref<AbstractRoom> room) {
    Dungeon::firstRoomChosen = true;
    Dungeon::enterRoom(make<MapRoomNode>(0, 0, std::move(room)));
}

void enterFight(const std::string& encounter) {
    Dungeon::monsterList = {encounter, encounter}; // leaving another fight drops the first entry
    enterRoom(make<MonsterRoom>());
}

std::shared_ptr<void> Run::begin() {
    TipTracker::readTipFlags();
    const auto services = std::make_shared<Windowless>(frameLength);
    Game::playerPrefs = SaveSlots::getPrefs("KDRPlayer");
    Game::generalPrefs = SaveSlots::getPrefs("KDRGeneral");
    Game::characterManager = std::make_unique<CharacterManager>();
    restart(seed);
    return services;
}

void Run::restart(int64_t newSeed) {
    Game::leaveRun();
    Dungeon::ascensionLevel = ascension;
    ModHelper::setMods(mods);
    startNewRun(seed = newSeed, character, [&] {
        Settings::isFinalActAvailable = hasFinalAct;
        if (isBlessed) TipTracker::retireTip("ZERE_SKIP");
    });
}

// ---- the way on

std::vector<MapRoomNode*> Run::nextNodes() const {
    std::vector<MapRoomNode*> nodes = nodesOnWays(Dungeon::actMap);
    std::erase_if(nodes, [](const MapRoomNode* node) { return !DungeonMapScreen::isNextRoom(*node); });
    return nodes;
}

void Run::goTo(int column) {
    goTo(*Dungeon::actMap.at(size_t(Dungeon::currMapNode->y + 1)).at(size_t(column)));
}

void Run::goTo(MapRoomNode& node) {
    room().phase = RoomPhase::COMPLETE;
    Dungeon::dungeonMapScreen->open(false);
    require(Dungeon::dungeonMapScreen->choose(node), "No way leads there");
    arrive();
}

void Run::goOn() {
    if (!Dungeon::currMapNode->leadsToBoss()) return goTo(*nextNodes().at(0));
    room().phase = RoomPhase::COMPLETE;
    Dungeon::dungeonMapScreen->open(false);
    Dungeon::dungeonMapScreen->chooseBoss();
    arrive();
}

void Run::goToBoss() {
    if (!Dungeon::currMapNode->leadsToBoss()) Dungeon::currMapNode = nodesOnWays(Dungeon::actMap).back();
    Dungeon::firstRoomChosen = true;
    goOn();
}

void Run::enter(RoomKind kind) {
    nextNodes().at(0)->assignRoom(makeRoom(kind));
    goOn();
}

void Run::enter(Ref<AbstractRoom> newRoom) {
    MapRoomNode& node = *nextNodes().at(0);
    node.wasUnknown = newRoom->is<EventRoom>();
    node.assignRoom(newRoom);
    goOn();
}

void Run::arrive() {
    require(framesUntil([floor = Dungeon::floorNum] { return Dungeon::floorNum > floor; }),
            "The room is not left");
    settle();
}

void Run::beginAct(const std::string& id) {
    Game::nextDungeon = id;
    Dungeon::dungeonFinished = true;
    Dungeon::startFadeOut();
    require(framesUntil([] { return !Game::dungeon; }), "The act does not end");
    skipActTitle();
    closeScreens();
}

// ---- besides

void Run::winFight() {
    const Ref<AbstractRoom> fought = &room();
    for (const auto& monster : std::vector(fought->monsters->monsters)) {
        fought->holdCombatOpen = false;
        monster->currentHp = 0;
        monster->perish();
    }
    require(framesUntil([&] { return fought->phase != RoomPhase::COMBAT; }), "The fight does not end");
}

AbstractRelic& Run::giveRelic(const std::string& id) {
    const Ref<AbstractRelic> relic = RelicLibrary::relicById(id)->createCopy();
    relic->placeInRelicBarReplacing(player(), int(player().relics.size()), true);
    return *relic;
}

bool Run::reload() {
    Game::leaveRun();
    Game::chosenCharacter = character;
    Game::loadingSave = true;
    if (!Game::startRun()) return false;
    frames();
    settle();
    return true;
}

std::string Run::savedText() const {
    AsyncSaver::flushAndWait();
    return folder.read(SaveAndContinue::getSavePath(character));
}

// ---- time

void Run::frames(int count) {
    for (; count > 0; --count) Game::updateRun();
}

bool Run::framesUntil(const std::function<bool()>& condition) {
    for (float seconds = 0; seconds < 60 && !condition(); seconds += frameLength) frames();
    return condition();
}

void Run::settle() {
    const auto waits = [&] {
        if (!Game::dungeon || Dungeon::isFadingIn || Dungeon::isFadingOut) return false;
        return player().dead || Dungeon::isScreenUp || !Dungeon::inCombat() || gameWaitsForPlayer();
    };
    require(framesUntil(waits), "The run does not come to rest");
}

} // namespace support
