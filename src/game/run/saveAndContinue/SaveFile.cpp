#include "game/run/saveAndContinue/SaveFile.h"

#include <algorithm>
#include <cmath>

#include "compat/LogManager.h"
#include "game/base/core/Services.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/CurrentRun.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using compat::Json;
using compat::LogManager;
using platform::ConsoleSave;

namespace {

// Calls `file` with every key and its member, in the order of the saved file.
template <class Self, class File> void eachMember(Self& self, File&& file) {
    file("name", self.name);
    file.writeOnly("loadout", {});
    file("current_health", self.current_health);
    file("max_health", self.max_health);
    file("max_orbs", self.max_orbs);
    file("gold", self.gold);
    file("hand_size", self.hand_size);
    file("red", self.red);
    file("green", self.green);
    file("blue", self.blue);
    file("monsters_killed", self.monsters_killed);
    file("elites1_killed", self.elites1_killed);
    file("elites2_killed", self.elites2_killed);
    file("elites3_killed", self.elites3_killed);
    file("gold_gained", self.gold_gained);
    file("mystery_machine", self.mystery_machine);
    file("champions", self.champions);
    file("perfect", self.perfect);
    file("overkill", self.overkill);
    file("combo", self.combo);
    file("cards", self.cards);
    file("obtained_cards", self.obtained_cards);
    file("relics", self.relics);
    file("relic_counters", self.relic_counters);
    file("potions", self.potions);
    file("potion_slots", self.potion_slots);
    file("is_endless_mode", self.is_endless_mode);
    file("blights", self.blights);
    file("blight_counters", self.blight_counters);
    file("endless_increments", self.endless_increments);
    file("chose_zere_reward", self.chose_zere_reward);
    file("zere_bonus", self.metrics.zere_bonus);
    file("zere_cost", self.metrics.zere_cost);
    file("is_ascension_mode", self.is_ascension_mode);
    file("ascension_level", self.ascension_level);
    file("level_name", self.level_name);
    file("floor_num", self.floor_num);
    file("act_num", self.act_num);
    file("event_list", self.event_list);
    file("one_time_event_list", self.one_time_event_list);
    file("potion_chance", self.potion_chance);
    file("event_chances", self.event_chances);
    file("monster_list", self.monster_list);
    file("elite_monster_list", self.elite_monster_list);
    file("boss_list", self.boss_list);
    file("play_time", self.play_time);
    file("stop_clock", self.stop_clock);
    file.writeOnly("save_date", 0);
    file("seed", self.seed);
    file("special_seed", self.special_seed);
    file("seed_set", self.seed_set);
    file("is_daily", self.is_daily);
    file("is_final_act_on", self.is_final_act_on);
    file("has_ruby_key", self.has_ruby_key);
    file("has_emerald_key", self.has_emerald_key);
    file("has_sapphire_key", self.has_sapphire_key);
    file("daily_date", self.daily_date);
    file("is_trial", self.is_trial);
    file("daily_mods", self.daily_mods);
    file("custom_mods", self.custom_mods);
    file("boss", self.boss);
    file("purgeCost", self.purgeCost);
    file("monster_seed_count", self.monster_seed_count);
    file("event_seed_count", self.event_seed_count);
    file("merchant_seed_count", self.merchant_seed_count);
    file("card_seed_count", self.card_seed_count);
    file("treasure_seed_count", self.treasure_seed_count);
    file("relic_seed_count", self.relic_seed_count);
    file("potion_seed_count", self.potion_seed_count);
    file.writeOnly("ai_seed_count", 0);
    file.writeOnly("shuffle_seed_count", 0);
    file("card_random_seed_count", self.card_random_seed_count);
    file("card_random_seed_randomizer", self.card_random_seed_randomizer);
    file("path_x", self.path_x);
    file("path_y", self.path_y);
    file("room_x", self.room_x);
    file("room_y", self.room_y);
    file("spirit_count", self.spirit_count);
    file("current_room", self.current_room);
    file("common_relics", self.common_relics);
    file("uncommon_relics", self.uncommon_relics);
    file("rare_relics", self.rare_relics);
    file("shop_relics", self.shop_relics);
    file("boss_relics", self.boss_relics);
    file("post_combat", self.post_combat);
    file("mugged", self.mugged);
    file("smoked", self.smoked);
    file("combat_rewards", self.combat_rewards);
    file.bottle("bottled_flame", self.bottled_flame);
    file.bottle("bottled_lightning", self.bottled_lightning);
    file.bottle("bottled_tornado", self.bottled_tornado);
    MetricData::eachMember(self.metrics, [&](const std::string& key, auto& member) {
        file("metric_" + key, member);
        if (key != "campfire_upgraded") return;
        file.writeOnly("metric_campfire_rituals", 0);
        file.writeOnly("metric_campfire_meditates", 0);
    });
    file("metric_build_version", self.metric_build_version);
    file("metric_seed_played", self.metric_seed_played);
    file.writeOnly("metric_floor_reached", self.floor_num);
    file.writeOnly("metric_playtime", self.play_time);
}

Json toJson(const CardSave& card) {
    return Json::Map{{"upgrades", card.upgrades}, {"misc", card.misc}, {"id", card.id}};
}

Json toJson(const RewardSave& reward) {
    Json::Map map{{"type", reward.type}};
    if (!reward.id.empty()) map["id"] = reward.id;
    map["amount"] = reward.amount;
    map["bonusGold"] = reward.bonusGold;
    return map;
}

struct Writer {
    Json::Map out;

