#include "game/run/dungeons/AbstractDungeon.h"

#include <cmath>

#include "compat/LogManager.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

std::string Dungeon::actName, Dungeon::actId, Dungeon::lastCombatKey;
AbstractPlayer* Dungeon::player = nullptr;
std::unique_ptr<GameActionManager> Dungeon::actionManager;
std::unique_ptr<OverlayMenu> Dungeon::overlayMenu;
std::unique_ptr<TopPanel> Dungeon::topPanel;
Ref<MapRoomNode> Dungeon::currMapNode, Dungeon::nextRoom;
std::unique_ptr<AbstractScene> Dungeon::scene;
std::unique_ptr<Random> Dungeon::monsterRng, Dungeon::mapRng, Dungeon::eventRng, Dungeon::merchantRng,
    Dungeon::cardRng, Dungeon::treasureRng, Dungeon::relicRng, Dungeon::potionRng;
std::unique_ptr<Random> Dungeon::monsterHpRng, Dungeon::aiRng, Dungeon::shuffleRng, Dungeon::cardRandomRng,
    Dungeon::miscRng;
std::unique_ptr<HandCardSelectScreen> Dungeon::handCardSelectScreen;
std::unique_ptr<GridCardSelectScreen> Dungeon::gridSelectScreen;
std::unique_ptr<FtueTip> Dungeon::ftue;
std::vector<Ref<AbstractGameEffect>> Dungeon::effectList, Dungeon::effectsQueue, Dungeon::topLevelEffects,
    Dungeon::topLevelEffectsQueue;
Color Dungeon::fadeColor;
std::vector<std::string> Dungeon::relicsToRemoveOnStart;

namespace {

Ref<AbstractPlayer> playerHold; // what keeps Dungeon::player alive

std::unique_ptr<Random> streamFromSeed(int64_t offset = 0) {
    return std::make_unique<Random>(int64_t(uint64_t(*Settings::seed) + uint64_t(offset)));
}

int shareOf(int amount, float share) { return int(std::floor(float(amount) * share + 0.5f)); }

} // namespace

AbstractDungeon::AbstractDungeon(std::string newId, int newMapSeedFactor, const Color& newFadeColor)
    : id(std::move(newId)), mapSeedFactor(newMapSeedFactor), actColor(newFadeColor) {}

AbstractDungeon::~AbstractDungeon() = default;

static void dropFocus() {
    AbstractPlayer* player = AbstractDungeon::player;
    if (!player || !AbstractDungeon::hasActiveDungeon()) return;
    player->viewingRelics = player->inspectMode = false;
    AbstractDungeon::topPanel->selectionMode = false;
    // A mouse that only moves aims on.
    if (InputHelper::justClickedLeft || InputHelper::justClickedRight) player->releaseCard();
}

void AbstractDungeon::staticInit() {
    Hitbox::isFrozen = [] { return isFadingOut; };
    InputHelper::whenPointerTakesOver = dropFocus;
    MusicMaster::themeStream = [] { return miscRng.get(); };
    actionManager = std::make_unique<GameActionManager>();
    topPanel = std::make_unique<TopPanel>();
    gridSelectScreen = std::make_unique<GridCardSelectScreen>();
    handCardSelectScreen = std::make_unique<HandCardSelectScreen>();
}

void AbstractDungeon::shutDown() {
    resetRunState();
    actionManager = nullptr;
    topPanel = nullptr;
    gridSelectScreen = nullptr;
    handCardSelectScreen = nullptr;
}

bool AbstractDungeon::hasActiveDungeon() { return QuillmarnGame::dungeon != nullptr; }

float AbstractDungeon::floorY() { return 340 * Settings::yScale; }

// ---- streams

void AbstractDungeon::createRunRngs() {
    compat::LogManager::obtainLogger().logInfo("Generating seeds: " + std::to_string(*Settings::seed));
    for (auto* stream : {&monsterRng, &eventRng, &merchantRng, &cardRng, &treasureRng, &relicRng, &potionRng,
                         &monsterHpRng, &aiRng, &shuffleRng, &cardRandomRng, &miscRng})
        *stream = streamFromSeed();
}

void AbstractDungeon::createFloorRngs() {
    for (auto* stream : {&monsterHpRng, &aiRng, &shuffleRng, &cardRandomRng, &miscRng})
        *stream = streamFromSeed(floorNum);
}

// ---- run and act

void AbstractDungeon::setPlayer(AbstractPlayer* newPlayer) {
    const Ref<AbstractPlayer> before = std::exchange(playerHold, newPlayer);
    player = newPlayer;
    if (player) FontHelper::energyOf = player->chosenClass;
}

void AbstractDungeon::beginAct(std::unique_ptr<AbstractDungeon> act) {
    QuillmarnGame::dungeon = std::move(act);
    QuillmarnGame::dungeon->start();
}

