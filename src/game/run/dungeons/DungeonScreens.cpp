// One frame of a run: who is updated, who draws over whom, and the way between the screens over the room.
#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/input/InputHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

namespace {

using enum CurrentScreen;

float gradientAlpha = 0.25f; // of the shades at the upper and lower edge

void moveAll(std::vector<Ref<AbstractGameEffect>>& from, std::vector<Ref<AbstractGameEffect>>& to) {
    to.insert(to.end(), from.begin(), from.end());
    from.clear();
}

void renderEdges(SpriteBatch& batch) {
    const float unit = Settings::scale, width = float(Settings::screenWidth),
                height = float(Settings::screenHeight);
    batch.setTint({1, 1, 1, gradientAlpha});
    batch.drawTextureRect(ImageMaster::SCROLL_GRADIENT, 0, height - 128 * unit, width, 64 * unit);
    batch.drawTextureRect(ImageMaster::SCROLL_GRADIENT, 0, 64 * unit, width, -64 * unit);
}

void logUnknown(const char* what, CurrentScreen screen) {
    compat::LogManager::obtainLogger().logError(what + std::to_string(int(screen)));
}

} // namespace

// ---- update

void AbstractDungeon::update() {
    if (!QuillmarnGame::stopClock) QuillmarnGame::playtime += engine::Engine::graphics->frameDelta();
    topPanel->update();
    updateFade(); // may lead into another room
    roomOfCurrentNode()->updateRoomObjects();
    gradientAlpha = MathHelper::easeFade(gradientAlpha, isScreenUp ? 0.25f : 0.1f);
    updateScreen();
    updateEffects(topLevelEffects);
    updateEffects(effectList);
    moveAll(effectsQueue, effectList);
    moveAll(topLevelEffectsQueue, topLevelEffects);
    overlayMenu->update();
}

void AbstractDungeon::updateScreen() {
    const Ref<AbstractRoom> room = roomOfCurrentNode();
    switch (screen) {
    case NONE:
    case NO_INTERACT:
        room->update();
        scene->update();
        break;
    case HAND_SELECT:
        handCardSelectScreen->update();
        room->update();
        break;
    case GRID:
        gridSelectScreen->update();
        if (PeekButton::isPeeking) room->update();
        break;
    case FTUE:
        ftue->update();
        if (screen != FTUE) ftue = nullptr;
        InputHelper::justClickedLeft = InputHelper::justClickedRight = false; // the room sees no click
        room->update();
        break;
    case DEATH: break; // the fight stands still
    default: logUnknown("ERROR: UNKNOWN SCREEN TO UPDATE: ", screen);
    }
}

// ---- render

void AbstractDungeon::renderBackdrop(SpriteBatch& batch) {
    switch (renderScene) {
    case RenderScene::NORMAL: scene->renderCombatRoomBg(batch); break;
    case RenderScene::EVENT: scene->renderEventRoom(batch); break;
    case RenderScene::CAMPFIRE: scene->renderCampfireRoom(batch); break;
    }
}

void AbstractDungeon::render(SpriteBatch& batch) {
    renderBackdrop(batch);
    renderEffects(batch, effectList, true);
    AbstractRoom& room = *roomOfCurrentNode();
    room.render(batch);
    if (renderScene == RenderScene::NORMAL) scene->renderCombatRoomFg(batch);
    renderEffects(batch, effectList, false);
    overlayMenu->render(batch);
    overlayMenu->renderBlackScreen(batch);
    renderScreen(batch);
    if (screen != UNLOCK) renderEdges(batch);
    overlayMenu->cancelButton->render(batch);
    if (screen != UNLOCK) topPanel->render(batch);
    room.renderTopLayer(batch);
    renderEffects(batch, topLevelEffects, false);
    coverScreen(batch, fadeColor);
}

void AbstractDungeon::renderScreen(SpriteBatch& batch) {
    switch (screen) {
    case NONE:
    case NO_INTERACT:
    case DEATH: break;
    case HAND_SELECT: handCardSelectScreen->render(batch); break;
    case GRID: gridSelectScreen->render(batch); break;
    case FTUE: ftue->render(batch); break;
    default: logUnknown("ERROR: UNKNOWN SCREEN TO RENDER: ", screen);
    }
}

// ---- from screen to screen

void AbstractDungeon::closeCurrentScreen() {
    PeekButton::isPeeking = false;
    if (previousScreen == screen) previousScreen = NULL_SCREEN;
    switch (screen) {
    case GRID:
        resetScreenOverlay();
        if (previousScreen == NONE) {
            isScreenUp = false;
            previousScreen = NULL_SCREEN;
        }
        break;
    case FTUE: resetScreenOverlay(); break;
    case HAND_SELECT:
        resetScreenOverlay();
        overlayMenu->showCombatPanels();
        break;
    default: logUnknown("UNSPECIFIED CASE: ", screen);
    }

    if (previousScreen == NULL_SCREEN) {
        screen = NONE;
    } else if (swappingScreen) {
        swappingScreen = false; // the screen that has just opened stays
    } else {
        screen = std::exchange(previousScreen, NULL_SCREEN);
        isScreenUp = true;
        reopenScreen(screen);
    }
}

void AbstractDungeon::reopenScreen(CurrentScreen reopened) {
    if (reopened == GRID) {
        overlayMenu->hideBlackScreen();
        gridSelectScreen->reopen();
    } else if (reopened == HAND_SELECT) {
        overlayMenu->hideBlackScreen();
        handCardSelectScreen->reopen();
    }
}

void AbstractDungeon::resetScreenOverlay() {
    if (previousScreen == NULL_SCREEN) {
        if (player->dead) {
            previousScreen = DEATH;
        } else {
            isScreenUp = false;
            overlayMenu->hideBlackScreen();
        }
    }
    if (inCombat() && !player->dead) overlayMenu->showCombatPanels();
}

} // namespace quillmarn
