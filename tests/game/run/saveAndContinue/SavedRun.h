#pragma once
// A saved run with every key that the file can have, in the file's order. Saves of players look like this.
#include <string>

namespace support {

// clang-format off
inline const std::string SAVED_RUN =
    R"({"name":"name text","loadout":null,"current_health":61,"max_health":75,"max_orbs":3,"gold":106,)"
    R"("hand_size":5,"red":108,"green":109,"blue":110,"monsters_killed":111,"elites1_killed":112,)"
    R"("elites2_killed":113,"elites3_killed":114,"gold_gained":115,"mystery_machine":116,"champions":117,)"
    R"("perfect":118,"overkill":false,"combo":true,"cards":[{"upgrades":1,"misc":0,"id":"Bash"},)"
    R"({"upgrades":0,"misc":12,"id":"Strike_R"}],"obtained_cards":{"Bash":2,"Anger":1},)"
    R"("relics":["relics 1","relics 2"],"relic_counters":[124,-1],"potions":["potions 1","potions 2"],)"
    R"("potion_slots":4,"is_endless_mode":false,"blights":["blights 1","blights 2"],)"
    R"("blight_counters":[129,-1],"endless_increments":[130,2],"chose_zere_reward":false,)"
    R"("zere_bonus":"zere_bonus text","zere_cost":"zere_cost text","is_ascension_mode":true,)"
    R"("ascension_level":13,"level_name":"DurAriv","floor_num":137,"act_num":138,)"
    R"("event_list":["event_list 1","event_list 2"],"one_time_event_list":["one_time_event_list 1",)"
    R"("one_time_event_list 2"],"potion_chance":141,"event_chances":[0.1,0.03,1.05,0.02],)"
    R"("monster_list":["monster_list 1","monster_list 2"],"elite_monster_list":["elite_monster_list 1",)"
    R"("elite_monster_list 2"],"boss_list":["boss_list 1","boss_list 2"],"play_time":500000146,)"
    R"("stop_clock":true,"save_date":0,"seed":5000000148,"special_seed":5000000149,"seed_set":true,"is_daily":false,)"
    R"("is_final_act_on":true,"has_ruby_key":false,"has_emerald_key":true,"has_sapphire_key":false,)"
    R"("daily_date":5000000156,"is_trial":false,"daily_mods":["daily_mods 1","daily_mods 2"],)"
    R"("custom_mods":["custom_mods 1","custom_mods 2"],"boss":"boss text","purgeCost":161,)"
    R"("monster_seed_count":162,"event_seed_count":163,"merchant_seed_count":164,"card_seed_count":165,)"
    R"("treasure_seed_count":166,"relic_seed_count":167,"potion_seed_count":168,"ai_seed_count":0,)"
    R"("shuffle_seed_count":0,"card_random_seed_count":0,"card_random_seed_randomizer":172,"path_x":[173,)"
    R"(-1],"path_y":[174,-1],"room_x":5,"room_y":11,"spirit_count":177,)"
    R"("current_room":"current_room text","common_relics":["common_relics 1","common_relics 2"],)"
    R"("uncommon_relics":["uncommon_relics 1","uncommon_relics 2"],"rare_relics":["rare_relics 1",)"
    R"("rare_relics 2"],"shop_relics":["shop_relics 1","shop_relics 2"],"boss_relics":["boss_relics 1",)"
    R"("boss_relics 2"],"post_combat":true,"mugged":false,"smoked":true,"combat_rewards":[{"type":"GOLD",)"
    R"("amount":25,"bonusGold":0},{"type":"RELIC","id":"Anchor","amount":0,"bonusGold":0}],)"
    R"("bottled_flame":"Bash","bottled_flame_upgrade":1,"bottled_flame_misc":7,"bottled_lightning":"Zap",)"
    R"("bottled_lightning_upgrade":1,"bottled_lightning_misc":7,"bottled_tornado":"Eruption",)"
    R"("bottled_tornado_upgrade":1,"bottled_tornado_misc":7,"metric_campfire_rested":197,)"
    R"("metric_campfire_upgraded":198,"metric_campfire_rituals":0,"metric_campfire_meditates":0,)"
    R"("metric_purchased_purges":201,"metric_potions_floor_spawned":[202,-1],)"
    R"("metric_potions_floor_usage":[203,-1],"metric_current_hp_per_floor":[204,-1],)"
    R"("metric_max_hp_per_floor":[205,-1],"metric_gold_per_floor":[206,-1],)"
    R"("metric_path_per_floor":["metric_path_per_floor 1","metric_path_per_floor 2"],)"
    R"("metric_path_taken":["metric_path_taken 1","metric_path_taken 2"],)"
    R"("metric_items_purchased":["metric_items_purchased 1","metric_items_purchased 2"],)"
    R"("metric_item_purchase_floors":[210,-1],"metric_items_purged":["metric_items_purged 1",)"
    R"("metric_items_purged 2"],"metric_items_purged_floors":[212,-1],)"
    R"("metric_card_choices":[{"picked":"metric_card_choices","not_picked":["SKIP"],"floor":213,)"
    R"("none":null}],"metric_event_choices":[{"picked":"metric_event_choices","not_picked":["SKIP"],)"
    R"("floor":214,"none":null}],"metric_boss_relics":[{"picked":"metric_boss_relics",)"
    R"("not_picked":["SKIP"],"floor":215,"none":null}],)"
    R"("metric_damage_taken":[{"picked":"metric_damage_taken","not_picked":["SKIP"],"floor":216,)"
    R"("none":null}],"metric_potions_obtained":[{"picked":"metric_potions_obtained",)"
    R"("not_picked":["SKIP"],"floor":217,"none":null}],)"
    R"("metric_relics_obtained":[{"picked":"metric_relics_obtained","not_picked":["SKIP"],"floor":218,)"
    R"("none":null}],"metric_campfire_choices":[{"picked":"metric_campfire_choices",)"
    R"("not_picked":["SKIP"],"floor":219,"none":null}],)"
    R"("metric_build_version":"metric_build_version text","metric_seed_played":"metric_seed_played text",)"
    R"("metric_floor_reached":137,"metric_playtime":500000146})";
// clang-format on

} // namespace support
