#include "kit/Image.h"
#include "pictures/Markup.h"
#include "pictures/Pictures.h"
#include <algorithm>
#include <cstdio>
#include <map>
#include <sstream>

namespace bundle {
namespace {

constexpr int wide = 1800, gap = 10, label = 15;
constexpr std::uint32_t ground = 0xff4e4370; // light enough to show ink, dark enough to show white

struct Spot {
    std::string name;
    Image image;
    int x = 0, y = 0;
};

Image shrunk(const Image& image, int times) {
    if (times == 1) return image;
    Image small(image.width / times, image.height / times);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
            for (int c = 0; c < 4; ++c) {
                unsigned sum = 0;
                for (int v = 0; v < times; ++v)
                    for (int u = 0; u < times; ++u)
                        sum += image.at(x * times + u, y * times + v) >> (8 * c) & 255;
                small.at(x, y) |= sum / (times * times) << (8 * c);
            }
    return small;
}

void blend(Image& sheet, const Image& image, int left, int top) {
    for (int y = 0; y < image.height && top + y < sheet.height; ++y)
        for (int x = 0; x < image.width && left + x < sheet.width; ++x) {
            std::uint32_t &under = sheet.at(left + x, top + y), over = image.at(x, y), mixed = 0;
            for (int c = 0; c < 4; ++c)
                mixed |= std::min(255u, (over >> (8 * c) & 255) +
                                            (under >> (8 * c) & 255) * (255 - (over >> 24)) / 255)
                         << (8 * c);
            under = mixed;
        }
}

/// The regions of an atlas, each on its full canvas.
std::vector<Spot> unpack(const std::filesystem::path& atlas) {
    std::vector<Spot> spots;
    std::istringstream in(readText(atlas));
    Image page;
    bool fresh = true;
    for (std::string line; std::getline(in, line);) {
        if (line.empty())
            fresh = true;
        else if (fresh) {
            page = readKtx(atlas.parent_path() / line);
            for (int i = 0; i < 4; ++i) std::getline(in, line);
            fresh = false;
        } else {
            Spot spot{line, {}};
            int x = 0, y = 0, w = 0, h = 0, fullW = 0, fullH = 0, left = 0, low = 0;
            std::string field[6];
            for (auto& f : field) std::getline(in, f);
            std::sscanf(field[1].c_str(), " xy: %d, %d", &x, &y),
                std::sscanf(field[2].c_str(), " size: %d, %d", &w, &h);
            std::sscanf(field[3].c_str(), " orig: %d, %d", &fullW, &fullH),
                std::sscanf(field[4].c_str(), " offset: %d, %d", &left, &low);
            spot.image = Image(fullW, fullH);
            for (int v = 0; v < h; ++v)
                for (int u = 0; u < w; ++u)
                    spot.image.at(left + u, fullH - low - h + v) = page.at(x + u, y + v);
            spots.push_back(std::move(spot));
        }
    }
    return spots;
}

void writeSheet(std::vector<Spot> spots, const std::filesystem::path& file) {
    // A sheet much taller than a screen helps nobody: it goes on in a second file.
    std::size_t from = 0;
    for (int part = 1; from < spots.size(); ++part) {
        int x = gap, y = gap, row = 0;
        std::size_t to = from;
        for (; to < spots.size(); ++to) {
            auto& spot = spots[to];
            const int size = std::max(spot.image.width, spot.image.height);
            spot.image = shrunk(spot.image, size > 3000 ? 4 : size > 1000 ? 3 : size > 340 ? 2 : 1);
            const int w = std::max(spot.image.width, 60), h = spot.image.height + label;
            if (x + w + gap > wide) {
                if (y + row + gap > 1300) break;
                x = gap, y += row + gap, row = 0;
            }
            spot.x = x, spot.y = y;
            x += w + gap, row = std::max(row, h);
        }
        Image sheet(wide, y + row + gap);
        std::fill(sheet.pixels.begin(), sheet.pixels.end(), ground);
        std::string names;
        for (std::size_t i = from; i < to; ++i) {
            auto& spot = spots[i];
            blend(sheet, spot.image, spot.x, spot.y);
            names += svg("<text x='{}' y='{}'>{}</text>", spot.x, spot.y + spot.image.height + 11, spot.name);
        }
        blend(sheet,
              drawSvg(svg("<svg xmlns='http://www.w3.org/2000/svg' width='{}' height='{}' font-size='11' "
                          "font-family='sans-serif' fill='#f4e7c9'>{}</svg>",
                          wide, sheet.height, names),
                      sheet.width, sheet.height),
              0, 0);
        writePng(file.string() + (part > 1 ? "-" + std::to_string(part) : "") + ".png", sheet);
        from = to;
    }
}

} // namespace

void writeSheets(const Workshop& workshop, const std::filesystem::path& folder) {
    std::map<std::string, std::vector<Spot>> sheets;
    std::map<std::string, bool> pages; // of atlases; they are shown region by region
    for (auto& [file, hash] : workshop.files())
        if (file.ends_with(".atlas")) {
            for (int page = 0; page < 50; ++page)
                pages[file.substr(0, file.size() - 6) + (page ? std::to_string(page + 1) : "") + ".png"] =
                    true;
            sheets[file.substr(0, file.size() - 6)] = unpack(workshop.out / file);
        }
    for (auto& [file, hash] : workshop.files()) {
        if ((!file.ends_with(".png") && !file.ends_with(".jpg")) || pages.contains(file)) continue;
        auto cut = file.find('/', file.find('/') + 1); // a sheet for each folder in images and images/ui
        if (file.starts_with("images/ui/")) cut = file.find('/', cut + 1);
        if (cut == file.npos) cut = file.rfind('/');
        sheets[file.substr(0, cut)].push_back({file.substr(cut + 1), readKtx(workshop.out / file)});
    }
    for (auto& [name, spots] : sheets) {
        std::string flat = name;
        std::replace(flat.begin(), flat.end(), '/', '-');
        writeSheet(std::move(spots), folder / flat);
    }
}

} // namespace bundle
