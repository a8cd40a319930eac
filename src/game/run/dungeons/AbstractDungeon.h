#pragma once
// The state of the run: one at a time, in static fields that the whole game reads. An act is an object of a
// subclass that fills the lists.
// Sources: AbstractDungeon.cpp (state, streams, acts), ContinueAct.cpp, RoomTransition.cpp, ItemDraws.cpp,
// DungeonScreens.cpp (frame, screens).
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractScene;
class FtueTip;
class GridCardSelectScreen;
class HandCardSelectScreen;

class AbstractDungeon {
public:
    enum class RenderScene : int8_t { NORMAL, EVENT, CAMPFIRE };

    virtual ~AbstractDungeon();

    static void staticInit(); // once, after settings, texts and pictures
    static void shutDown();   // before GL and files go
    static bool hasActiveDungeon();

    // ---- a run starts and ends
    static void createRunRngs();   // from Settings::seed
    static void createFloorRngs(); // from the seed and the floor: on entering a room
    // Keeps it alive until the next one. Tells FontHelper::energyOf.
    static void setPlayer(AbstractPlayer* newPlayer);
    // The act takes the place of the one before. A run's first act needs streams and a player.
    static void beginAct(std::unique_ptr<AbstractDungeon> act);
    // The same for an act that was saved; what the player has is restored before. Enter its room next.
    static void continueAct(std::unique_ptr<AbstractDungeon> act, const SaveFile& save);
    static void clearPlayerCombatState();
    static void resetRunState(); // nothing of the run stays but its streams

    // ---- where the player is
    static AbstractRoom* roomOfCurrentNode(); // null without a node
    static MapRoomNode* currentMapNode() { return currMapNode.get(); }
    static MonsterGroup* monstersInRoom();    // null without a fight
    static bool inCombat();                   // the current room's phase
    static void enterRoom(MapRoomNode* node); // settles and drops effects, then enters
    static void startFadeOut();               // at its end the next room is entered
    static void startFadeIn();

    // ---- what each act brings
    virtual void buildMonsterLists() = 0;
    virtual void addStrongEncounters(int count) = 0;
    virtual void addEliteEncounters(int count) = 0;
    virtual void chooseBosses() = 0;
    virtual std::unique_ptr<AbstractScene> createScene() const = 0;
    virtual void goToNextRoom(); // `nextRoom`; called by the fade

    // ---- what the run hands out; an item found once does not come again
    static void initRelicPools();
    static RelicTier rollRelicTier();
    static Ref<AbstractRelic> takeRelic(RelicTier tier); // a Circlet when all are gone
    static Ref<AbstractRelic> takeRelicForReward(RelicTier tier);
    static Ref<AbstractPotion> rollPotion();

    // ---- a frame
    virtual void update();
    void render(SpriteBatch& batch);

    // ---- screens over the room
    static void closeCurrentScreen();
    static void reopenScreen(CurrentScreen screen);
    static void resetScreenOverlay();

    static void refreshOrbsAndMonsters(); // after the player's powers or stance changed
    static void checkPactAchievement();
    static Ref<AbstractCard> randomColorlessCombatCard(); // one that a fight may make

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

    // Effects may add to the lists while these are updated; what is queued joins afterwards.
    static std::vector<Ref<AbstractGameEffect>> effectList, effectsQueue, topLevelEffects,
        topLevelEffectsQueue;

    static inline bool isFadingIn = false, isFadingOut = false;
    static inline float fadeTimer = 0;
    static Color fadeColor;

    static std::vector<std::string> relicsToRemoveOnStart;

    // What the act and the run still hold, by id and in order; all of it is saved.
    static inline std::vector<std::string> monsterList, eliteMonsterList, bossList, eventList,
        specialOneTimeEventList;
    static inline std::vector<std::string> commonRelicPool, uncommonRelicPool, rareRelicPool, shopRelicPool,
        bossRelicPool;
    static inline std::string bossKey;
    static inline std::vector<int> pathX, pathY; // the nodes taken in this act
    static inline int rareChanceOffset = 5;
    static inline int commonRelicChance = 50, uncommonRelicChance = 33; // in percent; the rest is rare

protected:
    // `mapSeedFactor` keeps the acts' maps apart.
    AbstractDungeon(std::string id, int mapSeedFactor, const Color& fadeColor);

private:
    void open();
    void start();
    void furnish();
    static void restoreRunRngs(const SaveFile& save);
    static void resetForNewAct();
    static void harmPlayerForAscension();
    static void updateFade();
    static void updateScreen();
    static void renderScreen(SpriteBatch& batch);
    static void renderBackdrop(SpriteBatch& batch);
    static void dropEffects();
    static void removeFoughtEncounter();

    const std::string id;
    const int mapSeedFactor;
    const Color actColor;
};

} // namespace quillmarn
