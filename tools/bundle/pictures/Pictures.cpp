#include "pictures/Pictures.h"
#include "kit/Atlas.h"
#include "kit/Image.h"
#include "pictures/Recipe.h"
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <stdexcept>

namespace bundle {
namespace {

struct Size {
    int width, height;
};

Size sizeFrom(const std::string& text) {
    const auto cross = text.find('x');
    const int width = std::stoi(text);
    return {width, cross == text.npos ? width : std::stoi(text.substr(cross + 1))};
}

struct Row {
    std::string name, size, recipe;
    Air air = Air::Kept;
    std::string hider; // a layer in front that hides parts of this one, as the floor does
};

constexpr const char* airWords[] = {"", "trim", "cut"};

Air airFrom(const std::vector<std::string>& cells) {
    const auto word = std::ranges::find(airWords, cells.size() > 3 ? cells[3] : "");
    return word == std::end(airWords) ? Air::Kept : Air(word - airWords);
}

/// A row whose name holds "{a,b}" stands for two rows, one with a and one with b in that place. In the other
/// cells {1} becomes a or b, {2} what is chosen from the name's second braces, and so on. With "{a=x,b=y}"
/// the names have a and b, and {1} becomes x or y.
void expand(std::vector<Row>& to, Row row, int choice = 1) {
    const auto open = row.name.find('{'), close = row.name.find('}', open);
    if (open == std::string::npos) {
        to.push_back(std::move(row));
        return;
    }
    std::istringstream choices(row.name.substr(open + 1, close - open - 1));
    for (std::string word; std::getline(choices, word, ',');) {
        Row one = row;
        const auto equals = word.find('=');
        one.name.replace(open, close + 1 - open, word.substr(0, equals));
        if (equals != word.npos) word.erase(0, equals + 1);
        const std::string mark = "{" + std::to_string(choice) + "}";
        for (std::string* text : {&one.size, &one.recipe})
            for (std::size_t at = 0; (at = text->find(mark, at)) != std::string::npos; at += word.size())
                text->replace(at, mark.size(), word);
        expand(to, std::move(one), choice + 1);
    }
}

/// Rows of name | size | layers | trim or cut | what hides it. A lone cell is the folder of the next rows.
std::vector<Row> readRows(const std::filesystem::path& table) {
    std::vector<Row> rows;
    std::string folder;
    for (auto& cells : readTable(table)) {
        if (cells.size() == 1)
            folder = cells[0];
        else
            expand(rows, {folder + cells[0], cells[1], cells.at(2), airFrom(cells),
                          cells.size() > 4 ? cells[4] : ""});
    }
    return rows;
}

/// A wall ends where the floor begins, at 800 of the 1242 pixels that a backdrop is high.
void hideBelowFloor(Image& image) {
    std::fill(image.pixels.begin() + std::ptrdiff_t(image.height) * 800 / 1242 * image.width,
              image.pixels.end(), 0);
}

/// Takes away what stays hidden behind `hider` even when the two layers drift apart sideways. `hider` may
/// have more pixels than the image.
void hide(Image& image, const Image& hider) {
    constexpr int drift = 100, edge = 4; // pixels of the hider
    const int finer = hider.width / image.width;
    for (int y = 0; y < image.height; ++y) {
        std::vector<int> holes(std::size_t(hider.width) + 1); // how many holes lie left of each pixel
        for (int x = 0; x < hider.width; ++x) {
            bool isHole = false;
            for (int v = std::max(0, y * finer - edge); v < std::min(hider.height, (y + 1) * finer + edge);
                 ++v)
                isHole |= hider.at(x, v) >> 24 != 255;
            holes[std::size_t(x) + 1] = holes[std::size_t(x)] + isHole;
        }
        for (int x = 0; x < image.width; ++x) {
            const int from = std::max(0, x * finer - drift),
                      to = std::min(hider.width, (x + 1) * finer + drift);
            if (holes[std::size_t(from)] == holes[std::size_t(to)]) image.at(x, y) = 0;
        }
    }
}

class PictureMaker {
public:
    explicit PictureMaker(Workshop& workshop)
        : workshop(workshop), painter(workshop.assets, "build/icons/icons.json") {}

