/*
 * Builds SVG markup for icons, portraits and potions from templates, icon outlines and palette
 * colours. The Painter constructor loads the icons and drawings once, and the other methods look
 * them up by name, throwing on an unknown one. An icon usually passes through cutIcon, which gives
 * a Cutout, then a scale that fits it to its room, then litIcon, which hands outlines and colours
 * to drawing as tokens. Markup from one drawing call can be a token of another, as the lit icon is
 * in a portrait, so drawing must keep ids apart at every level.
 */
#include "pictures/Painter.h"
#include "kit/Workshop.h"
#include "pictures/Backdrops.h"
#include "pictures/Pose.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace bundle {
namespace {

// Potion bodies by shape name. potion reads a point only behind an M or L, so a new entry must
// give each point its own letter and use no curves. Size and position are free, since potion
// measures the points and scales the body to fit.
const std::map<std::string, std::string> bellies{
    {"tall", "M216 128L300 126L322 236L340 452L322 478L188 478L172 450L192 238z"},
    {"round", "M214 150L300 148L392 230L420 330L378 432L300 480L210 478L128 428L92 326L124 226z"},
    {"flask", "M220 120L296 120L304 226L430 440L408 478L106 478L84 442L210 228z"},
    {"jar", "M150 150L364 146L410 204L402 450L370 478L140 480L108 448L102 206z"},
    {"drop", "M236 110L280 110L352 240L404 352L378 440L308 484L200 482L132 436L112 350L164 238z"},
    {"heart", "M252 190L330 122L402 144L432 220L404 318L262 482L112 322L82 222L110 146L182 120z"},
    {"bolt", "M222 120L332 116L296 226L404 222L210 484L248 330L122 338L190 224z"},
    {"card", "M150 152L372 126L414 446L192 480z"},
    {"moon", "M214 130L300 124L246 206L228 296L268 380L350 420L432 408L356 470L244 484L148 436L96 340L102 "
             "232L150 162z"},
    {"spiky", "M222 134L292 132L306 204L394 166L372 262L458 312L370 352L392 448L296 420L254 488L208 420L114 "
              "450L136 352L52 308L140 256L118 168L208 204z"},
    {"eye", "M222 150L290 148L382 212L464 314L380 416L254 454L132 416L46 312L132 210z"},
    {"fairy", "M226 126L288 124L292 214L398 132L458 196L424 290L336 318L414 372L382 452L302 430L256 484L210 "
              "432L130 454L98 374L178 320L90 292L54 198L114 134L220 214z"},
    {"snecko",
     "M196 132L276 126L300 214L452 250L420 316L318 330L350 400L322 470L190 478L128 420L120 320L160 240z"},
};

/// The icon set's file is one long line of "name":{"body":"…"}; nothing else in it matters here.
std::unordered_map<std::string, std::string> readIcons(const std::filesystem::path& file) {
    const std::string text = readText(file);
    std::unordered_map<std::string, std::string> icons;
    constexpr std::string_view key = "\"body\":";
    // Without an "icons" key the search starts at npos, finds nothing and leaves the map empty.
    for (std::size_t at = text.find("\"icons\""); (at = text.find(key, at)) != std::string::npos;) {
        // Looks backwards from the body: the nearest { opens the icon's object, and the last
        // quoted string before that brace is its name.
        const auto nameEnd = text.rfind('"', text.rfind('{', at)),
                   nameStart = text.rfind('"', nameEnd - 1) + 1;
        std::string body;
        // Stops with at on the closing quote, so the next search for a body starts behind this one
        // and cannot match inside it.
        for (at = text.find('"', at + key.size()) + 1; text[at] != '"'; ++at) {
            // An escaped quote must not end the body: the backslash is dropped and the character
            // behind it is kept, so \" becomes a plain quote.
            if (text[at] == '\\') ++at;
            body += text[at];
        }
        icons[text.substr(nameStart, nameEnd - nameStart)] = body;
    }
    return icons;
}

/// The element of that id from a drawing's top level, together with all definitions.
std::string onlyLayer(const std::string& inside, const std::string& id) {
    std::string kept;
    // Counts the open elements around the current tag; only at 0 is it decided anew whether to
    // keep what follows.
    int depth = 0;
    bool keeping = false, found = false;
    for (std::size_t at = 0; (at = inside.find('<', at)) != std::string::npos;) {
        const auto end = inside.find('>', at);
        const std::string_view tag(&inside[at], end + 1 - at);
        const bool comment = tag.starts_with("<!--"), closing = tag.starts_with("</"),
                   single = tag.ends_with("/>");
        // The decision holds for the whole element, because its children and its closing tag are
        // met at a depth above 0.
        if (depth == 0 && !comment) {
            const bool wanted = tag.find(" id=\"" + id + "\"") != tag.npos;
            found |= wanted;
            keeping = wanted || tag.starts_with("<defs") || tag.starts_with("<clipPath") ||
                      tag.starts_with("<linearGradient") || tag.starts_with("<radialGradient");
        }
        // Text behind a tag travels with that tag, up to the next < or the end of the string.
        const auto next = std::min(inside.find('<', end), inside.size());
        if (keeping && !comment) kept += inside.substr(at, next - at);
        // A self-closing tag opens nothing and so leaves the depth alone, as does a comment.
        if (!comment && !single) depth += closing ? -1 : 1;
        at = next;
    }
    if (!found) throw std::runtime_error("a drawing has no layer " + id);
    return kept;
}

} // namespace

