#include "game/run/rooms/AbstractRoom.h"

#include "engine/Engine.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Services.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/buttons/ProceedButton.h"

namespace quillmarn {

AbstractRoom::AbstractRoom() : souls(std::make_unique<SoulGroup>()) {}
AbstractRoom::~AbstractRoom() = default;

// ---- frame

void AbstractRoom::update() {
    switch (phase) {
    case RoomPhase::COMBAT:
        if (event) event->updateDialogs(); // the event's last words sink away
        updateCombat();
        break;
    case RoomPhase::COMPLETE: updateComplete(); break;
    case RoomPhase::EVENT:
        if (event) event->updateDialogs();
        break;
    case RoomPhase::INCOMPLETE: break;
    }
    AbstractDungeon::player->updateCombatInput();
    AbstractDungeon::player->stepAnimation();
}

void AbstractRoom::updateComplete() {
    if (AbstractDungeon::isScreenUp) return;
    GameActionManager& actions = *AbstractDungeon::actionManager;
    actions.frameUpdate();
    if (event) event->updateDialogs();
    if (!actions.queueIsEmpty() || AbstractDungeon::isFadingOut) return;
    proceedDelay = std::min(proceedDelay, 1.0f) - engine::Engine::graphics->frameDelta();
    const bool eventLeadsOn = event && (event->focused || (event->isImageEvent() && !event->endsWithRewards));
    if (proceedDelay <= 0 && !eventLeadsOn) AbstractDungeon::overlayMenu->proceedButton->showButton();
}

void AbstractRoom::navigateEventOptions() {
    if (event && phase != RoomPhase::COMBAT) event->navigateOptions();
}

void AbstractRoom::clearEventDialogs() {
    if (event) event->clearDialogs();
}

void AbstractRoom::updateRoomObjects() {
    if (souls) souls->update();
    walk(droppedPotions, [](AbstractPotion& potion) { potion.hitbox.update(); });
    std::erase_if(droppedPotions, [](const auto& potion) { return potion->isObtained; });
    walk(droppedRelics, [](AbstractRelic& relic) { relic.updateRelic(); });
    std::erase_if(droppedRelics, [](const auto& relic) { return relic->arrived; });
}

// ---- drawing

void AbstractRoom::render(SpriteBatch& batch) {
    AbstractPlayer& player = *AbstractDungeon::player;
    const CurrentScreen screen = AbstractDungeon::screen;
    if (screen != CurrentScreen::BOSS_REWARD && screen != CurrentScreen::VICTORY) player.draw(batch);
    if (monsters && screen != CurrentScreen::DEATH) monsters->drawAll(batch);
    if (phase == RoomPhase::COMBAT && PeekButton::isFightInView() &&
        (player.hitbox.hovered || player.healthHitbox.hovered))
        player.updateBodyHover();
    for (const auto& potion : droppedPotions) potion->render(batch);
    for (const auto& relic : droppedRelics) relic->renderOnScreen(batch);
    renderOverlayHook(batch);
}

void AbstractRoom::renderEventDialogs(SpriteBatch& batch) {
    if (event) event->renderDialogs(batch);
}

void AbstractRoom::renderTopLayer(SpriteBatch& batch) {
    if (souls) souls->render(batch);
}

// ---- what lies in the room

void AbstractRoom::dropRelicAt(Ref<AbstractRelic> relic, float x, float y) {
    if (relic->joinHeldCirclet(*AbstractDungeon::player)) return;
    relic->appearAt(x, y);
    droppedRelics.push_back(relic);
    relic->placeAtEndOfRelicBar();
    relic->obtained = true;
    relic->arrived = relic->floating = false; // the relic still flies to its place
    relic->startLongGlow();
}

void AbstractRoom::dropBlightAt(Ref<AbstractBlight> blight, float x, float y) {
    blight->appearAt(x, y);
    blight->addToBlightBar();
    blight->obtained = true;
    blight->floating = false;
    blight->startGlow();
}

void AbstractRoom::leaveRoom() {
    if (event) event->onRoomLeft();
    disposeRoom();
}

void AbstractRoom::disposeRoom() {
    if (event) event->dispose();
    event = nullptr;
    monsters = nullptr; // freed here, as the map keeps its rooms for the whole act
    droppedPotions.clear();
    droppedRelics.clear();
}

// ---- music

void AbstractRoom::playTempTrack(const std::string& track) {
    if (!track.empty()) Services::music->startTemporaryTrack(track);
}

void AbstractRoom::playTempTrackNow(const std::string& track) {
    if (!track.empty()) Services::music->startTemporaryTrackAtOnce(track);
}

} // namespace quillmarn
