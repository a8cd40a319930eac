#include "pictures/Recipe.h"
#include "pictures/Boards.h"
#include "pictures/Effects.h"
#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace bundle {
namespace {

std::vector<double> numbers(const std::string& text) {
    std::vector<double> out;
    std::istringstream in(text);
    for (std::string cell; std::getline(in, cell, ',');) out.push_back(std::stod(cell));
    return out;
}

std::vector<Layer> parse(const std::string& recipe) {
    std::vector<Layer> layers(1);
    std::istringstream in(recipe);
    for (std::string word; in >> word;) {
        const auto equals = word.find('=');
        if (word == "+")
            layers.emplace_back();
        else if (equals != std::string::npos)
            layers.back().named[word.substr(0, equals)] = word.substr(equals + 1);
        else if (layers.back().what.empty())
            layers.back().what = word;
        else
            layers.back().words.push_back(word);
    }
    return layers;
}

/// White becomes the tint, the two greys that drawings shade it with become its shades.
std::string tinted(const Painter& painter, std::string markup, const std::string& tint) {
    auto replace = [&](const std::string& from, const std::string& to) {
        for (std::size_t at = 0; (at = markup.find(from + "\"", at)) != std::string::npos; at += to.size())
            markup.replace(at, from.size(), to);
    };
    const std::string colour = painter.palette[tint];
    replace("#ffffff", colour), replace("#fff", colour),
        replace("#c9c2d8", painter.palette.mix(colour, "#38204f", 0.42));
    replace("#b4aec4", painter.palette.mix(colour, "ink", 0.28));
    return markup;
}

/// Who stands in a portrait: `with=DRAWING feet=x,y,size`, and a pose.
std::string sitterOf(Painter& painter, const Layer& layer) {
    if (layer.text("with").empty()) return "";
    const std::string name = "creatures/" + layer.text("with");
    const std::vector<double> feet = numbers(layer.text("feet"));
    return painter.standing(name, layer.text("pose"), feet.at(0), feet.at(1), feet.at(2));
}

/// Draws the layer for a canvas of that size.
std::string draw(Painter& painter, const Layer& layer, double width, double height, const std::string& seed) {
    const double side = std::min(width, height);
    const Painter::Look look{.fit = layer.value("fit", side * 0.72),
                             .line = layer.value("line", side < 100 ? 2.6 : 3),
                             .rim = layer.value("rim", side < 100 ? 2 : 2.2),
                             .coarse = layer.value("coarse", 7),
                             .crumb = layer.value("crumb", 700),
                             .seed = ""};
    auto centred = [&](const std::string& markup) {
        return svg("<g transform='translate({} {})'>{}</g>", (width - side) / 2, (height - side) / 2, markup);
    };
    if (layer.what == "icon")
        return centred(painter.icon(layer.word(0), layer.word(1, "bone"), layer.word(2, "cave"), side, look));
    if (layer.what == "flat")
        return centred(painter.silhouette(layer.word(0), layer.word(1, "#fff"), side, look));
    if (layer.what == "sketch")
        return centred(painter.sketch(layer.word(0), layer.word(1, "ink"), side, look));
    if (layer.what == "fill")
        return svg("<path fill='{}' d='M0 0H{}V{}H0z'/>", painter.palette[layer.word(0)], width, height);
    if (layer.what == "plank" || layer.what == "paper") return board(painter, layer, width, height, seed);

    std::string markup;
    double ownWidth = 0, ownHeight = 0;
    if (layer.what == "portrait") {
        markup = painter.portrait({.card = layer.text("seed", seed),
                                   .type = layer.word(0),
                                   .icon = layer.word(1),
                                   .main = layer.word(2),
                                   .ground = layer.word(3),
                                   .inside = layer.word(4),
                                   .behind = layer.text("behind"),
                                   .somebody = sitterOf(painter, layer)});
        ownWidth = 250, ownHeight = 190;
    } else if (layer.what == "potion") {
        markup = painter.potion(layer.word(0), layer.named, layer.text("layer"));
        ownWidth = ownHeight = 64;
    } else if (painter.hasDrawing(layer.what)) {
        Tokens tokens = layer.named;
        std::istringstream groups(layer.text("of"));
        for (std::string group; std::getline(groups, group, ',');) tokens.merge(painter.palette.group(group));
        for (auto& [name, value] : tokens) value = painter.palette[value];
        markup = painter.drawing(layer.what, tokens, layer.text("layer"));
        ownWidth = painter.sizeOf(layer.what).width, ownHeight = painter.sizeOf(layer.what).height;
    } else {
        return effect(painter, layer, width, height, seed);
    }
    // `whole` keeps the drawing's shape instead of stretching it.
    double x = width / ownWidth, y = height / ownHeight, dx = 0, dy = 0;
    if (const auto whole = layer.text("whole"); !whole.empty()) {
        const double both = whole == "cover" ? std::max(x, y)
                            : whole == "1"   ? std::min(x, y)
                                             : std::stod(whole);
        dx = (width - ownWidth * both) / 2, dy = (height - ownHeight * both) / 2;
        x = y = both;
    }
    if (x == 1 && y == 1 && dx == 0 && dy == 0) return markup;
    return svg("<g transform='translate({} {}) scale({} {})'>{}</g>", dx, dy, x, y, markup);
}

std::string placed(Painter& painter, const Layer& layer, int width, int height, const std::string& seed) {
    std::vector<double> box{0, 0, double(width), double(height)};
    if (const auto given = layer.text("box"); !given.empty()) box = numbers(given);
    if (box.size() != 4) throw std::runtime_error("a box has four numbers");
    std::string markup = draw(painter, layer, box[2], box[3], seed);
    if (const auto window = layer.text("window"); !window.empty())
        markup = painter.clipped(markup, painter.window(window),
                                 svg("scale({}) translate(-131 -89)", box[2] / 250));
    if (const auto tint = layer.text("tint"); !tint.empty())
        markup = tinted(painter, std::move(markup), tint);

    std::vector<double> at{0, 0};
    if (const auto given = layer.text("at"); !given.empty()) at = numbers(given);
    const double scale = layer.value("scale", 1), turn = layer.value("turn", 0), x = box[2] / 2,
                 y = box[3] / 2;
    const auto flip = layer.text("flip");
    if (scale != 1 || turn != 0 || !flip.empty())
        markup = svg("<g transform='translate({} {}) rotate({}) scale({} {}) translate({} {})'>{}</g>", x, y,
                     turn, flip.find('x') != flip.npos ? -scale : scale,
                     flip.find('y') != flip.npos ? -scale : scale, -x, -y, markup);
    if (box[0] + at.at(0) != 0 || box[1] + at.at(1) != 0)
        markup = svg("<g transform='translate({} {})'>{}</g>", box[0] + at[0], box[1] + at[1], markup);
    if (const auto given = layer.text("cut"); !given.empty()) {
        const auto cut = numbers(given);
        const double in = cut.at(0), c = in + cut.at(1), w = width, h = height;
        markup = painter.clipped(markup, pathOf({{c, in},
                                                 {w - c, in},
                                                 {w - in, c},
                                                 {w - in, h - c},
                                                 {w - c, h - in},
                                                 {c, h - in},
                                                 {in, h - c},
                                                 {in, c}}));
    }
    const double show = layer.value("show", 1);
    return show == 1 ? markup : svg("<g opacity='{}'>{}</g>", show, markup);
}

} // namespace

std::string Layer::text(std::string_view name, const std::string& otherwise) const {
    auto found = named.find(name);
    return found == named.end() ? otherwise : found->second;
}

double Layer::value(std::string_view name, double otherwise) const {
    auto found = named.find(name);
    return found == named.end() ? otherwise : std::stod(found->second);
}

std::string page(Painter& painter, const std::string& recipe, int width, int height,
                 const std::string& seed) {
    painter.newPage();
    std::string body;
    for (auto& layer : parse(recipe)) body += placed(painter, layer, width, height, seed);
    return svg(
        "<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}' viewBox='0 0 {0} {1}'>{2}</svg>",
        width, height, body);
}

} // namespace bundle