// Prints three digits, then trims: 2.500 becomes 2.5, and 3.000 becomes 3. with its point removed
// after that. The point stops the trimming, so 100.000 keeps the zeros of 100.
std::string number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.3f", value);
    std::string out = text;
    out.erase(out.find_last_not_of('0') + 1);
    if (out.back() == '.') out.pop_back();
    // Small negative values such as -0.0001 are trimmed to -0, which is written as 0.
    return out == "-0" ? "0" : out;
}

// Leaves out the opacity attribute when show is 1 or more.
std::string shape(const Outline& points, const std::string& paint, double show) {
    return show < 1 ? svg("<path fill='{}' opacity='{}' d='{}'/>", paint, show, pathOf(points))
                    : svg("<path fill='{}' d='{}'/>", paint, pathOf(points));
}

Painter::Painter(const std::filesystem::path& assets, const std::filesystem::path& iconFile)
    : palette(assets / "palette.txt"), icons(readIcons(iconFile)) {
    // The four groups are the view box's left, top, width and height, which must be separated by
    // single spaces.
    static const std::regex box("viewBox=\"(\\S+) (\\S+) (\\S+) (\\S+)\"");
    for (const char* folder : {"pictures", "scenes", "creatures"})
        for (auto& entry : std::filesystem::recursive_directory_iterator(assets / folder)) {
            if (entry.path().extension() != ".svg") continue;
            const std::string text = readText(entry.path());
            // Kept whole and outside the map, as text that drawing puts in place of {{light}}; it
            // needs no view box.
            if (entry.path().filename() == "light.svg") {
                light = text;
                continue;
            }
            // Only the opening svg tag is searched for the view box, so one on an inner element
            // cannot be taken by mistake.
            const auto open = text.find("<svg"), from = text.find('>', open) + 1;
            const std::string head = text.substr(open, from - open);
            std::smatch found;
            if (!std::regex_search(head, found, box))
                throw std::runtime_error("no viewBox in " + entry.path().string());
            // Names in pictures are relative to that folder, the others to assets:
            // pictures/icon.svg becomes "icon", while scenes/cave.svg becomes "scenes/cave".
            const auto home = assets / (folder == std::string("pictures") ? folder : "");
            // The corner is stored negated, as the shift that brings it to 0 0: a view box
            // starting at -20 10 gives left 20 and top -10.
            drawings[std::filesystem::relative(entry.path(), home).replace_extension().string()] = {
                {std::stod(found[3]), std::stod(found[4])},
                -std::stod(found[1]),
                -std::stod(found[2]),
                text.substr(from, text.rfind("</svg>") - from)};
        }
}

Painter::Size Painter::sizeOf(const std::string& name) const {
    auto found = drawings.find(name);
    if (found == drawings.end()) throw std::runtime_error("no drawing " + name);
    return found->second.size;
}

