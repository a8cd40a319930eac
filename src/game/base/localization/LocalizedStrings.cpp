#include "game/base/localization/LocalizedStrings.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include <fmt/format.h>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/Text.h"
#include "engine/Engine.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/core/Settings.h"

namespace quillmarn {

using compat::Json;

const std::string& Texts::operator[](size_t index) const {
    if (index < texts.size()) return texts[index];
    static std::set<std::pair<const Texts*, size_t>> reported;
    if (!texts.empty() && reported.emplace(this, index).second)
        compat::LogManager::obtainLogger().logWarning(
            fmt::format("Missing text {} after \"{}\"", index, texts.back()));
    static std::deque<std::string> missing; // never moves what it has handed out
    index = std::min<size_t>(index, 999);
    while (missing.size() <= index) missing.push_back("[MISSING_" + std::to_string(missing.size()) + "]");
    return missing[index];
}

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

void read(const Json& from, std::string& to) { readJson(from, to); }
void read(const Json& from, Texts& to) {
    std::vector<std::string> texts;
    readJson(from, texts);
    if (texts.size() < to.size())
        texts.insert(texts.end(), to.begin() + std::ptrdiff_t(texts.size()), to.end());
    to = std::move(texts);
}
void read(const Json& from, std::unordered_map<std::string, std::string>& to) {
    if (const auto* map = from.get<Json::Map>())
        for (const auto& [key, text] : *map) read(text, to[key]);
}

// Reads the fields of a record by their names in the files.
class Fields {
public:
    explicit Fields(const Json& record) : record(record) {}
    template <class Field> Fields& operator()(const char* name, Field& field) {
        if (const Json* found = record.find(name)) read(*found, field);
        return *this;
    }

private:
    const Json& record;
};

void read(const Json& from, MonsterStrings& to) {
    Fields{from}("NAME", to.NAME)("DIALOG", to.DIALOG)("MOVES", to.MOVES);
}
void read(const Json& from, CardStrings& to) {
    Fields{from}("NAME", to.NAME)("DESCRIPTION", to.DESCRIPTION)(
        "UPGRADE_DESCRIPTION", to.UPGRADE_DESCRIPTION)("EXTENDED_DESCRIPTION", to.EXTENDED_DESCRIPTION);
}
void read(const Json& from, RelicStrings& to) {
    Fields{from}("NAME", to.NAME)("FLAVOR", to.FLAVOR)("DESCRIPTIONS", to.DESCRIPTIONS);
}
void read(const Json& from, EventStrings& to) {
    Fields{from}("NAME", to.NAME)("DESCRIPTIONS", to.DESCRIPTIONS)("OPTIONS", to.OPTIONS);
}
void read(const Json& from, CreditStrings& to) { Fields{from}("HEADER", to.HEADER)("NAMES", to.NAMES); }
void read(const Json& from, TutorialStrings& to) { Fields{from}("TEXT", to.TEXT)("LABEL", to.LABEL); }
void read(const Json& from, Keyword& to) { Fields{from}("NAMES", to.NAMES)("DESCRIPTION", to.DESCRIPTION); }
void read(const Json& from, KeywordStrings& to) {
    const auto* fields = from.get<Json::Map>();
    if (!fields) return;
    for (const auto& [name, field] : *fields) {
        if (name == "TEXT")
            read(field, to.TEXT);
        else
            read(field, to.keywords[name]);
    }
}
void read(const Json& from, CharacterStrings& to) {
    Fields{from}("NAMES", to.NAMES)("TEXT", to.TEXT)("OPTIONS", to.OPTIONS)("UNIQUE_REWARDS",
                                                                            to.UNIQUE_REWARDS);
}
void read(const Json& from, UIStrings& to) {
    Fields{from}("TEXT", to.TEXT)("EXTRA_TEXT", to.EXTRA_TEXT)("TEXT_DICT", to.TEXT_DICT);
}
void read(const Json& from, RunModStrings& to) {
    Fields{from}("NAME", to.NAME)("DESCRIPTION", to.DESCRIPTION);
}
void read(const Json& from, AchievementStrings& to) { Fields{from}("NAMES", to.NAMES)("TEXT", to.TEXT); }
template <class Record>
requires requires(Record& record) { record.NAME, record.DESCRIPTIONS; }
void read(const Json& from, Record& to) { Fields{from}("NAME", to.NAME)("DESCRIPTIONS", to.DESCRIPTIONS); }
template <class Record>
requires requires(Record& record) { record.NAME, record.DESCRIPTION; }
void read(const Json& from, Record& to) { Fields{from}("NAME", to.NAME)("DESCRIPTION", to.DESCRIPTION); }

std::string pathOf(std::string_view language, std::string_view file) {
    return fmt::format("localization/{}/{}", compat::lowered(language), file);
}

std::optional<std::string> readFile(GameLanguage language, const char* file) {
    return engine::Engine::files->readBytes(pathOf(Settings::languageName(language), file),
                                            engine::FileType::Internal);
}

// The records of one file.
template <class Record> class Book {
public:
    Book(const char* file, const char* kind, Record placeholder = {})
        : file(file), kind(kind), placeholder(std::move(placeholder)) {}

    void load() {
        records.clear();
        missed.clear();
        readOver(GameLanguage::ENG);
        if (Settings::shownLanguage != GameLanguage::ENG) readOver(Settings::shownLanguage);
    }

    const Record& operator[](std::string_view id) {
        const auto found = records.find(id);
        if (found != records.end()) return found->second;
        if (missed.emplace(id).second) logger.logError(fmt::format("{}: {} not found", kind, id));
        return placeholder;
    }

private:
    void readOver(GameLanguage language) {
        const auto text = readFile(language, file);
        if (!text && language != GameLanguage::ENG) return;
        bool damaged = false;
        const Json content = compat::JSONParser::recover(text.value_or(""), damaged);
        if (damaged)
            logger.logError(pathOf(Settings::languageName(language), file) + " is missing or damaged");
        if (const auto* map = content.get<Json::Map>())
            for (const auto& [id, record] : *map) read(record, records[id]);
    }

    const char *file, *kind;
    const Record placeholder;
    std::map<std::string, Record, std::less<>> records;
    std::set<std::string, std::less<>> missed;
};

const char* const NO_NAME = "[MISSING_NAME]";
const char* const NO_DESCRIPTION = "[MISSING_DESCRIPTION]";

struct Library {
    Book<MonsterStrings> monsters{"monsters.json", "MonsterString", {NO_NAME}};
    Book<PowerStrings> powers{"powers.json", "PowerString", {NO_NAME}};
    Book<CardStrings> cards{
        "cards.json", "CardString", {"[MISSING_TITLE]", NO_DESCRIPTION, "[MISSING_DESCRIPTION+]"}};
    Book<RelicStrings> relics{"relics.json", "RelicString", {NO_NAME}};
    Book<EventStrings> events{"events.json", "EventString", {NO_NAME}};
    Book<PotionStrings> potions{"potions.json", "PotionString", {NO_NAME}};
    Book<CreditStrings> credits{"credits.json", "CreditString", {"[MISSING_HEADER]"}};
    Book<TutorialStrings> tutorials{"tutorials.json", "TutorialString"};
    Book<KeywordStrings> keywords{"keywords.json", "KeywordString"};
    Book<ScoreBonusStrings> scoreBonuses{"score_bonuses.json", "ScoreBonusStrings", {NO_NAME}};
    Book<CharacterStrings> characters{"characters.json", "CharacterString"};
    Book<UIStrings> ui{"ui.json", "UIString"};
    Book<OrbStrings> orbs{"orbs.json", "OrbStrings", {NO_NAME}};
    Book<StanceStrings> stances{"stances.json", "StanceStrings", {NO_NAME}};
    Book<RunModStrings> runMods{"run_mods.json", "RunModStrings", {NO_NAME, NO_DESCRIPTION}};
    Book<BlightStrings> blights{"blights.json", "BlightStrings", {NO_NAME}};
    Book<AchievementStrings> achievements{"achievements.json", "AchievementStrings"};
};
Library& library() {
    static Library library;
    return library;
}

template <class... Records> void loadAll(Book<Records>&... books) { (books.load(), ...); }

} // namespace

