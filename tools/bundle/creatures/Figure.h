#pragma once
#include "creatures/Drawing.h"
#include "creatures/Motion.h"
#include "kit/Palette.h"
#include <string>
#include <vector>

namespace bundle {

/// A row of the cast: `file | drawing | size | rise | colours`.
struct Role {
    std::string file; // in the bundle, without ".atlas" and ".json"; or a still picture, "….png"
    std::string drawing;
    double size = 1;   // the drawing's scale; for a still picture, its pixels for each unit of the drawing
    double rise = 0;   // of the feet above the place where the game puts the figure
    double shrunk = 1; // how much the game's code shrinks it: "1.2 at 2" is drawn at half the size
    Tokens colours;    // for a drawing that several share: "wool=brick"

    /// The drawing in the colours of the palette and in those of this role.
    std::string paint(const std::string& svg, Tokens tokens) const;
};

std::vector<Role> readCast(const std::filesystem::path& folder);

/// A creature with everything the bundle needs of it.
struct Figure {
    Role role;
    Drawing drawing;
    Motion motion;
    std::vector<Cutting> cuttings;           // for each part; filled by cut
    static constexpr double sharpness = 1.5; // pixels of the atlas for each pixel of a screen 1080 high

    Figure(const Role& role, const std::filesystem::path& folder, const Tokens& colours);
    void cut(int part) { cuttings[part] = cutOut(drawing, part, role.size * sharpness); }
    std::string skeleton() const; // the text of the ".json"
};

/// The palette with the creatures' own colours over it, and the light that falls on them.
Tokens creatureTokens(const std::filesystem::path& assets);

} // namespace bundle
