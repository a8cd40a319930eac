#include "pictures/Recipe.h"
#include "pictures/Boards.h"
#include "pictures/Effects.h"
#include <algorithm>
#include <functional>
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

/// "rgb" white and near-white paints take a tint; greys become its shade.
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
        return "<g transform=\"translate(" + number((width - side) / 2) + ' ' + number((height - side) / 2) +
               ")\">" + markup + "</g>";
    };
    if (layer.what == "icon")
        return centred(painter.icon(layer.word(0), layer.word(1, "bone"), layer.word(2, "cave"), side, look));
    if (layer.what == "flat")
        return centred(painter.silhouette(layer.word(0), layer.word(1, "#fff"), side, look));
    if (layer.what == "sketch")
        return centred(painter.sketch(layer.word(0), layer.word(1, "ink"), side, look));
    if (layer.what == "fill")
        return "<path fill=\"" + painter.palette[layer.word(0)] + "\" d=\"M0 0H" + number(width) + "V" +
               number(height) + "H0z\"/>";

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
                                   .behind = layer.text("behind")});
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
    return "<g transform=\"translate(" + number(dx) + ' ' + number(dy) + ") scale(" + number(x) + ' ' +
           number(y) + ")\">" + markup + "</g>";
}

std::string placed(Painter& painter, const Layer& layer, int width, int height, const std::string& seed) {
    std::vector<double> box{0, 0, double(width), double(height)};
    if (const auto given = layer.text("box"); !given.empty()) box = numbers(given);
    if (box.size() != 4) throw std::runtime_error("a box has four numbers");
    std::string markup = draw(painter, layer, box[2], box[3], seed);
    if (const auto window = layer.text("window"); !window.empty()) {
        const std::string clip = painter.freshId();
        markup = "<clipPath id=\"" + clip + "\"><path transform=\"scale(" + number(box[2] / 250) +
                 ") translate(-131 -89)\" d=\"" + painter.window(window) +
                 "\"/></clipPath><g clip-path=\"url(#" + clip + ")\">" + markup + "</g>";
    }
    if (const auto tint = layer.text("tint"); !tint.empty())
        markup = tinted(painter, std::move(markup), tint);

    std::vector<double> at{0, 0};
    if (const auto given = layer.text("at"); !given.empty()) at = numbers(given);
    const double scale = layer.value("scale", 1), turn = layer.value("turn", 0);
    const auto flip = layer.text("flip");
    const double middleX = box[2] / 2, middleY = box[3] / 2;
    std::string transform;
    if (box[0] + at.at(0) != 0 || box[1] + at.at(1) != 0)
        transform = "translate(" + number(box[0] + at[0]) + ' ' + number(box[1] + at[1]) + ")";
    if (scale != 1 || turn != 0 || !flip.empty())
        transform += " translate(" + number(middleX) + ' ' + number(middleY) + ") rotate(" + number(turn) +
                     ") scale(" + number(flip.find('x') != flip.npos ? -scale : scale) + ' ' +
                     number(flip.find('y') != flip.npos ? -scale : scale) + ") translate(" +
                     number(-middleX) + ' ' + number(-middleY) + ")";
    if (const auto given = layer.text("cut"); !given.empty()) {
        const auto cut = numbers(given);
        const double in = cut.at(0), c = in + cut.at(1), w = width, h = height;
        const std::string clip = painter.freshId();
        markup = "<clipPath id=\"" + clip + "\"><path d=\"" +
                 pathOf({{c, in},
                         {w - c, in},
                         {w - in, c},
                         {w - in, h - c},
                         {w - c, h - in},
                         {c, h - in},
                         {in, h - c},
                         {in, c}}) +
                 "\"/></clipPath><g clip-path=\"url(#" + clip + ")\"><g transform=\"" +
                 (transform.empty() ? "scale(1)" : transform) + "\">" + markup + "</g></g>";
        transform.clear();
    }
    const double show = layer.value("show", 1);
    if (transform.empty() && show == 1) return markup;
    return "<g" + (transform.empty() ? "" : " transform=\"" + transform + "\"") +
           (show == 1 ? "" : " opacity=\"" + number(show) + "\"") + ">" + markup + "</g>";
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
    const std::string w = std::to_string(width), h = std::to_string(height);
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + w + "\" height=\"" + h +
           "\" viewBox=\"0 0 " + w + ' ' + h + "\">" + body + "</svg>";
}

} // namespace bundle
