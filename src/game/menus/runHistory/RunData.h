#pragma once
// A finished run, as its file tells it. Anything may be missing there; all is bounded as it is read.
#include <optional>
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct RunData {
    static std::optional<RunData> parse(std::string_view text); // none for what is no record of a run
    static std::optional<RunData> load(const std::string& path);
    static std::vector<std::string> listFiles(); // of the save slot, the oldest first

    struct Floor {
        std::string symbol;                 // "M", "E", "B", "R", "$", "T", "?"; none behind a boss
        bool wasUnknown = false;            // the map showed a "?"
        int hp = -1, maxHp = -1, gold = -1; // on leaving; -1: not told
        std::string enemies, event, restChoice;
        int damage = 0, turns = 0;
        std::vector<std::string> gained, removed, upgraded, passedOver; // cards, relics and potions, by id
    };

    PlayerClass character_chosen = PlayerClass::NONE;
    int64_t timestamp = 0;
    std::optional<int64_t> seed_played;
    bool victory = false, is_daily = false, is_trial = false, is_endless = false;
    int score = 0, ascension_level = 0, floor_reached = 0, gold = 0, playtime = 0, circlet_count = 0;
    std::string killed_by, zere_bonus, zere_cost;
    std::vector<std::string> master_deck, relics, daily_mods;
    std::vector<Floor> floors; // from the first
};

} // namespace quillmarn
