#include "pictures/Cutout.h"
#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <map>
#include <numbers>
#include <stdexcept>

namespace bundle {
namespace {

constexpr double pi = std::numbers::pi;

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

/// The numbers behind one command letter; an arc's two flags may stick together.
std::vector<double> numbers(const char*& at, bool isArc) {
    std::vector<double> out;
    for (;;) {
        while (*at == ' ' || *at == ',' || *at == '\n' || *at == '\t') ++at;
        if (!*at || std::isalpha(static_cast<unsigned char>(*at))) return out;
        if (isArc && (out.size() % 7 == 3 || out.size() % 7 == 4)) {
            out.push_back(*at++ - '0');
            continue;
        }
        char* end = nullptr;
        out.push_back(std::strtod(at, &end));
        if (end == at) throw std::runtime_error("strange path data");
        at = end;
    }
}

void addArc(Outline& to, Point p, double rx, double ry, double turn, bool large, bool sweep, Point q) {
    if ((p.x == q.x && p.y == q.y) || rx == 0 || ry == 0) {
        to.push_back(q);
        return;
    }
    const double t = turn * pi / 180, c = std::cos(t), s = std::sin(t);
    const double dx = (p.x - q.x) / 2, dy = (p.y - q.y) / 2, x = c * dx + s * dy, y = -s * dx + c * dy;
    rx = std::abs(rx), ry = std::abs(ry);
    const double grow = std::sqrt(std::max(1.0, x * x / rx / rx + y * y / ry / ry));
    rx *= grow, ry *= grow;
    const double d = rx * rx * y * y + ry * ry * x * x;
    const double f = std::sqrt(std::max(0.0, rx * rx * ry * ry / d - 1)) * (large == sweep ? -1 : 1);
    const double cx = f * rx * y / ry, cy = -f * ry * x / rx;
    const double from = std::atan2((y - cy) / ry, (x - cx) / rx);
    double way = std::atan2((-y - cy) / ry, (-x - cx) / rx) - from;
    if (sweep && way < 0) way += 2 * pi;
    if (!sweep && way > 0) way -= 2 * pi;
    const double mx = (p.x + q.x) / 2 + c * cx - s * cy, my = (p.y + q.y) / 2 + s * cx + c * cy;
    const int steps = std::max(2, int(std::abs(way) / 0.2));
    for (int i = 1; i < steps; ++i) {
        const double a = from + way * i / steps;
        to.push_back({mx + c * rx * std::cos(a) - s * ry * std::sin(a),
                      my + s * rx * std::cos(a) + c * ry * std::sin(a)});
    }
    to.push_back(q);
}

/// A Bezier curve of three or four points as straight steps; the outline has its first point already.
void addCurve(Outline& to, const Outline& curve) {
    constexpr int steps = 8;
    const bool cubic = curve.size() == 4;
    for (int n = 1; n <= steps; ++n) {
        const double t = double(n) / steps, u = 1 - t;
        const double cubicWeights[] = {u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t};
        const double squareWeights[] = {u * u, 2 * u * t, t * t};
        Point sum;
        for (std::size_t k = 0; k < curve.size(); ++k) {
            const double w = cubic ? cubicWeights[k] : squareWeights[k];
            sum.x += w * curve[k].x, sum.y += w * curve[k].y;
        }
        to.push_back(sum);
    }
}

/// Every closed outline of a path.
void addOutlines(std::vector<Outline>& done, const std::string& path) {
    Outline now;
    Point p, start, handle;
    char last = 0;
    auto close = [&] {
        if (now.size() > 2) done.push_back(now);
        now.clear();
    };
    for (const char* at = path.c_str(); *at;) {
        if (!std::isalpha(static_cast<unsigned char>(*at))) {
            ++at;
            continue;
        }
        const char letter = *at++, kind = char(std::tolower(letter));
        const auto values = numbers(at, kind == 'a');
        if (kind == 'z') {
            close();
            p = start, last = kind;
            continue;
        }
        static const std::map<char, int> arguments{{'m', 2}, {'l', 2}, {'h', 1}, {'v', 1}, {'c', 6},
                                                   {'s', 4}, {'q', 4}, {'t', 2}, {'a', 7}};
        const int size = arguments.at(kind);
        for (std::size_t i = 0; i + size <= values.size(); i += size) {
            const double* v = &values[i];
            const Point o = letter == kind ? p : Point{};
            if (kind == 'm' && i == 0) {
                close();
                p = start = {v[0] + o.x, v[1] + o.y};
                now = {p}, last = kind;
                continue;
            }
            if (now.empty()) now = {p};
            if (kind == 'h')
                now.push_back(p = {v[0] + o.x, p.y});
            else if (kind == 'v')
                now.push_back(p = {p.x, v[0] + o.y});
            else if (kind == 'm' || kind == 'l')
                now.push_back(p = {v[0] + o.x, v[1] + o.y});
            else if (kind == 'a') {
                const Point q{v[5] + o.x, v[6] + o.y};
                addArc(now, p, v[0], v[1], v[2], v[3] != 0, v[4] != 0, q);
                p = q;
            } else {
                Outline curve{p};
                const bool cubic = kind == 'c' || kind == 's';
                if (kind == 's' || kind == 't') {
                    const bool follows = cubic ? last == 'c' || last == 's' : last == 'q' || last == 't';
                    const Point back = follows ? handle : p;
                    curve.push_back({2 * p.x - back.x, 2 * p.y - back.y});
                }
                for (int j = 0; j < size; j += 2) curve.push_back({v[j] + o.x, v[j + 1] + o.y});
                handle = curve[curve.size() - 2];
                addCurve(now, curve);
                p = curve.back();
            }
            last = kind;
        }
    }
    close();
}

double area(const Outline& p) {
    double sum = 0;
    for (std::size_t i = 0; i < p.size(); ++i) {
        const Point a = p[i], b = p[(i + 1) % p.size()];
        sum += a.x * b.y - b.x * a.y;
    }
    return sum / 2;
}

/// Fewest straight cuts that stay within the tolerance (Douglas and Peucker).
void snipLine(const Outline& from, std::size_t first, std::size_t last, double tolerance, Outline& to) {
    const Point a = from[first], b = from[last % from.size()];
    const double length = distance(a, b);
    double far = 0;
    std::size_t at = first;
    for (std::size_t i = first + 1; i < last; ++i) {
        const Point p = from[i];
        const double away = length > 1e-6
                                ? std::abs((b.x - a.x) * (a.y - p.y) - (a.x - p.x) * (b.y - a.y)) / length
                                : distance(p, a);
        if (away > far) far = away, at = i;
    }
    if (far <= tolerance) {
        to.push_back(a);
        return;
    }
    snipLine(from, first, at, tolerance, to);
    snipLine(from, at, last, tolerance, to);
}

Outline snip(const Outline& ring, double tolerance) {
    const auto far =
        std::max_element(ring.begin(), ring.end(),
                         [&](Point a, Point b) { return distance(a, ring[0]) < distance(b, ring[0]); }) -
        ring.begin();
    Outline out;
    if (far) {
        snipLine(ring, 0, far, tolerance, out);
        snipLine(ring, far, ring.size(), tolerance, out);
    }
    return out;
}

void addPoint(std::string& to, char letter, Point p) {
    to += letter;
    to += std::to_string(std::lround(p.x)) + ' ' + std::to_string(std::lround(p.y));
}

} // namespace

std::string pathOf(const Outline& points) {
    std::string text;
    for (std::size_t i = 0; i < points.size(); ++i) addPoint(text, i ? 'L' : 'M', points[i]);
    return text + 'z';
}

Cutout cut(std::string_view body, double tolerance, double crumb, std::string_view seed) {
    std::vector<Outline> whole, kept;
    for (std::size_t at = 0; (at = body.find(" d=\"", at)) != std::string_view::npos;) {
        at += 4;
        addOutlines(whole, std::string(body.substr(at, body.find('"', at) - at)));
    }
    double largest = 0;
    for (auto& outline : whole) largest = std::max(largest, std::abs(area(outline)));
    crumb = std::min(crumb, largest / 4);

    Chance chance(seed);
    const double wobble = tolerance * 0.4;
    for (auto& outline : whole) {
        if (std::abs(area(outline)) < crumb) continue;
        Outline snipped = snip(outline, tolerance);
        for (auto& p : snipped) {
            p.x += chance.between(-wobble, wobble);
            p.y += chance.between(-wobble, wobble);
        }
        if (snipped.size() > 2) kept.push_back(std::move(snipped));
    }
    if (kept.empty()) throw std::runtime_error("nothing left of an icon");

    const auto& main = *std::max_element(
        kept.begin(), kept.end(), [](auto& a, auto& b) { return std::abs(area(a)) < std::abs(area(b)); });
    const double sign = area(main) > 0 ? 1 : -1;
    Cutout out;
    for (auto& outline : kept) {
        for (std::size_t i = 0; i < outline.size(); ++i) {
            const Point a = outline[i], b = outline[(i + 1) % outline.size()];
            // The direction out of the shape.
            const double across = (b.y - a.y) * sign, down = (a.x - b.x) * sign;
            const double length = std::hypot(across, down);
            const double facing = (-0.6 * across - 0.8 * down) / (length > 0 ? length : 1);
            if (facing > 0.25 || facing < -0.35) {
                auto& edges = facing > 0 ? out.litEdges : out.deepEdges;
                addPoint(edges, 'M', a), addPoint(edges, 'L', b);
            }
            out.left = std::min(out.left, a.x), out.right = std::max(out.right, a.x);
            out.top = std::min(out.top, a.y), out.bottom = std::max(out.bottom, a.y);
        }
        out.shape += pathOf(outline);
        if ((area(outline) > 0) == (sign > 0)) out.hull += pathOf(outline);
        out.solid += pathOf(area(outline) > 0 ? outline : Outline(outline.rbegin(), outline.rend()));
    }
    return out;
}

} // namespace bundle
