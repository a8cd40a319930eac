#pragma once
#include "creatures/Drawing.h"
#include <array>
#include <map>
#include <string>
#include <vector>

namespace bundle {

/// How a creature moves, as its text beside the drawing says:
///
///     loose tail 1.4 .2            hangs loosely: swings 1.4 times a second, and loses a fifth each time
///
///     [idle] 3.2                   an animation of so many seconds
///     body height wave .02         2% taller and back, once; "times 2" more often, "late .3" later
///     claw turn 0:0 .4:-20 1:0     a gesture: seconds and values, with soft changes between them
///     eyes blink 1.1 2.8           shuts them, and names the event "blink"
///     event crash .5               any other event, and its time
///
/// Values are changes to the drawing: x and y in its pixels (y downward), turn and lean in degrees clockwise,
/// width, height, size, squash (low and broad) and alpha in shares of one. Lines about one thing add up.
/// `[idle] 3.2 played .6` is for code that plays it at 0.6 of its speed, `from .9` for a start there.
enum Way { X, Y, TURN, WIDTH, HEIGHT, LEAN, ALPHA, WAYS };

using Pose = std::vector<std::array<double, WAYS>>; // for each part of the drawing

struct Keys {
    std::vector<std::pair<double, double>> points;
    double at(double time) const; // a soft curve, never beyond the neighbouring points
};

struct Wave {
    double amount, times, late;
};

class Motion {
public:
    struct Animation {
        std::string name;
        double length; // seconds, as seen
        double played = 1, from = 0;
        std::vector<std::pair<std::string, double>> events;
        std::vector<Pose> frames; // evenly spread, the first at 0 and the last at its length
    };
    static constexpr int frameRate = 60;

    Motion(const std::string& text, const Drawing& drawing);
    const std::vector<Animation>& animations() const { return all; }

private:
    std::vector<Animation> all;
};

/// Where a part's paper lies: x' = a x + b y + dx, y' = c x + d y + dy.
struct Place {
    double a = 1, b = 0, c = 0, d = 1, dx = 0, dy = 0;
    std::array<double, 2> move(double x, double y) const { return {a * x + b * y + dx, c * x + d * y + dy}; }
};

std::vector<Place> places(const Drawing& drawing, const Pose& pose);

} // namespace bundle
