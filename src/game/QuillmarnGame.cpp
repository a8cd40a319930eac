#include "game/QuillmarnGame.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "engine/GL20.h"
#include "engine/graphics/OrthographicCamera.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "engine/utils/Viewport.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/DrawMaster.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/ShaderHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/GameDictionary.h"
#include "game/base/localization/GameTips.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/TipTracker.h"
#include "game/base/widgets/TipHelper.h"
#include "game/menus/SplashScreen.h"
#include "game/menus/SyncMessage.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/AchievementNotice.h"
#include "game/run/unlock/UnlockTracker.h"
#include "platform/console/CloudSync.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/PublisherIntegration.h"

namespace quillmarn {

using engine::Engine;
using Game = QuillmarnGame;

static const compat::Logger logger = compat::LogManager::obtainLogger();

std::unique_ptr<SplashScreen> Game::splashScreen;
std::unique_ptr<MainMenuScreen> Game::mainMenuScreen;
std::unique_ptr<platform::CloudSync> Game::cloudSync;

QuillmarnGame::QuillmarnGame() = default;
QuillmarnGame::~QuillmarnGame() = default;

// ---- start and end

static void loadPicturesAndFonts() {
    AbstractCard::loadCardAtlases();
    ImageMaster::initialize();
    AbstractPower::loadPowerAtlas();
    FontHelper::initialize();
    ShaderHelper::initializeShaders();
}

void QuillmarnGame::create() {
    displayVersion += Settings::isAlpha ? " ALPHA" : Settings::isBeta ? " BETA" : "";
    versionText += Settings::isAlpha ? " ALPHA" : "";
    platform::ConsoleApplication::saveProgress = AsyncSaver::flushAndWait;
    cloudSync = std::make_unique<platform::CloudSync>();
    cloudSync->isSound = SaveAndContinue::isSound;
    cloudSync->restoreDamagedFiles(); // before any file is read
    AsyncSaver::cloudSync = cloudSync.get();
    AsyncSaver::finishInterrupted();
    openProfile();
    Settings::initialize(/*reloading=*/false);

    const auto width = float(Settings::graphicsWidth), height = float(Settings::graphicsHeight);
    camera = std::make_unique<engine::OrthographicCamera>(width, height);
    viewport = std::make_unique<engine::FitViewport>(width, height, *camera);
    camera->position.set(width / 2 - float(Settings::letterboxOffsetX),
                         height / 2 - float(Settings::letterboxOffsetY), 0);
    viewport->apply();
    spriteBatch = std::make_unique<engine::SpriteBatch>();
    polygonBatch = std::make_unique<engine::PolygonSpriteBatch>();

    LocalizedStrings::load();
    GameDictionary::loadKeywords();
    music = std::make_unique<MusicMaster>();
    sound = std::make_unique<SoundMaster>();
    music->reloadVolumesFromPrefs();
    sound->reloadVolumeFromPrefs();
    loadPicturesAndFonts();
    AbstractDungeon::staticInit();
    InputHelper::initialize();
    CInputHelper::initialize();
    metricData = std::make_unique<MetricData>();
    gameTips = std::make_unique<GameTips>();

    splashScreen = std::make_unique<SplashScreen>();
    syncMessage = std::make_unique<SyncMessage>();
    mode = GameMode::SPLASH;
    cloudSync->startSync();
}

void QuillmarnGame::dispose() {
    logger.logInfo("Game shutting down...");
    AsyncSaver::cloudSync = nullptr;
    cloudSync = nullptr;
    publisherIntegration = nullptr;
    splashScreen = nullptr;
    mainMenuScreen = nullptr;
    if (metricData) leaveRun();
    AbstractDungeon::shutDown();
    characterManager = nullptr;
    music = nullptr;
    sound = nullptr;
    spriteBatch = nullptr;
    polygonBatch = nullptr;
}

// ---- the profile

// Reads the profile but writes nothing: newer files from another device may still be on their way.
void QuillmarnGame::openProfile() {
    saveSlotPrefs = SaveHelper::getPrefs("KDRSaveSlots");
    const int slot = saveSlotPrefs->readIntOr("DEFAULT_SLOT", 0);
    saveSlot = slot == 1 || slot == 2 ? slot : 0;
    generalPrefs = SaveHelper::getPrefs("KDRGeneral");
    playerPrefs = SaveHelper::getPrefs("KDRPlayer");

    CInputActionSet::controllerPrefs = SaveHelper::getPrefs("KDRInputSettings_Controller");
    CInputActionSet::load();
    InputActionSet::keyboardPrefs = SaveHelper::getPrefs("KDRInputSettings");
    InputActionSet::load();
}

std::string QuillmarnGame::generateRandomAlias() {
    std::string letters;
    for (const uint8_t byte : platform::ConsoleApplication::newRandomUuid())
        letters += "abcdefghijklmnopqrstuvwxyz0123456789"[byte % 36];
    return letters;
}

void QuillmarnGame::reloadSaveSlotProfile() {
    openProfile();
    playerName = saveSlotPrefs->readString(SaveHelper::slotFileName("PROFILE_NAME", saveSlot));
    if (playerName.empty()) playerName = playerPrefs->readString("name");
    alias = playerPrefs->readString("alias");
    if (alias.empty()) {
        alias = generateRandomAlias();
        playerPrefs->writeString("alias", alias);
        playerPrefs->save();
    }
    Settings::initialize(/*reloading=*/true);
    Settings::dailyPrefs = SaveHelper::getPrefs("KDRDaily");
    music->reloadVolumesFromPrefs();
    sound->reloadVolumeFromPrefs();
    UnlockTracker::loadPreferenceStores();
    CardLibrary::loadAllCards();
    RelicLibrary::loadAllRelics();
    UnlockTracker::applyMissedUnlocks();
    if (characterManager)
        characterManager->saveSlotChanged();
    else
        characterManager = std::make_unique<CharacterManager>();
    Settings::totalPlayTime = UnlockTracker::totalPlaySeconds();
    TipTracker::readTipFlags();
    signIn();
}

void QuillmarnGame::signIn() {
    const auto save = [](const std::string& path, const std::string& text) {
        AsyncSaver::save(path, text);
        Engine::app->postRunnable(AsyncSaver::flush); // not at once: that could save half of a run's end
    };
    publisherIntegration = std::make_unique<platform::PublisherIntegration>(
        platform::GameService::Player{playerName, alias}, "", save);
}

void QuillmarnGame::storeSlotSummary() {
    Settings::totalPlayTime = UnlockTracker::totalPlaySeconds();
    const auto run = characterManager->savedRunThatCounts();
    saveSlotPrefs->writeFloat(SaveHelper::slotFileName("COMPLETION", saveSlot),
                              UnlockTracker::completionPercent());
    saveSlotPrefs->writeLong(SaveHelper::slotFileName("PLAYTIME", saveSlot),
                             Settings::totalPlayTime + (run ? run->play_time : 0));
    saveSlotPrefs->save();
}

const TextureRef& QuillmarnGame::getSaveSlotIcon() {
    return saveSlot == 1   ? ImageMaster::PROFILE_2
           : saveSlot == 2 ? ImageMaster::PROFILE_3
                           : ImageMaster::PROFILE_1;
}

// ---- a frame

static Screen* openPopup() {
    if (Game::cardPopup->isOpen) return Game::cardPopup.get();
    return Game::relicPopup->isOpen ? Game::relicPopup.get() : nullptr;
}

void QuillmarnGame::render() {
    update();
    draw();
}

// While saving fails, tries again every few seconds instead of waiting for the next save.
static void retrySaving() {
    static float seconds = 0;
    seconds = AsyncSaver::isFailing() ? seconds + Engine::graphics->frameDelta() : 0;
    if (seconds < 5) return;
    seconds = 0;
    AsyncSaver::flush();
}

void QuillmarnGame::update() {
    screenShake->update();
    if (mode != GameMode::SPLASH) updateFade();
    music->update();
    sound->update();
    CInputHelper::updateFirst();
    InputHelper::updateFirst();
    if (Screen* popup = openPopup()) {
        popup->update();
        InputHelper::swallowInput();
    }
    updateMode();
    if (Settings::isDebug) updateDeveloperKeys();
    syncMessage->update(mode == GameMode::CHAR_SELECT && cloudSync->isSyncRunning());
    retrySaving();
    AchievementNotice::update();
    InputHelper::updateLast();
    CInputHelper::updateLast();
}

void QuillmarnGame::updateDeveloperKeys() {
    displayCursor ^= DevInputActionSet::toggleCursor.wasJustPressed();
    showVersion ^= DevInputActionSet::toggleVersion.wasJustPressed();
}

void QuillmarnGame::updateMode() {
    switch (mode) {
    case GameMode::SPLASH: updateSplash(); break;
    case GameMode::CHAR_SELECT: updateMenu(); break;
    case GameMode::GAMEPLAY: updateRun(); break;
    default: break;
    }
}

void QuillmarnGame::updateSplash() {
    splashScreen->update();
    if (!splashScreen->showsTitle()) return;
    if (!mainMenuScreen) mainMenuScreen = std::make_unique<MainMenuScreen>();
    mainMenuScreen->update();
    if (!splashScreen->isDone) return;
    splashScreen = nullptr;
    screenColor.a = screenTimer = 0;
    mode = GameMode::CHAR_SELECT;
}

void QuillmarnGame::updateMenu() {
    if (!mainMenuScreen) returnToMenu(); // the saved run could not be continued
    // The profile is read once the cloud has answered or taken too long: the cloud may bring another one.
    if (!mainMenuScreen->isReady && !cloudSync->isWorthWaitingFor()) {
        reloadSaveSlotProfile();
        mainMenuScreen->createDeferredScreens();
    }
    mainMenuScreen->update();
    if (mainMenuScreen->fadedOut) startRun();
}

static void drawSaveNotice(SpriteBatch& batch) {
    const bool isInRun = Game::mode == GameMode::GAMEPLAY;
    if (isInRun &&
        (AbstractDungeon::screen == CurrentScreen::HAND_SELECT || AbstractDungeon::topPanel->hasFocus()))
        return; // the notice would cover the player's prompt or a potion's menu
    const bool isRunLost = SaveAndContinue::noticeSeconds > 0;
    if (isRunLost) SaveAndContinue::noticeSeconds -= Engine::graphics->frameDelta();
    if (!isRunLost && !AsyncSaver::isFailing()) return;
    const float belowTop = isInRun ? 190 : 30; // clear of relics and title
    FontHelper::drawScreenHint(
        batch, LocalizedStrings::getUIStrings(isRunLost ? "Run Set Aside" : "Not Saved").TEXT[0],
        float(Settings::screenHeight) - belowTop * Settings::scale, Settings::RED_TEXT_COLOR);
}

void QuillmarnGame::draw() {
    engine::Texture::takeOverExpected();
    spriteBatch->setProjectionMatrix(camera->combined);
    polygonBatch->setProjectionMatrix(camera->combined);
    Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
    spriteBatch->begin();
    spriteBatch->setTint(Color::WHITE);
    if (mainMenuScreen && mode != GameMode::GAMEPLAY) mainMenuScreen->render(*spriteBatch);
    if (splashScreen) splashScreen->render(*spriteBatch);
    if (mode == GameMode::GAMEPLAY) renderRun(*spriteBatch);
    DrawMaster::draw(*spriteBatch);
    if (Screen* popup = openPopup()) popup->render(*spriteBatch);

    const AbstractPlayer* player = AbstractDungeon::player;
    const bool hidesTips = player && player->isDraggingCard && !player->hoveredCard->renderTip;
    hidesTips ? TipHelper::discard() : TipHelper::render(*spriteBatch);

    if (mode != GameMode::SPLASH) {
        coverScreen(*spriteBatch, screenColor);
        if (displayCursor) cursor.render();
        syncMessage->render(*spriteBatch);
        drawSaveNotice(*spriteBatch);
    }
    drawLetterbox();
    spriteBatch->end();
}

// Black bars cover whatever was drawn beyond the edges of the picture.
void QuillmarnGame::drawLetterbox() {
    const auto width = float(Settings::screenWidth), height = float(Settings::screenHeight);
    const auto bar = [this](float x, float y, float barWidth, float barHeight) {
        spriteBatch->setTint(Color::BLACK);
        spriteBatch->drawTextureRect(ImageMaster::WHITE_SQUARE_32, x, y, barWidth, barHeight);
    };
    if (Settings::letterboxOffsetX != 0)
        for (const float x : {-width, width}) bar(x, 0, width, height);
    if (Settings::letterboxOffsetY != 0)
        for (const float y : {-height, height}) bar(0, y, width, height);
}

// ---- the fade

void QuillmarnGame::updateFade() {
    if (screenTimer == 0) return;
    screenTimer = std::max(0.0f, screenTimer - Engine::graphics->frameDelta());
    const float progress = engine::Interpolation::fade.ease(1 - screenTimer / screenTime);
    screenColor.a = fadeIn ? 1 - progress : progress;
    if (screenTimer == 0 && startOver) returnToMenu();
}

// ---- the run

bool QuillmarnGame::isInRun() {
    return mode == GameMode::GAMEPLAY && AbstractDungeon::player && !AbstractDungeon::player->dead;
}

} // namespace quillmarn
