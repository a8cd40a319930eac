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

} // namespace quillmarn