// Turns a template into markup in a fixed order: pick the layer, pose it, insert the light, fill
// the tokens, then settle the ids. Ids come last so that those brought in by the light or by token
// values are covered too.
std::string Painter::drawing(const std::string& name, const Tokens& tokens, const std::string& layer) {
    // Called for its exception: without it the lookup below would add an empty drawing under an
    // unknown name.
    sizeOf(name);
    const Drawing& source = drawings[name];
    std::string text = layer.empty() ? source.inside : onlyLayer(source.inside, layer);
    if (const auto pose = tokens.find("pose"); pose != tokens.end()) text = posed(text, pose->second);
    // Must come before fill, so that placeholders inside the light text are filled as well. Only
    // the first {{light}} is replaced; 9 is its length.
    if (const auto at = text.find("{{light}}"); at != std::string::npos) text.replace(at, 9, light);
    text = fill(text, palette.all(), tokens);
    // Many drawings share a page: ids that are referred to become unique, the others are left out.
    const std::string fresh = freshId();
    for (std::size_t at = 0; (at = text.find(" id=\"", at)) != std::string::npos;) {
        const std::string id = text.substr(at + 5, text.find('"', at + 5) - at - 5);
        const std::string reference = "#" + id;
        bool used = false;
        for (std::size_t i = 0; (i = text.find(reference, i)) != std::string::npos;) {
            const char end = text[i + reference.size()];
            // A reference ends in ) as in url(#glow) or in a quote as in href. Any other character
            // means a longer id that merely begins the same, such as #glow2 when looking for
            // #glow.
            if (end != ')' && end != '"') {
                ++i;
                continue;
            }
            text.insert(i + 1, fresh);
            // An insertion before the id attribute pushes it to the right, so at has to follow or
            // the edits below would hit the wrong place.
            if (i < at) at += fresh.size();
            used = true, i += reference.size() + fresh.size();
        }
        // The definition gets the same prefix as its references. An unused attribute goes
        // entirely: 6 covers the leading space, id=, and both quotes.
        if (used)
            text.insert(at + 5, fresh), at += 5;
        else
            text.erase(at, id.size() + 6);
    }
    if (source.left == 0 && source.top == 0) return text;
    return svg("<g transform='translate({} {})'>{}</g>", source.left, source.top, text);
}

// Shows markup only where it lies inside path. The transform moves the clip path alone, not the
// markup; an empty one becomes scale(1), which changes nothing.
std::string Painter::clipped(const std::string& markup, const std::string& path,
                             const std::string& transform) {
    const std::string id = freshId();
    return svg(
        "<clipPath id='{0}'><path transform='{1}' d='{2}'/></clipPath><g clip-path='url(#{0})'>{3}</g>", id,
        transform.empty() ? "scale(1)" : transform, path, markup);
}

Cutout Painter::cutIcon(const std::string& name, double coarse, double crumb, const std::string& seed) const {
    auto found = icons.find(name);
    if (found == icons.end()) throw std::runtime_error("no icon " + name);
    return cut(found->second, coarse, crumb, seed);
}

// The caller gives line and rim in the icon's own units, before any scaling. The seed sets the
// slanted edge of the plane, so the same seed gives the same light.
std::string Painter::litIcon(const Cutout& shape, const std::string& main, const std::string& inside,
                             double line, double rim, const std::string& seed) {
    Chance chance(seed);
    const double a = chance.between(150, 230), b = chance.between(280, 350);
    // Covers the lower right, bounded by a broken edge from top right to bottom left. With a = 190
    // and b = 315 it runs through 530 80, 355 190, 285 260, 190 315 and 120 530.
    const Outline plane{{530, a - 110}, {b + 40, a}, {b - 30, a + 70}, {a, b}, {a - 70, 530}, {530, 530}};
    return drawing("icon", {{"shape", shape.shape},
                            {"solid", shape.solid},
                            {"lit_edges", shape.litEdges},
                            {"deep_edges", shape.deepEdges},
                            {"plane", pathOf(plane)},
                            {"line", number(line)},
                            {"rimline", number(rim)},
                            {"main", palette[main]},
                            {"inner", palette[inside]},
                            {"shade", palette.mix(main, "#38204f", 0.42)},
                            {"warm", palette.mix(main, "spark", 0.72)},
                            {"cool", palette.mix(main, "rim", 0.62)}});
}

namespace {

/// Puts the middle of a cut-out at a place.
std::string stand(const Cutout& shape, double x, double y, double size, double turn = 0) {
    // SVG applies the list from right to left: the middle goes to 0 0, is scaled and turned there,
    // and only then moved to x y. In another order the turn would swing the shape away from its
    // place.
    return svg("translate({} {}) rotate({}) scale({}) translate({} {})", x, y, turn, size,
               -(shape.left + shape.right) / 2, -(shape.top + shape.bottom) / 2);
}

/// Large compact shapes look bigger than thin ones, so they get less room.
double sizeToFit(const Cutout& shape, double room) {
    // With room 112, a 400 by 400 shape counts as 448 and gets 0.25, while a 400 by 100 one counts
    // as 400 and gets 0.28.
    return room / std::max({shape.width(), shape.height(), 1.12 * std::sqrt(shape.width() * shape.height())});
}

} // namespace

