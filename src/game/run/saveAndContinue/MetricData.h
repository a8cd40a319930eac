#pragma once
// What happened in this run, floor by floor: part of the saved run and of the record that stays when it is
// over.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "compat/Json.h"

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
    Entries card_choices, event_choices;
    Entries boss_relics; // {{"picked", id}, {"not_picked", ids}}
    Entries damage_taken, potions_obtained, relics_obtained, campfire_choices;
    std::string zere_bonus, zere_cost;

    void clear() { *this = {}; }
    void addDamageTaken(); // in the fight that just ended
    void addPotionObtained(const AbstractPotion& potion);
    void addRelicObtained(const AbstractRelic& relic);
    void addCampfireChoice(const std::string& key) { addCampfireChoiceWithData(key, {}); }
    void addCampfireChoiceWithData(const std::string& key, const std::optional<std::string>& data);
    void addShopPurchase(const std::string& itemId);
    void addPurgedItem(const std::string& cardId);
    void setZereBonus(const std::string& bonus, const std::string& cost);

    // Calls `visit` with every key and its member, in the order in which files hold them.
    template <class Self, class Visitor> static void eachMember(Self& self, Visitor&& visit) {
        visit("campfire_rested", self.campfire_rested);
        visit("campfire_upgraded", self.campfire_upgraded);
        visit("purchased_purges", self.purchased_purges);
        visit("potions_floor_spawned", self.potions_floor_spawned);
        visit("potions_floor_usage", self.potions_floor_usage);
        visit("current_hp_per_floor", self.current_hp_per_floor);
        visit("max_hp_per_floor", self.max_hp_per_floor);
        visit("gold_per_floor", self.gold_per_floor);
        visit("path_per_floor", self.path_per_floor);
        visit("path_taken", self.path_taken);
        visit("items_purchased", self.items_purchased);
        visit("item_purchase_floors", self.item_purchase_floors);
        visit("items_purged", self.items_purged);
        visit("items_purged_floors", self.items_purged_floors);
        visit("card_choices", self.card_choices);
        visit("event_choices", self.event_choices);
        visit("boss_relics", self.boss_relics);
        visit("damage_taken", self.damage_taken);
        visit("potions_obtained", self.potions_obtained);
        visit("relics_obtained", self.relics_obtained);
        visit("campfire_choices", self.campfire_choices);
    }
};

} // namespace quillmarn
