#pragma once
#include "kit/Image.h"
#include "kit/Workshop.h"
#include <string>
#include <vector>

namespace bundle {

/// What becomes of a region's empty parts. The ".atlas" file keeps the full size, and the offset in it.
enum class Air {
    Kept,
    Trimmed, // the empty border is cut away
    Cut      // the picture falls into pieces of one name, with no more air than one pixel round each
};

struct Region {
    std::string name;
    Image image;
    Air air = Air::Kept;
};

struct AtlasStyle {
    int page = 2048; // most pixels a side: small graphics chips take no more
    Alpha alpha = Alpha::Straight;
};

/// Names of the pages that an atlas "folder/name.atlas" can have: "name.png", "name2.png", …
std::string pageName(const std::string& atlas, int page);

/// Packs the regions in their order, page by page, and writes "name.atlas" with its pages beside it.
/// Returns the number of pages.
int writeAtlas(const std::filesystem::path& atlas, const std::vector<Region>& regions, AtlasStyle style = {});

} // namespace bundle
