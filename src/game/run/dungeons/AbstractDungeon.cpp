#include "game/run/dungeons/AbstractDungeon.h"

#include <cmath>

#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/EventHelper.h"
#include "game/run/map/MapGenerator.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

std::string Dungeon::actId, Dungeon::actName, Dungeon::actNumberText, Dungeon::bossKey,
    Dungeon::lastCombatKey;
AbstractPlayer* Dungeon::player = nullptr;
std::unique_ptr<GameActionManager> Dungeon::actionManager;
CurrentScreen Dungeon::screen = CurrentScreen::NONE, Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
std::unique_ptr<OverlayMenu> Dungeon::overlayMenu;
std::unique_ptr<TopPanel> Dungeon::topPanel;
Unlocks Dungeon::unlocks;
std::unique_ptr<DynamicBanner> Dungeon::dynamicBanner;
MapRows Dungeon::actMap;
Ref<MapRoomNode> Dungeon::currMapNode, Dungeon::nextRoom;
std::unique_ptr<AbstractScene> Dungeon::scene;
TextureRef Dungeon::eventBackgroundImg;
std::vector<Ref<AbstractBlight>> Dungeon::blightPool;
std::unique_ptr<Random> Dungeon::monsterRng, Dungeon::mapRng, Dungeon::eventRng, Dungeon::merchantRng,
    Dungeon::cardRng, Dungeon::treasureRng, Dungeon::relicRng, Dungeon::potionRng;
std::unique_ptr<Random> Dungeon::monsterHpRng, Dungeon::aiRng, Dungeon::shuffleRng, Dungeon::cardRandomRng,
    Dungeon::miscRng;
std::vector<Ref<AbstractGameEffect>> Dungeon::effectList, Dungeon::effectsQueue, Dungeon::topLevelEffects,
    Dungeon::topLevelEffectsQueue;
Color Dungeon::fadeColor;

namespace {

Ref<AbstractPlayer> playerHold; // what keeps Dungeon::player alive

std::unique_ptr<Random> streamFromSeed(int64_t offset = 0) {
    return std::make_unique<Random>(int64_t(uint64_t(*Settings::seed) + uint64_t(offset)));
}

int shareOf(int amount, float share) { return int(std::floor(float(amount) * share + 0.5f)); }

bool isFirstAct() { return Dungeon::actId == "Vadidova"; } // an endless run comes back to it

void clearRunFlags() {
    Settings::seed = Settings::specialSeed = std::nullopt;
    Settings::seedSet = Settings::isTrial = Settings::isDailyRun = Settings::isEndless = false;
    Settings::isFinalActAvailable = false;
    Settings::hasRubyKey = Settings::hasEmeraldKey = Settings::hasSapphireKey = false;
    ModHelper::clearActiveMods();
    AbstractPlayer::customMods.clear();
}

void dropFocus() {
    AbstractPlayer* player = Dungeon::player;
    if (!player || !Dungeon::hasActiveDungeon()) return;
    player->viewingRelics = player->inspectMode = false;
    Dungeon::topPanel->selectionMode = false;
    // A mouse that only moves goes on aiming. A click that ends an aim may come from wherever the mouse was,
    // so it puts the card back and throws no potion. Any other may take the card that had the focus.
    const bool isAiming =
        player->isDraggingCard || player->inSingleTargetMode || Dungeon::topPanel->potionPopUp->targetMode;
    if (InputHelper::justClickedRight || (InputHelper::justClickedLeft && isAiming)) player->releaseCard();
}

} // namespace

AbstractDungeon::~AbstractDungeon() = default;

void AbstractDungeon::staticInit() {
    Hitbox::isFrozen = [] { return isFadingOut; };
    InputHelper::whenPointerTakesOver = dropFocus;
    CInputHelper::isPileViewBlocked = [] {
        return player && (player->viewingRelics || topPanel->hasFocus());
    };
    MusicMaster::themeStream = [] { return miscRng.get(); };
    actionManager = std::make_unique<GameActionManager>();
    topPanel = std::make_unique<TopPanel>();
    topPanel->map.open = [] { dungeonMapScreen->open(false); };
    topPanel->deck.open = [] { deckViewScreen->open(); };
    topPanel->settings.open = [] { settingsScreen->open(); };
    RunScreens::makeAll();
    LargeViews::cardPopup = std::make_unique<SingleCardViewPopup>();
    LargeViews::relicPopup = std::make_unique<SingleRelicViewPopup>();
}

void AbstractDungeon::shutDown() {
    resetRunState();
    actionManager = nullptr;
    topPanel = nullptr;
    RunScreens::dropAll();
    LargeViews::cardPopup = nullptr;
    LargeViews::relicPopup = nullptr;
    LargeViews::isPopupOpen = false;
}

bool AbstractDungeon::hasActiveDungeon() { return CurrentRun::dungeon != nullptr; }

float AbstractDungeon::floorY() { return 340 * Settings::yScale; }

// ---- streams

