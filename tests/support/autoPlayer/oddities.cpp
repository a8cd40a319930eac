// Gives AutoPlayer things that no run brings together, so that rare ones meet.
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "support/RandomMoves.h"
#include "support/autoPlayer/table.h"

namespace support {

namespace {

constexpr int CARDS = 15;
constexpr size_t FIRST_RELICS = 5;

CardList anyCards() {
    CardList cards;
    for (const auto& [hash, card] : CardLibrary::cards)
        if (card->type != CardType::STATUS) cards.push_back(card); // status cards come and go with a fight
    return cards;
}

RelicList anyNewRelics() {
    RelicList relics;
    for (int owner = int(PlayerClass::NONE); owner < int(std::size(ALL_CLIMBERS)); ++owner)
        std::ranges::copy_if(RelicLibrary::relicsOf(PlayerClass(owner)), std::back_inserter(relics),
                             [](const auto& relic) { return !player().holdsRelic(relic->relicId); });
    return relics;
}

} // namespace

// True once for each screen and each turn, however many frames the player waits there.
bool AutoPlayer::hasNewView() {
    if (Dungeon::screen == CurrentScreen::NONE && !(Dungeon::inCombat() && gameWaitsForPlayer()))
        return false;
    const std::pair view(Dungeon::screen, GameActionManager::turn);
    return std::exchange(visit.view, view) != view;
}

// Points at a monster while the climber flees from it. An event then frees its monsters, and a game that
// still kept one would crash when it draws: so frames are drawn until the next save.
void AutoPlayer::lookBack() {
    for (const auto& monster : room().monsters->monsters)
        if (!monster->isGoneFromFight()) hands.pointAt(middleOf(monster->hitbox));
    if (room().event) hands.drawsEvery = 5;
}

void AutoPlayer::findOddThings() {
    const std::vector<std::string> potions = PotionHelper::buildPotionIdList(PlayerClass::NONE, true);
    while (std::ranges::any_of(player().potions, &AbstractPotion::isPlaceholder))
        player().addPotionToBelt(
            PotionHelper::potionById(oneIn(6, FIND) ? "SmokeBomb" : anyOf(potions, FIND)));
    if (room().event && Dungeon::floorNum > 0) return; // the event may already have chosen a card

    const CardGroup old = CardGroup::copyExcludingBottled(player().masterDeck.removableCopy());
    for (const auto& card : old.cards) player().masterDeck.takeOut(*card);
    const CardList cards = anyCards();
    for (int i = 0; i < CARDS; ++i) // at once, as what comes next may depend on the deck
        make<FastCardObtainEffect>(anyOf(cards, FIND)->freshCopy(), onScreenX(0.5f), onScreenY(0.5f))
            ->settle();
    do {
        const RelicList relics = anyNewRelics();
        if (relics.empty()) break;
        const Ref<AbstractRelic> relic = anyOf(relics, FIND)->createCopy();
        for (auto* pool : {&Dungeon::commonRelicPool, &Dungeon::uncommonRelicPool, &Dungeon::rareRelicPool,
                           &Dungeon::shopRelicPool, &Dungeon::bossRelicPool})
            std::erase(*pool, relic->relicId); // no relic is found twice
        room().dropRelicAt(relic, onScreenX(0.5f), onScreenY(0.5f));
    } while (player().relics.size() < FIRST_RELICS);
    calm = 0; // the relics are still on their way
}

} // namespace support
