#include "creatures/Motion.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace bundle {
namespace {

struct Line {
    int part, way;
    double sign;
    Keys keys;
    Wave wave{};
    double at(double time, double length) const {
        if (!keys.points.empty()) return sign * keys.at(time);
        return sign * wave.amount * std::sin(2 * std::numbers::pi * (time * wave.times / length - wave.late));
    }
};

struct Loose {
    int part;
    double speed, drag;        // of its swing
    double turn = 0, spin = 0; // beside where it should be, in radians
    double lastAngle = 0, lastTurning = 0;
    std::array<double, 2> lastPivot{}, lastSpeed{};
};

const std::map<std::string, std::vector<std::pair<Way, double>>> ways{
    {"x", {{X, 1}}},
    {"y", {{Y, 1}}},
    {"turn", {{TURN, 1}}},
    {"width", {{WIDTH, 1}}},
    {"height", {{HEIGHT, 1}}},
    {"lean", {{LEAN, 1}}},
    {"alpha", {{ALPHA, 1}}},
    {"size", {{WIDTH, 1}, {HEIGHT, 1}}},
    {"squash", {{WIDTH, 1}, {HEIGHT, -1}}},
    {"blink", {{HEIGHT, 1}}},
    {"wink", {{HEIGHT, 1}}},
};

std::vector<std::string> split(const std::string& text) {
    std::istringstream in(text.substr(0, text.find('#')));
    std::vector<std::string> words;
    for (std::string word; in >> word;) words.push_back(word);
    return words;
}

double number(const std::string& text) {
    std::size_t used = 0;
    double value = 0;
    try {
        value = std::stod(text, &used);
    } catch (const std::exception&) {
    }
    if (used == 0 || used != text.size()) throw std::runtime_error("\"" + text + "\" is no number");
    return value;
}

/// What hangs loosely lags behind its parent and swings on. All in small steps, from rest.
void swing(std::vector<Loose>& loose, const Drawing& drawing, Pose& pose, double step, bool first) {
    for (Loose& item : loose) { // outer ones later: the text names them so
        const Part& part = drawing.parts[item.part];
        const std::vector<Place> now = places(drawing, pose);
        const Place& parent = now[part.parent];
        const auto pivot = parent.move(part.x, part.y);
        const double angle = std::atan2(parent.c, parent.a);
        if (first) item.lastAngle = angle, item.lastPivot = pivot;
        const double turning = (angle - item.lastAngle) / step;
        const std::array<double, 2> speed{(pivot[0] - item.lastPivot[0]) / step,
                                          (pivot[1] - item.lastPivot[1]) / step};
        const auto heart = parent.move(part.heart[0], part.heart[1]);
        const double armX = heart[0] - pivot[0], armY = heart[1] - pivot[1];
        const double arm = std::max(100.0, armX * armX + armY * armY);
        const double pushX = -(speed[0] - item.lastSpeed[0]) / step,
                     pushY = -(speed[1] - item.lastSpeed[1]) / step;
        const double omega = 2 * std::numbers::pi * item.speed;
        const double force = -omega * omega * item.turn - 2 * item.drag * omega * item.spin -
                             (turning - item.lastTurning) / step + 0.6 * (armX * pushY - armY * pushX) / arm;
        item.spin = std::clamp(item.spin + force * step, -12.0, 12.0);
        item.turn = std::clamp(item.turn + item.spin * step, -0.9, 0.9);
        item.lastAngle = angle, item.lastTurning = turning, item.lastPivot = pivot, item.lastSpeed = speed;
        pose[item.part][TURN] += item.turn * 180 / std::numbers::pi;
    }
}

} // namespace

double Keys::at(double time) const {
    if (time <= points.front().first) return points.front().second;
    if (time >= points.back().first) return points.back().second;
    std::size_t i = 1;
    while (points[i].first < time) ++i;
    auto slope = [&](std::size_t k) { // between points k and k + 1
        return (points[k + 1].second - points[k].second) / (points[k + 1].first - points[k].first);
    };
    auto lean = [&](std::size_t k) {
        if (k == 0 || k + 1 == points.size()) return 0.0;
        const double a = slope(k - 1), b = slope(k);
        return a * b <= 0 ? 0.0 : 2 * a * b / (a + b);
    };
    const double span = points[i].first - points[i - 1].first, t = (time - points[i - 1].first) / span,
                 u = 1 - t;
    return points[i - 1].second * u * u * (1 + 2 * t) + points[i].second * t * t * (3 - 2 * t) +
           span * t * u * (lean(i - 1) * u - lean(i) * t);
}

std::vector<Place> places(const Drawing& drawing, const Pose& pose) {
    std::vector<Place> all(drawing.parts.size());
    for (std::size_t i = 0; i < all.size(); ++i) {
        const Part& part = drawing.parts[i];
        const auto& p = pose[i];
        const double across = p[TURN] * std::numbers::pi / 180,
                     up = (p[TURN] + p[LEAN]) * std::numbers::pi / 180;
        const double a = std::cos(across) * (1 + p[WIDTH]), c = std::sin(across) * (1 + p[WIDTH]);
        const double b = -std::sin(up) * (1 + p[HEIGHT]), d = std::cos(up) * (1 + p[HEIGHT]);
        const double dx = part.x + p[X] - a * part.x - b * part.y,
                     dy = part.y + p[Y] - c * part.x - d * part.y;
        const Place parent = part.parent < 0 ? Place{} : all[part.parent];
        all[i] = {parent.a * a + parent.b * c,
                  parent.a * b + parent.b * d,
                  parent.c * a + parent.d * c,
                  parent.c * b + parent.d * d,
                  parent.a * dx + parent.b * dy + parent.dx,
                  parent.c * dx + parent.d * dy + parent.dy};
    }
    return all;
}

