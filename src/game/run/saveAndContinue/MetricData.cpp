#include "game/run/saveAndContinue/MetricData.h"

#include "game/run/actions/GameActionManager.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"

namespace quillmarn {

using compat::Json;

namespace {

// While both lists are equally long, each item has its floor; older saves may lack some.
void addWithFloor(std::vector<std::string>& items, std::vector<int32_t>& floors, const std::string& item) {
    if (items.size() == floors.size()) floors.push_back(AbstractDungeon::floorNum);
    items.push_back(item);
}

} // namespace

void MetricData::addDamageTaken() {
    damage_taken.push_back({{"floor", AbstractDungeon::floorNum},
                            {"enemies", AbstractDungeon::lastCombatKey},
                            {"damage", GameActionManager::damageReceivedThisCombat},
                            {"turns", GameActionManager::turn}});
}

void MetricData::addPotionObtained(const AbstractPotion& potion) {
    potions_obtained.push_back({{"key", potion.potionId}, {"floor", AbstractDungeon::floorNum}});
}

void MetricData::addRelicObtained(const AbstractRelic& relic) {
    relics_obtained.push_back({{"key", relic.relicId}, {"floor", AbstractDungeon::floorNum}});
}

void MetricData::addCampfireChoiceWithData(const std::string& key, const std::optional<std::string>& data) {
    Json::Map& choice =
        campfire_choices.emplace_back(Json::Map{{"floor", AbstractDungeon::floorNum}, {"key", key}});
    if (data) choice["data"] = *data;
}

void MetricData::addShopPurchase(const std::string& itemId) {
    addWithFloor(items_purchased, item_purchase_floors, itemId);
}

void MetricData::addPurgedItem(const std::string& cardId) {
    addWithFloor(items_purged, items_purged_floors, cardId);
    ++purchased_purges;
}

void MetricData::setZereBonus(const std::string& bonus, const std::string& cost) {
    zere_bonus = bonus;
    zere_cost = cost;
}

} // namespace quillmarn
