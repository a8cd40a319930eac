#pragma once
#include "kit/Palette.h"
#include "pictures/Markup.h"
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

namespace bundle {

/// Paints icons, drawings and two colours into the game's pictures. Everything comes back as SVG markup.
///
/// Everything is cut from dark paper and lit by one lantern at the upper left: edges that face it get a thin
/// warm strip, edges that face away a thin cool one.
class Painter {
public:
    Painter(const std::filesystem::path& assets, const std::filesystem::path& icons);

    const Palette palette;

    struct Size {
        double width = 0, height = 0;
    };
    /// Canvas of a drawing in assets/pictures, scenes or creatures.
    Size sizeOf(const std::string& drawing) const;
    bool hasDrawing(const std::string& name) const { return drawings.contains(name); }
    bool hasIcon(const std::string& name) const { return icons.contains(name); }
    /// The inside of a drawing with its {{tokens}} replaced. `layer`: only the group or path of that id.
    std::string drawing(const std::string& name, const Tokens& tokens = {}, const std::string& layer = "");
    /// A creature with its feet on the point.
    std::string standing(const std::string& name, const std::string& pose, double x, double y, double size);

    struct Look {
        double fit = 68; // pixels of the canvas that the thing fills
        double line = 3; // outline and lit strips in pixels of the canvas
        double rim = 2.2;
        double coarse = 7;  // tolerance of the cuts
        double crumb = 700; // pieces with a smaller area are left out
        std::string seed;
    };
    /// A lit icon in the middle of a square canvas; `inside` shows through its holes.
    std::string icon(const std::string& name, const std::string& main, const std::string& inside,
                     double canvas, const Look& look);
    /// An icon's silhouette in one colour: `line` wider all round with its holes filled, or exact with 0.
    std::string silhouette(const std::string& name, const std::string& colour, double canvas,
                           const Look& look);

    /// An icon as a child draws it: crayon lines, half filled in.
    std::string sketch(const std::string& name, const std::string& colour, double canvas, const Look& look);

    /// A card's picture, 250 x 190. Its backdrop, ground, tilt and place vary with the card's id.
    struct Portrait {
        std::string card, type, icon, main, ground, inside;
        std::string behind;   // a large dim icon in the back
        std::string somebody; // markup of who stands on the left; the thing makes room
    };
    std::string portrait(const Portrait& wish);
    /// Path of the window in a card type's frame, on the card's canvas; the portrait stands at (131, 89).
    std::string window(const std::string& type) const;

    /// A potion, 64 x 64. `belly` is one of our bottles, or an icon whose silhouette becomes one; `layer` is
    /// a layer of potion.svg.
    std::string potion(const std::string& belly, const Tokens& colours, const std::string& layer);

    /// Shows only what lies inside of a path.
    std::string clipped(const std::string& markup, const std::string& path,
                        const std::string& transform = "");

    /// A name for definitions that no other part of the page has.
    std::string freshId() { return "p" + std::to_string(++ids) + "-"; }
    /// Starts a page: the same calls give the same names again.
    void newPage() { ids = 0; }

private:
    struct Drawing {
        Size size;
        double left, top; // moves its contents to 0, 0
        std::string inside;
    };
    std::map<std::string, Drawing> drawings;
    std::string light; // what lights the parts of creatures
    std::unordered_map<std::string, std::string> icons;
    int ids = 0;

    Cutout cutIcon(const std::string& name, double coarse, double crumb, const std::string& seed) const;
    std::string litIcon(const Cutout& shape, const std::string& main, const std::string& inside, double line,
                        double rim, const std::string& seed);
};

} // namespace bundle
