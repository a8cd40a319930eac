#pragma once
#include "kit/Image.h"
#include <string>
#include <vector>

namespace bundle {

/// A piece of paper that turns about its pivot. Coordinates are the drawing's: y grows downward, 0,0 lies
/// between the feet.
struct Part {
    std::string name;
    int parent = -1; // an earlier part, or -1 for the ground
    double x = 0, y = 0;
    double alpha = 1;
    double heart[2] = {}; // about where its weight is
    std::string markup;
};

/// A creature in its parts. Each is a group that begins a line: `<g id=… data-parent=… data-pivot="x y">`.
struct Drawing {
    /// Whatever a part hangs from comes before it. The first part is the whole creature, "root".
    std::vector<Part> parts;
    std::vector<int> order; // from back to front
    std::string style;      // the light, and what else stands before the first part
    double box[4] = {};     // left, top, width, height

    explicit Drawing(const std::string& svg);
    int find(const std::string& name) const;
};

/// A part as the lantern lights it, cut to what can be seen.
struct Cutting {
    Image image;
    double left = 0, top = 0; // in the drawing
};

Cutting cutOut(const Drawing& drawing, int part, double pixels);

} // namespace bundle
