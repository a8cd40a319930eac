#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace bundle {

using Tokens = std::map<std::string, std::string, std::less<>>;

/// The colours of assets/palette.txt.
class Palette {
public:
    explicit Palette(const std::filesystem::path& table);

    /// A colour by its name, or as it is written: "#ff8800".
    const std::string& operator[](const std::string& name) const;
    /// The colours of a group: "red" gives deep, body, lit, accent.
    Tokens group(std::string_view name) const;

    std::string mix(const std::string& a, const std::string& b, double share) const;
    /// The same hue as if a lamp stood behind it.
    std::string glowing(const std::string& name, double lightness = 0.6) const;

    const Tokens& all() const { return colours; }

private:
    Tokens colours;
};

/// Replaces every {{name}} in a drawing by its token; a name without one is an error.
std::string fill(std::string_view drawing, const Tokens& tokens, const Tokens& more = {});

} // namespace bundle
