#include "pictures/Effects.h"
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

namespace bundle {
namespace {

constexpr double turn = 2 * std::numbers::pi;

/// What every effect gets: its canvas with the middle, chance, and its words.
struct Scrap {
    Painter& painter;
    const Layer& layer;
    double width, height, x, y, r; // x, y: the middle; r: the largest radius that fits
    Chance chance;
    std::string colour; // the layer's first word, white if there is none
    std::string shade;  // `colour` as it looks on the side away from the lantern

    double value(std::string_view name, double otherwise) const { return layer.value(name, otherwise); }
    int count(std::string_view name, int otherwise) const { return int(layer.value(name, otherwise)); }
};

/// A soft round light; `from` is where it starts to fade.
std::string light(Scrap& s, double rx, double ry, double show, double from = 0) {
    const std::string id = s.painter.freshId();
    auto stop = [&](double at, double opacity) {
        return svg("<stop offset='{}' stop-color='{}' stop-opacity='{}'/>", at, s.colour, opacity);
    };
    return svg("<radialGradient id='{0}'>{1}</radialGradient><ellipse cx='{2}' cy='{3}' rx='{4}' ry='{5}' "
               "fill='url(#{0})'/>",
               id, stop(from, show) + stop(from + (1 - from) * 0.45, show * 0.36) + stop(1, 0), s.x, s.y, rx,
               ry);
}

/// A straight fade between two points of the canvas, as a paint.
std::string fade(Scrap& s, std::string& defs, Point a, Point b, double from, double to) {
    const std::string id = s.painter.freshId();
    defs += svg("<linearGradient id='{0}' gradientUnits='userSpaceOnUse' x1='{1}' y1='{2}' x2='{3}' "
                "y2='{4}'><stop stop-color='{5}' stop-opacity='{6}'/>"
                "<stop offset='1' stop-color='{5}' stop-opacity='{7}'/></linearGradient>",
                id, a.x, a.y, b.x, b.y, s.colour, from, to);
    return "url(#" + id + ")";
}

Outline lump(Scrap& s, double x, double y, double r, int corners, double wobble, double squeeze = 1) {
    Outline points;
    const double start = s.chance.between(0, 1);
    for (int i = 0; i < corners; ++i) {
        const double a = start + turn * (i + s.chance.between(-0.28, 0.28)) / corners,
                     at = r * s.chance.between(1 - wobble, 1);
        points.push_back({x + at * std::cos(a), y + at * squeeze * std::sin(a)});
    }
    return points;
}

std::string glow(Scrap& s) {
    return light(s, s.width / 2, s.height / 2, s.value("light", 1), s.value("from", 0));
}

/// The outline of a star: its tips lie at the radius, the corners between them at `deep` of it.
Outline starPoints(double x, double y, double r, int points, double deep, double start, double squeeze = 1) {
    Outline out;
    for (int i = 0; i < points * 2; ++i) {
        const double a = start + turn * i / (points * 2), at = i % 2 ? r * deep : r;
        out.push_back({x + at * std::cos(a), y + at * squeeze * std::sin(a)});
    }
    return out;
}

std::string star(Scrap& s) {
    const int points = s.count("points", 4);
    const double deep = s.value("deep", 0.2), start = s.value("start", 0) * turn / 360 - turn / 4;
    std::string out;
    if (const double halo = s.value("halo", 0); halo > 0) out += light(s, s.width / 2, s.height / 2, halo);
    out += shape(starPoints(s.x, s.y, s.r * 0.96, points, deep, start), s.colour, s.value("light", 1));
    return out;
}

/// A cloud as children cut it: an outline of bulges.
Outline cloud(Scrap& s, double x, double y, double r, int bulges) {
    Outline points;
    const double start = s.chance.between(0, turn);
    for (int i = 0; i < bulges; ++i) {
        const double middle = start + turn * (i + s.chance.between(-0.15, 0.15)) / bulges,
                     out = r * s.chance.between(0.8, 1);
        for (double u : {-0.5, -0.3, 0.0, 0.3}) {
            const double a = middle + u * turn / bulges, at = out * (u == -0.5 ? 0.76 : 1 - 0.8 * u * u);
            points.push_back({x + at * std::cos(a), y + at * std::sin(a)});
        }
    }
    return points;
}

/// Smoke, dust, steam: layers of thin paper.
std::string puff(Scrap& s) {
    const double show = s.value("light", 0.5);
    std::string out;
    for (auto [size, share] : {std::pair{0.98, 0.4}, {0.8, 0.45}, {0.55, 0.6}}) {
        const double off = s.r * (1 - size) * 0.5, x = s.x + s.chance.between(-off, off),
                     y = s.y + s.chance.between(-off, off);
        out += shape(cloud(s, x, y, s.r * size, s.count("corners", 7)), size > 0.9 ? s.shade : s.colour,
                     show * share);
    }
    return out;
}

/// A crumb of paper with one lit plane.
std::string scrap(Scrap& s) {
    const Outline whole = lump(s, s.x, s.y, s.r * 0.96, s.count("corners", 5), 0.45, s.value("squeeze", 1));
    Outline lit(whole.begin(), whole.begin() + std::ptrdiff_t(whole.size() / 2 + 1));
    lit.push_back({s.x, s.y});
    return shape(whole, s.shade) + shape(lit, s.colour);
}

Outline flameOutline(Scrap& s, double x, double bottom, double width, double height, double lean) {
    auto at = [&](double u, double v) {
        return Point{x + width * (u + lean * v * v) + s.chance.between(-0.03, 0.03) * width,
                     bottom - height * v};
    };
    return {at(0, 0),
            at(-0.26, 0.04),
            at(-0.44, 0.17),
            at(-0.46, 0.33),
            at(-0.3, 0.5),
            at(-0.34, 0.68),
            at(-0.08, 0.56 + s.chance.between(0, 0.1)),
            at(0.02, 1),
            at(0.2, 0.6),
            at(0.27, 0.74),
            at(0.44, 0.36),
            at(0.42, 0.18),
            at(0.24, 0.05)};
}

/// An upright flame; `hot` is the colour of its heart.
std::string flame(Scrap& s) {
    const double lean = s.value("lean", s.chance.between(-0.12, 0.12)), bottom = s.height * 0.98;
    const std::string hot = s.painter.palette[s.layer.text("hot", "#fff")],
                      middle =
                          s.painter.palette[s.layer.text("middle", s.shade == s.colour ? "#fff" : s.colour)];
    return shape(flameOutline(s, s.x, bottom, s.width * 0.96, s.height * 0.95, lean),
                 s.layer.words.empty() ? s.shade : s.colour, s.value("light", 1)) +
           shape(flameOutline(s, s.x, bottom, s.width * 0.66, s.height * 0.66, lean), middle,
                 s.value("light", 1)) +
           shape(flameOutline(s, s.x, bottom, s.width * 0.36, s.height * 0.38, lean), hot,
                 s.value("light", 1));
}

/// A thin wedge from the left edge to a tip at the right.
std::string streak(Scrap& s) {
    const double thick = s.height / 2 * s.value("thick", 0.9), head = s.width * s.value("head", 0.8),
                 tail = s.value("tail", 0.1);
    std::string defs;
    const std::string paint = fade(s, defs, {0, 0}, {head, 0}, s.value("from", 0), 1);
    return defs + shape({{0, s.y - thick * tail},
                         {head, s.y - thick},
                         {s.width, s.y},
                         {head * 0.96, s.y + thick * 0.8},
                         {0, s.y + thick * tail}},
                        paint, s.value("light", 1));
}

/// Light that spreads from the middle of the left edge.
std::string cone(Scrap& s) {
    std::string defs;
    const std::string paint = fade(s, defs, {0, 0}, {s.width, 0}, s.value("light", 0.8), 0);
    std::string out;
    const double open = s.value("open", 1) * s.height / 2;
    const int rays = s.count("rays", 1);
    for (int i = 0; i < rays; ++i) {
        const double from = -1 + 2.0 * i / rays + (rays > 1 ? s.chance.between(0, 0.12) : 0),
                     to = -1 + 2.0 * (i + 1) / rays - (rays > 1 ? s.chance.between(0.04, 0.2) : 0);
        out += shape({{0, s.y}, {s.width, s.y + open * from}, {s.width, s.y + open * to}}, paint);
    }
    return defs + out;
}

std::string rays(Scrap& s) {
    const int n = s.count("rays", 9);
    const double wide = s.value("wide", 0.4), hole = s.value("hole", 0) * s.r;
    std::string out;
    for (int i = 0; i < n; ++i) {
        const double a = turn * (i + s.chance.between(-0.2, 0.2)) / n,
                     half = turn / n / 2 * wide * s.chance.between(0.7, 1.3),
                     far = s.r * s.chance.between(0.72, 0.98);
        auto at = [&](double angle, double r) {
            return Point{s.x + r * std::cos(angle), s.y + r * std::sin(angle)};
        };
        if (s.value("needle", 0) > 0)
            out += shape({at(a, hole), at(a - half, hole + (far - hole) * 0.4), at(a, far),
                          at(a + half, hole + (far - hole) * 0.4)},
                         s.colour, s.value("light", 0.8));
        else
            out += shape({at(a, hole), at(a - half, far), at(a + half, far * 0.97)}, s.colour,
                         s.value("light", 0.8));
    }
    return out;
}

/// A hoop cut with scissors: many short edges.
std::string ring(Scrap& s) {
    const int corners = s.count("corners", 18);
    const double thick = s.value("thick", 0.08), wobble = s.value("wobble", 0.02);
    Outline out, in;
    for (int i = 0; i < corners; ++i) {
        const double a = turn * i / corners, far = s.chance.between(1 - wobble, 1) * 0.98,
                     near = far - thick * s.chance.between(0.7, 1.2);
        out.push_back({s.x + s.width / 2 * far * std::cos(a), s.y + s.height / 2 * far * std::sin(a)});
        in.push_back({s.x + s.width / 2 * near * std::cos(a), s.y + s.height / 2 * near * std::sin(a)});
    }
    std::string halo;
    if (const double show = s.value("halo", 0); show > 0)
        halo = light(s, s.width / 2, s.height / 2, show, 0.3);
    return halo + svg("<path fill-rule='evenodd' fill='{}' opacity='{}' d='{}'/>", s.colour,
                      s.value("light", 1), pathOf(out) + pathOf(in));
}

/// A tear in the paper from side to side: `bend` curves it, `turn` in the table turns it.
std::string slash(Scrap& s) {
    const double bend = s.value("bend", 0.22) * s.height, thick = s.value("thick", 0.16) * s.height / 2;
    const int n = 7;
    auto blade = [&](double size, double grow) {
        Outline upper, lower;
        for (int i = 0; i <= n; ++i) {
            const double t = double(i) / n, u = 2 * t - 1, x = s.x + u * s.width * 0.48 * size,
                         y = s.y + bend * (u * u - 0.4);
            const double half = thick * grow * std::pow(1 - u * u, 0.8) * (1 + 0.35 * u);
            upper.push_back({x, y - half}), lower.push_back({x, y + half * 0.9});
        }
        upper.insert(upper.end(), lower.rbegin() + 1, lower.rend() - 1);
        return upper;
    };
    std::string out;
    if (const auto edge = s.layer.text("edge"); !edge.empty())
        out += svg("<path stroke-linejoin='round' stroke='{0}' stroke-width='{1}' fill='{0}' d='{2}'/>",
                   s.painter.palette[edge], s.value("line", 7), pathOf(blade(0.97, 1)));
    out += shape(blade(0.97, 1), s.colour, s.value("light", 1));
    if (const auto heart = s.layer.text("hot"); !heart.empty())
        out += shape(blade(0.82, 0.45), s.painter.palette[heart]);
    return out;
}

/// Lightning that stands on the lower edge.
std::string bolt(Scrap& s) {
    const int n = s.count("bends", 5);
    const double wide = s.value("thick", 0.14) * s.width;
    Outline left, right;
    for (int i = 0; i <= n; ++i) {
        const double t = double(i) / n,
                     side =
                         i == 0 || i == n ? 0 : (i % 2 ? 1 : -1) * s.width * 0.24 * s.chance.between(0.5, 1);
        const double half = wide * (0.45 + 0.55 * (1 - t)) * (i == n ? 0.15 : 1),
                     jump = i % 2 ? 0.04 * s.height : -0.04 * s.height;
        left.push_back({s.x + side - half, s.height * t + (i && i < n ? jump : 0)});
        right.push_back({s.x + side + half, s.height * t + (i && i < n ? -jump * 0.4 : 0)});
    }
    Outline whole = left;
    whole.insert(whole.end(), right.rbegin(), right.rend());
    std::string out;
    if (const double halo = s.value("halo", 0); halo > 0)
        out += svg("<path fill='none' stroke='{}' stroke-opacity='{}' stroke-width='{}' "
                   "stroke-linejoin='round' d='{}'/>",
                   s.colour, halo, wide * 2.4, pathOf(whole));
    return out + shape(whole, s.colour);
}

/// Sparks that leap out of the middle.
std::string crackle(Scrap& s) {
    std::string out;
    for (int n = s.chance.whole(2, 4); n; --n) {
        double a = s.chance.between(0, turn);
        Outline there{{s.x, s.y}}, back;
        for (int i = 1; i <= 4; ++i) {
            a += s.chance.between(-0.7, 0.7);
            const Point last = there.back();
            const double step = s.r * 0.24, half = s.r * 0.05 * (1 - i / 4.5);
            const Point at{last.x + step * std::cos(a), last.y + step * std::sin(a)};
            there.push_back(at);
            back.push_back({at.x - 2 * half * std::sin(a), at.y + 2 * half * std::cos(a)});
        }
        there.insert(there.end(), back.rbegin(), back.rend());
        out += shape(there, s.colour);
    }
    return out;
}

/// Light along the edges of the whole canvas.
std::string border(Scrap& s) {
    const double deep = s.value("deep", 0.2), show = s.value("light", 0.9), w = s.width, h = s.height,
                 dx = w * deep, dy = h * deep;
    std::string defs, out;
    out += shape({{0, 0}, {w, 0}, {w - dx, dy}, {dx, dy}}, fade(s, defs, {0, 0}, {0, dy}, show, 0));
    out +=
        shape({{0, h}, {w, h}, {w - dx, h - dy}, {dx, h - dy}}, fade(s, defs, {0, h}, {0, h - dy}, show, 0));
    out += shape({{0, 0}, {dx, dy}, {dx, h - dy}, {0, h}}, fade(s, defs, {0, 0}, {dx, 0}, show, 0));
    out +=
        shape({{w, 0}, {w - dx, dy}, {w - dx, h - dy}, {w, h}}, fade(s, defs, {w, 0}, {w - dx, 0}, show, 0));
    return defs + out;
}

/// A plain fade: `way` is down, up, right, left, or middle (both ways from a bright line).
std::string veil(Scrap& s) {
    const auto way = s.layer.text("way", "down");
    const double show = s.value("light", 1), w = s.width, h = s.height;
    const Outline all{{0, 0}, {w, 0}, {w, h}, {0, h}};
    std::string defs, out;
    if (way == "down") out = shape(all, fade(s, defs, {0, 0}, {0, h}, show, 0));
    if (way == "up") out = shape(all, fade(s, defs, {0, h}, {0, 0}, show, 0));
    if (way == "right") out = shape(all, fade(s, defs, {0, 0}, {w, 0}, show, 0));
    if (way == "left") out = shape(all, fade(s, defs, {w, 0}, {0, 0}, show, 0));
    if (way == "middle") {
        out = shape({{0, 0}, {w / 2, 0}, {w / 2, h}, {0, h}}, fade(s, defs, {w / 2, 0}, {0, 0}, show, 0));
        out += shape({{w / 2, 0}, {w, 0}, {w, h}, {w / 2, h}}, fade(s, defs, {w / 2, 0}, {w, 0}, show, 0));
    }
    return defs + out;
}

} // namespace

std::string effect(Painter& painter, const Layer& layer, double width, double height,
                   const std::string& seed) {
    static const std::map<std::string, std::string (*)(Scrap&)> all{
        {"glow", glow},     {"star", star},       {"puff", puff},     {"scrap", scrap}, {"flame", flame},
        {"streak", streak}, {"cone", cone},       {"rays", rays},     {"ring", ring},   {"slash", slash},
        {"bolt", bolt},     {"crackle", crackle}, {"border", border}, {"veil", veil}};
    auto found = all.find(layer.what);
    if (found == all.end()) throw std::runtime_error("neither a drawing nor an effect: " + layer.what);
    const std::string colour = painter.palette[layer.word(0, "#fff")];
    Scrap s{painter,
            layer,
            width,
            height,
            width / 2,
            height / 2,
            std::min(width, height) / 2,
            Chance(layer.text("seed", seed)),
            colour,
            colour == "#fff" ? "#c9c2d8" : painter.palette.mix(colour, "#38204f", 0.3)};
    return found->second(s);
}

} // namespace bundle
