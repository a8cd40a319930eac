#include "pictures/Boards.h"
#include <algorithm>

namespace bundle {
namespace {

/// A rectangle as blunt scissors leave it: corners cut, no two sides quite parallel.
struct Cut {
    double left, top, right, bottom, corner, notch;
    double wobble[8];

    Cut(Chance& chance, double left, double top, double right, double bottom, double corner, double notch)
        : left(left), top(top), right(right), bottom(bottom), corner(corner), notch(notch) {
        for (double& w : wobble) w = chance.between(0, std::min(0.34 * corner, 5.0));
    }

    /// The outline, moved inwards by `in`; `foot` leaves more at the bottom.
    Outline inside(double in, double foot = 0) const {
        const double l = left + in, t = top + in, r = right - in, b = bottom - in - foot,
                     c = std::max(corner - in * 0.5, 2.0), *w = wobble;
        const double middle = (t + b) / 2, step = notch * 0.9;
        Outline points{{l + c + w[0], t + w[1] * 0.6}, {r - c - w[2], t}, {r, t + c - w[3] * 0.5}};
        if (notch > 0)
            points.insert(points.end(), {{r - notch, middle - w[4]}, {r - w[5] * 0.5, middle + step}});
        points.insert(points.end(), {{r - w[5] * 0.4, b - c + w[6]},
                                     {r - c, b - w[7] * 0.6},
                                     {l + c - w[4], b},
                                     {l + w[2] * 0.4, b - c}});
        if (notch > 0) points.insert(points.end(), {{l + notch, middle + w[1]}, {l, middle - step}});
        points.push_back({l, t + c});
        return points;
    }
};

std::string edged(const Outline& points, const std::string& fill, const std::string& stroke, double line) {
    return svg("<path fill='{}' stroke='{}' stroke-width='{}' stroke-linejoin='round' d='{}'/>", fill, stroke,
               line, pathOf(points));
}

struct Board {
    Painter& painter;
    const Layer& layer;
    double width, height, small, line, corner, notch;
    Cut cut;

    Board(Painter& painter, const Layer& layer, double width, double height, Chance chance)
        : painter(painter), layer(layer), width(width), height(height), small(std::min(width, height)),
          line(layer.value("line", small < 90 ? 3 : 5)),
          corner(layer.value("corner", std::clamp(small * 0.12, 5.0, 26.0))), notch(layer.value("notch", 0)),
          cut(chance, layer.value("pad", 2) + line / 2, layer.value("pad", 2) + line / 2,
              width - layer.value("pad", 2) - line / 2, height - layer.value("pad", 2) - line / 2, corner,
              notch) {}

    std::string colour(std::string_view name, const char* otherwise) const {
        return painter.palette[layer.text(name, otherwise)];
    }

    /// A nail for each corner, `in` from the edges, or one for each end if `ends` is set.
    std::string nails(double in, const std::string& paint, const std::string& edge, bool ends = false) const {
        const double r = small < 130 ? 3 : 5;
        std::string path;
        for (double x : {cut.left + in, cut.right - in})
            for (double y : ends ? std::vector{height / 2 + 1} : std::vector{cut.top + in, cut.bottom - in})
                path += pathOf({{x - r, y - r * 0.4},
                                {x, y - r},
                                {x + r, y},
                                {x + r * 0.2, y + r},
                                {x - r * 0.8, y + r * 0.7}});
        return svg("<path fill='{}' stroke='{}' stroke-width='2' d='{}'/>", paint, edge, path);
    }

    std::string plank() const {
        const double push = layer.value("push", 0),
                     foot = layer.value("foot", std::clamp(small * 0.1, 3.0, 11.0)) - push * 0.6;
        Cut moved = cut;
        moved.top += push;
        const Outline face = moved.inside(line * 0.4, foot);
        const std::string lit =
            svg("<path fill='none' stroke='{}' stroke-width='{}' d='M{} {}V{}H{}'/>",
                colour("lit", "#f4c478"), std::clamp(small * 0.09, 4.0, 10.0), moved.left,
                moved.top + (moved.bottom - moved.top) * 0.55, moved.top, moved.right - corner);
        std::string out = edged(cut.inside(0), painter.palette["ink"], colour("edge", "ink"), line);
        out += shape(moved.inside(line * 0.4), colour("shade", "#7c431c")) +
               shape(face, colour("metal", "#b8702c")) + painter.clipped(lit, pathOf(face));
        if (layer.text("nails", "1") != "0")
            out += nails(std::max(corner + 6, 16 + notch), painter.palette["ink"], "none", height < width);
        return out;
    }

    std::string paper() const {
        const double rim = layer.value("rim", std::clamp(small * 0.05, 3.0, 9.0));
        const Outline slab = cut.inside(0);
        const std::string edges = shape({{cut.left, cut.top},
                                         {cut.right * 0.93, cut.top},
                                         {cut.left + rim * 2, cut.bottom * 0.9},
                                         {cut.left, cut.bottom}},
                                        colour("lit", "straw")) +
                                  shape({{cut.right, cut.top + height * 0.1},
                                         {cut.right, cut.bottom},
                                         {cut.left + width * 0.05, cut.bottom},
                                         {cut.right - rim * 2, cut.bottom - rim * 2}},
                                        colour("deep", "dusk"));
        std::string out = edged(slab, colour("slab", "haze"), painter.palette["ink"], line) +
                          painter.clipped(edges, pathOf(slab));
        out += shape(cut.inside(rim), colour("face", "cave"));
        if (layer.text("nails", "0") != "0")
            out += nails(corner + rim + 8, colour("lit", "straw"), painter.palette["ink"]);
        return out;
    }
};

} // namespace

std::string board(Painter& painter, const Layer& layer, double width, double height,
                  const std::string& seed) {
    const Board board(painter, layer, width, height, Chance(layer.text("seed", seed)));
    return layer.what == "plank" ? board.plank() : board.paper();
}

} // namespace bundle