void LocalizedStrings::load() {
    const engine::Stopwatch watch;
    Library& all = library();
    loadAll(all.monsters, all.powers, all.cards, all.relics, all.events, all.potions, all.credits,
            all.tutorials, all.keywords, all.scoreBonuses, all.characters, all.ui, all.orbs, all.stances,
            all.runMods, all.blights, all.achievements);
    periodText = getUIStrings("Period").TEXT[0];
    breakCharacters = readFile(Settings::shownLanguage, "line_break.json").value_or("");
    logger.logInfo(fmt::format("Loc Strings load time: {}ms", watch.millis()));
}

bool LocalizedStrings::hasTexts(std::string_view language) {
    return engine::Engine::files->exists(pathOf(language, "ui.json"), engine::FileType::Internal);
}

const MonsterStrings& LocalizedStrings::getMonsterStrings(std::string_view id) {
    return library().monsters[id];
}
const PowerStrings& LocalizedStrings::getPowerStrings(std::string_view id) { return library().powers[id]; }
const CardStrings& LocalizedStrings::getCardStrings(std::string_view id) { return library().cards[id]; }
const RelicStrings& LocalizedStrings::getRelicStrings(std::string_view id) { return library().relics[id]; }
const EventStrings& LocalizedStrings::getEventStrings(std::string_view id) { return library().events[id]; }
const PotionStrings& LocalizedStrings::getPotionStrings(std::string_view id) { return library().potions[id]; }
const CreditStrings& LocalizedStrings::getCreditStrings(std::string_view id) { return library().credits[id]; }
const TutorialStrings& LocalizedStrings::getTutorialStrings(std::string_view id) {
    return library().tutorials[id];
}
const KeywordStrings& LocalizedStrings::getKeywordStrings(std::string_view id) {
    return library().keywords[id];
}
const ScoreBonusStrings& LocalizedStrings::getScoreBonusStrings(std::string_view id) {
    return library().scoreBonuses[id];
}
const CharacterStrings& LocalizedStrings::getCharacterStrings(std::string_view id) {
    return library().characters[id];
}
const UIStrings& LocalizedStrings::getUIStrings(std::string_view id) { return library().ui[id]; }
const OrbStrings& LocalizedStrings::getOrbStrings(std::string_view id) { return library().orbs[id]; }
const StanceStrings& LocalizedStrings::getStanceStrings(std::string_view id) { return library().stances[id]; }
const RunModStrings& LocalizedStrings::getRunModStrings(std::string_view id) { return library().runMods[id]; }
const BlightStrings& LocalizedStrings::getBlightStrings(std::string_view id) { return library().blights[id]; }
const AchievementStrings& LocalizedStrings::getAchievementStrings(std::string_view id) {
    return library().achievements[id];
}

} // namespace quillmarn
