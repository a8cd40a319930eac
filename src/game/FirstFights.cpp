#include "game/FirstFights.h"

#include "engine/Engine.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/Metrics.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

// The next fight comes by itself, before the button that would lead there.
constexpr float SECONDS_AFTER_VICTORY = 0.9f, SECONDS_AFTER_DEFEAT = 3;

const Texts& texts() { return LocalizedStrings::getUIStrings("FirstFights").TEXT; }

struct DefeatBanner final : TurnBanner {
    DefeatBanner() : TurnBanner(texts()[0], 20, 0.75f) { line = texts()[1]; }
};

void showDefeat() {
    QuillmarnGame::sound->play("DEATH_STINGER");
    showTopEffect(make<DefeatBanner>());
    AbstractDungeon::screen = CurrentScreen::DEATH;
    AbstractDungeon::isScreenUp = true;
    AbstractDungeon::overlayMenu->hideCombatPanels();
    AbstractDungeon::overlayMenu->setBlackScreenTarget(0.5f);

    const bool inFight = AbstractDungeon::inCombat();
    if (inFight) QuillmarnGame::metricData->addDamageTaken();
    Metrics::gatherAllDataAndSave(true, inFight, 0);
    if (SaveHelper::shouldDeleteSave()) SaveAndContinue::deleteSave(AbstractDungeon::player->chosenClass);
    AsyncSaver::flush();
}

void enterFight(int row) {
    const Ref<MapRoomNode> node = make<MapRoomNode>(0, row);
    node->assignRoom(make<MonsterRoom>().get());
    AbstractDungeon::enterRoom(node.get());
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

void FirstFights::enterNextFight() { enterFight(floorNum); }

bool FirstFights::resume(PlayerClass playerClass) {
    if (!SaveAndContinue::saveExistsAndIsValid(playerClass)) return false;
    resetRunState();
    QuillmarnGame::chosenCharacter = playerClass;
    setPlayer(createCharacter(playerClass, QuillmarnGame::playerName).get());
    if (!QuillmarnGame::loadPlayerSave(*player)) return false;
    AbstractPlayer::onDeath = showDefeat;
    QuillmarnGame::loadingSave = true;
    continueAct(std::make_unique<FirstFights>(), *QuillmarnGame::saveFile);
    enterFight(QuillmarnGame::saveFile->room_y);
    QuillmarnGame::restorePostCombatRoom(*QuillmarnGame::saveFile);
    QuillmarnGame::loadingSave = false;
    return true;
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
