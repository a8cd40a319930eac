#pragma once
// The game's main object: starts everything in order and runs the frame. What others reach through it is
// static. Sources: QuillmarnGame.cpp, RunFlow.cpp.
#include <memory>
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "engine/graphics/Color.h"
#include "game/base/core/Services.h"

namespace engine {
class OrthographicCamera;
} // namespace engine

namespace platform {
class CloudSync;
class PublisherIntegration;
} // namespace platform

namespace quillmarn {

class AbstractTrial;
class CharacterManager;
class DungeonTransitionScreen;
class GameTips;
class MainMenuScreen;
class MetricData;
class SingleCardViewPopup;
class SingleRelicViewPopup;
class SplashScreen;
class SyncMessage;

class QuillmarnGame final : public engine::ApplicationListener, public Services {
public:
    QuillmarnGame();
    ~QuillmarnGame() override;
    void create() override;
    void render() override;
    void update(); // the half of a frame that draws nothing
    void dispose() override;

    // Reads again all that belongs to the save slot, which is the one that was played last.
    static void reloadSaveSlotProfile();
    static void signIn();           // the boards know the player by `playerName`
    static void storeSlotSummary(); // what the save-slot screen tells of the current slot
    static std::string generateRandomAlias();
    static void fadeInFromBlack(float duration);
    static const TextureRef& getSaveSlotIcon();

    // The run of `chosenCharacter`: with `loadingSave` the saved one, else a new one from Settings::seed and
    // the other flags of a run, the ascension level, the modifiers and `trial`. False when there is none to
    // continue.
    static bool startRun();
    static void updateRun();
    static void renderRun(SpriteBatch& batch);
    static std::unique_ptr<SingleCardViewPopup> cardPopup;
    static std::unique_ptr<SingleRelicViewPopup> relicPopup;
    static inline bool isPopupOpen = false;
    // For an unknown id there is no act.
    static std::unique_ptr<AbstractDungeon> createDungeonForAct(std::string_view actId);
    static bool loadDungeonForAct(std::string_view actId, const SaveFile& save);
    static void requestReturnToMenu(float seconds = 2); // behind a fade; the save stays
    static void requestReturnToMenuWithDoor();          // after a victory: by way of the credits
    static void leaveRun();                             // at once; nothing of it stays
    static bool isInRun();
    static void resetRunScoreCounters();
    // Gives the player, and the run, what they had when the game was closed; the act brings back its own
    // part. False when there is no run to continue. Both of these: saveAndContinue/ContinueRun.cpp.
    static bool loadPlayerSave(AbstractPlayer& player);
    // Once its room is entered: a fight that was won stays won, and its rewards still lie there.
    static void restorePostCombatRoom(SaveFile& save);

    static inline GameMode mode = GameMode::CHAR_SELECT;
    static inline std::string displayVersion = "[V2.0] (01-27-2020)";
    static inline bool showVersion = false; // for developers: in the menu, and with the seed in a run
    static inline std::string versionText = "2020-01-27"; // in save and run records

    static std::unique_ptr<MetricData> metricData;
    static std::unique_ptr<GameTips> gameTips;
    static std::unique_ptr<SplashScreen> splashScreen;
    static std::unique_ptr<MainMenuScreen> mainMenuScreen;
    static std::unique_ptr<DungeonTransitionScreen> dungeonTransitionScreen; // before an act
    static std::unique_ptr<AbstractDungeon> dungeon;                         // the current act
    static inline std::string nextDungeon;                                   // its id
    static std::unique_ptr<CharacterManager> characterManager;
    static std::unique_ptr<platform::CloudSync> cloudSync;
    static std::unique_ptr<platform::PublisherIntegration> publisherIntegration;

    static inline PlayerClass chosenCharacter = PlayerClass::NONE;
    static inline bool loadingSave = false;
    static std::unique_ptr<SaveFile> saveFile; // the run that is continued
    static std::unique_ptr<AbstractTrial> trial;
    static inline bool startOver = false; // the fade leads to the menu,
    static inline bool showCredits = false, creditsWithMusic = false, showDoor = false; // and there to these
    static std::string playerName, alias;

    // The run's score
    static inline int monstersSlain = 0, elites1Slain = 0, elites2Slain = 0, elites3Slain = 0,
                      elitesModdedSlain = 0, champion = 0, perfect = 0, goldGained = 0, mysteryMachine = 0;
    static inline bool overkill = false, combo = false, stopClock = false;
    static inline float playtime = 0;

    static Color screenColor; // the fade over everything
    static inline float screenTimer = 2, screenTime = 2;
    static inline bool fadeIn = true;

private:
    void updateDeveloperKeys();
    void updateMode();
    void updateSplash();
    void updateMenu();
    void updateFade();
    void draw();
    void drawLetterbox();
    static void openProfile();
    static void checkVictoryDoor();
    static void returnToMenu();

    std::unique_ptr<engine::OrthographicCamera> camera;
    std::unique_ptr<SyncMessage> syncMessage;
    bool displayCursor = true;
    std::unique_ptr<engine::SpriteBatch> spriteBatch;
};

} // namespace quillmarn
