#include "movies/Movies.h"

#include "kit/Image.h"
#include "kit/Palette.h"

namespace bundle {

void makeMovies(Workshop& workshop) {
    const Palette palette(workshop.assets / "palette.txt");
    const std::string svg = fill(readText(workshop.assets / "movies/opening.svg"), palette.all());
    for (const auto& [name, width] :
         {std::pair{"16x9_Landscape_1920", 1920}, {"16x9_Landscape_5120", 1280}}) {
        const std::string file = std::string("movies/") + name + ".png";
        workshop.make({file}, svg + std::to_string(width), {[=, width = width, out = workshop.out] {
                          writeKtx(out / file, drawSvg(svg, width, width * 9 / 16), Alpha::Straight, true);
                      }});
    }
}

} // namespace bundle
