#include "creatures/Drawing.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <regex>
#include <stdexcept>

namespace bundle {
namespace {

std::string attribute(const std::string& tag, const std::string& name) {
    const auto from = tag.find(" " + name + "=\"");
    if (from == std::string::npos) return "";
    const auto start = from + name.size() + 3;
    return tag.substr(start, tag.find('"', start) - start);
}

void findHeart(Part& part) {
    static const std::regex path(R"re( d="([^"]+)")re"), point(R"((-?[\d.]+)[ ,]?(-?[\d.]+))");
    double x = 0, y = 0;
    int count = 0;
    for (std::sregex_iterator d(part.markup.begin(), part.markup.end(), path), end; d != end; ++d) {
        const std::string text = (*d)[1];
        for (std::sregex_iterator p(text.begin(), text.end(), point); p != end; ++p, ++count)
            x += std::stod((*p)[1]), y += std::stod((*p)[2]);
    }
    part.heart[0] = count ? x / count : part.x;
    part.heart[1] = count ? y / count : part.y + 1;
}

} // namespace

Drawing::Drawing(const std::string& text) {
    std::vector<Part> found;
    std::vector<std::string> parents;
    const std::string opening = "\n<g id=\"";
    auto at = text.find(opening);
    if (at == std::string::npos) throw std::runtime_error("no parts");
    const auto head = text.find('>', text.find("<svg")) + 1;
    if (std::sscanf(attribute(text.substr(0, head), "viewBox").c_str(), "%lf %lf %lf %lf", &box[0], &box[1],
                    &box[2], &box[3]) != 4)
        throw std::runtime_error("no viewBox");
    style = text.substr(head, at - head);
    while (at != std::string::npos) {
        const auto next = text.find(opening, at + 1);
        Part part;
        part.markup = text.substr(at + 1, (next == std::string::npos ? text.find("</svg>") : next) - at - 1);
        const std::string tag = part.markup.substr(0, part.markup.find('>'));
        part.name = attribute(tag, "id");
        std::sscanf(attribute(tag, "data-pivot").c_str(), "%lf %lf", &part.x, &part.y);
        if (const std::string alpha = attribute(tag, "data-alpha"); !alpha.empty())
            part.alpha = std::stod(alpha);
        findHeart(part);
        const std::string parent = attribute(tag, "data-parent");
        parents.push_back(parent.empty() && part.name != "shadow" ? "root" : parent);
        found.push_back(std::move(part));
        at = next;
    }

    parts.push_back({.name = "root"});
    std::vector<int> place(found.size(), -1);
    for (std::size_t done = 0; done < found.size();) {
        const std::size_t before = done;
        for (std::size_t i = 0; i < found.size(); ++i) {
            if (place[i] >= 0) continue;
            const auto parent = std::ranges::find(parts, parents[i], &Part::name);
            if (parent == parts.end() && !parents[i].empty()) continue;
            found[i].parent = parents[i].empty() ? -1 : int(parent - parts.begin());
            place[i] = int(parts.size());
            parts.push_back(found[i]);
            ++done;
        }
        if (done == before) throw std::runtime_error("a part hangs from one that is not there");
    }
    order = std::move(place);
}

int Drawing::find(const std::string& name) const {
    const auto part = std::ranges::find(parts, name, &Part::name);
    if (part == parts.end()) throw std::runtime_error("no part " + name);
    return int(part - parts.begin());
}

Cutting cutOut(const Drawing& drawing, int part, double pixels) {
    constexpr double room = 60; // parts may stand out of the drawing's frame
    const int width = int(std::ceil((drawing.box[2] + 2 * room) * pixels));
    const int height = int(std::ceil((drawing.box[3] + 2 * room) * pixels));
    const double left = drawing.box[0] - room, top = drawing.box[1] - room;
    char head[200];
    std::snprintf(head, sizeof head,
                  R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="%.3f %.3f %.6f %.6f">)", left, top,
                  width / pixels, height / pixels);
    const Image whole =
        drawSvg(head + drawing.style + drawing.parts[part].markup + "</svg>", width, height, 2);

    int west = width, north = height, east = 0, south = 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (whole.at(x, y) >> 24 > 1) {
                west = std::min(west, x), east = std::max(east, x + 1);
                north = std::min(north, y), south = std::max(south, y + 1);
            }
    if (east == 0) return {};
    // One pixel of air, to fade into.
    west = std::max(0, west - 1), north = std::max(0, north - 1);
    east = std::min(width, east + 1), south = std::min(height, south + 1);
    Cutting cutting{Image(east - west, south - north), left + west / pixels, top + north / pixels};
    for (int y = north; y < south; ++y)
        for (int x = west; x < east; ++x) cutting.image.at(x - west, y - north) = whole.at(x, y);
    return cutting;
}

} // namespace bundle
