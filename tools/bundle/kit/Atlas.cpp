#include "kit/Atlas.h"
#include <algorithm>
#include <stdexcept>

namespace bundle {
namespace {

constexpr int gap = 2; // between regions, so that filtering never reaches a neighbour

struct Box {
    int left = 0, top = 0, right = 0, bottom = 0;
    int width() const { return right - left; }
    int height() const { return bottom - top; }
};

/// The part of `within` that is to be seen, with one pixel of air to fade into. Empty where nothing is.
Box visible(const Image& image, const Box& within) {
    Box box{image.width, image.height, 0, 0};
    const int top = std::max(0, within.top - 1), bottom = std::min(image.height, within.bottom + 1);
    const int left = std::max(0, within.left - 1), right = std::min(image.width, within.right + 1);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            if (image.at(x, y) >> 24)
                box = {std::min(box.left, x - 1), std::min(box.top, y - 1), std::max(box.right, x + 2),
                       std::max(box.bottom, y + 2)};
    return {std::max(box.left, within.left), std::max(box.top, within.top), std::min(box.right, within.right),
            std::min(box.bottom, within.bottom)};
}

/// Cuts an image into boxes that leave out its empty cells. A box is a row of cells, or several rows that
/// begin and end at the same columns.
std::vector<Box> cut(const Image& image) {
    constexpr int cell = 32, most = 31 * cell; // two such pieces stand side by side on a page
    std::vector<Box> pieces;
    for (int y = 0; y < image.height; y += cell) {
        for (int x = 0; x < image.width;) {
            Box run{x, y, x, std::min(y + cell, image.height)};
            const auto grows = [&] {
                const Box next{run.right, y, std::min(run.right + cell, image.width), run.bottom};
                return run.width() < most && next.width() > 0 && visible(image, next).width() > 0;
            };
            while (grows()) run.right = std::min(run.right + cell, image.width);
            x = std::max(run.right, x + cell);
            if (run.width() == 0) continue;
            const auto joined = std::ranges::find_if(pieces, [&](const Box& box) {
                return box.bottom == y && box.left == run.left && box.right == run.right;
            });
            if (joined == pieces.end())
                pieces.push_back(run);
            else
                joined->bottom = run.bottom;
        }
    }
    for (Box& piece : pieces) piece = visible(image, piece);
    return pieces;
}

/// The parts of a region's image that must be packed.
std::vector<Box> piecesOf(const Region& region) {
    const Box whole{0, 0, region.image.width, region.image.height};
    if (region.air == Air::Kept) return {whole};
    std::vector<Box> pieces =
        region.air == Air::Cut ? cut(region.image) : std::vector{visible(region.image, whole)};
    if (pieces.empty() || pieces[0].width() <= 0) return {{0, 0, 1, 1}};
    return pieces;
}

struct Place {
    int region, x, y;
    Box box;
};

} // namespace

std::string pageName(const std::string& atlas, int page) {
    return atlas.substr(0, atlas.rfind('.')) + (page ? std::to_string(page + 1) : "") + ".png";
}

int writeAtlas(const std::filesystem::path& atlas, const std::vector<Region>& regions, AtlasStyle style) {
    // Regions are packed on shelves from top to bottom. They keep their order as far as pages go (what is
    // listed together is drawn together), and stand by height within a page.
    std::vector<Place> all;
    for (int i = 0; i < int(regions.size()); ++i)
        for (const Box& box : piecesOf(regions[i])) all.push_back({i, 0, 0, box});

    auto fits = [&](std::vector<Place>& places) {
        std::stable_sort(places.begin(), places.end(),
                         [](const Place& a, const Place& b) { return a.box.height() > b.box.height(); });
        int x = gap, y = gap, shelf = 0;
        for (auto& place : places) {
            const int width = place.box.width() + gap, height = place.box.height() + gap;
            if (width + gap > style.page || height + gap > style.page)
                throw std::runtime_error(regions[place.region].name + " is larger than a page");
            if (x + width > style.page) x = gap, y += shelf, shelf = 0;
            if (y + height > style.page) return false;
            place.x = x, place.y = y;
            x += width;
            shelf = std::max(shelf, height);
        }
        return true;
    };
    std::vector<std::vector<Place>> pages;
    for (std::size_t from = 0; from < all.size();) {
        std::size_t low = 1, high = all.size() - from; // the most regions that fit, found by halving
        while (low < high) {
            const std::size_t count = (low + high + 1) / 2;
            std::vector<Place> some(all.begin() + from, all.begin() + from + count);
            fits(some) ? low = count : high = count - 1;
        }
        auto& page = pages.emplace_back(all.begin() + from, all.begin() + from + low);
        fits(page);
        from += low;
    }

    std::string text;
    for (std::size_t n = 0; n < pages.size(); ++n) {
        int width = 0, height = 0;
        for (auto& place : pages[n]) {
            width = std::max(width, place.x + place.box.width() + gap);
            height = std::max(height, place.y + place.box.height() + gap);
        }
        Image page((width + 3) & ~3, height);
        const std::string name = pageName(atlas.filename().string(), int(n));
        text += (n ? "\n" : "") + name + "\nsize: " + std::to_string(page.width) + "," +
                std::to_string(page.height) + "\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n";
        for (auto& [index, x, y, box] : pages[n]) {
            const Region& region = regions[index];
            // One pixel more on each side, so that pieces meet without a seam. The picture's own outermost
            // pixels are repeated: what reaches its edge must not fade there.
            for (int v = -1; v <= box.height(); ++v)
                for (int u = -1; u <= box.width(); ++u)
                    page.at(x + u, y + v) =
                        region.image.at(std::clamp(box.left + u, 0, region.image.width - 1),
                                        std::clamp(box.top + v, 0, region.image.height - 1));
            auto pair = [](int a, int b) { return std::to_string(a) + ", " + std::to_string(b) + "\n"; };
            text += region.name + "\n  rotate: false\n  xy: " + pair(x, y) +
                    "  size: " + pair(box.width(), box.height()) +
                    "  orig: " + pair(region.image.width, region.image.height) +
                    "  offset: " + pair(box.left, region.image.height - box.bottom) + "  index: -1\n";
        }
        writeKtx(atlas.parent_path() / name, page, style.alpha);
    }
    writeFile(atlas, text);
    return int(pages.size());
}

} // namespace bundle
