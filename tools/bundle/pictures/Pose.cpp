#include "pictures/Pose.h"
#include "pictures/Markup.h"
#include <map>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace bundle {

std::string posed(std::string drawing, const std::string& pose) {
    struct Part {
        std::string parent, pivot, change;
    };
    static const std::regex tag(R"re(<g id="([^"]+)"(?: data-parent="([^"]+)")? data-pivot="([^"]+)")re");
    std::map<std::string, Part> parts;
    for (std::sregex_iterator found(drawing.begin(), drawing.end(), tag), end; found != end; ++found)
        parts[found->str(1)] = {found->str(2), found->str(3)};

    std::istringstream changes(pose);
    for (std::string id, value; std::getline(changes, id, ':') && std::getline(changes, value, ',');) {
        if (!parts.contains(id)) throw std::runtime_error("a drawing has no part " + id);
        Part& part = parts[id];
        if (value.starts_with('*')) {
            const double height = std::stod(value.substr(1)),
                         y = std::stod(part.pivot.substr(part.pivot.find(' ')));
            part.change = svg("translate(0 {}) scale(1 {}) ", y - y * height, height);
        } else {
            part.change = "rotate(" + value + " " + part.pivot + ") ";
        }
    }
    for (const auto& [id, part] : parts) {
        std::string transform;
        for (auto link = parts.find(id); link != parts.end(); link = parts.find(link->second.parent))
            transform = link->second.change + transform;
        const std::string start = "<g id=\"" + id + "\"";
        drawing.insert(drawing.find(start) + start.size(), " transform=\"" + transform + "\"");
    }
    return drawing;
}

} // namespace bundle
