#include "creatures/Motion.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>
#include <stdexcept>
#include <utility>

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
    double turn = 0, spin = 0; // how far it is from its place, in radians, and how fast it turns
    bool moving = false;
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

/// Moves what hangs loosely by one small step: it lags behind its parent and swings on.
void swing(std::vector<Loose>& loose, const Drawing& drawing, Pose& pose, double step) {
    // A loose part that hangs from another comes later in the list, so the other has swung already.
    for (Loose& item : loose) {
        const Part& part = drawing.parts[item.part];
        const std::vector<Place> now = places(drawing, pose);
        const Place& parent = now[part.parent];
        const auto pivot = parent.move(part.x, part.y);
        const double angle = std::atan2(parent.c, parent.a);
        if (!std::exchange(item.moving, true)) item.lastAngle = angle, item.lastPivot = pivot;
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

namespace {

/// "claw turn 0:0 .4:-20 1:0", "body height wave .02 late .3" or "eyes blink 1.1 2.8".
std::vector<Line> readLine(const std::vector<std::string>& words, const Drawing& drawing,
                           Motion::Animation& animation) {
    const std::string& how = words.at(1);
    const auto way = ways.find(how);
    if (way == ways.end()) throw std::runtime_error("nothing moves \"" + how + "\"");
    Line line{drawing.find(words[0]), 0, 1, {}};
    auto& points = line.keys.points;
    if (how == "blink" || how == "wink") {
        for (std::size_t i = 2; i < words.size(); ++i) {
            const double at = number(words[i]);
            for (auto [later, shut] : {std::pair{-0.07, 0.0}, {0.0, -0.9}, {0.06, -0.9}, {0.17, 0.0}})
                points.emplace_back(at + later, shut);
            if (how == "blink") animation.events.emplace_back("blink", at);
        }
    } else if (words.at(2) == "wave") {
        line.wave = {number(words.at(3)), 1, 0};
        for (std::size_t i = 4; i < words.size(); i += 2)
            (words[i] == "times" ? line.wave.times : line.wave.late) = number(words.at(i + 1));
        if (line.wave.times != std::round(line.wave.times)) throw std::runtime_error("a wave breaks off");
        line.wave.late *= line.wave.times / animation.length; // seconds to turns
    } else {
        for (std::size_t i = 2; i < words.size(); ++i) {
            const auto colon = words[i].find(':');
            if (colon == std::string::npos) throw std::runtime_error("\"" + words[i] + "\" is no time:value");
            points.emplace_back(number(words[i].substr(0, colon)), number(words[i].substr(colon + 1)));
        }
    }
    for (std::size_t i = 1; i < points.size(); ++i)
        if (points[i].first <= points[i - 1].first) throw std::runtime_error("times run backwards");
    std::vector<Line> lines;
    for (auto [target, sign] : way->second) {
        line.way = target, line.sign = sign;
        lines.push_back(line);
    }
    return lines;
}

/// Takes the animation's frames one by one.
void film(Motion::Animation& animation, const std::vector<Line>& lines, std::vector<Loose> loose,
          const Drawing& drawing) {
    std::ranges::sort(animation.events, {}, &std::pair<std::string, double>::second);
    const auto shadow =
        std::size_t(std::ranges::find(drawing.parts, "shadow", &Part::name) - drawing.parts.begin());
    const auto pose = [&](double time) {
        Pose pose(drawing.parts.size());
        for (const Line& line : lines) pose[line.part][line.way] += line.at(time, animation.length);
        if (shadow < pose.size()) { // stays on the ground and shrinks under a jump
            const double jump = std::clamp(-pose[0][Y] / 300, 0.0, 1.0 / 3);
            pose[shadow][X] += pose[0][X];
            pose[shadow][WIDTH] += (1 + pose[0][WIDTH]) * (1 - jump) - 1;
        }
        return pose;
    };
    constexpr int steps = 6; // steps of the swinging in each frame
    const int count = std::max(1, int(std::lround(animation.length * Motion::frameRate))) * steps;
    const double step = animation.length / count;
    // An animation that goes on and on starts in mid-swing, a gesture at rest.
    const bool goesOn = std::ranges::any_of(lines, [](const Line& line) { return line.keys.points.empty(); });
    for (int i = goesOn && !loose.empty() ? -2 * count : 0; i <= count; ++i) {
        Pose now = pose((i < 0 ? (i + 2 * count) % count : i) * step);
        swing(loose, drawing, now, step);
        if (i >= 0 && i % steps == 0) animation.frames.push_back(std::move(now));
    }
}

} // namespace

Motion::Motion(const std::string& text, const Drawing& drawing) {
    std::vector<Loose> loose;
    std::vector<std::vector<Line>> lines; // of each animation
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
            if (words[0] == "loose")
                loose.push_back({drawing.find(words.at(1)), number(words.at(2)), number(words.at(3))});
            else if (all.empty())
                throw std::runtime_error("no animation yet");
            else if (words[0] == "event")
                for (std::size_t i = 2; i < words.size(); ++i)
                    all.back().events.emplace_back(words[1], number(words[i]));
            else
                for (Line& made : readLine(words, drawing, all.back()))
                    lines.back().push_back(std::move(made));
        } catch (const std::exception& problem) {
            throw std::runtime_error("line " + std::to_string(row) + ": " + problem.what());
        }
    for (std::size_t i = 0; i < all.size(); ++i) film(all[i], lines[i], loose, drawing);
}

} // namespace bundle
