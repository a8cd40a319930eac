#pragma once
#include "pictures/Painter.h"
#include <string>
#include <vector>

namespace bundle {

/// One layer of a recipe: what to draw, its words in order and its `name=value` words.
struct Layer {
    std::string what;
    std::vector<std::string> words;
    Tokens named;

    std::string word(std::size_t i, const std::string& otherwise = "") const {
        return i < words.size() ? words[i] : otherwise;
    }
    std::string text(std::string_view name, const std::string& otherwise = "") const;
    double value(std::string_view name, double otherwise) const;
};

/// A whole SVG document from a recipe, the language of the tables in assets/tables.
///
/// Layers stand from back to front with " + " between them:
///
///     panel + icon old-lantern steel fit=90 at=0,-12 + glow flame show=0.4
///
/// A layer is a drawing: `panel` of assets/pictures, `scenes/hearth`, `creatures/snuffer`. Its {{tokens}} are
/// given as name=value, `of=red` gives a card colour's or a rarity's, `layer=NAME` takes one group of it,
/// `whole=1` fits it in unstretched, `whole=cover` fills the canvas with it. Or it is one of the words of
/// Recipe.cpp and Effects.cpp. A creature takes `pose=arm-near:-40,head:8` (Pose.h). Where it stands:
///
///     box=x,y,w,h   fills that part of the canvas instead of all of it
///     at=x,y        moved; scale=f and turn=degrees about the middle; flip=x mirrored
///     cut=n,c       nothing nearer to the canvas's edge than n, nor in its corners of size c
///     window=type   cut out as the portrait of such a card
///     show=f        opacity
///     tint=colour   white becomes that colour
std::string page(Painter& painter, const std::string& recipe, int width, int height, const std::string& seed);

} // namespace bundle
