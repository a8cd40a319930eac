#pragma once
#include "kit/Chance.h"
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace bundle {

struct Point {
    double x = 0, y = 0;
};
using Outline = std::vector<Point>;

std::string pathOf(const Outline& points);

/// An icon as if cut out of paper: its curves become short straight edges, and tiny pieces are left out.
struct Cutout {
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    std::string shape, solid;        // path data; `solid` has its holes filled
    std::string hull;                // path data of the outer outlines, without holes
    std::string litEdges, deepEdges; // edges that face the lantern (upper left), and those that face away
    double width() const { return right - left; }
    double height() const { return bottom - top; }
};

/// `body` is the icon's markup on a 512 x 512 canvas. A larger tolerance makes fewer and longer cuts.
Cutout cut(std::string_view body, double tolerance = 5, double crumb = 300, std::string_view seed = "");

} // namespace bundle
