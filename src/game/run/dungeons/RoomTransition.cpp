// How a run moves from room to room, and the fade in between.
#include "engine/Engine.h"
#include "engine/math/Interpolation.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputHelper.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/EventHelper.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/Metrics.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "platform/console/PublisherIntegration.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr float FADE_SECONDS = 0.8f;
float fadeLength() { return Settings::fastMode ? 0.001f : FADE_SECONDS; }

void climbFloor() {
    const AbstractPlayer& player = *Dungeon::player;
    MetricData& record = *CurrentRun::metricData;
    if (Dungeon::floorNum > 0) {
        record.current_hp_per_floor.push_back(player.currentHp);
        record.max_hp_per_floor.push_back(player.maxHp);
        record.gold_per_floor.push_back(player.gold);
    }
    ++Dungeon::floorNum;
    if (Dungeon::floorNum == 6 && !TipTracker::isRetired("INTENT_TIP")) TipTracker::retireTip("INTENT_TIP");
    StatsCounters::countFloorClimbed();
    SaveHelper::saveIfAppropriate(SaveFile::SaveType::ENTER_ROOM);
}

const char* textOf(RoomKind kind) {
    switch (kind) {
    case RoomKind::ELITE: return "ELITE";
    case RoomKind::EVENT: return "EVENT";
    case RoomKind::REST: return "REST";
    case RoomKind::SHOP: return "SHOP";
    case RoomKind::TREASURE: return "TREASURE";
    default: return "MONSTER";
    }
}

void revealUnknownRoom(MapRoomNode& node, RoomKind kind) {
    logRun("GENERATING ROOM: {}", textOf(kind));
    node.wasUnknown = true;
    node.assignRoom(makeRoom(kind));
    node.room->fromEventRoll = node.room->is<MonsterRoom>();
}

// A fight in a "?" room is saved with the chances from before the roll, so they are moved once more. The save
// tells what the room turned out to be.
void revealUnknownRoomAgain(MapRoomNode& node, const SaveFile& save) {
    const bool wasEvent = save.wasIn("EventRoom");
    Dungeon::eventRng = std::make_unique<Random>(*Settings::seed, save.event_seed_count - wasEvent);
    EventHelper::repeatLastRoll(*Dungeon::eventRng);
    revealUnknownRoom(node, wasEvent                         ? RoomKind::EVENT
                            : save.wasIn("MonsterRoomElite") ? RoomKind::ELITE
                                                             : RoomKind::MONSTER);
}

void showPresence() {
    const auto& publisher = Services::publisherIntegration;
    if (!publisher) return;
    const std::string climber = Dungeon::player->displayName();
    if (Dungeon::isAscensionMode)
        publisher->setRichPresenceFloorAscension(Dungeon::floorNum, Dungeon::ascensionLevel, climber);
    else
        publisher->setRichPresenceFloor(Dungeon::floorNum, climber);
}

void placePlayer(const AbstractRoom& room) {
    const bool isSurrounded = room.is<MonsterRoom>() && Dungeon::lastCombatKey == "Shield and Spear";
    Dungeon::player->moveTo(float(Settings::screenWidth) * (isSurrounded ? 0.5f : 0.25f), Dungeon::floorY());
}

} // namespace

// ---- the fade

void AbstractDungeon::startLeavingRoom() {
    if (isFadingOut) return;
    startFadeOut();
    overlayMenu->proceedButton->hideButton();
    if (ModHelper::isModActive("Terminal")) player->lowerMaxHp(1);
}

void AbstractDungeon::leaveFor(Ref<AbstractRoom> room, int x, int y) {
    if (isFadingOut) return;
    nextRoom = make<MapRoomNode>(x, y, room);
    startLeavingRoom();
}

void AbstractDungeon::goTo(MapRoomNode& node) {
    if (isFadingOut) return;
    currMapNode->markWayTo(&node);
    pathX.push_back(node.x < 0 ? currMapNode->x : node.x);
    pathY.push_back(currMapNode->leadsToBoss() ? currMapNode->y + 1 : node.y);
    nextRoom = &node;
    startLeavingRoom();
    // Otherwise whoever stands where the finger was would show his tips in the next room.
    if (platform::TouchScreen::isFinger) InputHelper::moveCursorAside();
    Services::music->returnToMainTrack();
    scene->fadeAmbienceIn(); // an elite that the player fled from may have hushed it
}

void AbstractDungeon::goToBoss() { goTo(*make<MapRoomNode>(-1, 15, make<MonsterRoomBoss>())); }

// Asked for during a fade-in, the fade-out begins when that has ended, so that the room is seen.
void AbstractDungeon::startFadeOut() {
    if (isFadingOut) return;
    isFadingOut = true;
    if (isFadingIn) return;
    if (fadeColor.a != 0) logRunWarning("Attempting to fade out even though screen is not transparent");
    fadeTimer = fadeLength();
}

void AbstractDungeon::startFadeIn() {
    if (fadeColor.a != 1) logRunWarning("Attempting to fade in even though screen is not black");
    isFadingIn = true;
    fadeTimer = fadeLength();
}

