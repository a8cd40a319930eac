#include "game/run/saveAndContinue/Metrics.h"

#include <fmt/format.h>

#include <chrono>

#include "compat/Text.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using compat::Json;

namespace {

std::string newPlayId() {
    std::string text;
    for (const uint8_t byte : platform::ConsoleApplication::newRandomUuid()) {
        text += fmt::format("{:02x}", byte);
        if (text.size() == 8 || text.size() == 13 || text.size() == 18 || text.size() == 23) text += '-';
    }
    return text;
}

// The modifiers of the run, and those rules of a custom run that are no modifiers.
std::vector<std::string> rulesOfRun() {
    std::vector<std::string> rules = ModHelper::activeModIds();
    for (const std::string& id : AbstractPlayer::customMods)
        if (!ModHelper::modById(id)) rules.push_back(id);
    return rules;
}

double winRate(const Prefs& statistics) {
    const int wins = statistics.readIntOr("WIN_COUNT", 0), losses = statistics.readIntOr("LOSE_COUNT", 0);
    return wins < 1 ? 0 : double(wins) / (double(wins) + losses);
}

} // namespace

Json::Map Metrics::gatherAllData(bool died, bool inFight, int score, int64_t recordTime) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    MetricData& data = *CurrentRun::metricData;
    if (died) { // the floor of the death: other floors are noted as the player leaves them
        data.current_hp_per_floor.push_back(player.currentHp);
        data.max_hp_per_floor.push_back(player.maxHp);
        data.gold_per_floor.push_back(player.gold);
    }

    Json::Map record;
    record["play_id"] = newPlayId();
    record["build_version"] = Services::versionText;
    record["seed_played"] = Settings::seed ? std::to_string(*Settings::seed) : "";
    record["chose_seed"] = Settings::seedSet;
    record["seed_source_timestamp"] = Settings::seedSourceTimestamp;
    record["is_daily"] = Settings::isDailyRun;
    record["special_seed"] = Settings::specialSeed;
    if (const auto rules = rulesOfRun(); !rules.empty()) record["daily_mods"] = rules;
    record["is_trial"] = Settings::isTrial;
    record["is_endless"] = Settings::isEndless;
    record["is_ascension_mode"] = AbstractDungeon::isAscensionMode;
    record["ascension_level"] = AbstractDungeon::ascensionLevel;
    record["zere_bonus"] = data.zere_bonus;
    record["zere_cost"] = data.zere_cost;
    record["is_beta"] = Settings::isBeta;
    record["is_prod"] = Settings::isDemo;
    record["victory"] = !died;
    record["floor_reached"] = AbstractDungeon::floorNum;
    record["score"] = score;
    record["timestamp"] = recordTime;
    record["local_time"] = compat::formatTime(recordTime, "%Y-%m-%d %H:%M:%S");
    record["playtime"] = int64_t(CurrentRun::playtime);
    record["player_experience"] = Settings::totalPlayTime;
    record["master_deck"] = player.masterDeck.idListWithUpgrades();
    record["relics"] = player.listRelicIds();
    record["gold"] = player.gold;
    MetricData::eachMember(data, [&](std::string_view key, const auto& value) {
        record[key] = value;
        if (key == "items_purged_floors") record["character_chosen"] = nameOf(player.chosenClass);
    });
    record["circlet_count"] = player.sumOverRelics();
    record["win_rate"] = winRate(*player.characterPrefs());
    record["killed_by"] = died && inFight ? Json(AbstractDungeon::lastCombatKey) : Json();
    return record;
}

void Metrics::gatherAllDataAndSave(bool died, bool inFight, int score) {
    const int64_t now = std::chrono::system_clock::now().time_since_epoch() / std::chrono::seconds(1);
    const std::string text = compat::JSONWriter::toJson(gatherAllData(died, inFight, score, now));
    const char* kind = Settings::isDailyRun ? "DAILY" : nameOf(AbstractDungeon::player->chosenClass);
    platform::ConsoleSave::pruneRunFiles();
    AsyncSaver::save(fmt::format("{}runs/{}/{}.run", platform::ConsoleSave::documentsRoot(),
                                 SaveHelper::slotFileName(kind, Services::saveSlot), now),
                     text);
}

} // namespace quillmarn