Motion::Motion(const std::string& text, const Drawing& drawing) {
    std::vector<Loose> loose;
    std::vector<std::vector<Line>> lines;
    std::istringstream in(text);
    int row = 0;
    for (std::string line; std::getline(in, line);) try {
            ++row;
            if (line.starts_with("[")) {
                const auto end = line.find(']');
                const auto words = split(line.substr(end + 1));
                Animation animation{.name = line.substr(1, end - 1), .length = number(words.at(0))};
                for (std::size_t i = 1; i < words.size(); i += 2)
                    (words[i] == "played" ? animation.played : animation.from) = number(words.at(i + 1));
                all.push_back(animation);
                lines.emplace_back();
                continue;
            }
            const auto words = split(line);
            if (words.empty()) continue;
            if (words[0] == "loose") {
                loose.push_back({drawing.find(words.at(1)), number(words.at(2)), number(words.at(3))});
                continue;
            }
            if (all.empty()) throw std::runtime_error("no animation yet");
            if (words[0] == "event") {
                for (std::size_t i = 2; i < words.size(); ++i)
                    all.back().events.emplace_back(words[1], number(words[i]));
                continue;
            }
            const int part = drawing.find(words[0]);
            const auto way = ways.find(words.at(1));
            if (way == ways.end()) throw std::runtime_error("nothing moves \"" + words[1] + "\"");
            Line made{part, 0, 1, {}};
            if (words[1] == "blink" || words[1] == "wink") {
                for (std::size_t i = 2; i < words.size(); ++i) {
                    const double at = number(words[i]);
                    for (auto [later, shut] : {std::pair{-0.07, 0.0}, {0.0, -0.9}, {0.06, -0.9}, {0.17, 0.0}})
                        made.keys.points.emplace_back(at + later, shut);
                    if (words[1] == "blink") all.back().events.emplace_back("blink", at);
                }
            } else if (words.at(2) == "wave") {
                made.wave = {number(words.at(3)), 1, 0};
                for (std::size_t i = 4; i < words.size(); i += 2)
                    (words[i] == "times" ? made.wave.times : made.wave.late) = number(words.at(i + 1));
                made.wave.late *= made.wave.times / all.back().length; // seconds to turns
            } else {
                for (std::size_t i = 2; i < words.size(); ++i) {
                    const auto colon = words[i].find(':');
                    if (colon == std::string::npos)
                        throw std::runtime_error("\"" + words[i] + "\" is no time:value");
                    made.keys.points.emplace_back(number(words[i].substr(0, colon)),
                                                  number(words[i].substr(colon + 1)));
                }
                if (!std::ranges::is_sorted(made.keys.points, {}, &std::pair<double, double>::first))
                    throw std::runtime_error("times run backwards");
            }
            for (auto [target, sign] : way->second) {
                made.way = target, made.sign = sign;
                lines.back().push_back(made);
            }
        } catch (const std::exception& problem) {
            throw std::runtime_error("line " + std::to_string(row) + ": " + problem.what());
        }

    const int shadow =
        drawing.parts.size() > 1
            ? int(std::ranges::find(drawing.parts, "shadow", &Part::name) - drawing.parts.begin())
            : 0;
    for (std::size_t n = 0; n < all.size(); ++n) {
        Animation& animation = all[n];
        std::ranges::sort(animation.events, {}, &std::pair<std::string, double>::second);
        auto pose = [&](double time) {
            Pose pose(drawing.parts.size());
            for (const Line& line : lines[n]) pose[line.part][line.way] += line.at(time, animation.length);
            if (shadow < int(drawing.parts.size())) { // stays on the ground and shrinks under a jump
                const double jump = std::clamp(-pose[0][Y] / 300, 0.0, 1.0 / 3);
                pose[shadow][X] += pose[0][X];
                pose[shadow][WIDTH] += (1 + pose[0][WIDTH]) * (1 - jump) - 1;
            }
            return pose;
        };
        constexpr int steps = 6; // between two frames
        const int count = std::max(1, int(std::lround(animation.length * frameRate)));
        const double step = animation.length / (count * steps);
        std::vector<Loose> hanging = loose;
        // What goes on and on is caught in mid-swing, a gesture begins at rest.
        const bool cyclic =
            std::ranges::any_of(lines[n], [](const Line& line) { return line.keys.points.empty(); });
        const int rounds = loose.empty() || !cyclic ? 0 : 2;
        for (int i = 0; i <= (rounds + 1) * count * steps; ++i) {
            const int left = i - rounds * count * steps;
            if (loose.empty() && left % steps) continue;
            Pose now = pose(left < 0 ? std::fmod(i * step, animation.length) : left * step);
            if (!loose.empty()) swing(hanging, drawing, now, step, i == 0);
            if (left >= 0 && left % steps == 0) animation.frames.push_back(std::move(now));
        }
    }
}

} // namespace bundle
