#include "creatures/Figure.h"
#include "kit/Workshop.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <stdexcept>

namespace bundle {
namespace {

std::string rounded(double value, int digits) {
    char text[40];
    std::snprintf(text, sizeof text, "%.*f", digits, value);
    std::string out = text;
    while (out.back() == '0') out.pop_back();
    if (out.back() == '.') out.pop_back();
    return out == "-0" ? "0" : out;
}

/// Keeps the fewest keys between which straight lines stay close to the curve.
void thin(const std::vector<double>& values, std::size_t from, std::size_t to, double tolerance,
          std::vector<std::size_t>& kept) {
    double far = 0;
    std::size_t at = from;
    for (std::size_t i = from + 1; i < to; ++i) {
        const double straight =
            values[from] + (values[to] - values[from]) * double(i - from) / double(to - from);
        if (std::abs(values[i] - straight) > far) far = std::abs(values[i] - straight), at = i;
    }
    if (far > tolerance) {
        thin(values, from, at, tolerance, kept);
        thin(values, at, to, tolerance, kept);
    } else {
        kept.push_back(to);
    }
}

/// The items of a JSON list or map, each on a line of its own.
std::string lines(const std::vector<std::string>& items) {
    return items.empty() ? "" : fmt::format("\n{}", fmt::join(items, ",\n"));
}

/// How long one unit of the drawing is in the figure's file, before the game's code shrinks it.
double sizeOf(const Role& role) { return role.size * role.shrunk; }

/// Where a part's pivot rests, seen from the pivot of its parent.
std::pair<double, double> restingPlace(const Figure& figure, const Part& part) {
    const Part ground{}, &parent = part.parent < 0 ? ground : figure.drawing.parts[part.parent];
    const double size = sizeOf(figure.role),
                 rise = part.parent < 0 ? figure.role.rise * figure.role.shrunk : 0;
    return {(part.x - parent.x) * size, (parent.y - part.y) * size + rise};
}

/// Times are stored at the speed and from the moment at which the game plays the animation.
double storedTime(const Motion::Animation& animation, double seconds) {
    return animation.from + seconds * animation.played;
}

/// Which of the picture's 16 by 16 cells are empty: a number for each row, from the top, whose lowest bit is on
/// the left. A figure is not hit there.
std::string airText(const Image& image) {
    constexpr int cells = 16;
    constexpr std::uint32_t faint = 64; // a glow counts as air
    const auto isAir = [&](int column, int row) {
        for (int y = row * image.height / cells; y * cells < (row + 1) * image.height; ++y)
            for (int x = column * image.width / cells; x * cells < (column + 1) * image.width; ++x)
                if (image.at(x, y) >> 24 > faint) return false;
        return true;
    };
    std::vector<int> rows(cells);
    for (int row = 0; row < cells; ++row)
        for (int column = 0; column < cells; ++column) rows[row] |= isAir(column, row) << column;
    return fmt::format("{}", fmt::join(rows, ", "));
}

std::string boneText(const Figure& figure, std::size_t index) {
    const Part& part = figure.drawing.parts[index];
    const auto [x, y] = restingPlace(figure, part);
    std::string text = fmt::format(R"({{"name": "{}", "parent": {}, "x": {}, "y": {})", part.name,
                                   part.parent, rounded(x, 2), rounded(y, 2));
    if (part.alpha != 1) text += R"(, "alpha": )" + rounded(part.alpha, 3);
    if (const Cutting& cutting = figure.cuttings[index]; cutting.image.width) {
        const double size = sizeOf(figure.role), pixel = figure.role.shrunk / Figure::sharpness;
        const double width = cutting.image.width * pixel, height = cutting.image.height * pixel;
        text += fmt::format(R"(, "picture": [{}, {}, {}, {}], "air": [{}])",
                            rounded((cutting.left - part.x) * size, 2),
                            rounded((part.y - cutting.top) * size - height, 2), rounded(width, 2),
                            rounded(height, 2), airText(cutting.image));
    }
    return text + "}";
}

/// A curve for each way in which the part moves in that animation: the way's name, then times and values.
std::vector<std::string> curveTexts(const Figure& figure, const Motion::Animation& animation,
                                    std::size_t index) {
    const Part& part = figure.drawing.parts[index];
    const double size = sizeOf(figure.role);
    const auto [x, y] = restingPlace(figure, part);
    // In the game, y and turns grow the other way than in the drawing.
    const struct {
        Way way;
        const char* name;
        double factor, atRest, tolerance;
        int digits;
    } channels[] = {{X, "x", size, x, .08, 2},
                    {Y, "y", -size, y, .08, 2},
                    {TURN, "turn", -1, 0, .08, 2},
                    {WIDTH, "width", 1, 1, .0008, 4},
                    {HEIGHT, "height", 1, 1, .0008, 4},
                    {LEAN, "lean", -1, 0, .08, 2},
                    {ALPHA, "alpha", 1, part.alpha, .01, 3}};

    const std::size_t last = animation.frames.size() - 1;
    std::vector<std::string> curves;
    for (const auto& channel : channels) {
        std::vector<double> values;
        for (const Pose& frame : animation.frames)
            values.push_back(frame[index][channel.way] * channel.factor);
        if (std::ranges::none_of(values, [&](double value) { return std::abs(value) > channel.tolerance; }))
            continue;
        std::vector<std::size_t> kept{0};
        thin(values, 0, last, channel.tolerance, kept);
        std::vector<std::string> numbers;
        for (const std::size_t key : kept) {
            numbers.push_back(
                rounded(storedTime(animation, animation.length * double(key) / double(last)), 4));
            numbers.push_back(rounded(values[key] + channel.atRest, channel.digits));
        }
        curves.push_back(fmt::format(R"("{}": [{}])", channel.name, fmt::join(numbers, ", ")));
    }
    return curves;
}

std::string animationText(const Figure& figure, const Motion::Animation& animation) {
    std::vector<std::string> bones, events;
    for (std::size_t part = 0; part < figure.drawing.parts.size(); ++part)
        if (const auto curves = curveTexts(figure, animation, part); !curves.empty())
            bones.push_back(
                fmt::format(R"("{}": {{{}}})", figure.drawing.parts[part].name, fmt::join(curves, ", ")));
    for (const auto& [name, seconds] : animation.events)
        events.push_back(
            fmt::format(R"({{"name": "{}", "time": {}}})", name, rounded(storedTime(animation, seconds), 3)));
    return fmt::format(R"({{"name": "{}", "length": {}, "bones": {{{}}}, "events": [{}]}})", animation.name,
                       rounded(storedTime(animation, animation.length), 4), lines(bones),
                       fmt::join(events, ", "));
}

} // namespace

std::vector<Role> readCast(const std::filesystem::path& folder) {
    std::vector<Role> cast;
    for (auto& row : readTable(folder / "cast.txt")) {
        Role role{row.at(0), row.at(1), std::stod(row.at(2)),
                  row.size() > 3 && !row[3].empty() ? std::stod(row[3]) : 0};
        if (const auto at = row[2].find("at "); at != std::string::npos)
            role.shrunk = std::stod(row[2].substr(at + 3));
        std::string words = row.size() > 4 ? row[4] + " " : "";
        for (std::size_t at = 0, end; (end = words.find(' ', at)) != std::string::npos; at = end + 1) {
            const auto equals = words.find('=', at);
            if (equals < end)
                role.colours[words.substr(at, equals - at)] = words.substr(equals + 1, end - equals - 1);
        }
        cast.push_back(std::move(role));
    }
    return cast;
}

Tokens creatureTokens(const std::filesystem::path& assets) {
    Tokens tokens = Palette(assets / "palette.txt").all();
    for (auto& row : readTable(assets / "creatures/colours.txt")) tokens[row.at(0)] = row.at(1);
    tokens["light"] = readText(assets / "creatures/light.svg");
    tokens["firelight"] = readText(assets / "creatures/firelight.xml");
    return tokens;
}

std::string Role::paint(const std::string& svg, Tokens tokens) const {
    for (auto& [name, colour] : colours) tokens[name] = tokens.contains(colour) ? tokens[colour] : colour;
    // The first pass puts in the light, the second the colours that the light names.
    return fill(fill(svg, tokens), tokens);
}

Figure::Figure(const Role& newRole, const std::filesystem::path& folder, const Tokens& tokens)
    : role(newRole), drawing(role.paint(readText(folder / (role.drawing + ".svg")), tokens)),
      motion(readText(folder / (role.drawing + ".txt")), drawing), cuttings(drawing.parts.size()) {}

std::string Figure::skeleton() const {
    std::vector<std::string> bones, animations;
    for (std::size_t part = 0; part < drawing.parts.size(); ++part) bones.push_back(boneText(*this, part));
    for (const Motion::Animation& animation : motion.animations())
        animations.push_back(animationText(*this, animation));
    return fmt::format("{{\n\"bones\": [{}],\n\"drawing order\": [{}],\n\"animations\": [{}]\n}}\n",
                       lines(bones), fmt::join(drawing.order, ", "), lines(animations));
}

} // namespace bundle