void AbstractDungeon::open() {
    actId = id;
    actName = LocalizedStrings::getUIStrings(id).TEXT[0];
    topPanel->layoutForPlayer();
    actionManager = std::make_unique<GameActionManager>();
    overlayMenu = std::make_unique<OverlayMenu>(player);
    isFadingIn = isFadingOut = dungeonFinished = isScreenUp = false;
    fadeTimer = 1;
    fadeColor = actColor;
    screen = CurrentScreen::NONE;
}

void AbstractDungeon::start() {
    open();
    resetForNewAct();
    buildMonsterLists();
    chooseBosses();
    if (!bossList.empty()) bossKey = bossList.front();
    if (floorNum == 0) {
        player->assembleStartingDeck();
        initRelicPools();
    }
    if (actNum > 1) {
        screen = CurrentScreen::MAP;
        isScreenUp = true;
    }
    furnish();
}

void AbstractDungeon::furnish() {
    PotionHelper::initForClass(player->chosenClass);
    scene = createScene();
    mapRng = streamFromSeed(int64_t{mapSeedFactor} * actNum);
}

void AbstractDungeon::resetForNewAct() {
    ++actNum;
    // However many cards were drawn, an act's rewards start from one of few places.
    if (cardRng->counter > 0 && cardRng->counter < 750 && cardRng->counter % 250 != 0)
        cardRng->setCounter((cardRng->counter / 250 + 1) * 250);
    compat::LogManager::obtainLogger().logInfo("CardRng Counter: " + std::to_string(cardRng->counter));
    topPanel->clearHover();
    pathX.clear();
    pathY.clear();
    for (auto* list : {&eventList, &monsterList, &eliteMonsterList, &bossList}) list->clear();
    AbstractRoom::potionChanceBonus = 0;

    const int missing = player->maxHp - player->currentHp;
    player->restoreHp(ascensionLevel < 5 ? player->maxHp : shareOf(missing, 0.75f), false);
    if (floorNum > 1)
        topPanel->flashHealth();
    else if (actNum == 1)
        harmPlayerForAscension();
}

void AbstractDungeon::harmPlayerForAscension() {
    if (ascensionLevel >= 14) player->lowerMaxHp(player->character.ascensionMaxHpPenalty);
    if (ascensionLevel >= 6) player->currentHp = shareOf(player->maxHp, 0.9f);
    if (ascensionLevel >= 10) {
        player->masterDeck.putOnTop(CardLibrary::cardById("AscendersBane")->freshCopy().get());
        UnlockTracker::noteCardSeen("AscendersBane");
    }
    player->refreshHealthBarTarget();
    QuillmarnGame::playtime = 0;
}

void AbstractDungeon::clearPlayerCombatState() {
    player->releaseCard();
    player->hoveredCard = player->cardInUse = nullptr;
    player->hoveredMonster = nullptr;
    player->inspectHitbox = nullptr;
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
    dropEffects();
    if (actionManager) actionManager->resetAll();
    if (AbstractRoom* room = roomOfCurrentNode()) room->disposeRoom();
    currMapNode = nextRoom = nullptr;
    ftue = nullptr;
    scene = nullptr;
    overlayMenu = nullptr;
    setPlayer(nullptr);
    relicsToRemoveOnStart.clear();
    for (auto* pool : {&commonRelicPool, &uncommonRelicPool, &rareRelicPool, &shopRelicPool, &bossRelicPool,
                       &specialOneTimeEventList})
        pool->clear();
    ModHelper::setMods({});
    AbstractPlayer::customMods.clear();
    floorNum = actNum = bossCount = 0;
    rareChanceOffset = 5;
    screen = CurrentScreen::NONE;
    previousScreen = CurrentScreen::NULL_SCREEN;
    isScreenUp = swappingScreen = isFadingIn = isFadingOut = dungeonFinished = loadingPostCombat = false;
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

void AbstractDungeon::refreshOrbsAndMonsters() {
    player->hand.refreshAllValues();
    if (player->holdsPower("Focus"))
        for (const auto& orb : player->orbs) orb->refreshDescription();
    if (const MonsterGroup* group = monstersInRoom())
        walk(group->monsters, [](AbstractMonster& monster) { monster.refreshDamage(); });
}

void AbstractDungeon::checkPactAchievement() {
    if (player->exhaustPile.cardCount() >= 20) UnlockTracker::grantAchievement("THE_PACT");
}

Ref<AbstractCard> Dungeon::randomColorlessCombatCard() {
    CardList pool;
    CardLibrary::addCardsToPool(CardColor::COLORLESS, pool);
    std::erase_if(pool, [](const auto& card) { return card->carriesTag(CardTags::HEALING); });
    return pool.empty() ? nullptr : pool[size_t(cardRandomRng->random(int(pool.size()) - 1))];
}

} // namespace quillmarn
