#include "game/run/rewards/RewardItem.h"

#include "game/run/cards/AbstractCard.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"

namespace quillmarn {

RewardItem::RewardItem(RewardType goldType, int gold) : type(goldType), goldAmount(gold) {}
RewardItem::RewardItem(AbstractRelic* newRelic) : type(RewardType::RELIC), relic(newRelic) {}
RewardItem::RewardItem(AbstractPotion* newPotion) : type(RewardType::POTION), potion(newPotion) {}
RewardItem::~RewardItem() = default;

} // namespace quillmarn
