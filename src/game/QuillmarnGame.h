#pragma once
// The game's main object: starts everything in order and runs the frame. What others reach through it is
// static.
#include <memory>
#include <string>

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

class CharacterManager;
class GameTips;
class MetricData;
class SplashScreen;

class QuillmarnGame final : public engine::ApplicationListener, public Services {
public:
    QuillmarnGame();
    ~QuillmarnGame() override;
    void create() override;
    void render() override;
    void dispose() override;

    // Reads again all that belongs to the save slot, which is the one that was played last.
    static void reloadSaveSlotProfile();
    static std::string generateRandomAlias();
    static void fadeInFromBlack(float duration);
    static bool isInRun();
    static void resetRunScoreCounters();
    // Gives the player, and the run, what they had when the game was closed; the act brings back its own
    // part. False when there is no run to continue. Both of these: saveAndContinue/ContinueRun.cpp.
    static bool loadPlayerSave(AbstractPlayer& player);
    // Once its room is entered: a fight that was won stays won, and its rewards still lie there.
    static void restorePostCombatRoom(const SaveFile& save);

    static inline GameMode mode = GameMode::CHAR_SELECT;
    static inline std::string displayVersion = "[V2.0] (01-27-2020)";
    static inline std::string versionText = "2020-01-27"; // in save and run records

    static std::unique_ptr<MetricData> metricData;
    static std::unique_ptr<GameTips> gameTips;
    static std::unique_ptr<SplashScreen> splashScreen;
    static std::unique_ptr<AbstractDungeon> dungeon; // the current act
    static std::unique_ptr<CharacterManager> characterManager;
    static std::unique_ptr<platform::CloudSync> cloudSync;
    static std::unique_ptr<platform::PublisherIntegration> publisherIntegration;

    static inline PlayerClass chosenCharacter = PlayerClass::NONE;
    static inline bool loadingSave = false;
    static std::unique_ptr<SaveFile> saveFile; // the run that is continued
    static std::string playerName, alias;

    // The run's score
    static inline int monstersSlain = 0, elites1Slain = 0, elites2Slain = 0, elites3Slain = 0, champion = 0,
                      perfect = 0, goldGained = 0, mysteryMachine = 0;
    static inline bool overkill = false, combo = false, stopClock = false;
    static inline float playtime = 0;

    static Color screenColor; // the fade over everything
    static inline float screenTimer = 2, screenTime = 2;
    static inline bool fadeIn = true;

private:
    void update();
    void updateMode();
    void updateFade();
    void draw();
    void drawLetterbox();
    static void openProfile();

    std::unique_ptr<engine::OrthographicCamera> camera;
    bool displayCursor = true;
    std::unique_ptr<engine::SpriteBatch> spriteBatch;
};

} // namespace quillmarn