void AbstractDungeon::createRunRngs() {
    logRun("Generating seeds: {}", *Settings::seed);
    for (auto* stream : {&monsterRng, &eventRng, &merchantRng, &cardRng, &treasureRng, &relicRng, &potionRng,
                         &monsterHpRng, &aiRng, &shuffleRng, &cardRandomRng, &miscRng})
        *stream = streamFromSeed();
}

void AbstractDungeon::createFloorRngs() {
    for (auto* stream : {&monsterHpRng, &aiRng, &shuffleRng, &cardRandomRng, &miscRng})
        *stream = streamFromSeed(floorNum);
}

// ---- run and act

void AbstractDungeon::setPlayer(Ref<AbstractPlayer> newPlayer) {
    playerHold.swap(newPlayer);
    player = playerHold.get();
    FontHelper::energyOf = player ? player->chosenClass : PlayerClass::ZEZAZUZI;
}

void AbstractDungeon::beginAct(std::unique_ptr<AbstractDungeon> act) {
    CurrentRun::dungeon = std::move(act);
    CurrentRun::dungeon->start();
}

// What a new act and a continued one do first.
void AbstractDungeon::open() {
    dropEffects();
    if (AbstractRoom* room = roomOfCurrentNode()) room->disposeRoom();
    currMapNode = nextRoom = nullptr;
    hadWinAtRunStart = UnlockTracker::checkAscensionAchievements(*player);
    actId = row.id;
    actName = LocalizedStrings::getUIStrings(actId).TEXT[0];
    topPanel->layoutForPlayer();
    actionManager = std::make_unique<GameActionManager>();
    overlayMenu = std::make_unique<OverlayMenu>(player);
    dynamicBanner = std::make_unique<DynamicBanner>();
    unlocks.clear();
    RunScreens::leaveRoom();
    isFadingOut = dungeonFinished = isScreenUp = firstRoomChosen = false;
    fadeColor = Color(row.fade);
    screen = CurrentScreen::NONE;
    previousScreen = CurrentScreen::NULL_SCREEN;
    renderScene = RenderScene::NORMAL;
    shrineList = row.shrines;
}

// What a new act and a continued one do last.
void AbstractDungeon::furnish() {
    PotionHelper::initForClass(player->chosenClass);
    initEventPanel();
    if (scene) scene->fadeAmbienceOut();
    scene = row.scene();
    scene->randomizeScene();
    scene->fadeAmbienceIn();

    const Stopwatch watch;
    mapRng = streamFromSeed(int64_t{row.mapSeedFactor} * actNum);
    actMap = buildActMap();
    logRun("Generated the following dungeon map:");
    logRun("{}", MapGenerator::mapToText(actMap, true));
    logRun("Game Seed: {}", *Settings::seed);
    logRun("Map generation time: {}ms", watch.millis());

    Services::music->switchMainTrack(actId);
    startFadeIn();
}

void AbstractDungeon::initEventPanel() {
    eventBackgroundImg = ImageMaster::loadImage("images/ui/event/panel.png");
}

void AbstractDungeon::start() {
    const Stopwatch watch;
    open();
    resetForNewAct();
    buildMonsterLists();
    chooseBosses();
    setBossIcons(bossList.front());
    eventList = row.events;
    initCardPools();
    if (floorNum == 0) player->assembleStartingDeck();
    if (isFirstAct()) {
        initRelicPools();
        if (!Settings::isEndless || floorNum <= 1) blightPool.clear();
        fillSpecialEventList();
    }
    logRun("Content generation time: {}ms", watch.millis());
    furnish();

    // The very first run of a player goes without the blessing.
    if (isFirstAct() && TipTracker::isRetired("ZERE_SKIP"))
        enterStartRoom(make<ZereRoom>(false));
    else
        enterStartRoom(make<EmptyRoom>());
    SaveHelper::saveIfAppropriate(SaveFile::SaveType::ENTER_ROOM);
}

void AbstractDungeon::enterStartRoom(Ref<AbstractRoom> room) {
    currMapNode = make<MapRoomNode>(0, -1, room);
    clearPlayerCombatState();
    player->moveTo(float(Settings::screenWidth) / 4, floorY());
    room->enterRoom();
    scene->enterRoom(*room);
}

void AbstractDungeon::resetForNewAct() {
    ++actNum;
    // Moves `cardRng` on to the next multiple of 250, so that an act's rewards hardly depend on how many
    // cards were drawn before.
    if (cardRng->counter > 0 && cardRng->counter < 750 && cardRng->counter % 250 != 0)
        cardRng->setCounter((cardRng->counter / 250 + 1) * 250);
    logRun("CardRng Counter: {}", cardRng->counter);
    topPanel->clearHover();
    pathX.clear();
    pathY.clear();
    EventHelper::resetChances();
    monsterList.clear();
    eliteMonsterList.clear();
    AbstractRoom::potionChanceBonus = 0;

    const int missing = player->maxHp - player->currentHp;
    player->restoreHp(ascensionLevel < 5 ? player->maxHp : shareOf(missing, 0.75f), false);
    if (floorNum > 1)
        topPanel->flashHealth();
    else if (isFirstAct())
        harmPlayerForAscension();
}

