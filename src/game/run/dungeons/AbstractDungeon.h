#pragma once
// The state of the run: one at a time, in static fields that the whole game reads. The object is the current
// act; ActRow.h tells how to add one, RunScreen.h how to add a screen.
// Sources: AbstractDungeon.cpp (state, streams, acts), ContinueAct.cpp, ActMap.cpp, Encounters.cpp,
// EventDraws.cpp, CardDraws.cpp, ItemDraws.cpp, RoomTransition.cpp, DungeonScreens.cpp (frame, screens),
// rewards/Chests.cpp.
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractChest;
class AbstractEvent;
class AbstractScene;
class AbstractUnlock;
class BossRelicSelectScreen;
class CardRewardScreen;
class CombatRewardScreen;
class DeathScreen;
class DiscardPileViewScreen;
class DoorUnlockScreen;
class DrawPileViewScreen;
class DungeonMapScreen;
class DynamicBanner;
class ExhaustPileViewScreen;
class FtueTip;
class GridCardSelectScreen;
class HandCardSelectScreen;
class InputSettingsScreen;
class MasterDeckViewScreen;
class SettingsScreen;
class ShopScreen;
class UnlockCharacterScreen;
class VictoryScreen;
class ZereUnlockScreen;
enum class PotionRarity : int8_t;
struct ActRow;
struct MonsterInfo;

using MapRows = std::vector<std::vector<Ref<MapRoomNode>>>; // the lowest row first

class AbstractDungeon {
public:
    enum class RenderScene : int8_t { NORMAL, EVENT, CAMPFIRE };
    using Ids = std::vector<std::string>;

    virtual ~AbstractDungeon();

    static void staticInit(); // once, after settings, texts and pictures
    static void shutDown();   // before GL and files go
    static bool hasActiveDungeon();

    // ---- a run starts and ends
    static void createRunRngs();   // from Settings::seed
    static void createFloorRngs(); // from the seed and the floor: on entering a room
    // Keeps the player alive until another is set. Sets FontHelper::energyOf as well.
    static void setPlayer(Ref<AbstractPlayer> newPlayer);
    // The act takes the place of the one before. A run's first act needs streams and a player.
    static void beginAct(std::unique_ptr<AbstractDungeon> act);
    // Takes up a saved act in its saved room. What the player has must have been restored before.
    static void continueAct(std::unique_ptr<AbstractDungeon> act, const SaveFile& save);
    static void clearPlayerCombatState();
    static void resetRunState(); // nothing of the run stays but its streams

    // ---- where the player is
    static AbstractRoom* roomOfCurrentNode(); // null without a node
    template <class Room> static Room* currentRoom() { return dynamic_cast<Room*>(roomOfCurrentNode()); }
    static MapRoomNode* currentMapNode() { return currMapNode.get(); }
    static MonsterGroup* monstersInRoom(); // null in a room without monsters
    static bool inCombat();                // by the current room's phase

    // ---- from room to room
    static void startLeavingRoom(); // for `nextRoom`, behind a fade-out; does nothing during one
    static void leaveFor(Ref<AbstractRoom> room, int x, int y); // a room that is not on the map
    static void goTo(MapRoomNode& node); // leaves for a room of the map, which joins the path
    static void goToBoss();
    static void startFadeOut(); // at its end the next room is entered, or with `dungeonFinished` the next act
    static void startFadeIn();
    static void enterRoom(Ref<MapRoomNode> node); // at once
    static void beginActStartRoom();

    // ---- encounters and events; an encounter leaves its list when its room is left
    std::unique_ptr<MonsterGroup> nextMonsterEncounter();
    std::unique_ptr<MonsterGroup> nextEliteEncounter();
    std::unique_ptr<MonsterGroup> bossEncounter();
    static void setBossIcons(const std::string& key);
    static Ref<AbstractEvent> drawEventForRoom(Random& stream); // null when none is left
    static std::string drawEventId(Random& stream);

    // ---- relics, potions and chests; a relic found once does not come again, and the last one is a Circlet
    static RelicTier rollRelicTier();
    static Ref<AbstractRelic> takeRelic(RelicTier tier);
    static Ref<AbstractRelic> takeRelicFromEnd(RelicTier tier);   // for the shop
    static Ref<AbstractRelic> takeRelicForEvent(RelicTier tier);  // none that works on the deck at once
    static Ref<AbstractRelic> takeRelicForReward(RelicTier tier); // none that works at a rest site
    static std::string takeRelicIdFront(RelicTier tier);
    static std::string takeRelicIdBack(RelicTier tier);
    static Ref<AbstractPotion> rollPotion();
    static Ref<AbstractPotion> rollPotionLimited(bool limited); // limited: none that raises the maximum HP
    static Ref<AbstractPotion> drawPotionOfRarity(PotionRarity rarity, bool limited);
    static Ref<AbstractChest> rollChestSize();
    static bool chestsAreMimics(); // through a blight of endless runs