    template <class T> void operator()(const std::string& key, const T& member) { out[key] = member; }
    template <class T>
    requires requires(T record) { toJson(record); }
    void operator()(const std::string& key, const std::vector<T>& records) {
        Json::List list;
        for (const T& record : records) list.push_back(toJson(record));
        out[key] = std::move(list);
    }
    void operator()(const std::string& key, const std::optional<std::vector<RewardSave>>& rewards) {
        rewards ? (*this)(key, *rewards) : writeOnly(key, {});
    }
    void writeOnly(const std::string& key, const Json& value) { out[key] = value; }
    void bottle(const std::string& key, const std::optional<BottleSave>& card) {
        out[key] = card ? Json(card->id) : Json();
        if (!card) return;
        out[key + "_upgrade"] = card->upgrades;
        out[key + "_misc"] = card->misc;
        if (card->twin > 0) out[key + "_twin"] = card->twin;
    }
};

// The limit for 32-bit numbers of a save: no sum or product that a run makes of them overflows. Seeds and
// dates, which are longer, have none.
constexpr int32_t MOST = 1'000'000;

void limit(auto&) {}
void limit(int32_t& number) { number = std::clamp(number, -MOST, MOST); }
void limit(float& number) { number = std::isnan(number) ? 0 : std::clamp<float>(number, -MOST, MOST); }
void limit(compat::OrderedMap<int32_t>& counts) {
    for (const auto& entry : counts) limit(counts[entry.first]);
}
template <class T> void limit(std::vector<T>& list) {
    for (T& item : list) limit(item);
}

struct Reader {
    const Json& in;

    template <class T> void operator()(const std::string& key, T& member) const {
        if (const Json* value = in.findIgnoringCase(key)) readJson(*value, member);
        limit(member);
    }
    void writeOnly(const std::string&, const Json&) const {}
    void bottle(const std::string& key, std::optional<BottleSave>& card) const {
        BottleSave held;
        (*this)(key, held.id);
        (*this)(key + "_upgrade", held.upgrades);
        (*this)(key + "_misc", held.misc);
        (*this)(key + "_twin", held.twin);
        if (!held.id.empty()) card = held;
    }
};

// Keeps what the game counts, draws or builds by in the range that a run can reach.
void bound(SaveFile& file) {
    const auto atMost = [](int32_t most, auto&... values) { ((values = std::clamp(values, 0, most)), ...); };
    atMost(MOST, file.gold, file.floor_num, file.act_num, file.purgeCost, file.monster_seed_count,
           file.event_seed_count, file.merchant_seed_count, file.card_seed_count, file.treasure_seed_count,
           file.relic_seed_count, file.potion_seed_count, file.card_random_seed_count);
    atMost(999, file.red, file.green, file.blue);
    atMost(20, file.ascension_level);
    atMost(10, file.max_orbs, file.hand_size, file.potion_slots);
    file.current_health = std::clamp(file.current_health, 1, file.max_health);
    file.play_time = std::clamp<int64_t>(file.play_time, 0, 1000 * MOST);
    if (file.combat_rewards && file.combat_rewards->size() > 100) file.combat_rewards->resize(100);
    std::erase_if(file.cards, [](const CardSave& card) { return card.id.empty(); });
    for (CardSave& card : file.cards) atMost(1000, card.upgrades);
    for (int32_t& increment : file.endless_increments) atMost(1000, increment);
    const std::vector<float> atActStart = SaveFile().event_chances;
    while (file.event_chances.size() < atActStart.size())
        file.event_chances.push_back(atActStart[file.event_chances.size()]);
}

// Whether a run can be built from the file, and has a room to go on in.
bool holdsARun(const SaveFile& file) {
    const int rows = file.level_name == "DuvAvuvir" ? 5 : 15;
    const bool isOnMap = file.room_x >= 0 && file.room_x < 7 && file.room_y >= 0 && file.room_y < rows;
    const bool isAboveMap = file.room_x == -1 && file.room_y == 15;
    return std::ranges::find(ACT_IDS, file.level_name) != std::end(ACT_IDS) && file.max_health > 0 &&
           file.path_x.size() == file.path_y.size() && (isOnMap || isAboveMap || file.isAtStart());
}

std::string fullPath(const std::string& path) { return ConsoleSave::documentsRoot() + path; }

} // namespace

