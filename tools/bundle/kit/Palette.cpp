#include "kit/Palette.h"
#include "kit/Workshop.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace bundle {
namespace {

using Rgb = std::array<double, 3>;

Rgb parse(const std::string& colour) {
    if (colour == "#fff") return {255, 255, 255};
    unsigned value = 0;
    if (colour.size() != 7 || std::sscanf(colour.c_str(), "#%6x", &value) != 1)
        throw std::runtime_error("no such colour: " + colour);
    return {double(value >> 16), double(value >> 8 & 255), double(value & 255)};
}

std::string text(const Rgb& colour) {
    char out[8];
    auto whole = [&](int i) { return unsigned(std::clamp(std::lround(colour[i]), 0l, 255l)); };
    std::snprintf(out, sizeof out, "#%02x%02x%02x", whole(0), whole(1), whole(2));
    return out;
}

} // namespace

Palette::Palette(const std::filesystem::path& table) {
    for (auto& row : readTable(table)) colours[row.at(0)] = row.at(1);
}

const std::string& Palette::operator[](const std::string& name) const {
    auto found = colours.find(name);
    return found == colours.end() ? name : found->second;
}

Tokens Palette::group(std::string_view name) const {
    Tokens found;
    const std::string prefix = std::string(name) + ".";
    for (auto i = colours.lower_bound(prefix); i != colours.end() && i->first.starts_with(prefix); ++i)
        found[i->first.substr(prefix.size())] = i->second;
    if (found.empty()) throw std::runtime_error("no such colours: " + std::string(name));
    return found;
}

std::string Palette::mix(const std::string& a, const std::string& b, double share) const {
    Rgb from = parse((*this)[a]), to = parse((*this)[b]);
    for (int i = 0; i < 3; ++i) from[i] += (to[i] - from[i]) * share;
    return text(from);
}

std::string Palette::glowing(const std::string& name, double lightness) const {
    const Rgb rgb = parse((*this)[name]);
    const double high = std::ranges::max(rgb) / 255, low = std::ranges::min(rgb) / 255,
                 middle = (high + low) / 2;
    if (high == low) return text({lightness * 255, lightness * 255, lightness * 255});
    double saturation = (high - low) / (middle <= 0.5 ? high + low : 2 - high - low);
    saturation = std::min(1.0, saturation * 1.25);
    // Each channel keeps its place between the darkest and the brightest; only those two move.
    const double reach = saturation * std::min(lightness, 1 - lightness);
    Rgb out;
    for (int i = 0; i < 3; ++i)
        out[i] = 255 * (lightness - reach + 2 * reach * (rgb[i] / 255 - low) / (high - low));
    return text(out);
}

std::string fill(std::string_view drawing, const Tokens& tokens, const Tokens& more) {
    std::string out;
    for (std::size_t at = 0;;) {
        const auto open = drawing.find("{{", at);
        out += drawing.substr(at, open - at);
        if (open == std::string_view::npos) return out;
        const auto close = drawing.find("}}", open);
        const auto name = drawing.substr(open + 2, close - open - 2);
        auto found = more.find(name);
        if (found == more.end() && (found = tokens.find(name)) == tokens.end())
            throw std::runtime_error("nothing stands for {{" + std::string(name) + "}}");
        out += found->second;
        at = close + 2;
    }
}

} // namespace bundle
