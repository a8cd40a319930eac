#include "creatures/Figure.h"
#include "kit/Workshop.h"
#include <cmath>
#include <cstdio>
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
    return fill(fill(svg, tokens), tokens); // the light that a drawing asks for has colours too
}

Figure::Figure(const Role& newRole, const std::filesystem::path& folder, const Tokens& tokens)
    : role(newRole), drawing(role.paint(readText(folder / (role.drawing + ".svg")), tokens)),
      motion(readText(folder / (role.drawing + ".txt")), drawing), cuttings(drawing.parts.size()) {}

std::string Figure::skeleton() const {
    struct Channel {
        Way way;
        const char* name;
        double factor, offset, tolerance;
        int digits;
    };
    const double size = role.size * role.shrunk, rise = role.rise * role.shrunk;
    // The game's y and turns grow the other way.
    const Channel channels[] = {{X, "x", size, 0, .08, 2},          {Y, "y", -size, 0, .08, 2},
                                {TURN, "turn", -1, 0, .08, 2},      {WIDTH, "width", 1, 1, .0008, 4},
                                {HEIGHT, "height", 1, 1, .0008, 4}, {LEAN, "lean", -1, 0, .08, 2},
                                {ALPHA, "alpha", 1, 0, .01, 3}};
    const auto corner = [&](const Part& part) {
        const Part ground{}, &parent = part.parent < 0 ? ground : drawing.parts[part.parent];
        return std::pair{(part.x - parent.x) * size,
                         (parent.y - part.y) * size + (part.parent < 0 ? rise : 0)};
    };

    std::string text = "{\n\"bones\": [";
    for (std::size_t i = 0; i < drawing.parts.size(); ++i) {
        const Part& part = drawing.parts[i];
        const auto [x, y] = corner(part);
        text += (i ? ",\n" : "\n") +
                ("{\"name\": \"" + part.name + "\", \"parent\": " + std::to_string(part.parent)) +
                ", \"x\": " + rounded(x, 2) + ", \"y\": " + rounded(y, 2);
        if (part.alpha != 1) text += ", \"alpha\": " + rounded(part.alpha, 3);
        if (const Cutting& cutting = cuttings[i]; cutting.image.width) {
            const double pixel = role.shrunk / sharpness;
            const double width = cutting.image.width * pixel, height = cutting.image.height * pixel;
            text += ", \"picture\": [" + rounded((cutting.left - part.x) * size, 2) + ", " +
                    rounded((part.y - cutting.top) * size - height, 2) + ", " + rounded(width, 2) + ", " +
                    rounded(height, 2) + "]";
        }
        text += "}";
    }
    text += "],\n\"drawing order\": [";
    for (std::size_t i = 0; i < drawing.order.size(); ++i)
        text += (i ? ", " : "") + std::to_string(drawing.order[i]);
    text += "],\n\"animations\": [";

    const char* nextAnimation = "\n";
    for (const Motion::Animation& animation : motion.animations()) {
        // Stored at the speed and from the time at which the game plays it.
        const auto stored = [&](double seconds) { return animation.from + seconds * animation.played; };
        const std::size_t last = animation.frames.size() - 1;
        text += nextAnimation + ("{\"name\": \"" + animation.name + "\", \"length\": ") +
                rounded(stored(animation.length), 4) + ", \"bones\": {";
        nextAnimation = ",\n";
        const char* nextBone = "\n";
        for (std::size_t part = 0; part < drawing.parts.size(); ++part) {
            std::string curves;
            for (const Channel& channel : channels) {
                std::vector<double> values;
                bool moves = false;
                for (const Pose& frame : animation.frames) {
                    values.push_back(frame[part][channel.way] * channel.factor);
                    moves |= std::abs(values.back()) > channel.tolerance;
                }
                if (!moves) continue;
                std::vector<std::size_t> kept{0};
                thin(values, 0, last, channel.tolerance, kept);
                double offset = channel.offset;
                if (channel.way == X) offset = corner(drawing.parts[part]).first;
                if (channel.way == Y) offset = corner(drawing.parts[part]).second;
                if (channel.way == ALPHA) offset = drawing.parts[part].alpha;
                curves += (curves.empty() ? "\"" : ", \"") + std::string(channel.name) + "\": [";
                for (std::size_t key : kept)
                    curves += (key ? ", " : "") +
                              rounded(stored(animation.length * double(key) / double(last)), 4) + ", " +
                              rounded(values[key] + offset, channel.digits);
                curves += "]";
            }
            if (curves.empty()) continue;
            text += nextBone + ("\"" + drawing.parts[part].name + "\": {") + curves + "}";
            nextBone = ",\n";
        }
        text += "}, \"events\": [";
        for (std::size_t i = 0; i < animation.events.size(); ++i)
            text += (i ? ", " : "") + ("{\"name\": \"" + animation.events[i].first + "\", \"time\": ") +
                    rounded(stored(animation.events[i].second), 3) + "}";
        text += "]}";
    }
    return text + "]\n}\n";
}

} // namespace bundle
