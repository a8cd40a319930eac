#include "engine/graphics/g2d/FreeTypeFontGenerator.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/PixmapPacker.h"
#include "engine/utils/EngineRuntimeException.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <fmt/format.h>

#include <cmath>

namespace engine {

namespace {

constexpr int PAGE_SIZE = 512, PADDING = 1;
constexpr int LOAD_FLAGS = FT_LOAD_FORCE_AUTOHINT | FT_LOAD_TARGET_LIGHT; // true shapes on sharp lines

template <auto Done> struct Closer {
    void operator()(auto* handle) const { Done(handle); }
};
using Library = std::unique_ptr<FT_LibraryRec_, Closer<FT_Done_FreeType>>;
using OpenFace = std::unique_ptr<FT_FaceRec_, Closer<FT_Done_Face>>;
using Stroker = std::unique_ptr<FT_StrokerRec_, Closer<FT_Stroker_Done>>;
using Shape = std::unique_ptr<FT_GlyphRec_, Closer<FT_Done_Glyph>>;

void check(FT_Error error, const char* message) {
    if (error) throw EngineRuntimeException(message + (", FreeType error code: " + std::to_string(error)));
}

int roundUp(FT_Pos value26_6) { return int((value26_6 + 63) >> 6); }

} // namespace

struct FreeTypeFontGenerator::Face {
    std::string file; // FreeType reads from it as long as the face is open
    Library library;
    OpenFace handle;
};

// Serves one size and style. The face is shared, so its size is set anew for each character.
class FreeTypeFontGenerator::Data final : public BitmapFontData {
public:
    Data(std::shared_ptr<const Face> openFace, const FreeTypeFontParameter& style)
        : owner(std::move(openFace)), face(owner->handle.get()), size(style.size),
          packer(PAGE_SIZE, PADDING) {
        load('M');
        capHeight = float(roundUp(face->glyph->metrics.height));
        lineHeight = float(roundUp(face->size->metrics.height));
        if (load(' ')) spaceXadvance = float(roundUp(face->glyph->advance.x));

        if (style.borderWidth > 0) {
            FT_Stroker handle = nullptr;
            check(FT_Stroker_New(owner->library.get(), &handle), "Couldn't create FreeType stroker");
            stroker.reset(handle);
            FT_Stroker_Set(handle, FT_Fixed(style.borderWidth * 64), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            borderColor = style.borderColor;
        }
        shadowX = style.shadowOffsetX;
        shadowY = style.shadowOffsetY;
        if (shadowX || shadowY) shadowColor = style.shadowColor;
    }

    const std::shared_ptr<Texture>& getTexture(int page) override { return packer.getTexture(page); }

    int getKerning(const Glyph& first, const Glyph& second) const override {
        FT_Vector units{};
        FT_Get_Kerning(face, first.index, second.index, FT_KERNING_UNSCALED, &units);
        return int(std::lround(float(units.x) * size / face->units_per_EM));
    }

private:
    bool load(char32_t character) const {
        check(FT_Set_Pixel_Sizes(face, 0, size), "Couldn't set size for font");
        return FT_Get_Char_Index(face, character) && !FT_Load_Char(face, character, LOAD_FLAGS);
    }

    std::optional<Glyph> createGlyph(char32_t character) override try {
        if (!load(character)) return {};
        Glyph glyph;
        glyph.id = character;
        glyph.index = face->glyph->glyph_index;
        glyph.xadvance = roundUp(face->glyph->advance.x);
        glyph.letter = paint(nullptr);
        if (stroker) glyph.border = paint(stroker.get());
        return glyph;
    } catch (const EngineRuntimeException& failure) {
        compat::LogManager::obtainLogger().logError(
            fmt::format("Couldn't render char: U+{:04X}, {}", uint32_t(character), failure.what()));
        return {};
    }

    // The loaded character, or its outline widened by a stroker, in white: colours come in when it is drawn.
    Glyph::Picture paint(FT_Stroker widened) {
        FT_Glyph shape = nullptr;
        check(FT_Get_Glyph(face->glyph, &shape), "Couldn't get glyph");
        FT_Error error = widened ? FT_Glyph_StrokeBorder(&shape, widened, false, true) : 0;
        if (!error) error = FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true);
        const Shape shapeOwner(shape);
        check(error, "Couldn't render glyph");

        const auto* rendered = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& coverage = rendered->bitmap;
        Glyph::Picture picture;
        picture.width = int(coverage.width);
        picture.height = int(coverage.rows);
        if (!picture.width || !picture.height) return {};
        picture.x = rendered->left;
        picture.y = rendered->top - picture.height;

        Pixmap image(picture.width, picture.height, Format::RGBA8888);
        image.fill(Color::WHITE);
        uint8_t* alpha = image.getPixels().data() + 3;
        for (int y = 0; y < picture.height; ++y) {
            for (int x = 0; x < picture.width; ++x, alpha += 4)
                *alpha = coverage.buffer[y * coverage.pitch + x];
        }
        const auto place = packer.pack(image);
        if (!place) throw EngineRuntimeException("Page size too small for pixmap.");
        picture.page = place->page;
        picture.u = float(place->x) / PAGE_SIZE;
        picture.u2 = float(place->x + picture.width) / PAGE_SIZE;
        picture.v = float(place->y + picture.height) / PAGE_SIZE;
        picture.v2 = float(place->y) / PAGE_SIZE;
        return picture;
    }

    std::shared_ptr<const Face> owner;
    FT_Face face;
    int size;
    Stroker stroker;
    PixmapPacker packer;
};

FreeTypeFontGenerator::FreeTypeFontGenerator(const FileHandle& file) {
    auto bytes = file.readBytes();
    if (!bytes) throw EngineRuntimeException("Couldn't find font: " + file.path());
    FT_Library library = nullptr;
    check(FT_Init_FreeType(&library), "Couldn't initialize FreeType library");
    const auto opened = std::make_shared<Face>(Face{std::move(*bytes), Library(library), {}});
    const auto* start = reinterpret_cast<const FT_Byte*>(opened->file.data());
    FT_Face handle = nullptr;
    check(FT_New_Memory_Face(library, start, FT_Long(opened->file.size()), 0, &handle), "Couldn't load font");
    opened->handle.reset(handle);
    if (!FT_IS_SCALABLE(handle) || !FT_Get_Char_Index(handle, 'M')) {
        throw EngineRuntimeException("No cap character found in font");
    }
    face = opened;
}

BitmapFont FreeTypeFontGenerator::generateFont(const FreeTypeFontParameter& parameter) const {
    return {std::make_unique<Data>(face, parameter), parameter.integer};
}

} // namespace engine
