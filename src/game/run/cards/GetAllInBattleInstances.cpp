#include "game/run/cards/GetAllInBattleInstances.h"

#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

std::vector<Ref<AbstractCard>> GetAllInBattleInstances::cardsWithUuid(const InstanceId& id) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    std::vector<Ref<AbstractCard>> found;
    if (player.cardInUse && player.cardInUse->instanceId == id) found.push_back(player.cardInUse);
    for (const CardGroup* pile :
         {&player.drawPile, &player.discardPile, &player.exhaustPile, &player.limbo, &player.hand})
        for (const Ref<AbstractCard>& card : pile->cards)
            if (card->instanceId == id && card != player.cardInUse) found.push_back(card);
    return found;
}

void GetAllInBattleInstances::raiseMiscForGood(const InstanceId& id, int amount) {
    std::vector<Ref<AbstractCard>> cards = cardsWithUuid(id);
    for (const Ref<AbstractCard>& card : AbstractDungeon::player->masterDeck.cards)
        if (card->instanceId == id) cards.push_back(card);
    for (const Ref<AbstractCard>& card : cards) {
        card->misc += amount;
        card->onMiscChanged();
    }
}

} // namespace quillmarn