    void makeAll() {
        pictures();
        atlas("vfx", "vfx/vfx.atlas");
        atlas("cardui", "cardui/cardui.atlas");
        atlas("orbs", "orbs/orb.atlas");
        scenes();
        cards();
        relics();
        powers();
    }

private:
    Workshop& workshop;
    Painter painter;

    struct Sketch {
        std::string name, svg;
        Size size;
        Air air = Air::Kept;
        std::string hider;
    };

    /// A faulty recipe joins the list of problems and spoils nothing else.
    Sketch sketch(const std::string& name, const std::string& recipe, Size size, Air air = Air::Kept) {
        try {
            return {name, page(painter, recipe, size.width, size.height, name), size, air};
        } catch (const std::exception& e) {
            workshop.complain(name + ": " + e.what());
            return {name, "<svg xmlns=\"http://www.w3.org/2000/svg\"/>", size};
        }
    }

    void picture(const std::string& file, const std::string& recipe, Size size) {
        const std::string svg = sketch(file, recipe, size).svg;
        workshop.make({file}, svg + codeOf("kit"), {[svg, size, to = workshop.out / file] {
                          // Each step of a filter takes a whole canvas: too much at twice a screen's size.
                          const int finer = svg.find("<filter") == svg.npos || size.width >= 1920 ? 1 : 2;
                          writeKtx(to, drawSvg(svg, size.width, size.height, finer), Alpha::Straight,
                                   to.extension() == ".jpg");
                      }});
    }

    void pictures() {
        for (auto& row : readRows(workshop.assets / "tables/pictures.txt"))
            picture("images/" + row.name + (row.name.find('.') == row.name.npos ? ".png" : ""), row.recipe,
                    sizeFrom(row.size));
    }

    void atlas(const std::string& table, const std::string& file) {
        std::vector<Sketch> sketches;
        for (auto& row : readRows(workshop.assets / "tables" / (table + ".txt")))
            sketches.push_back(sketch(row.name, row.recipe, sizeFrom(row.size), row.air));
        // What is drawn together should share a page, so that the batch need not stop: large ones stand last.
        std::ranges::stable_sort(sketches, {}, [](auto& sketch) { return sketch.size.width > 512; });
        atlas(std::move(sketches), file);
    }

    /// One atlas for each folder of the table.
    void scenes() {
        std::map<std::string, std::vector<Sketch>> atlases;
        for (auto& row : readRows(workshop.assets / "tables/scenes.txt")) {
            const auto slash = row.name.rfind('/');
            auto& layers = atlases[row.name.substr(0, slash)];
            layers.push_back(sketch(row.name.substr(slash + 1), row.recipe, sizeFrom(row.size), row.air));
            layers.back().hider = row.hider;
        }
        for (auto& [folder, sketches] : atlases) atlas(std::move(sketches), folder + "/scene.atlas");
    }

    /// Every card's portrait, small in an atlas and large as a picture of its own, already cut to its window;
    /// and the other art that a player may choose, which looks as if a child had drawn it.
    void cards() {
        std::map<std::string, std::vector<std::string>> behind; // folder -> what may stand dimly in the back
        std::map<std::string, std::string> sitters;
        for (auto& row : readTable(workshop.assets / "tables/sitters.txt"))
            sitters[row[0]] = fmt::format(" with={} pose={} feet={}", row.at(1), row.at(2), row.at(3));
        std::vector<Sketch> portraits, children;
        for (auto& row : readTable(workshop.assets / "tables/cards.txt")) {
            const std::string &name = row[0], &icon = row.at(1);
            if (name.find('/') == name.npos) {
                std::istringstream icons(icon);
                for (std::string each; std::getline(icons >> std::ws, each, ',');)
                    behind[name].push_back(each);
                continue;
            }
            const std::string folder = name.substr(0, name.find('/')),
                              ground = folder == "status" ? "colorless" : folder;
            const char* type = name.find("/attack/") != name.npos  ? "attack"
                               : name.find("/power/") != name.npos ? "power"
                                                                   : "skill";
            Chance chance(name);
            std::string recipe = fmt::format("portrait {0} {1} {2} {3} {4} window={0} seed={5}", type, icon,
                                             row.at(2), ground, row.size() > 3 ? row[3] : "", name);
            if (row.size() > 4)
                recipe += sitters.at(row[4]);
            else if (chance.whole(0, 2) == 0)
                recipe += " behind=" + chance.pick(behind.at(folder));
            portraits.push_back(sketch(name, recipe, {250, 190}));
            picture("images/1024Portraits/" + name + ".png", recipe + " at=0,-8", {500, 380});

            const char* crayon =
                chance.pick(std::vector{"berry", "petrol", "moss", "plum", "brick", "umber"});
            const auto scribble = [&](int size, int shift) {
                return fmt::format(
                    "fill wax window={0} at=0,{6} + sketch {1} {2} fit={3} line={4} coarse=16 crumb=900 "
                    "at=0,{5} window={0}",
                    type, icon, crayon, 150 * size, 7 * size, 4 * size + shift, shift);
            };
            children.push_back(sketch(name, scribble(1, 0), {250, 190}));
            picture("images/1024PortraitsBeta/" + name + ".png", scribble(2, -8), {500, 380});
        }
        atlas(std::move(portraits), "cards/cards.atlas");
        atlas(std::move(children), "oldCards/cards.atlas");
    }

