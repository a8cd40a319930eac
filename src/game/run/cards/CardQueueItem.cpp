#include "game/run/cards/CardQueueItem.h"

#include "game/run/cards/AbstractCard.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

CardQueueItem::CardQueueItem() = default;
CardQueueItem::~CardQueueItem() = default;
CardQueueItem::CardQueueItem(const CardQueueItem&) = default;
CardQueueItem& CardQueueItem::operator=(const CardQueueItem&) = default;

CardQueueItem::CardQueueItem(Ref<AbstractCard> card, Ref<AbstractMonster> monster)
    : CardQueueItem(card, monster, EnergyPanel::readEnergyCount(), false) {}

CardQueueItem::CardQueueItem(Ref<AbstractCard> card, Ref<AbstractMonster> monster, int energyOnUse,
                             bool ignoreEnergyTotal, bool autoplay)
    : card(card), monster(monster), energyOnUse(energyOnUse), ignoreEnergyTotal(ignoreEnergyTotal),
      autoplayCard(autoplay) {}

CardQueueItem CardQueueItem::atEndOfTurn(Ref<AbstractCard> card) {
    CardQueueItem item(card, nullptr);
    item.isEndTurnAutoPlay = true;
    return item;
}

CardQueueItem CardQueueItem::atRandomTarget(Ref<AbstractCard> card, int energyOnUse, bool ignoreEnergyTotal,
                                            bool autoplay) {
    CardQueueItem item(card, nullptr, energyOnUse, ignoreEnergyTotal, autoplay);
    item.randomTarget = true;
    return item;
}

} // namespace quillmarn
