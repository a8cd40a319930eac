#include "game/menus/runHistory/RunData.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>
#include <tuple>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/Text.h"
#include "game/base/core/Services.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/run/unlock/CharStat.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

namespace {

using compat::Json;
using platform::ConsoleSave;
using Floor = RunData::Floor;

constexpr size_t MOST_ITEMS = 1000, MOST_ON_A_FLOOR = 12;
constexpr int64_t MOST = 9'999'999, LAST_SECOND = 253'402'300'799; // of the year 9999

// A value of the record. One that is missing or of another kind reads as nothing.
struct Field {
    const Json* json;

    template <class T> const T* as() const { return json ? json->get<T>() : nullptr; }
    Field operator[](std::string_view key) const { return {json ? json->find(key) : nullptr}; }
    bool flag() const { return as<bool>() && *as<bool>(); }
    std::string text() const { return as<std::string>() ? *as<std::string>() : ""; }
    int64_t wide(int64_t most) const {
        int64_t value = 0;
        if (!as<Json::Number>() || compat::readNumber(as<Json::Number>()->text, value) != std::errc())
            return 0;
        return std::clamp<int64_t>(value, 0, most);
    }
    int number(int most = MOST) const { return int(wide(most)); }
    std::vector<Field> items() const {
        std::vector<Field> fields;
        if (const auto* list = as<Json::List>())
            for (const Json& item : std::span(*list).first(std::min(list->size(), MOST_ITEMS)))
                fields.push_back({&item});
        return fields;
    }
    std::vector<std::string> texts() const {
        std::vector<std::string> all;
        for (const Field item : items()) all.push_back(item.text());
        return all;
    }
};

std::vector<Floor> readPath(Field record) {
    const std::vector<std::string> onMap = record["path_taken"].texts();
    std::vector<Floor> floors;
    for (size_t step = 0; const std::string& symbol : record["path_per_floor"].texts()) {
        Floor& floor = floors.emplace_back();
        floor.symbol = symbol;
        if (!symbol.empty() && step < onMap.size()) floor.wasUnknown = onMap[step++] == "?";
    }
    for (const auto& [key, member] : {std::pair("current_hp_per_floor", &Floor::hp),
                                      {"max_hp_per_floor", &Floor::maxHp},
                                      {"gold_per_floor", &Floor::gold}}) {
        const std::vector<Field> values = record[key].items();
        for (size_t i = 0; i < std::min(values.size(), floors.size()); ++i)
            floors[i].*member = values[i].number();
    }
    return floors;
}

// Writes what the record tells onto the floors where it happened.
class DeedReader {
public:
    DeedReader(Field record, std::vector<Floor>& floors) : record(record), floors(floors) {}

    void readAll() {
        readFights();
        readEvents();
        readRewards();
        readRests();
        readShops();
        for (Floor& floor : floors) // what was passed over may have been taken later
            std::erase_if(floor.passedOver,
                          [&](const auto& id) { return std::ranges::count(floor.gained, id) > 0; });
    }

private:
    Floor& at(Field number) {
        const auto index = size_t(number.number() - 1);
        return index < floors.size() ? floors[index] : nowhere;
    }
    static void note(std::vector<std::string>& ids, Field id) {
        if (ids.size() < MOST_ON_A_FLOOR && !id.text().empty()) ids.push_back(id.text());
    }
    static void noteChoice(Floor& floor, Field choice) {
        note(floor.gained, choice["picked"]);
        for (const Field id : choice["not_picked"].items()) note(floor.passedOver, id);
    }

    void readFights() {
        for (const Field fight : record["damage_taken"].items()) {
            Floor& floor = at(fight["floor"]);
            floor.enemies = fight["enemies"].text();
            floor.damage = fight["damage"].number();
            floor.turns = fight["turns"].number();
        }
    }

    void readEvents() {
        for (const Field event : record["event_choices"].items()) {
            Floor& floor = at(event["floor"]);
            floor.event = event["event_name"].text();
            for (const auto& [key, member] : {std::pair("cards_obtained", &Floor::gained),
                                              {"relics_obtained", &Floor::gained},
                                              {"potions_obtained", &Floor::gained},
                                              {"cards_removed", &Floor::removed},
                                              {"cards_transformed", &Floor::removed},
                                              {"relics_lost", &Floor::removed},
                                              {"cards_upgraded", &Floor::upgraded}})
                for (const Field id : event[key].items()) note(floor.*member, id);
        }
    }