    /// The recipe for a row of a table of things: `icon colour inside`.
    static std::string thing(const std::vector<std::string>& row) {
        return fmt::format("icon {} {} {}", row.at(1), row.at(2), row.size() > 3 ? row[3] : "cave");
    }

    /// Three pictures of each relic: itself, what its outline shows, and a large view.
    void relics() {
        for (auto& row : readTable(workshop.assets / "tables/relics.txt")) {
            const std::string file = row[0] + ".png";
            picture("images/relics/" + file, thing(row) + " fit=68", {128, 128});
            picture("images/relics/outline/" + file, "flat " + row[1] + " #fff fit=68 line=6", {128, 128});
            picture("images/largeRelics/" + file, thing(row) + " fit=136 line=5 rim=3.6 coarse=5 crumb=300",
                    {256, 256});
        }
    }

    /// Every power small, for the row under a creature, and large, for the moment it flares up.
    void powers() {
        std::vector<Sketch> small, large;
        for (auto& row : readTable(workshop.assets / "tables/powers.txt")) {
            small.push_back(sketch("48/" + row[0],
                                   thing(row) + " fit=43 line=2.2 rim=1.3 coarse=9 crumb=1300", {48, 48}));
            large.push_back(sketch("128/" + row[0], thing(row) + " fit=106 line=4 rim=2.8", {128, 128}));
        }
        small.insert(small.end(), large.begin(), large.end());
        atlas(std::move(small), "powers/powers.atlas");
    }

    /// Packs the sketches into an atlas. One that names a `hider` loses what that layer and the floor cover.
    void atlas(std::vector<Sketch> sketches, const std::string& file) {
        std::string recipe = codeOf("kit");
        std::set<std::string> names;
        auto regions = std::make_shared<std::vector<Region>>(sketches.size());
        std::vector<Workshop::Step> pieces;
        std::vector<std::string> hiders;
        for (std::size_t i = 0; i < sketches.size(); ++i) {
            auto& sketch = sketches[i];
            if (!names.insert(sketch.name).second) workshop.complain(file + " has two of " + sketch.name);
            hiders.push_back(sketch.hider);
            recipe +=
                fmt::format("{} {} {} {}", sketch.name, airWords[int(sketch.air)], sketch.hider, sketch.svg);
            pieces.push_back([regions, i, sketch] {
                (*regions)[i] = {sketch.name, drawSvg(sketch.svg, sketch.size.width, sketch.size.height),
                                 sketch.air};
            });
        }
        const auto finish = [regions, hiders, file, &workshop = workshop] {
            for (std::size_t i = 0; i < hiders.size(); ++i) {
                if (hiders[i].empty()) continue;
                hideBelowFloor((*regions)[i].image);
                for (const Region& hider : *regions)
                    if (hider.name == hiders[i] && hider.name != "floor")
                        hide((*regions)[i].image, hider.image);
            }
            const int pages = writeAtlas(workshop.out / file, *regions);
            for (int i = 0; i < pages; ++i) workshop.also(file, pageName(file, i));
            regions->clear();
        };
        workshop.make({file}, recipe, pieces, finish);
    }
};

} // namespace

void makePictures(Workshop& workshop) { PictureMaker(workshop).makeAll(); }

} // namespace bundle
