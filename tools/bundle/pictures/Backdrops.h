#pragma once
#include "pictures/Cutout.h"
#include <string>

namespace bundle {

/// Colours and middle of what stands behind a portrait's thing: two dark tones and a bright one.
struct Backdrop {
    std::string far, near, ray;
    double x, y;
};

/// A few snips of paper round the light, picked for a card's type.
std::string backdrop(Chance& chance, const std::string& type, const Backdrop& colours);

} // namespace bundle
