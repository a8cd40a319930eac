#include "pictures/Backdrops.h"
#include "pictures/Painter.h"
#include <cmath>
#include <numbers>
#include <utility>
#include <vector>

namespace bundle {
namespace {

constexpr double turn = 2 * std::numbers::pi;

struct Row {
    const std::string& tone;
    double a, b, show;
};

std::string halls(Chance& chance, const Backdrop& b) {
    std::string out;
    for (auto& [tone, step, top, show] : {Row{b.far, 52, 30, 0.7}, Row{b.near, 118, 52, 0.9}})
        for (double at = chance.between(-40, 0); at < 260; at += step) {
            const double w = step * chance.between(0.3, 0.48), h = top + chance.between(-14, 14);
            out += shape({{at - 3, 200},
                          {at + 3, h + 30},
                          {at - 9, h},
                          {at + w * 0.5, h - 9},
                          {at + w + 9, h - 2},
                          {at + w - 2, h + 32},
                          {at + w + 3, 200}},
                         tone, show);
        }
    return out;
}

std::string rays(Chance& chance, const Backdrop& b) {
    std::string out;
    const int n = chance.pick(std::vector{7, 8, 9, 11});
    const double start = chance.between(0, 1);
    for (int i = 0; i < n; ++i) {
        const double from = start + turn * i / n, to = from + chance.between(0.2, 0.38) * 8 / n;
        out += shape({{b.x, b.y},
                      {b.x + 260 * std::cos(from), b.y + 260 * std::sin(from)},
                      {b.x + 260 * std::cos(to), b.y + 260 * std::sin(to)}},
                     b.ray, 0.34);
    }
    return out;
}

std::string teeth(Chance& chance, const Backdrop& b) {
    std::string out;
    for (auto& [tone, reach, step, show] : {Row{b.far, 76, 40, 0.7}, Row{b.near, 40, 26, 0.95}})
        for (auto [root, way] : {std::pair{-2, 1}, {192, -1}}) {
            Outline points{{-5, double(root)}};
            for (double at = -5; at < 255;) {
                const double w = step * chance.between(0.7, 1.4);
                points.push_back({at + w * 0.45, root + way * reach * chance.between(0.35, 1.1)});
                points.push_back({at + w, root + way * chance.between(4, 14)});
                at += w;
            }
            points.push_back({255, double(root)});
            out += shape(points, tone, show);
        }
    return out;
}

Outline ring(Chance& chance, double x, double y, double r, int n, double wobble) {
    Outline points;
    for (int i = 0; i < n; ++i) {
        const double a = turn * i / n + chance.between(-0.1, 0.1);
        points.push_back({x + r * chance.between(1 - wobble, 1 + wobble) * std::cos(a),
                          y + r * chance.between(1 - wobble, 1 + wobble) * std::sin(a)});
    }
    return points;
}

std::string moon(Chance& chance, const Backdrop& b) {
    const std::string wide = shape(ring(chance, b.x, b.y, 94, 13, 0.04), b.ray, 0.22);
    return wide + shape(ring(chance, b.x + 4, b.y + 4, 70, 11, 0.05), b.ray, 0.34);
}

std::string planks(Chance& chance, const Backdrop& b) {
    std::string out;
    const double lean = chance.pick(std::vector{-60, 60});
    for (double at = -60; at < 290;) {
        const double w = chance.between(16, 42);
        out += shape(
            {{at + lean, -5}, {at + w + lean * 1.1, -5}, {at + w - lean * 0.6, 195}, {at - lean * 0.5, 195}},
            b.far, chance.pick(std::vector{0.55, 0.85}));
        at += w + chance.between(26, 52);
    }
    return out;
}

std::string swell(Chance& chance, const Backdrop& b) {
    std::string out;
    for (auto& [tone, base, unused, show] : {Row{b.far, 84, 0, 0.75}, Row{b.near, 128, 0, 0.95}}) {
        Outline points{{-5, 200}};
        for (double at = -chance.between(5, 40); at < 260;) {
            const double w = chance.between(42, 70);
            points.insert(points.end(), {{at, base + 22},
                                         {at + w * 0.4, base + 6},
                                         {at + w * 0.72, base - 18},
                                         {at + w * 0.8, base + 2}});
            at += w;
        }
        points.push_back({260, 200});
        out += shape(points, tone, show);
    }
    return out;
}

/// The arc of a blow: a bright crescent across the picture.
std::string blow(Chance& chance, const Backdrop& b) {
    std::string out;
    const int way = chance.pick(std::vector{1, -1}), n = 8;
    for (auto& [tone, r, wide, show] : {Row{b.ray, 104, 50, 0.3}, Row{b.ray, 98, 22, 0.7}}) {
        Outline points;
        auto add = [&, r = r](int i, double cut) {
            const double at = r - cut * std::pow(std::sin(turn / 2 * i / n), 0.7), a = 2.5 + 3.3 * i / n;
            points.push_back({b.x + way * at * 1.12 * std::cos(a), b.y + 8 + at * 0.78 * std::sin(a)});
        };
        for (int i = 0; i <= n; ++i) add(i, 0);
        for (int i = n; i >= 0; --i) add(i, wide);
        out += shape(points, tone, show);
    }
    return out;
}

} // namespace

std::string backdrop(Chance& chance, const std::string& type, const Backdrop& colours) {
    using Draw = std::string (*)(Chance&, const Backdrop&);
    static const std::vector<Draw> attack{blow, blow, planks, rays, teeth},
        skill{halls, moon, swell, teeth, planks}, power{moon, rays, halls, swell};
    return chance.pick(type == "attack" ? attack : type == "power" ? power : skill)(chance, colours);
}

} // namespace bundle
