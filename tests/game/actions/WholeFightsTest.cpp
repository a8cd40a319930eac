// Fights played to the end by a player who takes whatever can be played, with decks of all kinds of cards.
#include "game/cards/CardLibrary.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/monsters/MonsterGroup.h"
#include "game/potions/AbstractPotion.h"
#include "game/relics/AbstractRelic.h"
#include "game/screens/HandCardSelectScreen.h"
#include "platform/compat/Random.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

#include <map>
#include <sstream>

using namespace quillmarn;
using support::Fight;

namespace {

constexpr const char* ENCOUNTERS[] = {"Cultist", "Jaw Worm", "2 Fungi Beasts", "3 Cultists"};
constexpr PlayerClass CHARACTERS[] = {PlayerClass::ZEZAZUZI, PlayerClass::THE_SILENT, PlayerClass::DEFECT};
constexpr int CARDS = 24, TURNS = 25;

std::vector<std::string> randomDeck(compat::util::Random& dice) {
    std::vector<std::string> deck;
    for (int i = 0; i < CARDS; ++i) {
        const auto card = std::next(CardLibrary::cards.begin(), dice.nextInt(int(CardLibrary::cards.size())));
        deck.push_back(card->second->cardId +
                       (card->second->isUpgradable() && dice.nextInt(3) == 0 ? "+" : ""));
    }
    return deck;
}

class Bot {
public:
    Bot(int64_t seed, float frameLength) : dice(seed) {
        { const Fight loadsTheCards{}; }
        fight.emplace(Fight{.seed = seed,
                            .character = CHARACTERS[seed % 3],
                            .deck = randomDeck(dice),
                            .monsters = ENCOUNTERS[seed / 4 % 4],
                            .frameLength = frameLength});
        fight->player().maxHp = fight->player().currentHp = 900;
    }

    std::string play() {
        while (!isOver() && GameActionManager::turn < TURNS) {
            playHand();
            if (isOver()) break;
            fight->endTurn();
            answer();
            check();
        }
        return report.str();
    }

private:
    bool isOver() const { return fight->room().phase != RoomPhase::COMBAT || fight->player().dead; }

    void playHand() {
        for (int plays = 0; plays < 30 && !isOver(); ++plays) {
            std::vector<Ref<AbstractCard>> playable;
            AbstractMonster* const target = pickTarget();
            for (const auto& card : fight->player().hand.cards)
                if (card->checkUsable(&fight->player(), target)) playable.push_back(card);
            if (playable.empty()) return;
            const Ref<AbstractCard> card = playable[size_t(dice.nextInt(int(playable.size())))];
            report << card->cardId << ' ';
            fight->actions().enqueueCardPlay({card.get(), target});
            fight->settle();
            answer();
            check();
        }
    }

    AbstractMonster* pickTarget() {
        for (const auto& monster : fight->room().monsters->monsters)
            if (!monster->isGoneFromFight()) return monster.get();
        return nullptr;
    }

    void answer() {
        while (AbstractDungeon::isScreenUp && !fight->player().dead) {
            std::vector<std::string> choice;
            if (AbstractDungeon::screen == CurrentScreen::HAND_SELECT)
                choice.push_back(nameOf(*fight->player().hand.topCard()));
            fight->choose(choice);
        }
    }

    static std::string nameOf(const AbstractCard& card) { return card.cardId + (card.upgraded ? "+" : ""); }

    // Every card that ever was in a pile still is in one, unless it left the fight as it should.
    void check() {
        if (isOver() || fight->room().monsters->allNearlyDead()) return;
        const AbstractPlayer& player = fight->player();
        std::map<const AbstractCard*, int> places;
        for (const CardGroup* pile :
             {&player.hand, &player.drawPile, &player.discardPile, &player.exhaustPile})
            for (const auto& card : pile->cards) {
                ++places[card.get()];
                known.emplace(card.get(), card);
            }
        for (const auto& [card, hold] : known) {
            if (card->type == CardType::POWER || card->purgeOnUse) continue;
            EXPECT_EQ(places[card], 1) << card->cardId << " after " << report.str();
        }
        EXPECT_TRUE(player.limbo.isEmpty());
        EXPECT_LE(player.hand.cardCount(), 10);
        report << player.currentHp << '/' << player.block << " h" << player.hand.cardCount() << " d"
               << player.drawPile.cardCount() << " x" << player.exhaustPile.cardCount();
        for (const auto& monster : fight->room().monsters->monsters) report << ' ' << monster->currentHp;
        report << '\n';
    }

    compat::util::Random dice;
    std::optional<Fight> fight;
    std::map<const AbstractCard*, Ref<AbstractCard>> known;
    std::ostringstream report;
};

} // namespace

TEST(WholeFights, NoCardIsLostAndTheSeedDecides) {
    for (int64_t seed = 1; seed <= 32; ++seed) {
        SCOPED_TRACE(seed);
        const std::string smooth = Bot(seed, 1 / 60.f).play();
        EXPECT_FALSE(smooth.empty());
        EXPECT_EQ(smooth, Bot(seed, 1 / 25.f).play()) << "a slower machine plays another fight";
        if (HasFailure()) return;
    }
}
