#pragma once
// A run in progress, so that it can go on after the game was closed. One file for each character and save
// slot. Sources: SaveFile.cpp (the file), SaveRun.cpp (takes the run into it), ContinueRun.cpp (the way
// back).
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/CardSave.h"
#include "game/run/saveAndContinue/MetricData.h"

namespace quillmarn {

struct RewardSave {
    std::string type; // the name of the reward's RewardType
    std::string id;
    int32_t amount = 0, bonusGold = 0;
};

struct BottleSave : CardSave {
    int32_t twin = 0; // how many cards just like the bottled one come before it in the deck

    bool describes(const AbstractCard& card) const;
};

struct EventVisit {
    std::string id;
    int32_t floor = 0;
};

// The members have the names of the file's keys.
struct SaveFile {
    enum class SaveType { ENTER_ROOM, POST_ZERE, POST_COMBAT, AFTER_BOSS_RELIC, ENDLESS_ZERE };

    SaveFile() = default;
    explicit SaveFile(SaveType type); // the run as it stands

    PlayerClass playerClass = PlayerClass::NONE; // names the file

    std::string name;
    int32_t current_health = 0, max_health = 0, max_orbs = 0, gold = 0, hand_size = 0;
    int32_t red = 0, green = 0, blue = 0; // their sum is the energy of a turn
    int32_t monsters_killed = 0, elites1_killed = 0, elites2_killed = 0, elites3_killed = 0;
    int32_t gold_gained = 0, mystery_machine = 0, champions = 0, perfect = 0;
    bool overkill = false, combo = false, stop_clock = false;

    std::vector<CardSave> cards;
    compat::OrderedMap<int32_t> obtained_cards;
    std::vector<std::string> relics, potions, blights;
    std::vector<int32_t> relic_counters, blight_counters, endless_increments;
    int32_t potion_slots = 0;
    std::optional<BottleSave> bottled_flame, bottled_lightning, bottled_tornado;

    bool is_endless_mode = false, is_ascension_mode = false, chose_zere_reward = false;
    int32_t ascension_level = 0, floor_num = 0, act_num = 0;
    std::string level_name, boss;
    std::vector<std::string> event_list, one_time_event_list, monster_list, elite_monster_list, boss_list;
    int32_t potion_chance = 0, purgeCost = 75, spirit_count = 0;
    std::vector<float> event_chances{0, 0.1f, 0.03f, 0.02f};

    int64_t play_time = 0, seed = 0, special_seed = 0, daily_date = 0; // special_seed 0: none
    bool seed_set = false, is_daily = false, is_trial = false, is_final_act_on = false;
    bool has_ruby_key = false, has_emerald_key = false, has_sapphire_key = false;
    std::vector<std::string> daily_mods, custom_mods;
    bool counts() const { return !is_trial && !seed_set; } // whether the statistics will count the run

    int32_t monster_seed_count = 0, event_seed_count = 0, merchant_seed_count = 0, card_seed_count = 0;
    int32_t treasure_seed_count = 0, relic_seed_count = 0, potion_seed_count = 0;
    int32_t card_random_seed_randomizer = 0;

    std::vector<int32_t> path_x, path_y;
    int32_t room_x = 0, room_y = 0;
    std::string current_room;                     // the room's savedName follows the last dot
    bool wasIn(std::string_view savedName) const; // such as "MonsterRoomBoss"
    int32_t card_random_seed_count = 0;           // only on floor 0, where the stream may have dealt a deck
    bool isAtStart() const { return floor_num == 0 || wasIn("ZereRoom") || wasIn("EmptyRoom"); }
    std::vector<std::string> common_relics, uncommon_relics, rare_relics, shop_relics, boss_relics;

    bool post_combat = false, mugged = false, smoked = false;
    std::optional<std::vector<RewardSave>> combat_rewards; // only after a fight

    MetricData metrics; // under the keys "metric_..."
    std::string metric_build_version, metric_seed_played;
    std::vector<EventVisit> eventVisits() const; // as far as the metrics tell
};

class SaveFileLoadError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct SaveAndContinue {
    static std::string getSavePath(PlayerClass playerClass); // relative to the documents folder
    static void save(const SaveFile& file);
    // Fails with SaveFileLoadError. A file that is damaged or cannot be read is set aside.
    static SaveFile loadFromPath(const std::string& path);
    static std::unique_ptr<SaveFile> loadSaveFile(PlayerClass playerClass); // null: nothing to continue
    static bool saveExistsAndIsValid(PlayerClass playerClass);
    static inline float noticeSeconds = 0; // for so long the player is told that a run was set aside
    static void deleteSave(PlayerClass playerClass);  // with the next flush
    static void restoreSave(PlayerClass playerClass); // if somebody has deleted it during the run
    // False for the bytes of a damaged file: a saved run that cannot be read, or no whole JSON map.
    static bool isSound(const std::string& path, const std::string& bytes);
};

// The whole content of a save file.
std::string saveText(const SaveFile& file);
// Fails with std::runtime_error when no run can go on from the text.
SaveFile readSaveText(const std::string& text);

} // namespace quillmarn
