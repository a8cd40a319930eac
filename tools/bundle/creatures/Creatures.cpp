#include "creatures/Creatures.h"
#include "creatures/Figure.h"
#include "kit/Atlas.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>
#include <stdexcept>

namespace bundle {
namespace {

void makePicture(Workshop& workshop, const Role& role, const std::string& recipe, const std::string& svg) {
    workshop.make({role.file}, recipe, {[=, file = workshop.out / role.file] {
                      double width, height;
                      const auto at = svg.find("viewBox=\"");
                      if (at == std::string::npos ||
                          std::sscanf(svg.c_str() + at, "viewBox=\"%*f %*f %lf %lf", &width, &height) != 2)
                          throw std::runtime_error("no viewBox");
                      writeKtx(file, drawSvg(svg, int(std::lround(width * role.size)),
                                             int(std::lround(height * role.size)), 2));
                  }});
}

void makeFigure(Workshop& workshop, std::shared_ptr<Figure> figure, const std::string& recipe) {
    std::vector<Workshop::Step> pieces;
    for (std::size_t i = 1; i < figure->drawing.parts.size(); ++i)
        pieces.push_back([figure, i] { figure->cut(int(i)); });
    const std::string atlas = figure->role.file + ".atlas", skeleton = figure->role.file + ".json";
    workshop.make(
        {atlas, skeleton, pageName(atlas, 0)}, recipe, pieces, [&workshop, figure, atlas, skeleton] {
            std::vector<Region> regions;
            for (std::size_t i = 0; i < figure->cuttings.size(); ++i)
                if (figure->cuttings[i].image.width)
                    regions.push_back({figure->drawing.parts[i].name, figure->cuttings[i].image});
            // A page little larger than what it holds, and about square.
            int page = 0;
            double area = 0;
            for (const Region& region : regions) {
                page = std::max({page, region.image.width + 4, region.image.height + 4});
                area += (region.image.width + 2.0) * (region.image.height + 2.0);
            }
            page = std::min(2048, std::max(page, int(std::sqrt(area * 1.4))));
            const int pages = writeAtlas(workshop.out / atlas, regions, {page, Alpha::Premultiplied});
            for (int page = 1; page < pages; ++page) workshop.also(atlas, pageName(atlas, page));
            writeFile(workshop.out / skeleton, figure->skeleton());
        });
}

} // namespace

void makeCreatures(Workshop& workshop) {
    const auto folder = workshop.assets / "creatures";
    const Tokens tokens = creatureTokens(workshop.assets);
    for (const Role& role : readCast(folder)) try {
            // The size, place and colours of the role are part of the recipe, and so is this program.
            std::string recipe = codeOf("creatures") + codeOf("kit") + role.drawing + " " +
                                 std::to_string(role.size) + " " + std::to_string(role.rise) + " " +
                                 std::to_string(role.shrunk);
            for (auto& [name, colour] : role.colours) recipe += name + colour;
            for (auto& [name, colour] : tokens) recipe += name + colour;
            const std::string svg = readText(folder / (role.drawing + ".svg"));
            recipe += svg;
            if (role.file.ends_with(".png")) {
                makePicture(workshop, role, recipe, role.paint(svg, tokens));
                continue;
            }
            recipe += readText(folder / (role.drawing + ".txt"));
            makeFigure(workshop, std::make_shared<Figure>(role, folder, tokens), recipe);
        } catch (const std::exception& problem) {
            workshop.complain("creatures/" + role.drawing + ": " + problem.what());
        }
}

} // namespace bundle
