// One frame of a run: who is updated, who draws over whom, and the way between the screens over the room.
#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/AchievementNotice.h"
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

bool isRoomInView() { return AbstractDungeon::screen == NONE || AbstractDungeon::screen == NO_INTERACT; }

// Null, and logged, when no screen belongs to the current value.
RunScreen* currentScreen(const char* complaint) {
    RunScreen* const current = RunScreens::screenOf(AbstractDungeon::screen);
    if (!current)
        compat::LogManager::obtainLogger().logError(complaint + std::to_string(int(AbstractDungeon::screen)));
    return current;
}

} // namespace

// ---- update

void AbstractDungeon::update() {
    if (!CurrentRun::stopClock) CurrentRun::playtime += engine::Engine::graphics->frameDelta();
    if (Services::screenTimer > 0) {
        InputHelper::justClickedLeft = false;
        CInputActionSet::select.clearPress();
    }
    topPanel->update();
    dynamicBanner->update();
    dungeonMapScreen->updateMove();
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
    // No press counts before the room, or the first fight's tips over it, can be seen. But an arrow moves the
    // focus, or the next press would choose the wrong thing. Before a fight there is no card to move to yet.
    if (isFadingIn && fadeColor.a > 0.1f && (isRoomInView() || screen == FTUE))
        CInputHelper::isStepping() && !inCombat() ? InputHelper::ignorePress() : InputHelper::swallowInput();
    if (isRoomInView()) {
        room->update();
        scene->update();
        room->navigateEventOptions();
        return;
    }
    RunScreen* const current = currentScreen("UNKNOWN SCREEN TO UPDATE: ");
    if (!current) return;
    const ScreenRow& shown = *RunScreens::rowOf(screen);
    current->update();
    if (shown.id == FTUE) {
        if (screen != FTUE) ftue = nullptr;
        InputHelper::justClickedLeft = InputHelper::justClickedRight = false; // the room sees no click
    }
    if (shown.room == ScreenRow::RUNS ||
        (shown.room == ScreenRow::RUNS_WHILE_PEEKING && PeekButton::isPeeking))
        room->update();
}

// ---- render

static void renderTexts(SpriteBatch& batch, const std::vector<Ref<AbstractGameEffect>>& list) {
    for (const auto& effect : list)
        if (effect->drawLast) effect->render(batch);
}

void AbstractDungeon::renderBackdrop(SpriteBatch& batch) {
    switch (renderScene) {
    case RenderScene::NORMAL: scene->renderCombatRoomBg(batch); break;
    case RenderScene::EVENT: {
        const auto& event = roomOfCurrentNode()->event;
        scene->renderEventRoom(batch, event ? event->dialog->hiddenPlace() : Edges{});
        break;
    }
    case RenderScene::CAMPFIRE: scene->renderCampfireRoom(batch); break;
    }
}

bool AbstractDungeon::isRoomHidden() {
    return (screen == MAP && dungeonMapScreen->hidesRoom()) || (screen == SHOP && shopScreen->hidesRoom());
}

void AbstractDungeon::render(SpriteBatch& batch) {
    const auto shaken = [&](const std::function<void()>& draw) {
        Services::screenShake->drawShaken(batch, *Services::viewport, draw);
    };
    AbstractRoom& room = *roomOfCurrentNode();
    dungeonMapScreen->map.loadPictures(); // the map may be opened at any moment
    if (isRoomHidden()) {
        scene->expectFirstRoom();
    } else {
        shaken([&] {
            renderBackdrop(batch);
            renderEffects(batch, effectList, true);
            renderEffects(batch, topLevelEffects, true);
            room.render(batch);
            if (renderScene == RenderScene::NORMAL) scene->renderCombatRoomFg(batch);
        });
        room.renderEventDialogs(batch);
        shaken([&] { renderEffects(batch, effectList, false); });
        overlayMenu->render(batch);
        renderTexts(batch, effectList);
        overlayMenu->renderBlackScreen(batch);
    }
    if (screen != FTUE) renderScreen(batch);
    if (screen != UNLOCK) renderEdges(batch);
    if (screen == FTUE) renderScreen(batch);
    overlayMenu->cancelButton->render(batch);
    dynamicBanner->render(batch);
    if (screen != UNLOCK && screen != DOOR_UNLOCK) topPanel->render(batch);
    room.renderTopLayer(batch);
    renderEffects(batch, topLevelEffects, false);
    renderTexts(batch, topLevelEffects);
    AchievementNotice::render(batch);
    coverScreen(batch, fadeColor);
}

void AbstractDungeon::renderScreen(SpriteBatch& batch) {
    if (isRoomInView()) return;
    if (RunScreen* current = currentScreen("UNKNOWN SCREEN TO RENDER: ")) current->render(batch);
}

// ---- from screen to screen

void AbstractDungeon::closeCurrentScreen() {
    PeekButton::isPeeking = false;
    if (previousScreen == screen || previousScreen == NONE) previousScreen = NULL_SCREEN;
    RunScreen* const closed = currentScreen("UNSPECIFIED CASE: ");
    if (closed) closed->onClose();

    if (previousScreen == NULL_SCREEN) {
        screen = NONE;
        swappingScreen = false;
        RunScreens::forgetWaysBack();
    } else if (swappingScreen) {
        swappingScreen = false; // the screen that has just opened stays
    } else {
        screen = previousScreen;
        previousScreen = RunScreens::takeWayBack();
        if (previousScreen == NULL_SCREEN && roomOfCurrentNode()->rewardScreenShown)
            previousScreen = COMBAT_REWARD;
        isScreenUp = true;
        reopenScreen(screen);
    }
    if (closed) closed->onClosed();
}

void AbstractDungeon::reopenScreen(CurrentScreen reopened) {
    if (RunScreen* again = RunScreens::screenOf(reopened)) again->reopen();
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