    // ---- cards. A `const AbstractCard*` is the library's own: take its freshCopy. Null when nothing fits.
    // Drawn from `cardRng`, unless the name or a parameter says otherwise.
    static CardRarity rollCardRarity();
    static CardRarity rollRareOrUncommon(float rareChance);
    static int cardRewardSize(); // relics and rules may leave nothing
    static std::vector<Ref<AbstractCard>> rollCardReward();
    static std::vector<Ref<AbstractCard>> rollColorlessReward();
    static const AbstractCard* getCard(CardRarity rarity);
    static const AbstractCard* getCardUsingRng(CardRarity rarity, Random& stream);
    static const AbstractCard* getCardWithoutRng(CardRarity rarity); // but a curse is drawn from `cardRng`
    // Looks among other rarities, too, when that one has no card of the type.
    static const AbstractCard* getCardFromPool(CardRarity rarity, CardType type, bool useRng);
    static const AbstractCard* getColorlessCardFromPool(CardRarity rarity);
    static Ref<AbstractCard> shuffledColorlessOfRarity(CardRarity rarity); // from `shuffleRng`
    static Ref<AbstractCard> newRandomCurse();
    // Drawn from `cardRandomRng`, its rarity from `cardRng`.
    static const AbstractCard* rollCardFromPools();
    static const AbstractCard* randomSourcePoolCard(); // from `cardRandomRng`
    // Cards to make in a fight: from `cardRandomRng`, and none that heals.
    static const AbstractCard* randomCombatCard();
    static const AbstractCard* randomCombatCardOfType(CardType type);
    static const AbstractCard* randomColorlessCombatCard();
    static const AbstractCard* randomColorlessCardWith(Random& stream);
    static CardGroup rarePoolAsGroup(); // new cards
    static AbstractMonster* randomMonsterForOrb();

    // ---- what a card turns into: a new card, in `transformedCard` until it is taken
    static void transformCard(const AbstractCard& card, bool autoUpgrade, Random& stream);
    static void transformCardUnseeded(const AbstractCard& card);
    static void transformCardFromSource(const AbstractCard& card);
    static Ref<AbstractCard> takeTransformedCard();
    static Ref<AbstractCard> transformCandidate(const AbstractCard& card, Random& stream);
    static const AbstractCard* colorlessTransformCandidate(const AbstractCard& card, Random& stream);
    static Ref<AbstractCard> transformedCopyUnseeded(const AbstractCard& card); // a preview: no stream moves

    // ---- a frame
    void update();
    void render(SpriteBatch& batch);

    // ---- screens over the room
    static void closeCurrentScreen();
    static void reopenScreen(CurrentScreen screen);
    static void resetScreenOverlay();
    static bool isRoomHidden(); // by a screen that covers all of it

    static void refreshOrbsAndMonsters(); // after the player's powers or stance changed
    static void checkPactAchievement();

    const ActRow& row;

    static std::string actId, actName, actNumberText; // "Vadidova", "The Stair Hall", "First Flight"
    static inline int floorNum = 0, actNum = 0, ascensionLevel = 0, bossCount = 0;
    static inline bool isAscensionMode = false, loadingPostCombat = false, dungeonFinished = false;
    static inline bool hadWinAtRunStart = false, runEndedInVictory = false;

    static AbstractPlayer* player;
    static std::unique_ptr<GameActionManager> actionManager;
    static std::unique_ptr<OverlayMenu> overlayMenu;
    static std::unique_ptr<TopPanel> topPanel;
    static std::unique_ptr<DynamicBanner> dynamicBanner;
    static float floorY(); // the ground creatures stand on

    static MapRows actMap;
    static Ref<MapRoomNode> currMapNode, nextRoom; // an act starts below its map, at (0, -1)
    static inline bool firstRoomChosen = false;
    static inline std::vector<int> pathX, pathY; // the nodes taken in this act
    static std::unique_ptr<AbstractScene> scene;
    static inline RenderScene renderScene = RenderScene::NORMAL;
    static TextureRef eventBackgroundImg; // the panel of the act's image events

    // Each random decision of the run has a stream of its own; the last five are made anew for each floor.
    static std::unique_ptr<Random> monsterRng, mapRng, eventRng, merchantRng, cardRng, treasureRng, relicRng,
        potionRng;
    static std::unique_ptr<Random> monsterHpRng, aiRng, shuffleRng, cardRandomRng, miscRng;