// The readJson for lists calls this for each item.
static void readJson(const Json& from, CardSave& to) {
    const Reader record{from};
    record("id", to.id);
    record("upgrades", to.upgrades);
    record("misc", to.misc);
}

static void readJson(const Json& from, RewardSave& to) {
    const Reader record{from};
    record("type", to.type);
    record("id", to.id);
    record("amount", to.amount);
    record("bonusGold", to.bonusGold);
}

bool SaveFile::wasIn(std::string_view savedName) const {
    return std::string_view(current_room).substr(current_room.rfind('.') + 1) == savedName;
}

std::string saveText(const SaveFile& file) {
    Writer writer;
    eachMember(file, writer);
    return compat::JSONWriter::toJson(writer.out);
}

SaveFile readSaveText(const std::string& text) {
    const Json json = compat::JSONParser::fromJson(text);
    SaveFile file;
    eachMember(file, Reader{json});
    if (!json.findIgnoringCase("seed") || !holdsARun(file)) throw std::runtime_error("there is no run in it");
    bound(file);
    return file;
}

std::string SaveAndContinue::getSavePath(PlayerClass playerClass) {
    return "saves/" + SaveHelper::slotFileName(nameOf(playerClass), Services::saveSlot) + ".autosave";
}

void SaveAndContinue::save(const SaveFile& file) {
    CurrentRun::loadingSave = false;
    AsyncSaver::save(fullPath(getSavePath(file.playerClass)), saveText(file));
    AsyncSaver::flush();
}

SaveFile SaveAndContinue::loadFromPath(const std::string& path) {
    const auto logger = LogManager::obtainLogger();
    const std::string place = fullPath(path);
    try {
        if (const std::optional<std::string> text = ConsoleSave::readFileText(place)) {
            const SaveFile file = readSaveText(*text);
            ConsoleSave::cacheFileIfAbsent(place, *text);
            logger.logInfo(path + " save file was successfully loaded.");
            return file;
        }
    } catch (const std::exception& error) {
        logger.logErrorWithCause(path + ": ", error);
        logger.logError("Exception occurred while loading save!");
        ConsoleSave::setAside(place); // or the next run would be saved over the damaged file
        noticeSeconds = 10;
    }
    throw SaveFileLoadError("Unable to load save file: " + path);
}

std::unique_ptr<SaveFile> SaveAndContinue::loadSaveFile(PlayerClass playerClass) {
    try {
        auto file = std::make_unique<SaveFile>(loadFromPath(getSavePath(playerClass)));
        file->playerClass = playerClass;
        return file;
    } catch (const SaveFileLoadError& error) {
        LogManager::obtainLogger().logError(error.what());
        return nullptr;
    }
}

bool SaveAndContinue::saveExistsAndIsValid(PlayerClass playerClass) {
    const auto logger = LogManager::obtainLogger();
    const std::string name = nameOf(playerClass);
    if (!ConsoleSave::fileExists(fullPath(getSavePath(playerClass)))) {
        logger.logInfo(name + " save does NOT exist!");
        return false;
    }
    const bool isValid = loadSaveFile(playerClass) != nullptr;
    isValid ? logger.logInfo(name + " save exists and is valid.") : logger.logError(name + " save INVALID!");
    return isValid;
}

bool SaveAndContinue::isSound(const std::string& path, const std::string& bytes) try {
    if (path.ends_with(".autosave")) return readSaveText(bytes), true;
    bool damaged = false;
    return compat::JSONParser::recover(bytes, damaged).get<Json::Map>() && !damaged;
} catch (const std::runtime_error&) {
    return false;
}

void SaveAndContinue::restoreSave(PlayerClass playerClass) {
    AsyncSaver::restore(fullPath(getSavePath(playerClass)));
}

void SaveAndContinue::deleteSave(PlayerClass playerClass) {
    const std::string path = getSavePath(playerClass);
    LogManager::obtainLogger().logInfo("DELETING " + path + " SAVE");
    AsyncSaver::remove(fullPath(path));
}

} // namespace quillmarn
