#include "support/Fight.h"

#include "engine/Engine.h"
#include "game/audio/SoundMaster.h"
#include "game/cards/CardLibrary.h"
#include "game/core/OverlayMenu.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/helpers/ScreenShake.h"
#include "game/helpers/TipTracker.h"
#include "game/localization/LocalizedStrings.h"
#include "game/map/MapRoomNode.h"
#include "game/monsters/MonsterHelper.h"
#include "game/orbs/AbstractOrb.h"
#include "game/potions/AbstractPotion.h"
#include "game/powers/AbstractPower.h"
#include "game/relics/AbstractRelic.h"
#include "game/relics/RelicLibrary.h"
#include "game/screens/CardRewardScreen.h"
#include "game/screens/GridCardSelectScreen.h"
#include "game/screens/HandCardSelectScreen.h"
#include "game/stances/AbstractStance.h"
#include "game/ui/FtueTip.h"
#include "game/ui/buttons/EndTurnButton.h"
#include "game/ui/panels/EnergyPanel.h"
#include "game/ui/panels/TopPanel.h"
#include "game/vfx/AbstractGameEffect.h"
#include "platform/console/ConsoleFiles.h"
#include "support/SilentAudio.h"

#include <algorithm>
#include <stdexcept>

namespace support {

using namespace quillmarn;
using engine::Engine;

namespace {

struct FrameClock final : engine::Graphics {
    int getWidth() const override { return 1920; }
    int getHeight() const override { return 1080; }
    float frameDelta() const override { return delta; }
    int framesPerSecond() const override { return 60; }
    int64_t getFrameId() const override { return 0; }
    void queueTextureDelete(int) override {}

    float delta = 1 / 60.f;
};

struct IdleInput final : engine::Input {
    int pointerX() const override { return 0; }
    int pointerY() const override { return 0; }
    int pointerDeltaX() const override { return 0; }
    int pointerDeltaY() const override { return 0; }
    bool buttonDown(int) const override { return false; }
    bool keyDown(int) const override { return false; }
    bool keyJustDown(int) const override { return false; }
    void movePointer(int, int) override {}
};

struct FightRoom final : AbstractRoom {
    explicit FightRoom(const std::string& encounter) : encounter(encounter) {
        phase = RoomPhase::COMBAT;
        rewardsEnabled = false;
    }
    void enterRoom() override {
        monsters = MonsterHelper::getEncounter(encounter);
        if (!monsters) throw std::invalid_argument("No such encounter: " + encounter);
        monsters->rollAllMoves();
        combatStartDelay = 0.1f;
    }

    const std::string encounter;
};

std::string_view withoutPlus(std::string_view name) {
    return name.ends_with('+') ? name.substr(0, name.size() - 1) : name;
}

bool isNamed(const AbstractCard& card, std::string_view name) {
    return card.cardId == withoutPlus(name) && card.upgraded == name.ends_with('+');
}

Ref<AbstractCard> newCard(std::string_view name) {
    if (!CardLibrary::cardById(withoutPlus(name)))
        throw std::invalid_argument("No such card: " + std::string(name));
    const Ref<AbstractCard> card = CardLibrary::newCardCopy(withoutPlus(name));
    if (name.ends_with('+')) card->applyUpgrade();
    return card;
}

AbstractCard* find(const CardGroup& group, std::string_view name) {
    for (const auto& card : group.cards)
        if (isNamed(*card, name)) return card.get();
    std::string others;
    for (const std::string& id : group.idListWithUpgrades()) others += " " + id;
    throw std::invalid_argument("There is no " + std::string(name) + " among" + others);
}

void moveAll(std::vector<Ref<AbstractGameEffect>>& from, std::vector<Ref<AbstractGameEffect>>& to) {
    to.insert(to.end(), from.begin(), from.end());
    from.clear();
}

// What the dungeon does in a frame, as far as it concerns a fight.
void runFrame() {
    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    room.updateRoomObjects();
    const bool isRoomStill =
        AbstractDungeon::isScreenUp && AbstractDungeon::screen != CurrentScreen::HAND_SELECT;
    if (!isRoomStill) room.update();
    updateEffects(AbstractDungeon::topLevelEffects);
    updateEffects(AbstractDungeon::effectList);
    moveAll(AbstractDungeon::effectsQueue, AbstractDungeon::effectList);
    moveAll(AbstractDungeon::topLevelEffectsQueue, AbstractDungeon::topLevelEffects);
}

} // namespace

struct Fight::Stage {
    explicit Stage(const Fight& fight);
    ~Stage();
    void forget();

