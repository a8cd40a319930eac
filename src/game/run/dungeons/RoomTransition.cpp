// How a run moves from room to room, and the fade in between.
#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/math/Interpolation.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

namespace {

constexpr float FADE_SECONDS = 0.8f;
float fadeLength() { return Settings::fastMode ? 0.001f : FADE_SECONDS; }

void logInfo(const std::string& line) { compat::LogManager::obtainLogger().logInfo(line); }

void recordFloor() {
    if (AbstractDungeon::floorNum == 0) return;
    const AbstractPlayer& player = *AbstractDungeon::player;
    MetricData& record = *QuillmarnGame::metricData;
    record.current_hp_per_floor.push_back(player.currentHp);
    record.max_hp_per_floor.push_back(player.maxHp);
    record.gold_per_floor.push_back(player.gold);
}

} // namespace

// ---- the fade

// During a fade-in it waits for the room to be seen.
void AbstractDungeon::startFadeOut() {
    if (isFadingOut) return;
    isFadingOut = true;
    if (!isFadingIn) fadeTimer = fadeLength();
}

void AbstractDungeon::startFadeIn() {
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
        if (!dungeonFinished) QuillmarnGame::dungeon->goToNextRoom();
    }
}

// ---- from room to room

void AbstractDungeon::goToNextRoom() { enterRoom(nextRoom.get()); }

void AbstractDungeon::removeFoughtEncounter() {
    const AbstractRoom* room = roomOfCurrentNode();
    const bool wasElite = dynamic_cast<const MonsterRoomElite*>(room);
    if (!wasElite && !dynamic_cast<const MonsterRoom*>(room)) return;
    std::vector<std::string>& list = wasElite ? eliteMonsterList : monsterList;
    if (!list.empty()) {
        logInfo("Removing " + std::string(wasElite ? "elite: " : "monster: ") + list.front() +
                " from monster list.");
        list.erase(list.begin());
    } else if (wasElite) {
        QuillmarnGame::dungeon->addEliteEncounters(10);
    } else {
        QuillmarnGame::dungeon->addStrongEncounters(12);
    }
}

// What an effect was still to bring is not lost.
void AbstractDungeon::dropEffects() {
    for (auto* list : {&effectList, &topLevelEffects, &topLevelEffectsQueue, &effectsQueue}) {
        walk(*list, [](AbstractGameEffect& effect) { effect.settle(); });
        list->clear();
    }
}

void AbstractDungeon::enterRoom(MapRoomNode* node) {
    const Ref<MapRoomNode> left = currMapNode, entered = node ? node : currMapNode.get();
    AbstractRoom& room = *entered->roomHere();
    // A saved run comes back to its room: the floor is counted already, and a fight may be over.
    const bool isNew = !QuillmarnGame::loadingSave;
    const bool isCleared = !isNew && QuillmarnGame::saveFile->post_combat;

    removeFoughtEncounter();
    overlayMenu->proceedButton->setLabel(LocalizedStrings::getUIStrings("AbstractDungeon").TEXT[0]);
    overlayMenu->proceedButton->hideButton();
    previousScreen = CurrentScreen::NULL_SCREEN;
    if (screen != CurrentScreen::NONE) closeCurrentScreen();
    topPanel->clearHover();
    startFadeIn();
    dropEffects();
    actionManager->resetAll();
    clearPlayerCombatState();
    if (left && left->roomHere()) left->roomHere()->disposeRoom();

    nextRoom = entered;
    if (isNew) {
        recordFloor();
        ++floorNum;
        SaveHelper::saveIfAppropriate(SaveFile::SaveType::ENTER_ROOM);
    }
    createFloorRngs();
    if (!isCleared) {
        walk(player->relics, [&](AbstractRelic& relic) { relic.reactToRoomEntered(room); });
        QuillmarnGame::metricData->path_per_floor.push_back(room.mapSymbol);
    }
    if (left && left->roomHere() && left != entered) room.souls = std::move(left->roomHere()->souls);
    currMapNode = std::exchange(nextRoom, nullptr);
    if (!isCleared) walk(player->relics, [&](AbstractRelic& relic) { relic.reactToRoomEnteredLate(room); });

    room.enterRoom();
    const bool isFight = dynamic_cast<MonsterRoom*>(&room);
    const bool isSurrounded = isFight && lastCombatKey == "Shield and Spear";
    player->moveTo(float(Settings::screenWidth) * (isSurrounded ? 0.5f : 0.25f), floorY());
    if (!isSurrounded) player->flipX = false;
    if (isFight && !isCleared) player->prepareForCombat();
    if (scene) scene->enterRoom(room);
    renderScene = RenderScene::NORMAL;
}

} // namespace quillmarn
