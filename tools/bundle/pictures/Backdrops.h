#pragma once
#include "pictures/Cutout.h"
#include <string>

namespace bundle {

/// The light behind the thing that a portrait shows: two dark colours, a bright one, and its middle.
struct Backdrop {
    std::string far, near, ray;
    double x, y;
};

/// A few snips of paper round the light, picked for a card's type.
std::string backdrop(Chance& chance, const std::string& type, const Backdrop& colours);

} // namespace bundle
