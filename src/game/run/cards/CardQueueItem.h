#pragma once
#include "game/base/core/Types.h"

namespace quillmarn {

// A card waiting to be played. Without a card it is the end of the player's turn.
struct CardQueueItem {
    Ref<AbstractCard> card;
    Ref<AbstractMonster> monster;
    int energyOnUse = 0;
    bool ignoreEnergyTotal = false;
    bool autoplayCard = false;
    bool randomTarget = false;
    bool isEndTurnAutoPlay = false;

    CardQueueItem();
    ~CardQueueItem();
    CardQueueItem(const CardQueueItem&);
    CardQueueItem& operator=(const CardQueueItem&);
    // An X card spends at most the energy that the player has now.
    CardQueueItem(Ref<AbstractCard> card, Ref<AbstractMonster> monster);
    CardQueueItem(Ref<AbstractCard> card, Ref<AbstractMonster> monster, int energyOnUse,
                  bool ignoreEnergyTotal, bool autoplay = false);
    static CardQueueItem atEndOfTurn(Ref<AbstractCard> card); // a card's own end-of-turn effect
    static CardQueueItem atRandomTarget(Ref<AbstractCard> card, int energyOnUse, bool ignoreEnergyTotal,
                                        bool autoplay);
};

} // namespace quillmarn
