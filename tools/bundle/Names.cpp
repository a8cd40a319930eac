#include "Names.h"
#include "kit/Workshop.h"
#include <regex>
#include <set>
#include <sstream>

namespace bundle {
namespace {

/// The files and atlas regions of the bundle that a name can mean.
struct Contents {
    std::set<std::string> files, fileNames, regions;

    explicit Contents(const std::filesystem::path& bundle) {
        std::istringstream list(readText(bundle / "contents.txt"));
        for (std::string hash, file; list >> hash && list.ignore() && std::getline(list, file);) {
            files.insert(file);
            fileNames.insert(file.substr(file.rfind('/') + 1));
            if (!file.ends_with(".atlas")) continue;
            std::istringstream atlas(readText(bundle / file));
            for (std::string line; std::getline(atlas, line);)
                if (!line.empty() && line[0] != ' ') regions.insert(line);
        }
    }

    /// "{}" stands for a number that the program fills in.
    bool holds(std::string file) const {
        for (std::size_t at; (at = file.find("{}")) != std::string::npos;) file.replace(at, 2, "1");
        return file.find('/') == file.npos ? fileNames.contains(file) : files.contains(file);
    }
};

} // namespace

std::vector<std::string> missingNames(const std::filesystem::path& bundle,
                                      const std::filesystem::path& sources) {
    const Contents contents(bundle);
    static const std::regex quoted("\"([^\"\\\\\\n]*)\""), picture("[\\w{}/ ]+\\.(png|jpg)"),
        other("(images|cardui|cards|vfx|orbs|powers|font|shaders)/[\\w{}/ -]+\\.\\w+"),
        card("(red|green|blue|purple|colorless|curse|status)/[a-z_/]+"),
        region("(findRegion|VFX|CARD_UI)\\((\\w+, )?\"([^\"]+)\"");
    std::set<std::string> missing;
    for (auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
        if (!entry.is_regular_file()) continue;
        const std::string text = readText(entry.path()), from = "  (" + entry.path().string() + ")";
        for (std::sregex_iterator i(text.begin(), text.end(), quoted), end; i != end; ++i) {
            const std::string name = (*i)[1];
            if (std::regex_match(name, picture) || std::regex_match(name, other)) {
                if (!contents.holds(name)) missing.insert(name + from);
            } else if (std::regex_match(name, card) && !contents.regions.contains(name))
                missing.insert(name + from);
        }
        for (std::sregex_iterator i(text.begin(), text.end(), region), end; i != end; ++i)
            if (!contents.regions.contains((*i)[3])) missing.insert("region " + (*i).str(3) + from);
    }
    return {missing.begin(), missing.end()};
}

} // namespace bundle