    void readRewards() {
        for (const Field choice : record["card_choices"].items()) noteChoice(at(choice["floor"]), choice);
        // Boss relics name no floor: each belongs to the next one that lies behind a boss.
        auto chest = floors.begin();
        for (const Field choice : record["boss_relics"].items()) {
            chest = std::ranges::find(chest, floors.end(), "", &Floor::symbol);
            if (chest != floors.end()) noteChoice(*chest++, choice);
        }
        for (const char* key : {"relics_obtained", "potions_obtained"})
            for (const Field entry : record[key].items()) note(at(entry["floor"]).gained, entry["key"]);
    }

    void readRests() {
        for (const Field choice : record["campfire_choices"].items()) {
            Floor& floor = at(choice["floor"]);
            floor.restChoice = choice["key"].text();
            if (floor.restChoice == "SMITH") note(floor.upgraded, choice["data"]);
            if (floor.restChoice == "PURGE") note(floor.removed, choice["data"]);
        }
    }

    void readShops() {
        for (const auto& [idsKey, floorsKey, member] :
             {std::tuple("items_purchased", "item_purchase_floors", &Floor::gained),
              {"items_purged", "items_purged_floors", &Floor::removed}}) {
            const std::vector<Field> ids = record[idsKey].items(), numbers = record[floorsKey].items();
            for (size_t i = 0; i < std::min(ids.size(), numbers.size()); ++i)
                note(at(numbers[i]).*member, ids[i]);
        }
    }

    const Field record;
    std::vector<Floor>& floors;
    Floor nowhere; // takes what names a floor that the run never had
};

} // namespace

std::optional<RunData> RunData::parse(std::string_view text) {
    bool isDamaged = false;
    const Json json = compat::JSONParser::recover(text, isDamaged);
    if (isDamaged || !json.get<Json::Map>()) return std::nullopt;

    const Field record{&json};
    RunData run;
    for (const PlayerClass climber : ALL_CLIMBERS)
        if (record["character_chosen"].text() == nameOf(climber)) run.character_chosen = climber;
    if (int64_t seed = 0; compat::readNumber(record["seed_played"].text(), seed) == std::errc())
        run.seed_played = seed;
    run.timestamp = record["timestamp"].wide(LAST_SECOND);
    run.victory = record["victory"].flag();
    run.is_daily = record["is_daily"].flag();
    run.is_trial = record["is_trial"].flag();
    run.is_endless = record["is_endless"].flag();
    run.score = record["score"].number();
    run.ascension_level = record["ascension_level"].number(HIGHEST_ASCENSION);
    run.floor_reached = record["floor_reached"].number();
    run.gold = record["gold"].number();
    run.playtime = record["playtime"].number();
    run.circlet_count = record["circlet_count"].number();
    run.killed_by = record["killed_by"].text();
    run.zere_bonus = record["zere_bonus"].text();
    run.zere_cost = record["zere_cost"].text();
    run.master_deck = record["master_deck"].texts();
    run.relics = record["relics"].texts();
    run.daily_mods = record["daily_mods"].texts();
    run.floors = readPath(record);
    DeedReader(record, run.floors).readAll();
    return run;
}

std::optional<RunData> RunData::load(const std::string& path) {
    try {
        return parse(ConsoleSave::readFileText(path).value()).value();
    } catch (const std::exception&) {
        compat::LogManager::obtainLogger().logError("Skipped an unreadable run: " + path);
        return std::nullopt;
    }
}

std::vector<std::string> RunData::listFiles() {
    std::vector<std::string> paths;
    const auto list = [&](const char* kind) {
        const std::string folder = fmt::format("{}runs/{}/", ConsoleSave::documentsRoot(),
                                               SaveSlots::slotFileName(kind, Services::saveSlot));
        // On a slow disk a record may still wait to be written. Those come first: none can slip through between.
        std::ranges::move(AsyncSaver::listUnwritten(folder), std::back_inserter(paths));
        std::ranges::move(ConsoleSave::listFiles(folder, ".run"), std::back_inserter(paths));
    };
    for (const PlayerClass climber : ALL_CLIMBERS) list(nameOf(climber));
    list("DAILY");
    std::ranges::stable_sort(paths, {}, [](std::string_view path) { // a file's name is its time in seconds
        const std::string_view name = path.substr(path.rfind('/'));
        return std::pair(name.size(), name);
    });
    const auto repeated = std::ranges::unique(paths); // those written just now are in both lists
    paths.erase(repeated.begin(), repeated.end());
    return paths;
}

} // namespace quillmarn
