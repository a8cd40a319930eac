#pragma once
#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

namespace bundle {

/// Pixels as 0xAARRGGBB with premultiplied colours, first row on top.
struct Image {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height) {}
    std::uint32_t& at(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    std::uint32_t at(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
};

/// Draws an SVG document so that it fills the size. `finer` draws it so many times larger first and averages,
/// which smooths the edges that filters leave ragged. Any thread may call it.
Image drawSvg(std::string_view svg, int width, int height, int finer = 1);

enum class Alpha { Straight, Premultiplied };

/// A KTX 1.1 container with four bytes a pixel; three where `opaque` and the rows stay aligned.
void writeKtx(const std::filesystem::path& file, const Image& image, Alpha alpha = Alpha::Straight,
              bool opaque = false);
Image readKtx(const std::filesystem::path& file);
void writePng(const std::filesystem::path& file, const Image& image);

} // namespace bundle
