#include "kit/Image.h"
#include "kit/Workshop.h"
#include "platform/console/packing.h"
#include <algorithm>
#include <cairo.h>
#include <cstring>
#include <librsvg/rsvg.h>
#include <memory>
#include <stdexcept>

namespace bundle {
namespace {

constexpr unsigned char identifier[12] = {0xAB, 'K', 'T', 'X', ' ', '1', '1', 0xBB, '\r', '\n', 0x1A, '\n'};

/// Textures are filtered with straight alpha, so the invisible pixels round a shape must have its colour:
/// black ones would show as a dark rim.
void bleed(std::vector<std::uint8_t>& rgba, int width, int height) {
    std::vector<int> edge;
    std::vector<std::uint8_t> filled(std::size_t(width) * height);
    for (std::size_t i = 0; i < filled.size(); ++i) filled[i] = rgba[i * 4 + 3] > 0;
    for (int ring = 0; ring < 3; ++ring) {
        edge.clear();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                const int i = y * width + x;
                if (filled[i]) continue;
                int sum[3] = {}, count = 0;
                for (auto [dx, dy] :
                     {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
                    if (x + dx < 0 || x + dx >= width || y + dy < 0 || y + dy >= height) continue;
                    const int n = i + dy * width + dx;
                    if (!filled[n]) continue;
                    for (int c = 0; c < 3; ++c) sum[c] += rgba[n * 4 + c];
                    ++count;
                }
                if (!count) continue;
                for (int c = 0; c < 3; ++c) rgba[i * 4 + c] = std::uint8_t(sum[c] / count);
                edge.push_back(i);
            }
        for (int i : edge) filled[i] = 1;
    }
}

} // namespace

Image drawSvg(std::string_view svg, int width, int height, int finer) {
    GError* error = nullptr;
    std::unique_ptr<GInputStream, decltype(&g_object_unref)> stream(
        g_memory_input_stream_new_from_data(svg.data(), gssize(svg.size()), nullptr), g_object_unref);
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_stream_sync(stream.get(), nullptr, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error),
        g_object_unref);
    auto fail = [&](const char* what) {
        std::string text = error ? error->message : "";
        g_clear_error(&error);
        throw std::runtime_error(what + text);
    };
    if (!handle) fail("not a drawing: ");

    Image large(width * finer, height * finer);
    auto* surface =
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(large.pixels.data()),
                                            CAIRO_FORMAT_ARGB32, large.width, large.height, large.width * 4);
    auto* context = cairo_create(surface);
    const RsvgRectangle all{0, 0, double(large.width), double(large.height)};
    const bool drawn = rsvg_handle_render_document(handle.get(), context, &all, &error);
    cairo_destroy(context);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    if (!drawn) fail("cannot draw: ");
    if (finer == 1) return large;

    Image image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            unsigned sum[4] = {};
            for (int v = 0; v < finer; ++v)
                for (int u = 0; u < finer; ++u)
                    for (int c = 0; c < 4; ++c)
                        sum[c] += large.at(x * finer + u, y * finer + v) >> (c * 8) & 255;
            for (int c = 0; c < 4; ++c) image.at(x, y) |= (sum[c] / (finer * finer)) << (c * 8);
        }
    return image;
}

void writeKtx(const std::filesystem::path& file, const Image& image, Alpha alpha, bool opaque) {
    std::vector<std::uint8_t> rgba(image.pixels.size() * 4);
    for (std::size_t i = 0; i < image.pixels.size(); ++i) {
        const std::uint32_t p = image.pixels[i], a = p >> 24;
        for (int c = 0; c < 3; ++c) {
            const std::uint32_t v = p >> (16 - c * 8) & 255;
            rgba[i * 4 + c] = std::uint8_t(
                alpha == Alpha::Premultiplied || a == 0 ? v : std::min(255u, (v * 255 + a / 2) / a));
        }
        rgba[i * 4 + 3] = std::uint8_t(a);
    }
    if (alpha == Alpha::Straight && !opaque) bleed(rgba, image.width, image.height);
    const std::uint32_t bytes = opaque && image.width % 4 == 0 ? 3 : 4;
    if (bytes == 3) {
        for (std::size_t i = 0; i < image.pixels.size(); ++i) std::memmove(&rgba[i * 3], &rgba[i * 4], 3);
        rgba.resize(image.pixels.size() * 3);
    }
    const std::uint32_t base = bytes == 3 ? 0x1907 : 0x1908; // GL_RGB, GL_RGBA
    const std::uint32_t words[] = {0x04030201,
                                   0x1401,
                                   1,
                                   base,
                                   bytes /* the engine's pixel format */,
                                   base,
                                   std::uint32_t(image.width),
                                   std::uint32_t(image.height),
                                   0,
                                   0,
                                   1,
                                   1,
                                   0,
                                   std::uint32_t(rgba.size())};
    std::string text(reinterpret_cast<const char*>(identifier), sizeof identifier);
    for (std::uint32_t word : words)
        for (int i = 0; i < 4; ++i) text += char(word >> (i * 8));
    text.append(reinterpret_cast<const char*>(rgba.data()), rgba.size());
    writeFile(file, platform::pack(text));
}

Image readKtx(const std::filesystem::path& file) {
    const std::string text = platform::unpack(readText(file)).value_or("");
    auto word = [&](int at) {
        std::uint32_t value = 0;
        for (int i = 0; i < 4; ++i) value |= std::uint32_t(std::uint8_t(text.at(at + i))) << (i * 8);
        return value;
    };
    const int bytes = int(word(28));
    Image image(int(word(36)), int(word(40)));
    if (text.size() != 68 + image.pixels.size() * bytes)
        throw std::runtime_error("damaged picture " + file.string());
    for (std::size_t i = 0; i < image.pixels.size(); ++i) {
        const auto* p = reinterpret_cast<const std::uint8_t*>(text.data()) + 68 + i * bytes;
        const std::uint32_t a = bytes == 4 ? p[3] : 255;
        image.pixels[i] = a << 24 | p[0] * a / 255 << 16 | p[1] * a / 255 << 8 | p[2] * a / 255;
    }
    return image;
}

void writePng(const std::filesystem::path& file, const Image& image) {
    std::filesystem::create_directories(file.parent_path());
    auto* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(const_cast<std::uint32_t*>(image.pixels.data())),
        CAIRO_FORMAT_ARGB32, image.width, image.height, image.width * 4);
    const auto status = cairo_surface_write_to_png(surface, file.c_str());
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error("cannot write " + file.string());
}

} // namespace bundle