void AbstractDungeon::harmPlayerForAscension() {
    if (ascensionLevel >= 14) player->lowerMaxHp(player->character.ascensionMaxHpPenalty);
    if (ascensionLevel >= 6) player->currentHp = shareOf(player->maxHp, 0.9f);
    if (ascensionLevel >= 10) {
        player->masterDeck.putOnTop(CardLibrary::newCardCopy("AscendersBane"));
        UnlockTracker::noteCardSeen("AscendersBane");
        walk(player->relics, [](AbstractRelic& relic) { relic.reactToDeckChanged(); });
    }
    player->refreshHealthBarTarget();
    CurrentRun::playtime = 0;
}

void AbstractDungeon::clearPlayerCombatState() {
    player->releaseCard();
    player->handInput->forgetCards();
    player->flipX = player->escaping = false;
    player->escapeTimer = 0;
    player->orbs.clear();
    player->animOffsetX = player->animOffsetY = 0;
    player->hideHealthBar();
    for (CardGroup* pile :
         {&player->hand, &player->drawPile, &player->discardPile, &player->exhaustPile, &player->limbo})
        pile->emptyGroup();
    player->powers.clear();
    player->loseAllBlock(true);
    player->damagedThisCombat = 0;
    if (player->stance->id != "Neutral") {
        player->stance = make<NeutralStance>();
        player->reactToStance("Neutral");
    }
    GameActionManager::turn = 1;
}

void AbstractDungeon::resetRunState() {
    eventBackgroundImg = nullptr;
    blightPool.clear();
    logRun("Resetting variables...");
    dropEffects();
    if (actionManager) actionManager->resetAll();
    if (AbstractRoom* room = roomOfCurrentNode()) room->disposeRoom();
    RunScreens::leaveRun();
    currMapNode = nextRoom = nullptr;
    actMap.clear();
    if (scene) scene->fadeAmbienceOut();
    if (player) { // the climber outlives the run
        player->stance->stopLoopSound();
        // A power may hold the monster that gave it, and that monster's powers may hold the climber.
        player->powers.clear();
    }
    scene = nullptr;
    overlayMenu = nullptr;
    transformedCard = nullptr;
    setPlayer(nullptr);

    for (Ids* list : {&commonRelicPool, &uncommonRelicPool, &rareRelicPool, &shopRelicPool, &bossRelicPool,
                      &relicsToRemoveOnStart, &shrineList, &specialOneTimeEventList, &eventList, &monsterList,
                      &eliteMonsterList, &bossList})
        list->clear();
    pathX.clear();
    pathY.clear();
    bossKey.clear();
    clearRunFlags();
    CurrentRun::resetRunScoreCounters();
    CardHelper::clearObtainedCards();
    RemovalCost::initRemovalCost();
    EventHelper::resetChances();
    AbstractRoom::potionChanceBonus = 0;
    AbstractRelic::relicPage = 0;
    AbstractRelic::barOffsetX = 0;
    floorNum = actNum = bossCount = ascensionLevel = 0;
    rareChanceOffset = rareChanceOffsetStart;
    screen = CurrentScreen::NONE;
    previousScreen = CurrentScreen::NULL_SCREEN;
    renderScene = RenderScene::NORMAL;
    isAscensionMode = loadingPostCombat = dungeonFinished = runEndedInVictory = false;
    isScreenUp = swappingScreen = isFadingIn = isFadingOut = false;
    fadeTimer = 0;
    lastCombatKey.clear();
}

// ---- where the player is

AbstractRoom* AbstractDungeon::roomOfCurrentNode() { return currMapNode ? currMapNode->roomHere() : nullptr; }

MonsterGroup* AbstractDungeon::monstersInRoom() {
    AbstractRoom* room = roomOfCurrentNode();
    return room ? room->monsters.get() : nullptr;
}

bool AbstractDungeon::inCombat() {
    const AbstractRoom* room = roomOfCurrentNode();
    return room && room->phase == RoomPhase::COMBAT;
}

AbstractMonster* AbstractDungeon::randomMonsterForOrb() {
    const MonsterGroup* group = monstersInRoom();
    return group ? group->randomTarget() : nullptr;
}

void AbstractDungeon::refreshOrbsAndMonsters() {
    player->hand.refreshAllValues();
    for (const auto& orb : player->orbs) orb->refreshDescription();
    if (const MonsterGroup* group = monstersInRoom())
        walk(group->monsters, [](AbstractMonster& monster) { monster.refreshDamage(); });
}

void AbstractDungeon::checkPactAchievement() {
    if (player->exhaustPile.cardCount() >= 20) UnlockTracker::grantAchievement("THE_PACT");
}

} // namespace quillmarn
