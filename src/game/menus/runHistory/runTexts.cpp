#include "game/menus/runHistory/runTexts.h"

#include "compat/Text.h"
#include "game/menus/stats/page.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/events/EventHelper.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

std::string say(const char* key, std::initializer_list<Place> places) {
    return fillIn(historyText(key), places);
}

void append(std::string& text, const char* separator, const std::string& piece) {
    if (!piece.empty()) text += (text.empty() ? "" : separator) + piece;
}

// Empty for a name that the record does not know.
std::string phrase(const char* record, const std::string& name) {
    const auto& texts = LocalizedStrings::getUIStrings(record).TEXT_DICT;
    const auto found = texts.find(name);
    return found == texts.end() ? "" : found->second;
}

std::string blessingOf(const RunData& run) {
    const std::string gift = phrase("RunHistoryBlessings", run.zere_bonus),
                      cost = phrase("RunHistoryBlessings", run.zere_cost);
    return gift.empty() ? ""
                        : say(cost.empty() ? "blessing" : "dearBlessing", {{"gift", gift}, {"cost", cost}});
}

std::string itemName(const std::string& id) {
    if (CardLibrary::isHistoryCardText(id)) return CardLibrary::cardNameFromHistoryText(id);
    if (RelicLibrary::isRelicId(id)) return LocalizedStrings::getRelicStrings(id).NAME;
    return PotionHelper::isPotionId(id) ? LocalizedStrings::getPotionStrings(id).NAME : "";
}

std::string modifierName(const std::string& id) {
    const std::string& name = LocalizedStrings::getRunModStrings(id).NAME;
    return name.starts_with("[MISSING") ? "" : name;
}

std::string listOf(const char* key, const std::vector<std::string>& ids, auto nameOfId) {
    std::string names;
    for (const std::string& id : ids) append(names, ", ", nameOfId(id));
    return names.empty() ? "" : say(key, {{"names", names}});
}

} // namespace

const std::string& historyText(const char* key) {
    static const std::string missing = "[MISSING_TEXT]";
    const auto& texts = LocalizedStrings::getUIStrings("RunHistoryScreen").TEXT_DICT;
    const auto found = texts.find(key);
    return found == texts.end() ? missing : found->second;
}

std::string climberOf(const RunData& run) {
    const std::string& name = run.character_chosen == PlayerClass::NONE
                                  ? historyText("somebody")
                                  : page::nameOfClimber(run.character_chosen);
    if (run.is_daily) return say("dailyClimber", {{"name", name}});
    const std::string climber = run.is_trial ? say("trialClimber", {{"name", name}}) : name;
    return run.ascension_level > 0 ? say("ascensionClimber", {{"name", climber}, {"n", run.ascension_level}})
                                   : climber;
}

std::string outcomeOf(const RunData& run) {
    const std::string enemy = MonsterHelper::encounterDisplayName(run.killed_by);
    const bool isAlive = !run.floors.empty() && run.floors.back().hp > 0; // the run was abandoned in a fight
    return say(run.victory                ? "won"
               : enemy.empty() || isAlive ? "ended"
                                          : "fell",
               {{"n", run.floor_reached}, {"enemy", enemy}});
}

std::string dateOf(const RunData& run) { return compat::formatTime(run.timestamp, "%Y-%m-%d %H:%M"); }

std::string factsOf(const RunData& run) {
    std::string facts = say(
        "facts", {{"score", run.score}, {"time", CharStat::formatTime(run.playtime)}, {"gold", run.gold}});
    if (run.seed_played)
        append(facts, " TAB ", say("seed", {{"seed", SeedHelper::seedToText(*run.seed_played)}}));
    append(facts, " NL ", blessingOf(run));
    append(facts, " NL ", listOf("modifiers", run.daily_mods, modifierName));
    return facts;
}

std::string storyOf(const RunData::Floor& floor) {
    std::string story;
    const auto line = [&](const std::string& text) { append(story, " NL ", text); };
    const std::string enemy = MonsterHelper::encounterDisplayName(floor.enemies);
    if (const std::string event = EventHelper::eventNameById(floor.event); event != enemy) line(event);
    if (!enemy.empty())
        line(say("fight", {{"enemy", enemy}, {"damage", floor.damage}, {"turns", floor.turns}}));
    line(phrase("RunHistoryRests", floor.restChoice));
    line(listOf("gained", floor.gained, itemName));
    line(listOf("upgraded", floor.upgraded, itemName));
    line(listOf("removed", floor.removed, itemName));
    line(listOf("passedOver", floor.passedOver, itemName));
    if (floor.hp >= 0 && floor.maxHp >= 0 && floor.gold >= 0)
        line(say("state", {{"hp", floor.hp}, {"max", floor.maxHp}, {"gold", floor.gold}}));
    return story.empty() ? historyText("lastFloor") : story;
}

} // namespace quillmarn
