#pragma once
// The game's main object: starts everything in order and runs the frame. What others reach through it is
// static. Sources: QuillmarnGame.cpp, RunFlow.cpp.
#include <memory>
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "engine/graphics/Color.h"
#include "game/base/core/Services.h"
#include "game/run/CurrentRun.h"
#include "game/run/screens/popups/LargeViews.h"

namespace engine {
class OrthographicCamera;
} // namespace engine

namespace platform {
class CloudSync;
} // namespace platform

namespace quillmarn {

class DungeonTransitionScreen;
class MainMenuScreen;
class SplashScreen;
class SyncMessage;

class QuillmarnGame final : public engine::ApplicationListener,
                            public Services,
                            public CurrentRun,
                            public LargeViews {
public:
    QuillmarnGame();
    ~QuillmarnGame() override;
    void create() override;
    void render() override;
    void update(); // the half of a frame that draws nothing
    void dispose() override;

    // Reads again all that belongs to the save slot, which is the one that was played last.
    static void reloadSaveSlotProfile();
    static void signIn();           // the leaderboards know the player by `playerName`
    static void storeSlotSummary(); // what the save-slot screen tells of the current slot
    static std::string generateRandomAlias();
    static const TextureRef& getSaveSlotIcon();

    // Continues the saved run of `chosenCharacter` if `loadingSave` is set. Else starts a new one from
    // Settings::seed, the other flags in RunFlags.h, the ascension level, the modifiers and `trial`. False
    // when there is no run to continue.
    static bool startRun();
    static void updateRun();
    static void renderRun(SpriteBatch& batch);
    // Null for an unknown id.
    static std::unique_ptr<AbstractDungeon> createDungeonForAct(std::string_view actId);
    static bool loadDungeonForAct(std::string_view actId, const SaveFile& save);
    static void leaveRun(); // at once, without a fade
    static bool isInRun();

    static std::unique_ptr<SplashScreen> splashScreen;
    static std::unique_ptr<MainMenuScreen> mainMenuScreen;
    static std::unique_ptr<DungeonTransitionScreen> dungeonTransitionScreen; // shown before an act
    static std::unique_ptr<platform::CloudSync> cloudSync;

private:
    void updateDeveloperKeys();
    void updateMode();
    void updateSplash();
    void updateMenu();
    void updateFade();
    void draw();
    void drawLetterbox();
    static void openProfile();
    static void returnToMenu();

    std::unique_ptr<engine::OrthographicCamera> camera;
    std::unique_ptr<SyncMessage> syncMessage;
    bool displayCursor = true;
    std::unique_ptr<engine::SpriteBatch> spriteBatch;
};

} // namespace quillmarn
