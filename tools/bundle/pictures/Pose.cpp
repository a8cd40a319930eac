#include "pictures/Pose.h"
#include <map>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace bundle {

std::string posed(std::string drawing, const std::string& pose) {
    struct Part {
        std::string parent, pivot, turn = "0";
    };
    static const std::regex tag(R"re(<g id="([^"]+)"(?: data-parent="([^"]+)")? data-pivot="([^"]+)")re");
    std::map<std::string, Part> parts;
    for (std::sregex_iterator found(drawing.begin(), drawing.end(), tag), end; found != end; ++found)
        parts[found->str(1)] = {found->str(2), found->str(3)};

    std::istringstream turns(pose);
    for (std::string id, turn; std::getline(turns, id, ':') && std::getline(turns, turn, ',');) {
        if (!parts.contains(id)) throw std::runtime_error("a drawing has no part " + id);
        parts[id].turn = turn;
    }
    for (const auto& [id, part] : parts) {
        std::string transform;
        for (auto link = parts.find(id); link != parts.end(); link = parts.find(link->second.parent))
            transform = "rotate(" + link->second.turn + " " + link->second.pivot + ") " + transform;
        const std::string start = "<g id=\"" + id + "\"";
        drawing.insert(drawing.find(start) + start.size(), " transform=\"" + transform + "\"");
    }
    return drawing;
}

} // namespace bundle
