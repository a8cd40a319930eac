#pragma once
// The state of the run: one at a time, in static fields that the whole game reads.
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"

namespace quillmarn {

class AbstractScene;
class FtueTip;
class GridCardSelectScreen;
class HandCardSelectScreen;

class AbstractDungeon {
public:
    enum class RenderScene : int8_t { NORMAL, EVENT, CAMPFIRE };

    virtual ~AbstractDungeon() = default;

    static void staticInit(); // once, after settings, texts and pictures
    static bool hasActiveDungeon();

    // ---- a run starts and ends
    static void createRunRngs();   // from Settings::seed
    static void createFloorRngs(); // from the seed and the floor: on entering a room
    // Keeps it alive until the next one. Tells FontHelper::energyOf.
    static void setPlayer(AbstractPlayer* newPlayer);
    static void clearPlayerCombatState();
    static void resetRunState();

    // ---- where the player is
    static AbstractRoom* roomOfCurrentNode(); // null without a node
    static MonsterGroup* monstersInRoom();    // null without a fight
    static bool inCombat();                   // the current room's phase
    static void enterRoom(MapRoomNode* node); // settles and drops effects, then enters

    // ---- a frame
    void update();
    void render(SpriteBatch& batch);

    // ---- screens over the room
    static void closeCurrentScreen();
    static void reopenScreen(CurrentScreen screen);
    static void resetScreenOverlay();

    static void refreshOrbsAndMonsters(); // after the player's powers or stance changed
    static void checkPactAchievement();

    static std::string actName, actId; // "Vadidova", ...
    static inline int floorNum = 0, actNum = 0, ascensionLevel = 0, bossCount = 0;
    static inline bool isAscensionMode = false, loadingPostCombat = false, dungeonFinished = false;

    static AbstractPlayer* player;
    static std::unique_ptr<GameActionManager> actionManager;
    static std::unique_ptr<OverlayMenu> overlayMenu;
    static std::unique_ptr<TopPanel> topPanel;
    static float floorY(); // the ground creatures stand on

    static Ref<MapRoomNode> currMapNode, nextRoom;
    static std::unique_ptr<AbstractScene> scene;
    static inline RenderScene renderScene = RenderScene::NORMAL;
    static std::string lastCombatKey;

    // Each random decision of the run has a stream of its own; the last five are made anew for each floor.
    static std::unique_ptr<Random> monsterRng, mapRng, eventRng, merchantRng, cardRng, treasureRng, relicRng,
        potionRng;
    static std::unique_ptr<Random> monsterHpRng, aiRng, shuffleRng, cardRandomRng, miscRng;

    static inline CurrentScreen screen = CurrentScreen::NONE, previousScreen = CurrentScreen::NULL_SCREEN;
    static inline bool isScreenUp = false, swappingScreen = false;
    static std::unique_ptr<HandCardSelectScreen> handCardSelectScreen;
    static std::unique_ptr<GridCardSelectScreen> gridSelectScreen;
    static std::unique_ptr<FtueTip> ftue; // the first-time tip on the screen

    static std::vector<Ref<AbstractGameEffect>> effectList, effectsQueue, topLevelEffects,
        topLevelEffectsQueue;

    static inline bool isFadingIn = false, isFadingOut = false;
    static inline float fadeTimer = 0;
    static Color fadeColor;

    static std::vector<std::string> relicsToRemoveOnStart;

    // What the act and the run still hold, by id and in order; all of it is saved.
    static inline std::vector<std::string> monsterList, eliteMonsterList, bossList, eventList, specialOneTimeEventList;
    static inline std::vector<std::string> commonRelicPool, uncommonRelicPool, rareRelicPool, shopRelicPool,
        bossRelicPool;
    static inline std::string bossKey;
    static inline std::vector<int> pathX, pathY; // the nodes taken in this act
    static inline int rareChanceOffset = 5;
};

} // namespace quillmarn
