#include "support/SightWatch.h"

#include "game/base/core/RunFlags.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/buttons/PeekButton.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;

namespace {

constexpr int CARDS_IN_A_ROW = 5, REWARDS_IN_SIGHT = 6;

enum Scroll { NOT_AT_ALL, SIDEWAYS, UP };

bool isOnScreen(float x, float y, Scroll scroll = NOT_AT_ALL) {
    return (scroll == SIDEWAYS || (x > 0 && x < onScreenX(1))) &&
           (scroll == UP || (y > 0 && y < onScreenY(1)));
}

// A card of the hand may lean over the lower edge.
bool isInHandOrAbove(const AbstractCard& card) {
    return isOnScreen(card.currentX, card.currentY + scaled(60));
}

bool canBeRead(const AbstractCard& card) {
    return card.transparency > 0.7f && !card.fadingOut && card.drawScale > 0.4f && !card.faceDown;
}

bool hasArrived(const AbstractCard& card) {
    return std::hypot(card.currentX - card.targetX, card.currentY - card.targetY) < scaled(30);
}

bool isInPlace(const AbstractCard& card, Scroll scroll = NOT_AT_ALL) {
    return canBeRead(card) && hasArrived(card) && isOnScreen(card.currentX, card.currentY, scroll);
}

// Only a card right on top covers another: those of a hand overlap, at slightly different heights.
bool isCoveredBy(const AbstractCard& later, const AbstractCard& card) {
    return std::abs(later.currentX - card.currentX) < AbstractCard::HITBOX_WIDTH() / 10 &&
           std::abs(later.currentY - card.currentY) < AbstractCard::CARD_HEIGHT() / 4;
}

std::string describe(const AbstractCard& card) {
    return fmt::format(" (at {:.0f}, {:.0f} on its way to {:.0f}, {:.0f}; size {:.2f}, opacity {:.2f}{})",
                       card.currentX, card.currentY, card.targetX, card.targetY, card.drawScale,
                       card.transparency, card.fadingOut ? ", fading" : "");
}

bool isFightOn() {
    const AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    return Dungeon::inCombat() && !room.isBattleOver() && !Dungeon::player->escaping &&
           !Dungeon::player->dead;
}

// False while the last monsters fall or flee.
bool hasFightEnded() { return !Dungeon::inCombat() || Dungeon::roomOfCurrentNode()->battleOver; }

} // namespace

// One look at the screen.
struct SightWatch::Eyes {
    void expect(bool isRight, const void* thing, auto&& complain) {
        if (isRight) return;
        const auto known = std::ranges::find(before, thing, &Hidden::thing);
        const float seconds = frameLength + (known == before.end() ? 0 : known->seconds);
        now.push_back({thing, seconds});
        if (seconds > PATIENCE && complaint.empty()) complaint = complain();
    }
    void expectCard(bool isRight, const AbstractCard& card, const char* where) {
        expect(isRight, &card, [&] { return card.cardId + " lies unseen " + where + describe(card); });
    }

    // Each card has a place near the lower edge. One that is held or waits to be played has left it.
    void lookAtHand() {
        const AbstractPlayer& player = *Dungeon::player;
        const AbstractCard* left = nullptr;
        for (const auto& card : player.hand.cards) {
            const bool isAway = card == player.hoveredCard || card == player.cardInUse || card->waitsAside();
            const bool isLow = card->currentY > -scaled(60) && card->currentY < scaled(150);
            expectCard(isAway ? canBeRead(*card) && isInHandOrAbove(*card)
                              : canBeRead(*card) && hasArrived(*card) && isLow &&
                                    isOnScreen(card->currentX, 1) && !(left && isCoveredBy(*card, *left)),
                       *card, "in the hand");
            left = isAway ? nullptr : card.get();
        }
    }
    void lookAtPastHand() {
        for (const auto& card : Dungeon::player->hand.cards)
            expect(card->transparency < 0.1f ||
                       card->currentY < -AbstractCard::CARD_HEIGHT() * card->drawScale / 2,
                   card.get(),
                   [&] { return card->cardId + " is shown in the hand after the fight" + describe(*card); });
    }
    void lookAtMonsters() {
        for (const auto& monster : Dungeon::monstersInRoom()->monsters)
            expect(monster->isGoneFromFight() || (isOnScreen(monster->hitbox.cX, monster->hitbox.cY) &&
                                                  monster->tint.color.a > 0.7f && !monster->isOutOfSight()),
                   monster.get(), [&] {
                       return fmt::format("{} stands unseen in the fight (at {:.0f}, {:.0f}; opacity {:.2f})",
                                          monster->id, monster->hitbox.cX, monster->hitbox.cY,
                                          monster->tint.color.a);
                   });
    }

