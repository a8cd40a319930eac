#include "Texts.h"
#include "kit/Workshop.h"
#include <algorithm>
#include <regex>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

namespace bundle {
namespace {

std::set<fs::path> sortedEntries(const fs::path& folder) {
    return {fs::directory_iterator(folder), fs::directory_iterator()};
}

std::vector<std::string> idsIn(std::string_view json) {
    std::vector<std::string> ids;
    int depth = 0;
    for (std::size_t at = 0; at < json.size(); ++at) {
        if (json[at] == '{' || json[at] == '[') ++depth;
        if (json[at] == '}' || json[at] == ']') --depth;
        if (json[at] != '"') continue;
        const std::size_t from = ++at;
        for (; at < json.size() && json[at] != '"'; ++at)
            if (json[at] == '\\') ++at;
        if (depth == 1) ids.emplace_back(json.substr(from, at - from));
    }
    return ids;
}

std::string joinRecords(Workshop& workshop, const fs::path& folder) {
    std::string records;
    std::set<std::string> ids;
    for (const fs::path& file : sortedEntries(folder)) {
        const std::string text = readText(file);
        const std::vector<std::string> own = idsIn(text);
        if (own.empty()) continue;
        for (const std::string& id : own)
            if (!ids.insert(id).second) workshop.complain(file.string() + ": \"" + id + "\" is there twice");
        const std::size_t from = text.find('{') + 1;
        records += (records.empty() ? "" : ",") + text.substr(from, text.rfind('}') - from);
    }
    return "{" + records + "}\n";
}

// The functions that take an id as their first argument, by the file that has its record.
const std::pair<const char*, const char*> ASKERS[] = {
    {"powers", "(holds|find)Power|PowerLibrary::build|getPowerStrings"},
    {"relics", "(holds|find|lose|new|flash|shows)Relic(Copy)?|relic(ById|OrCirclet)|getRelicStrings"},
    {"blights", "(holds|find)Blight|getBlightStrings"},
    {"potions", "(holds|find)Potion|getPotionStrings"},
    {"cards", "newCardCopy|(obtain|shows)Card|getCardStrings"},
    {"ui", "getUIStrings"},
    {"tutorials", "getTutorialStrings"},
    {"characters", "getCharacterStrings"},
    {"run_mods", "isModActive|getRunModStrings|modById|lists"},
    {"achievements", "(grant|has)Achievement|getAchievementStrings"},
};

// Rules ask for these ids, but nothing in the game gives such a thing.
const std::set<std::string> RETIRED{"Dark Core", "Conserve", "CannotChangeStancePower", "Careless"};

// The last group of each match.
std::set<std::string> allMatches(const std::string& text, const std::string& expression) {
    const std::regex pattern(expression);
    std::set<std::string> found;
    for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
        found.insert(match->str(match->size() - 1));
    return found;
}

} // namespace

void makeTexts(Workshop& workshop) {
    for (const fs::path& language : sortedEntries(workshop.assets / "localization")) {
        if (!fs::is_directory(language)) continue;
        for (const fs::path& source : sortedEntries(language)) {
            const std::string name = source.lexically_relative(workshop.assets).string();
            if (fs::is_directory(source))
                workshop.write(name + ".json", joinRecords(workshop, source));
            else
                workshop.copy(source, name);
        }
    }
}

std::vector<std::string> unknownIds(const fs::path& bundle, const fs::path& sources) {
    std::string code;
    for (auto& entry : fs::recursive_directory_iterator(sources / "game"))
        if (entry.is_regular_file())
            for (std::istringstream lines(readText(entry.path())); lines;)
                if (std::string line;
                    std::getline(lines, line) && !line.starts_with("//") && line.find('"') != line.npos)
                    code += line + "\n";

    const fs::path english = bundle / "localization/eng";
    std::vector<std::string> unknown;
    for (const auto& [kind, askers] : ASKERS) {
        const std::vector<std::string> ids = idsIn(readText(english / (std::string(kind) + ".json")));
        for (const std::string& id : allMatches(code, std::string("\\b(") + askers + ")\\(\"([^\"]+)\"[,)]"))
            if (std::ranges::find(ids, id) == ids.end() && !RETIRED.contains(id))
                unknown.push_back(kind + (": \"" + id + "\""));
    }
    for (const fs::path& file : sortedEntries(english))
        for (const std::string& place : allMatches(readText(file), "\\{(\\w+)\\}"))
            if (code.find('"' + place + '"') == code.npos)
                unknown.push_back(file.stem().string() + ": {" + place + "}");
    return unknown;
}

} // namespace bundle
