#include "game/dungeons/FirstFights.h"

#include "engine/Engine.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/OverlayMenu.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/map/MapRoomNode.h"
#include "game/rooms/MonsterRoom.h"
#include "game/saveAndContinue/MetricData.h"

namespace quillmarn {

namespace {

// The next fight comes by itself, before the button that would lead there.
constexpr float SECONDS_AFTER_VICTORY = 0.9f, SECONDS_AFTER_DEFEAT = 3;

void showDefeat() {
    AbstractDungeon::screen = CurrentScreen::DEATH;
    AbstractDungeon::isScreenUp = true;
    AbstractDungeon::overlayMenu->hideCombatPanels();
    AbstractDungeon::overlayMenu->setBlackScreenTarget(0.5f);
}

} // namespace

void FirstFights::prepareRun(PlayerClass playerClass, int64_t seed, int ascension) {
    resetRunState();
    QuillmarnGame::metricData->clear();
    QuillmarnGame::resetRunScoreCounters();
    QuillmarnGame::chosenCharacter = playerClass;
    Settings::seed = seed;
    ascensionLevel = ascension;
    isAscensionMode = ascension > 0;
    createRunRngs();
    setPlayer(createCharacter(playerClass, QuillmarnGame::playerName).get());
    AbstractPlayer::onDeath = showDefeat;
    beginAct(std::make_unique<FirstFights>());
}

void FirstFights::enterNextFight() {
    const Ref<MapRoomNode> node = make<MapRoomNode>(0, floorNum);
    node->assignRoom(make<MonsterRoom>().get());
    enterRoom(node.get());
}

void FirstFights::start(PlayerClass playerClass, int64_t seed) {
    prepareRun(playerClass, seed);
    enterNextFight();
}

void FirstFights::update() {
    Vadidova::update();
    const bool isLost = player->dead, isWon = !isLost && roomOfCurrentNode()->phase == RoomPhase::COMPLETE;
    pause = isLost || isWon ? pause + engine::Engine::graphics->frameDelta() : 0;
    if (pause > (isLost ? SECONDS_AFTER_DEFEAT : SECONDS_AFTER_VICTORY)) startFadeOut();
    if (isOver) start(player->chosenClass, *Settings::seed + 1); // another act object: nothing may follow
}

void FirstFights::goToNextRoom() {
    isOver = player->dead;
    if (!isOver) enterNextFight();
}

} // namespace quillmarn