    // Cards that lie side by side: none may cover another.
    void lookAtCards(const CardList& cards, const char* where, Scroll scroll = NOT_AT_ALL) {
        for (const AbstractCard* last = nullptr; const auto& card : cards) {
            expectCard(isInPlace(*card, scroll) && !(last && isCoveredBy(*card, *last)), *card, where);
            last = card.get();
        }
    }
    void lookAtGrid() {
        const GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
        const auto& cards = grid.confirmScreenUp ? grid.chosenCards : grid.shownCards().cards;
        const bool scrolls = !grid.confirmScreenUp && cards.size() > CARDS_IN_A_ROW;
        lookAtCards(cards, "in the choice", scrolls ? UP : NOT_AT_ALL);
    }
    void lookAtOfferedCards() {
        const auto& cards = Dungeon::cardRewardScreen->cards;
        lookAtCards(cards, "among the cards on offer", cards.size() > CARDS_IN_A_ROW ? SIDEWAYS : NOT_AT_ALL);
    }
    void lookAtBossRelics() {
        for (const auto& offer : Dungeon::bossRelicScreen->offers)
            expect(isOnScreen(offer.hitbox.cX, offer.hitbox.cY), offer.item.get(),
                   [&] { return offer.item->name + " lies unseen in the boss's chest"; });
    }
    void lookAtRewards() {
        const auto& rewards = Dungeon::combatRewardScreen->rewards;
        const Scroll scroll = rewards.size() > REWARDS_IN_SIGHT ? UP : NOT_AT_ALL;
        for (const auto& reward : rewards)
            expect(isOnScreen(reward->hitbox.cX, reward->hitbox.cY, scroll), reward.get(),
                   [&] { return fmt::format("\"{}\" lies unseen among the rewards", reward->text); });
    }
    void lookAtWares() {
        ShopStock& stock = *Dungeon::shopScreen->stock;
        for (const StoreCard& ware : stock.cards)
            if (!ware.sold) expectCard(isInPlace(*ware.card), *ware.card, "in the shop");
        for (const StoreRelic& ware : stock.relics)
            expect(ware.sold || isOnScreen(ware.relic->currentX, ware.relic->currentY), &ware,
                   [&] { return ware.relic->relicId + " lies unseen in the shop"; });
        for (const StorePotion& ware : stock.potions)
            expect(ware.sold || isOnScreen(ware.potion->posX, ware.potion->posY), &ware,
                   [&] { return ware.potion->potionId + " lies unseen in the shop"; });
        const Hitbox& removal = stock.removal.hitbox();
        expect(stock.removal.sold || isOnScreen(removal.cX, removal.cY), &stock.removal,
               [] { return std::string("The removal of a card is out of sight in the shop"); });
    }

    void lookAround() {
        using enum CurrentScreen;
        if (Dungeon::isFadingIn || Dungeon::isFadingOut) return;
        const bool isFighting = isFightOn();
        if (isFighting && PeekButton::isFightInView()) lookAtMonsters();
        if (isFighting && (PeekButton::isFightInView() || Dungeon::screen == HAND_SELECT)) lookAtHand();
        if (hasFightEnded() && !Dungeon::isRoomHidden()) lookAtPastHand();
        if (PeekButton::isPeeking) return;
        switch (Dungeon::screen) {
        case GRID: return lookAtGrid();
        case HAND_SELECT:
            return lookAtCards(Dungeon::handCardSelectScreen->pickedCards.cards,
                               "among those picked out of the hand");
        case CARD_REWARD: return lookAtOfferedCards();
        case BOSS_REWARD: return lookAtBossRelics();
        case COMBAT_REWARD: return lookAtRewards();
        case SHOP: return lookAtWares();
        default: return;
        }
    }

    const std::vector<Hidden>& before;
    const float frameLength;
    std::vector<Hidden> now = {};
    std::string complaint = {};
};

std::string SightWatch::findFault(float frameLength) {
    Eyes eyes{hidden, frameLength};
    eyes.lookAround();
    hidden = std::move(eyes.now);
    return eyes.complaint;
}

} // namespace support