// Line and rim are divided by size because the group's scale multiplies them again, so they keep
// their width whatever the icon's own size.
std::string Painter::icon(const std::string& name, const std::string& main, const std::string& inside,
                          double canvas, const Look& look) {
    const Cutout shape = cutIcon(name, look.coarse, look.crumb, look.seed);
    const double size = sizeToFit(shape, look.fit);
    return svg("<g transform='{}'>{}</g>", stand(shape, canvas / 2, canvas / 2, size),
               litIcon(shape, main, inside, 2 * look.line / size, 2 * look.rim / size, look.seed + name));
}

std::string Painter::silhouette(const std::string& name, const std::string& colour, double canvas,
                                const Look& look) {
    const Cutout shape = cutIcon(name, look.coarse, look.crumb, look.seed);
    const double size = sizeToFit(shape, look.fit);
    return svg(
        "<path transform='{0}' fill='{1}' stroke='{1}' stroke-width='{2}' stroke-linejoin='round' d='{3}'/>",
        stand(shape, canvas / 2, canvas / 2, size), palette[colour], 2 * look.line / size,
        look.line > 0 ? shape.solid : shape.shape);
}

std::string Painter::sketch(const std::string& name, const std::string& colour, double canvas,
                            const Look& look) {
    const Cutout shape = cutIcon(name, look.coarse, look.crumb, look.seed);
    const double size = sizeToFit(shape, look.fit);
    return svg("<path transform='{0}' fill='{1}' fill-opacity='.3' stroke='{1}' stroke-width='{2}' "
               "stroke-linejoin='round' d='{3}'/>",
               stand(shape, canvas / 2, canvas / 2, size), palette[colour], look.line / size, shape.shape);
}

// Puts the origin of the drawing's own coordinates, not its view box corner, at x y. The last
// translate undoes the shift that drawing adds for a view box not starting at 0 0.
std::string Painter::standing(const std::string& name, const std::string& pose, double x, double y,
                              double size) {
    const std::string markup = drawing(name, {{"pose", pose}});
    return svg("<g transform='translate({} {}) scale({}) translate({} {})'>{}</g>", x, y, size,
               -drawings[name].left, -drawings[name].top, markup);
}

std::string Painter::portrait(const Portrait& wish) {
    // Ground, position, backdrop, tilt, rocks and sparks draw from this one sequence in turn, so
    // an added or moved draw changes everything after it for existing cards.
    Chance chance(wish.card);
    std::string ground = palette[wish.ground];
    // A palette entry named after the ground with .ground added lists alternatives separated by
    // blanks. One is picked per card, cut to the seven characters of #rrggbb; without such an
    // entry the plain colour stays.
    if (auto grounds = palette.all().find(wish.ground + ".ground"); grounds != palette.all().end()) {
        std::istringstream list(grounds->second);
        std::vector<std::string> choices;
        for (std::string colour; list >> colour;) choices.push_back(colour.substr(0, 7));
        ground = chance.pick(choices);
    }
    const bool isShared = !wish.somebody.empty();
    const double x = (isShared ? 176 : 125 + chance.between(-9, 9)), y = 95 + chance.between(-3, 3);
    const Backdrop wings{palette.mix(ground, "ink", 0.3), palette.mix(ground, "ink", 0.5),
                         palette.glowing(ground, 0.72), x, y};
    std::string back = backdrop(chance, wish.type, wings);
    // Scaled by .43, the icon's point 256 260 lands almost exactly on x y, since 0.43 * 256 is
    // about 110 and 0.43 * 260 about 112.
    if (!wish.behind.empty())
        back += svg("<path transform='translate({} {}) scale(.43)' fill='{}' opacity='.55' d='{}'/>", x - 110,
                    y - 112, palette.glowing(ground, 0.5), cutIcon(wish.behind, 8, 300, wish.card).shape);

    const Cutout thing = cutIcon(wish.icon, 5, 300, wish.card);
    // Beside somebody the longer side becomes 96; alone, the icon fits a box of 190 by 144. A 400
    // by 400 icon gets 0.24 or 0.36, and as a lone power 0.324.
    const double size = (isShared ? 96 / std::max(thing.width(), thing.height())
                                  : std::min(190 / thing.width(), 144 / thing.height())) *
                        (wish.type == "power" ? 0.9 : 1);
    const std::string place = stand(thing, x, y, size, std::round(chance.between(-10, 10)));
    // The rocks in front leave the middle free.
    const std::pair<double, std::pair<double, double>> rocks[]{
        {-5, {128, 156}},  {16, {140, 160}},  {34, {158, 172}},  {74, {182, 182}},
        {176, {182, 182}}, {212, {160, 174}}, {234, {136, 158}}, {255, {118, 150}}};
    // The heights are y values, so smaller means taller. The first and last points at 200 close
    // the shape below the rocks.
    Outline floor{{-5, 200}};
    for (auto& [at, height] : rocks) floor.push_back({at, chance.between(height.first, height.second)});
    floor.push_back({255, 200});
    std::string sparks;
    for (int n = chance.whole(3, 6); n; --n) {
        const double sx = chance.between(20, 230), sy = chance.between(28, 150), r = chance.between(2.5, 5);
        sparks += shape({{sx, sy - r}, {sx + r * 0.7, sy}, {sx, sy + r}, {sx - r * 0.6, sy + 1}},
                        palette.mix(wish.main, "spark", 0.6));
    }
    const std::string inside = wish.inside.empty() ? palette.mix(ground, "ink", 0.62) : wish.inside;
    return drawing("portrait",
                   {{"deep", palette.mix(ground, "ink", 0.56)},
                    {"glow", palette.glowing(ground)},
                    {"x", number(x)},
                    {"y", number(y)},
                    {"back", back},
                    {"somebody", wish.somebody},
                    {"shadow", thing.solid},
                    {"place", place},
                    {"art", litIcon(thing, wish.main, inside, 9 / size, 5.4 / size, wish.card + wish.icon)},
                    {"floor", shape(floor, palette.mix(ground, "ink", 0.82))},
                    {"sparks", sparks}});
}

