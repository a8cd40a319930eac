// How AutoPlayer plays cards and uses potions.
#include "game/run/actions/common/DamageActions.h"
#include "game/run/cards/GetAllInBattleInstances.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "support/RandomMoves.h"
#include "support/autoPlayer/table.h"

namespace support {

namespace {

constexpr int TURNS_WITHOUT_HELP = 4, HELP_FOR_A_TURN = 30;

std::vector<AbstractMonster*> foes() {
    return those(room().monsters->monsters, [](const AbstractMonster& it) { return !it.isGoneFromFight(); });
}

Point openField() { return {onScreenX(0.5f), onScreenY(0.65f)}; }

// A point of the target that lies on no monster before it: the pointer would choose that one.
Point aimAt(const AbstractMonster& target) {
    const std::vector<AbstractMonster*> all = foes();
    for (const float up : {0.5f, 0.7f, 0.3f, 0.9f, 0.1f})
        for (const float across : {0.5f, 0.7f, 0.3f, 0.9f, 0.1f}) {
            const Hitbox& box = target.hitbox;
            const Point point{box.x + across * box.width, box.y + up * box.height};
            const auto first = std::ranges::find_if(all, [&](const AbstractMonster* foe) {
                return std::abs(point.x - foe->hitbox.cX) < foe->hitbox.width / 2 + 2 &&
                       std::abs(point.y - foe->hitbox.cY) < foe->hitbox.height / 2 + 2;
            });
            if (first != all.end() && *first == &target && point.x < onScreenX(1)) return point;
        }
    throw Fault(target.id + " cannot be aimed at");
}

void expectDeckInPiles() {
    if (!Dungeon::actionManager->cardsPlayedThisCombat.empty()) return; // a played power is in no pile
    for (const auto& card : player().masterDeck.cards)
        if (GetAllInBattleInstances::cardsWithUuid(card->instanceId).empty())
            throw Fault(card->cardId + " is lost on its way into the fight");
}

bool liesStill(const Ref<AbstractCard>& card) {
    return card->hoverLockTimer <= 0 && std::abs(card->currentX - card->targetX) < scaled(8) &&
           std::abs(card->currentY - card->targetY) < scaled(30);
}

} // namespace

std::optional<Point> reachIntoHand(Hands& hands, const AbstractCard& card) {
    const auto& hand = player().hand.cards;
    const auto isReady = [&] { return !player().hoveredCard && std::ranges::all_of(hand, liesStill); };
    const auto letGo = [&] {
        player().isDraggingCard ? hands.tap({onScreenX(0.5f), onScreenY(0.9f)}) : hands.pointAt(openField());
    };
    if (!hands.insist("find the hand at rest", isReady, letGo)) return {};

    // The next card covers the right side of this one.
    const float half = card.drawScale * AbstractCard::CARD_WIDTH() / 2;
    const auto next = std::ranges::find(hand, &card, &Ref<AbstractCard>::get) + 1;
    const float right = next == hand.end() ? card.currentX + half : (*next)->currentX - half;
    return Point{(card.currentX - half + std::min(right, card.currentX + half)) / 2,
                 std::max(card.currentY, scaled(20))};
}

void AutoPlayer::fight() {
    if (player().escaping && plan.holdsOddThings) lookBack();
    if (room().battleOver || player().escaping || !gameWaitsForPlayer()) return void(hands.driver.frames());
    beforeEachMove();
    if (!battle) {
        battle = Battle{};
        journal.noteMet("encounter", Dungeon::lastCombatKey);
        expectDeckInPiles();
    }
    if (const std::string fault = battle->piles.findFault(); !fault.empty()) throw Fault(fault);
    if (std::exchange(battle->shortenedTurn, GameActionManager::turn) != GameActionManager::turn &&
        plan.isHelped && GameActionManager::turn > TURNS_WITHOUT_HELP)
        return shortenFight();
    if (oneIn(plan.holdsOddThings ? 4 : 12, MOVE) && usePotion()) return;
    if (oneIn(30, MOVE) || !playCard()) endTurn(); // some decks could go on for ever
}

void AutoPlayer::shortenFight() {
    const int loss = HELP_FOR_A_TURN * (GameActionManager::turn - TURNS_WITHOUT_HELP);
    queueLast<DamageAllEnemiesAction>(Dungeon::player, DamageInfo::buildDamageMatrix(loss, true),
                                      DamageType::HP_LOSS, AttackEffect::NONE);
}

// False when no card can be played.
bool AutoPlayer::playCard() {
    const std::vector<AbstractMonster*> all = foes();
    AbstractMonster* const target = all.empty() ? nullptr : anyOf(all, MOVE);
    const auto playable = those(player().hand.cards, [&](Card& card) {
        return card.needsTarget() ? target && card.checkUsable(&player(), target)
                                  : card.checkUsable(&player(), nullptr);
    });
    if (playable.empty()) {
        for (const auto& card : player().hand.cards) journal.noteMet("card", card->cardId);
        return false;
    }
    const Ref<Card> card = anyOf(playable, MOVE);
    journal.noteMet("card", card->cardId);
    bool drags = !oneIn(4, MOVE);
    const auto isPlayed = [&] { return !gameWaitsForPlayer() || !player().hand.holdsCard(card.get()); };
    hands.insist("play the card", isPlayed, [&] {
        const std::optional<Point> from = reachIntoHand(hands, *card);
        if (!from || isPlayed()) return;
        const Point to = card->needsTarget() ? aimAt(*target) : openField();
        if (std::exchange(drags, true)) return hands.drag(*from, to); // a tapped card may hide small monsters
        hands.tap(*from);
        hands.tap(to);
    });
    return true;
}

void AutoPlayer::endTurn() {
    hands.tapUntil("end the turn", Dungeon::overlayMenu->endTurnButton->hitbox,
                   [] { return !gameWaitsForPlayer(); });
}

// Uses a potion or throws one away. False when there is none to use.
bool AutoPlayer::usePotion() {
    const PotionPopUp& popUp = *Dungeon::topPanel->potionPopUp;
    if (!popUp.isHidden) return hands.tap({1, onScreenY(0.5f)}), true; // left open in haste
    // A player who seeks the emerald key does not flee from the elite that holds it.
    const bool guardsKey = plan.seeksKeys && Dungeon::currMapNode->holdsEmeraldKey;
    const auto potions = those(player().potions, [&](const AbstractPotion& potion) {
        return potion.isUsableNow() && potion.canDiscard() && !(guardsKey && potion.potionId == "SmokeBomb");
    });
    if (potions.empty()) return false;
    const Ref<AbstractPotion> potion = anyOf(potions, MOVE);
    journal.noteMet("potion", potion->potionId);
    const bool discards = oneIn(10, MOVE) || (potion->targetRequired && foes().empty());
    if (!hands.tapUntil("pick the potion", potion->hitbox, [&] { return !popUp.isHidden; })) return true;
    hands.tapUntil("use the potion", discards ? popUp.discardButton : popUp.useButton,
                   [&] { return popUp.isHidden; });
    if (popUp.targetMode) {
        const std::vector<AbstractMonster*> all = foes();
        const Point target = aimAt(*anyOf(all, MOVE));
        hands.pointAt(target);
        hands.insist(
            "throw the potion", [&] { return !popUp.targetMode; }, [&] { hands.tap(target); });
    }
    if (std::ranges::count(player().potions, potion) > 0) throw Fault(potion->potionId + " cannot be used");
    return true;
}

} // namespace support
