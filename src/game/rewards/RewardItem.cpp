#include "game/rewards/RewardItem.h"

#include "game/cards/AbstractCard.h"
#include "game/potions/AbstractPotion.h"
#include "game/relics/AbstractRelic.h"

namespace quillmarn {

RewardItem::RewardItem(RewardType goldType, int gold) : type(goldType), goldAmount(gold) {}
RewardItem::RewardItem(AbstractRelic* newRelic) : type(RewardType::RELIC), relic(newRelic) {}
RewardItem::RewardItem(AbstractPotion* newPotion) : type(RewardType::POTION), potion(newPotion) {}
RewardItem::~RewardItem() = default;

} // namespace quillmarn
