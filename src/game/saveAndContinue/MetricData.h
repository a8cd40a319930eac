#pragma once
// What happened in this run, floor by floor: part of the saved run and of the record that stays when it is
// over.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/compat/Json.h"

namespace quillmarn {

class AbstractPotion;
class AbstractRelic;

class MetricData {
public:
    using Entries = std::vector<compat::Json::Map>;

    int32_t campfire_rested = 0, campfire_upgraded = 0, purchased_purges = 0;
    std::vector<int32_t> potions_floor_spawned, potions_floor_usage;
    std::vector<int32_t> current_hp_per_floor, max_hp_per_floor, gold_per_floor;
    std::vector<std::string> path_per_floor, path_taken;
    std::vector<std::string> items_purchased, items_purged;
    std::vector<int32_t> item_purchase_floors, items_purged_floors;
    Entries card_choices, event_choices,
        boss_relics; // {{"picked", id}, {"not_picked", ids}, {"floor", floor}}
    Entries damage_taken, potions_obtained, relics_obtained, campfire_choices;
    std::string zere_bonus, zere_cost;

    void clear() { *this = {}; }
    void addDamageTaken(); // the fight that just ended
    void addPotionObtained(const AbstractPotion& potion);
    void addRelicObtained(const AbstractRelic& relic);
    void addCampfireChoice(const std::string& key) { addCampfireChoiceWithData(key, {}); }
    void addCampfireChoiceWithData(const std::string& key, const std::optional<std::string>& data);
    void addShopPurchase(const std::string& itemId);
    void addPurgedItem(const std::string& cardId);
    void setZereBonus(const std::string& bonus, const std::string& cost);
};

} // namespace quillmarn
