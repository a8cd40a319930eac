#pragma once
#include "compat/Json.h"

namespace quillmarn {

class MonsterGroup;

// Writes the record of a finished run, which the run history reads. A death in a fight names who did it.
struct Metrics {
    enum class MetricRequestType { UPLOAD_METRICS, UPLOAD_CRASH, NONE };

    static void gatherAllDataAndSave(bool died, bool inFight, int score);
    static compat::Json::Map gatherAllData(bool died, bool inFight, int score, int64_t recordTime);

    // What an upload would tell. This game makes none.
    struct Request {
        bool died = false, trueVictory = false;
        const MonsterGroup* monsters = nullptr;
        MetricRequestType type = MetricRequestType::NONE;
    } request;
    void setValues(const Request& values) { request = values; }
};

// Holds data for the makers of the game. It knows no address and sends nothing.
struct BotDataUploader {
    enum class GameDataType {
        BANDITS,
        CRASH_DATA,
        DAILY_DATA,
        DEMO_EMBARK,
        VICTORY_DATA,
        CARD_DATA,
        ENEMY_DATA,
        RELIC_DATA,
        POTION_DATA,
        DAILY_MOD_DATA,
        BLIGHT_DATA,
        KEYWORD_DATA
    };

    void setValues(GameDataType newType, std::string newHeader, std::string newData) {
        *this = {newType, std::move(newHeader), std::move(newData)};
    }

    GameDataType type = GameDataType::BANDITS;
    std::string header, data;
};

} // namespace quillmarn
