#include "Texts.h"
#include "kit/Workshop.h"
#include <set>

namespace fs = std::filesystem;

namespace bundle {
namespace {

std::set<fs::path> sortedEntries(const fs::path& folder) {
    return {fs::directory_iterator(folder), fs::directory_iterator()};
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

} // namespace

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

} // namespace bundle