    platform::ConsoleFiles files;
    SilentAudio audio;
    FrameClock clock;
    IdleInput input;
};

Fight::Stage::Stage(const Fight& fight) {
    Engine::files = &files;
    Engine::audio = &audio;
    Engine::graphics = &clock;
    Engine::input = &input;
    clock.delta = fight.frameLength;
    static const bool isLoaded = [] {
        LocalizedStrings::load();
        CardLibrary::loadAllCards();
        return true;
    }();
    static_cast<void>(isLoaded);
    TipTracker::retireEveryTip();
    QuillmarnGame::sound = std::make_unique<SoundMaster>();
    QuillmarnGame::screenShake = std::make_unique<ScreenShake>();

    Settings::seed = fight.seed;
    AbstractDungeon::floorNum = AbstractDungeon::actNum = 1;
    AbstractDungeon::ascensionLevel = fight.ascension;
    AbstractDungeon::isAscensionMode = fight.ascension > 0;
    AbstractDungeon::isScreenUp = false;
    AbstractDungeon::screen = CurrentScreen::NONE;
    AbstractDungeon::createRunRngs();
    AbstractDungeon::createFloorRngs();
    AbstractDungeon::actionManager = std::make_unique<GameActionManager>();
    AbstractDungeon::topPanel = std::make_unique<TopPanel>();
    AbstractDungeon::handCardSelectScreen = std::make_unique<HandCardSelectScreen>();
    AbstractDungeon::gridSelectScreen = std::make_unique<GridCardSelectScreen>();
    AbstractDungeon::setPlayer(createCharacter(fight.character, "Test").get());
    AbstractDungeon::overlayMenu = std::make_unique<OverlayMenu>(AbstractDungeon::player);
}

Fight::Stage::~Stage() {
    forget();
    Engine::files = nullptr;
    Engine::audio = nullptr;
    Engine::graphics = nullptr;
    Engine::input = nullptr;
}

void Fight::Stage::forget() {
    AbstractDungeon::actionManager->resetAll();
    for (auto* effects : {&AbstractDungeon::effectList, &AbstractDungeon::effectsQueue,
                          &AbstractDungeon::topLevelEffects, &AbstractDungeon::topLevelEffectsQueue})
        effects->clear();
    AbstractDungeon::currMapNode = nullptr;
    AbstractDungeon::isScreenUp = false;
}

std::shared_ptr<Fight::Stage> Fight::begin() {
    auto newStage = std::make_shared<Stage>(*this);
    AbstractPlayer& climber = player();
    if (!relics.empty()) climber.relics.clear();
    for (const std::string& id : relics)
        RelicLibrary::relicById(id)->createCopy()->placeInRelicBarReplacing(climber,
                                                                            int(climber.relics.size()), true);

    const bool isArranged = !hand.empty() || !deck.empty();
    climber.masterDeck.emptyGroup();
    if (!isArranged) climber.assembleStartingDeck();
    for (const auto* cards : {&deck, &hand})
        for (auto name = cards->rbegin(); name != cards->rend(); ++name)
            climber.masterDeck.putOnTop(newCard(*name).get());

    const auto node = make<MapRoomNode>(3, 0);
    node->assignRoom(make<FightRoom>(monsters).get());
    AbstractDungeon::currMapNode = node;
    room().enterRoom();
    climber.prepareForCombat();
    if (isArranged) climber.drawPile.cards = CardGroup(climber.masterDeck, CardGroupType::DRAW_PILE).cards;
    if (!hand.empty()) climber.gameHandSize = int(hand.size());
    settle();
    climber.gameHandSize = climber.masterHandSize;
    return newStage;
}

// ---- what a player does

void Fight::play(std::string_view name, int target) {
    AbstractCard* const card = find(player().hand, name);
    const bool isAimed = card->target == CardTarget::ENEMY || card->target == CardTarget::SELF_AND_ENEMY;
    actions().enqueueCardPlay({card, isAimed ? &monster(target) : nullptr});
    settle();
}

void Fight::endTurn() {
    AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
    settle();
}

void Fight::choose(const std::vector<std::string>& names) {
    if (AbstractDungeon::screen == CurrentScreen::HAND_SELECT) {
        CardGroup& picked = AbstractDungeon::handCardSelectScreen->pickedCards;
        for (const std::string& name : names) {
            const Ref<AbstractCard> card = find(player().hand, name);
            player().hand.takeOut(card.get());
            picked.putOnTop(card.get());
        }
        AbstractDungeon::handCardSelectScreen->resultTaken = false;
    } else if (AbstractDungeon::screen == CurrentScreen::GRID) {
        for (const std::string& name : names) {
            AbstractCard* card = nullptr;
            for (const CardGroup* pile : {&player().drawPile, &player().discardPile, &player().exhaustPile})
                for (const auto& each : pile->cards)
                    if (!card && isNamed(*each, name)) card = each.get();
            if (!card) throw std::invalid_argument("There is no " + name + " to choose");
            AbstractDungeon::gridSelectScreen->chosenCards.emplace_back(card);
        }
    } else {
        throw std::logic_error("Nobody asks for a card");
    }
    AbstractDungeon::closeCurrentScreen();
    settle();
}

// ---- time

void Fight::frames(int count) {
    for (; count > 0; --count) runFrame();
}

void Fight::settle() {
    const auto isAtRest = [this] {
        const GameActionManager& queue = actions();
        return queue.phase == GameActionManager::Phase::WAITING_ON_USER && queue.mainQueue.empty() &&
               queue.secondQueue.empty() && queue.cardQueue.empty() && queue.monsterQueue.empty() &&
               queue.monsterAttacksQueued && !queue.turnHasEnded && !player().endTurnQueued &&
               !player().isEndingTurn && AbstractRoom::combatStartDelay <= 0 &&
               !room().monsters->allNearlyDead();
    };
    constexpr int TEN_MINUTES = 36000;
    for (int frame = 0; frame < TEN_MINUTES; ++frame) {
        runFrame();
        if (isAtRest() || AbstractDungeon::isScreenUp || player().dead || room().phase != RoomPhase::COMBAT)
            return;
    }
    throw std::logic_error("The fight does not come to rest");
}

// ---- what there is to see

Ref<AbstractCard> Fight::card(std::string_view name) { return newCard(name); }
AbstractPlayer& Fight::player() const { return *AbstractDungeon::player; }
AbstractMonster& Fight::monster(int index) const { return *room().monsters->monsters.at(size_t(index)); }
AbstractRoom& Fight::room() const { return *AbstractDungeon::roomOfCurrentNode(); }
GameActionManager& Fight::actions() const { return *AbstractDungeon::actionManager; }
int Fight::energy() const { return EnergyPanel::readEnergyCount(); }

} // namespace support