    static CurrentScreen screen, previousScreen;
    static inline bool isScreenUp = false, swappingScreen = false;
    // The screens over the room, defined beside their rows in RunScreens.cpp.
    static std::unique_ptr<HandCardSelectScreen> handCardSelectScreen;
    static std::unique_ptr<GridCardSelectScreen> gridSelectScreen;
    static std::unique_ptr<CardRewardScreen> cardRewardScreen;
    static std::unique_ptr<CombatRewardScreen> combatRewardScreen;
    static std::unique_ptr<BossRelicSelectScreen> bossRelicScreen;
    static std::unique_ptr<ShopScreen> shopScreen;
    static std::unique_ptr<DungeonMapScreen> dungeonMapScreen;
    static std::unique_ptr<MasterDeckViewScreen> deckViewScreen;
    static std::unique_ptr<DrawPileViewScreen> drawPileViewScreen;
    static std::unique_ptr<DiscardPileViewScreen> discardPileViewScreen;
    static std::unique_ptr<ExhaustPileViewScreen> exhaustPileViewScreen;
    static std::unique_ptr<SettingsScreen> settingsScreen;
    static std::unique_ptr<InputSettingsScreen> inputSettingsScreen;
    static std::unique_ptr<UnlockCharacterScreen> unlockScreen;
    static std::unique_ptr<ZereUnlockScreen> zereUnlockScreen;
    static std::unique_ptr<DoorUnlockScreen> doorUnlockScreen;
    static std::unique_ptr<DeathScreen> deathScreen; // none until the run ends
    static std::unique_ptr<VictoryScreen> victoryScreen;
    static std::unique_ptr<FtueTip> ftue;            // the first-time tip on the screen
    static std::vector<Ref<AbstractUnlock>> unlocks; // that the run has earned

    // Effects may add to the lists while these are updated; what is in a queue joins its list afterwards.
    static std::vector<Ref<AbstractGameEffect>> effectList, effectsQueue, topLevelEffects,
        topLevelEffectsQueue;

    static inline bool isFadingIn = false, isFadingOut = false;
    static inline float fadeTimer = 0;
    static Color fadeColor;

    // Ids of the encounters, events and relics that may still come.
    static inline Ids monsterList, eliteMonsterList, bossList, eventList, shrineList, specialOneTimeEventList;
    static inline Ids commonRelicPool, uncommonRelicPool, rareRelicPool, shopRelicPool, bossRelicPool;
    static inline Ids relicsToRemoveOnStart;
    static std::vector<Ref<AbstractBlight>> blightPool; // lasts from one round of an endless run to the next
    static std::string bossKey, lastCombatKey;

    // The cards that the act offers, the library's own. Each `src` pool holds the same cards in reverse.
    static CardGroup commonCardPool, uncommonCardPool, rareCardPool, colorlessCardPool, curseCardPool;
    static CardGroup srcCommonCardPool, srcUncommonCardPool, srcRareCardPool, srcColorlessCardPool,
        srcCurseCardPool;
    static Ref<AbstractCard> transformedCard;

    // Added to every roll of a card's rarity: the lower, the likelier a rare one.
    static constexpr int rareChanceOffsetStart = 5, rareChanceOffsetStep = 1, rareChanceOffsetMin = -40;
    static inline int rareChanceOffset = rareChanceOffsetStart;
    static constexpr float colorlessRareChance = 0.3f, shrineChance = 0.25f;

protected:
    explicit AbstractDungeon(const ActRow& actRow) : row(actRow) {}

    virtual void buildMonsterLists();
    virtual void chooseBosses();
    virtual MapRows buildActMap();

private:
    void open();
    void start();
    void furnish();
    static void resetForNewAct();
    static void harmPlayerForAscension();
    static void enterStartRoom(Ref<AbstractRoom> room);
    static void initRelicPools();
    static void initEventPanel();
    static void initCardPools();
    static void fillSpecialEventList();
    void addStrongEncounters();
    void addEliteEncounters();

    static void restoreFromSave(const SaveFile& save);
    static void restoreRunRngs(const SaveFile& save);
    static void restoreRoomFromSave(const SaveFile& save);

    static void updateFade();
    static void enterNextRoom(const SaveFile* save);
    static void leaveCurrentRoom();
    static void removeFoughtEncounter();
    static void moveToMapNode(Ref<MapRoomNode> node);
    static void dropEffects();

    static void updateScreen();
    static void renderScreen(SpriteBatch& batch);
    static void renderBackdrop(SpriteBatch& batch);
};

} // namespace quillmarn
