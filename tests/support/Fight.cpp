#include "support/Fight.h"

#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/RandomMoves.h"

#include <stdexcept>

namespace support {

using namespace quillmarn;

namespace {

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

AbstractCard* find(std::initializer_list<const CardGroup*> piles, std::string_view name) {
    std::string others;
    for (const CardGroup* pile : piles) {
        for (const auto& card : pile->cards)
            if (isNamed(*card, name)) return card.get();
        for (const std::string& id : pile->idListWithUpgrades()) others += " " + id;
    }
    throw std::invalid_argument("There is no " + std::string(name) + " among" + others);
}

} // namespace

std::shared_ptr<Windowless> Fight::begin() {
    auto newStage = std::make_shared<Windowless>(frameLength);
    Settings::isDemo = true; // no fight is saved
    Settings::seed = seed;
    AbstractDungeon::ascensionLevel = ascension;
    AbstractDungeon::isAscensionMode = ascension > 0;
    AbstractDungeon::createRunRngs();
    AbstractDungeon::setPlayer(createCharacter(character, "Test"));
    AbstractDungeon::beginAct(QuillmarnGame::createDungeonForAct("Vadidova"));
    AbstractDungeon::monsterList = AbstractDungeon::eliteMonsterList = AbstractDungeon::bossList = {monsters};
    AbstractDungeon::bossKey = monsters;

    AbstractPlayer& climber = player();
    if (!relics.empty()) climber.relics.clear();
    for (const std::string& id : relics)
        RelicLibrary::relicById(id)->createCopy()->placeInRelicBarReplacing(climber,
                                                                            int(climber.relics.size()), true);

    const bool isArranged = !hand.empty() || !deck.empty();
    if (isArranged) climber.masterDeck.emptyGroup();
    for (const auto* cards : {&deck, &hand})
        for (auto name = cards->rbegin(); name != cards->rend(); ++name)
            climber.masterDeck.putOnTop(newCard(*name));
    if (!hand.empty()) climber.masterHandSize = int(hand.size());

    const auto node = make<MapRoomNode>(0, 0);
    node->assignRoom(make<MonsterRoom>());
    AbstractDungeon::enterRoom(node);
    if (isArranged) climber.drawPile.cards = CardGroup(climber.masterDeck, CardGroupType::DRAW_PILE).cards;
    settle();
    climber.masterHandSize = climber.gameHandSize = 5;
    return newStage;
}

// ---- what a player does

void Fight::play(std::string_view name, int target) {
    AbstractCard* const card = find({&player().hand}, name);
    const bool isAimed = card->target == CardTarget::ENEMY || card->target == CardTarget::SELF_AND_ENEMY;
    actions().enqueueCardPlay({card, isAimed ? &monster(target) : nullptr});
    settle();
}

void Fight::endTurn() {
    AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
    settle();
}

void Fight::choose(const std::vector<std::string>& names) {
    AbstractPlayer& climber = player();
    if (AbstractDungeon::screen == CurrentScreen::CARD_REWARD && !names.empty()) {
        CardGroup offer(CardGroupType::UNSPECIFIED);
        offer.cards = AbstractDungeon::cardRewardScreen->cards;
        AbstractDungeon::cardRewardScreen->take(*find({&offer}, names.front()));
        return settle();
    }
    for (const std::string& name : names) {
        if (AbstractDungeon::screen == CurrentScreen::HAND_SELECT) {
            const Ref<AbstractCard> picked = find({&climber.hand}, name);
            climber.hand.takeOut(*picked);
            AbstractDungeon::handCardSelectScreen->pickedCards.putOnTop(picked);
        } else {
            AbstractDungeon::gridSelectScreen->chosenCards.emplace_back(
                find({&climber.drawPile, &climber.discardPile, &climber.exhaustPile}, name));
        }
    }
    AbstractDungeon::closeCurrentScreen();
    settle();
}

// ---- time

void Fight::frames(int count) {
    for (; count > 0; --count) QuillmarnGame::dungeon->update();
}

void Fight::settle() {
    constexpr int TEN_MINUTES = 36000;
    for (int frame = 0; frame < TEN_MINUTES; ++frame) {
        frames();
        if (player().dead || room().phase != RoomPhase::COMBAT || AbstractDungeon::isScreenUp ||
            gameWaitsForPlayer())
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
