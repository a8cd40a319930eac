// creature_sheet FILE.png NAME...    draws each creature at rest, then a row of frames for each animation
#include "creatures/Figure.h"
#include "kit/Image.h"
#include "kit/Workshop.h"
#include <algorithm>
#include <cairo.h>
#include <cstdio>
#include <memory>
#include <stdexcept>
#include <string>
#include <thread>

namespace {

using namespace bundle;

void drawFigure(cairo_t* context, Figure& figure, const Pose& pose, double x, double ground, double scale) {
    const auto where = places(figure.drawing, pose);
    for (const int part : figure.drawing.order) {
        Cutting& cutting = figure.cuttings[part];
        const double alpha = figure.drawing.parts[part].alpha + pose[part][ALPHA];
        if (!cutting.image.width || alpha <= 0) continue;
        cairo_save(context);
        cairo_translate(context, x, ground);
        cairo_scale(context, scale * figure.role.size, scale * figure.role.size);
        const Place& place = where[part];
        const cairo_matrix_t matrix{place.a, place.c, place.b, place.d, place.dx, place.dy};
        cairo_transform(context, &matrix);
        cairo_translate(context, cutting.left, cutting.top);
        const double pixel = 1 / (figure.role.size * Figure::sharpness);
        cairo_scale(context, pixel, pixel);
        auto* surface = cairo_image_surface_create_for_data(
            reinterpret_cast<unsigned char*>(cutting.image.pixels.data()), CAIRO_FORMAT_ARGB32,
            cutting.image.width, cutting.image.height, cutting.image.width * 4);
        cairo_set_source_surface(context, surface, 0, 0);
        cairo_paint_with_alpha(context, alpha);
        cairo_restore(context);
        cairo_surface_destroy(surface);
    }
}

} // namespace

int main(int count, char** words) try {
    if (count < 3) {
        std::fprintf(stderr, "creature_sheet FILE.png NAME...\n");
        return 2;
    }
    const std::filesystem::path assets = "assets", folder = assets / "creatures";
    const Tokens tokens = creatureTokens(assets);
    std::vector<std::unique_ptr<Figure>> figures;
    for (int i = 2; i < count; ++i) {
        const std::size_t before = figures.size();
        for (const Role& role : readCast(folder))
            if (!role.file.ends_with(".png") &&
                (role.drawing == words[i] || role.file.find(words[i]) != std::string::npos))
                figures.push_back(std::make_unique<Figure>(role, folder, tokens));
        if (figures.size() == before)
            throw std::runtime_error(std::string("assets/creatures/cast.txt has no figure called ") +
                                     words[i]);
    }

    constexpr int frames = 8, width = 1900;
    constexpr double small = 0.33;
    double height = 20;
    for (auto& figure : figures) {
        std::vector<std::jthread> threads;
        for (std::size_t part = 1; part < figure->cuttings.size(); ++part)
            threads.emplace_back([&, part] { figure->cut(int(part)); });
        threads.clear();
        const double tall = figure->drawing.box[3] * figure->role.size;
        height += tall * 1.15 + double(figure->motion.animations().size()) * tall * 0.6;
        double top = 0;
        for (std::size_t part = 1; part < figure->cuttings.size(); ++part) {
            const Cutting& cutting = figure->cuttings[part];
            for (int y = 0; y < cutting.image.height; ++y)
                for (int x = 0; x < cutting.image.width; ++x)
                    if (cutting.image.at(x, y) >> 24 > 200 && figure->drawing.parts[part].alpha > 0)
                        top = std::min(top, cutting.top * figure->role.size + y / Figure::sharpness);
        }
        std::printf("%s: %.0f high\n", figure->role.file.c_str(), -top);
    }

    Image sheet(width, int(height));
    auto* surface =
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(sheet.pixels.data()),
                                            CAIRO_FORMAT_ARGB32, sheet.width, sheet.height, width * 4);
    auto* context = cairo_create(surface);
    cairo_set_source_rgb(context, 0x2b / 255., 0x23 / 255., 0x47 / 255.);
    cairo_paint(context);
    double y = 10;
    const auto floor = [&](double ground) {
        cairo_set_source_rgb(context, 0x4b / 255., 0x31 / 255., 0x29 / 255.);
        cairo_rectangle(context, 0, ground - 14, width, 30);
        cairo_fill(context);
    };
    for (auto& figure : figures) {
        const double tall = figure->drawing.box[3] * figure->role.size,
                     wide = figure->drawing.box[2] * figure->role.size;
        y += tall * 1.1;
        floor(y);
        const Pose rest(figure->drawing.parts.size());
        drawFigure(context, *figure, rest, wide * 0.6, y, 1);
        drawFigure(context, *figure, rest, wide * 1.5, y, small);
        if (!figure->motion.animations().empty())
            drawFigure(context, *figure, figure->motion.animations()[0].frames[0], wide * 2.3, y, 1);
        y += tall * 0.05;
        for (auto& animation : figure->motion.animations()) {
            y += tall * 0.58;
            floor(y);
            for (int i = 0; i < frames; ++i)
                drawFigure(context, *figure,
                           animation.frames[(animation.frames.size() - 1) * i / (frames - 1)],
                           width * (i + 0.5) / frames, y, 0.5);
            y += tall * 0.02;
        }
    }
    cairo_destroy(context);
    cairo_surface_destroy(surface);
    writePng(std::filesystem::absolute(words[1]), sheet);
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "creature_sheet: %s\n", e.what());
    return 1;
}