void AbstractDungeon::updateFade() {
    if (!isFadingIn && !isFadingOut) return;
    fadeTimer -= engine::Engine::graphics->frameDelta();
    const bool over = fadeTimer <= 0;
    const float left = engine::Interpolation::fade.ease(std::max(0.0f, fadeTimer / FADE_SECONDS));
    if (isFadingIn) {
        fadeColor.a = left;
        if (!over) return;
        isFadingIn = false;
        fadeTimer = isFadingOut ? fadeLength() : 0;
    } else {
        fadeColor.a = 1 - left;
        if (!over) return;
        isFadingOut = false;
        fadeTimer = 0;
        if (!dungeonFinished) enterNextRoom(nullptr);
    }
}

// ---- leaving

void AbstractDungeon::removeFoughtEncounter() {
    if (!currentRoom<MonsterRoom>()) return;
    const bool wasElite = currentRoom<MonsterRoomElite>();
    Ids& list = wasElite ? eliteMonsterList : monsterList;
    if (!list.empty()) {
        logRun("Removing {}: {} from monster list.", wasElite ? "elite" : "monster", list.front());
        list.erase(list.begin());
    } else if (wasElite) {
        CurrentRun::dungeon->addEliteEncounters();
    } else {
        CurrentRun::dungeon->addStrongEncounters();
    }
}

// What an effect was still to bring, such as a card, comes at once.
void AbstractDungeon::dropEffects() {
    for (auto* list : {&effectList, &topLevelEffects, &topLevelEffectsQueue, &effectsQueue}) {
        walk(*list, [](AbstractGameEffect& effect) { effect.settle(); });
        list->clear();
    }
}

void AbstractDungeon::leaveCurrentRoom() {
    removeFoughtEncounter();
    RunScreens::leaveRoom();
    dynamicBanner->hide();
    previousScreen = CurrentScreen::NULL_SCREEN;
    swappingScreen = false;
    if (screen != CurrentScreen::NONE) closeCurrentScreen();
    isScreenUp = false;
    labelProceedButton("AbstractDungeon");
    overlayMenu->proceedButton->hideAtOnce();
    topPanel->clearHover();
    dropEffects();
    if (!actionManager->queueIsEmpty()) logRunWarning("Action Manager was NOT clear! Clearing");
    actionManager->resetAll();
    actionManager->clearPending();
    clearPlayerCombatState();
    if (AbstractRoom* room = roomOfCurrentNode()) room->leaveRoom();
}

// ---- entering

void AbstractDungeon::enterRoom(Ref<MapRoomNode> node) {
    nextRoom = node;
    enterNextRoom(nullptr);
}

// Cards on their way fly on in the new room.
void AbstractDungeon::moveToMapNode(Ref<MapRoomNode> node) {
    AbstractRoom* const left = roomOfCurrentNode();
    if (left && left != node->room) std::swap(node->room->souls, left->souls);
    currMapNode = node;
}

// With `save` a run comes back to its room: the floor is counted already, and a fight may be over.
void AbstractDungeon::enterNextRoom(const SaveFile* save) {
    if (!nextRoom) nextRoom = currMapNode;
    const Ref<MapRoomNode> node = nextRoom;
    loadingPostCombat = save && save->post_combat;
    node->room->rewards.clear();
    leaveCurrentRoom();
    startFadeIn();
    if (!save) climbFloor();
    createFloorRngs();
    // An event may have shuffled the pool, and no save would know.
    colorlessCardPool.cards.assign(srcColorlessCardPool.cards.rbegin(), srcColorlessCardPool.cards.rend());

    const auto tellRelics = [&](void (AbstractRelic::*hook)(AbstractRoom&)) {
        if (!loadingPostCombat)
            walk(player->relics, [&](AbstractRelic& relic) { (relic.*hook)(*node->room); });
    };
    tellRelics(&AbstractRelic::reactToRoomEntered);
    if (node->room->is<EventRoom>() && !node->wasUnknown) {
        if (loadingPostCombat)
            revealUnknownRoomAgain(*node, *save);
        else
            revealUnknownRoom(*node, EventHelper::rollUnknownRoom(*eventRng));
    }
    AbstractRoom& room = *node->room;
    if (!loadingPostCombat) CurrentRun::metricData->path_per_floor.push_back(room.mapSymbol);
    moveToMapNode(node.get());
    nextRoom = nullptr;
    tellRelics(&AbstractRelic::reactToRoomEnteredLate);

    if (!loadingPostCombat || !room.is<EventRoom>()) showPresence();
    room.enterRoom();
    placePlayer(room);
    if (room.is<MonsterRoom>() && !loadingPostCombat) player->prepareForCombat();
    scene->enterRoom(room);
    renderScene = room.is<RestRoom>()                        ? RenderScene::CAMPFIRE
                  : room.event && room.event->isImageEvent() ? RenderScene::EVENT
                                                             : RenderScene::NORMAL;
}

void AbstractDungeon::beginActStartRoom() {
    startFadeIn();
    ++floorNum;
    if (currentRoom<MonsterRoom>()) {
        if (SaveHelper::shouldSave())
            SaveHelper::saveIfAppropriate(SaveFile::SaveType::ENTER_ROOM);
        else
            Metrics::gatherAllDataAndSave(false, false, 0);
        --floorNum;
    }
    scene->enterRoom(*roomOfCurrentNode());
}

} // namespace quillmarn