// Reads the stored frame rather than calling drawing, which renames or removes ids. In the frame
// the d attribute must come after id="window", and the path is in the frame's own coordinates.
std::string Painter::window(const std::string& type) const {
    const std::string& frame = drawings.at("frame-" + type).inside;
    const auto from = frame.find(" d=\"", frame.find("id=\"window\"")) + 4;
    return frame.substr(from, frame.find('"', from) - from);
}

// Measures the body's outline, then places it with its middle at x 32 and its bottom at y 60. A
// shape not in bellies is taken as an icon name, whose hull serves as the body.
std::string Painter::potion(const std::string& shape, const Tokens& colours, const std::string& layer) {
    auto known = bellies.find(shape);
    const std::string belly = known != bellies.end() ? known->second : cutIcon(shape, 8, 2000, "").hull;
    Outline points;
    for (const char* at = belly.c_str(); *at;) {
        if (*at != 'M' && *at != 'L') {
            ++at;
            continue;
        }
        // strtod skips blanks and leaves end behind the number it read, so the second call goes on
        // from x to y and the loop resumes after the pair.
        char* end = nullptr;
        const double x = std::strtod(at + 1, &end), y = std::strtod(end, &end);
        points.push_back({x, y});
        at = end;
    }
    auto byX = [](Point a, Point b) { return a.x < b.x; };
    auto byY = [](Point a, Point b) { return a.y < b.y; };
    const auto [left, right] = std::ranges::minmax_element(points, byX);
    const auto [top, bottom] = std::ranges::minmax_element(points, byY);
    // The smaller scale wins, so the body exceeds neither 46 in width nor 43 in height. "tall" is
    // 168 by 352 and gets 43 / 352, about 0.122.
    const double middle = (left->x + right->x) / 2, high = bottom->y - top->y,
                 size = std::min(46 / (right->x - left->x), 43 / high);
    // Averages the x of points in the top tenth of the height. For "bolt" these are 222 and 332,
    // so 277 against a middle of 263; scaled by about 0.117, the neck moves 1.6 to the right.
    double crown = 0;
    int count = 0;
    for (auto& p : points)
        if (p.y < top->y + 0.1 * high) crown += p.x, ++count; // the cork sits on the highest points

    Tokens tokens{
        {"belly", belly},
        {"line", number(5 / size)},
        {"wide", number(9 / size)},
        {"glass", number(2.4 / size)},
        {"neck", number(size * (crown / count - middle))},
        {"top", number(60 - size * high)},
        {"liquid", "#fff"},
        {"shade", "#c9c2d8"},
        {"hybrid", "none"},
        {"spots", "none"},
        {"place", svg("translate(32 {}) scale({}) translate({} 0)", 60 - size * bottom->y, size, -middle)}};
    // Runs after the defaults so that the caller's colours replace them, for instance the white
    // liquid or the absent spots.
    for (auto& [name, colour] : colours) tokens[name] = palette[colour];
    return drawing("potion", tokens, layer);
}

} // namespace bundle
