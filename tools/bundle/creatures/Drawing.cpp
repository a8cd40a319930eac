#include "creatures/Drawing.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <regex>
#include <stdexcept>

namespace bundle {
namespace {

struct Window { // in pixels
    int left = 0, top = 0, right = 0, bottom = 0;
};

/// The part of an image that shows anything no fainter than `faintest`. Where nothing does, `right` is 0.
Window visible(const Image& image, unsigned faintest) {
    Window box{image.width, image.height, 0, 0};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            if (image.at(x, y) >> 24 >= faintest)
                box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1),
                       std::max(box.bottom, y + 1)};
    return box;
}

/// The box with one pixel of air round it, as far as the image goes.
Window aired(const Window& box, int width, int height) {
    return {std::max(0, box.left - 1), std::max(0, box.top - 1), std::min(width, box.right + 1),
            std::min(height, box.bottom + 1)};
}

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
    constexpr int coarse = 8;
    const int width = int(std::ceil((drawing.box[2] + 2 * room) * pixels / coarse));
    const int height = int(std::ceil((drawing.box[3] + 2 * room) * pixels / coarse));
    const double left = drawing.box[0] - room, top = drawing.box[1] - room;
    const auto draw = [&](const Window& window, int shrunk, int finer) {
        const int wide = window.right - window.left, high = window.bottom - window.top;
        char head[200];
        std::snprintf(head, sizeof head,
                      R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="%.9f %.9f %.9f %.9f">)",
                      left + window.left / pixels, top + window.top / pixels, wide / pixels, high / pixels);
        return drawSvg(head + drawing.style + drawing.parts[part].markup + "</svg>", wide / shrunk,
                       high / shrunk, finer);
    };

    // Most parts are small: a rough look tells where to draw.
    const Image rough = draw({0, 0, width * coarse, height * coarse}, coarse, 1);
    const Window where = aired(visible(rough, 1), width, height);
    if (where.right <= where.left) return {};
    const int x = where.left * coarse, y = where.top * coarse;
    const Image fine = draw({x, y, where.right * coarse, where.bottom * coarse}, 1, 2);
    const Window box = visible(fine, 2);
    if (box.right == 0) return {};
    const Window cut = aired(box, fine.width, fine.height);
    Cutting cutting{Image(cut.right - cut.left, cut.bottom - cut.top), left + (x + cut.left) / pixels,
                    top + (y + cut.top) / pixels};
    for (int v = cut.top; v < cut.bottom; ++v)
        for (int u = cut.left; u < cut.right; ++u)
            cutting.image.at(u - cut.left, v - cut.top) = fine.at(u, v);
    return cutting;
}

} // namespace bundle
