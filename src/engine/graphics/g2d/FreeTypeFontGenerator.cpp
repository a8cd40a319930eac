#include "engine/graphics/g2d/FreeTypeFontGenerator.h"

#include "compat/LogManager.h"
#include "compat/Utf8.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/PixmapPacker.h"
#include "engine/math/MathUtils.h"
#include "engine/utils/EngineRuntimeException.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <fmt/format.h>

#include <locale.h>
#include <wchar.h>
#include <wctype.h>

#include <algorithm>
#include <cmath>
#include <map>

namespace engine {

namespace {

constexpr int PADDING = 1;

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

void setPixelSize(FT_Face face, int size) {
    check(size < 0 ? FT_Err_Invalid_Pixel_Size : FT_Set_Pixel_Sizes(face, 0, size),
          "Couldn't set size for font");
}

int loadFlags(Hinting hinting) {
    constexpr int AUTO = FT_LOAD_FORCE_AUTOHINT;
    constexpr int FLAGS[] = {FT_LOAD_NO_HINTING,          FT_LOAD_TARGET_LIGHT,
                             FT_LOAD_TARGET_NORMAL,       FT_LOAD_TARGET_MONO,
                             AUTO | FT_LOAD_TARGET_LIGHT, AUTO | FT_LOAD_TARGET_NORMAL,
                             AUTO | FT_LOAD_TARGET_MONO};
    return FLAGS[int(hinting)];
}

// False for what only joins, turns or marks the letters beside it.
bool isSeenByItself(char32_t character) {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const locale_t before = uselocale(unicode);
    const bool isSeen = wcwidth(wchar_t(character)) != 0 && !iswcntrl(wint_t(character));
    uselocale(before);
    return isSeen;
}

// A pixel's alpha by how much of the pixel a letter covers. Each pass over the letter makes its edges denser.
using Weights = std::array<uint8_t, 256>;
Weights weigh(double gamma, double passes) {
    Weights alphas{};
    for (int covered = 1; covered < 256; ++covered) {
        const double once = std::pow(covered / 255.0, std::max(gamma, 0.0));
        alphas[covered] = uint8_t(255 * (1 - std::pow(1 - once, std::max(passes, 1.0))) + 1e-6);
    }
    return alphas;
}

// The letter in white: its colour comes in when it is drawn.
Pixmap toPixmap(const FT_Bitmap& coverage, const Weights& weights) {
    Pixmap image(int(coverage.width), int(coverage.rows), Format::RGBA8888);
    image.fill(Color::WHITE);
    const bool isMono = coverage.pixel_mode == FT_PIXEL_MODE_MONO;
    size_t alpha = 3;
    for (int y = 0; y < image.getHeight(); ++y) {
        const uint8_t* row = coverage.buffer + y * coverage.pitch;
        for (int x = 0; x < image.getWidth(); ++x, alpha += 4)
            image.getPixels()[alpha] = weights[isMono ? (row[x / 8] >> (7 - x % 8) & 1) * 255 : row[x]];
    }
    return image;
}

} // namespace

std::string FreeTypeFontParameter::defaultCharacters() {
    std::string characters(1, '\0');
    for (char32_t character = '!'; character <= 0xFF; ++character)
        compat::appendCharacter(characters, character);
    return characters + "\u20AC";
}

struct FreeTypeFontGenerator::Face {
    std::string file; // FreeType reads from it as long as the face is open
    Library library;
    OpenFace handle;
};

// The data of a font in one size and style. The faces are shared, so each character sets their size anew.
class FreeTypeFontGenerator::Data final : public BitmapFontData {
public:
    using Faces = std::vector<std::shared_ptr<const Face>>; // the font's own, and its substitutes

    Data(Faces openFaces, const FreeTypeFontParameter& parameter)
        : faces(std::move(openFaces)), face(faces[0]->handle.get()), style(parameter) {
        measure();
        prepareInks();
        std::u32string characters;
        for (std::string_view rest = style.characters; !rest.empty();)
            characters += compat::takeCharacter(rest);
        if (!style.packer) makePacker(characters.size());
        drawTallestFirst(characters);
        makesGlyphs = style.incremental;
    }

    const std::vector<TextureRegion>& getRegions() override {
        if (regions.size() < style.packer->getPageCount())
            style.packer->updateTextureRegions(regions, style.minFilter, style.magFilter, style.genMipMaps);
        return regions;
    }

    int getKerning(const Glyph& first, const Glyph& second) const override {
        FT_Vector units{};
        if (first.file != second.file) return 0;
        const FT_Face file = faces[size_t(first.file)]->handle.get();
        if (style.kerning) FT_Get_Kerning(file, first.index, second.index, FT_KERNING_UNSCALED, &units);
        return int(std::lround(float(units.x) * style.size / file->units_per_EM));
    }

private:
    bool load(char32_t character) const { // 0 is the font's sign for what it lacks
        setPixelSize(face, style.size);
        return (character == 0 || FT_Get_Char_Index(face, character)) &&
               !FT_Load_Char(face, character, loadFlags(style.hinting));
    }
    bool loadFirstOf(std::u32string_view characters) const {
        return std::ranges::any_of(characters, [this](char32_t character) { return load(character); });
    }
    int loadedHeight() const { return roundUp(face->glyph->metrics.height); }

    void measure() {
        if (!loadFirstOf(capChars)) throw EngineRuntimeException("No cap character found in font");
        capHeight = float(loadedHeight());
        xHeight = loadFirstOf(xChars) ? float(loadedHeight()) : 1;
        if (xHeight == 0) throw EngineRuntimeException("No x-height character found in font");
        const FT_Size_Metrics& metrics = face->size->metrics;
        spaceXadvance = float(roundUp(loadFirstOf(U" l") ? face->glyph->advance.x : metrics.max_advance));
        lineHeight = float(roundUp(metrics.height) + style.spaceY);
        ascent = roundUp(metrics.ascender) - capHeight;
        descent = float(roundUp(metrics.descender));
        flipped = style.flip;
    }

    void prepareInks() {
        letterColor = style.color;
        shadowX = style.shadowOffsetX;
        shadowY = style.shadowOffsetY;
        if (shadowX || shadowY) shadowColor = style.shadowColor;
        // A letter with a border or a shadow has `renderCount` passes. A letter without them is drawn onto
        // itself, so each further count doubles its passes.
        const bool standsAlone = style.borderWidth <= 0 && !shadowX && !shadowY;
        letterWeights =
            weigh(style.gamma, standsAlone ? std::exp2(style.renderCount - 1) : style.renderCount);
        if (style.borderWidth <= 0) return;

        FT_Stroker handle = nullptr;
        check(FT_Stroker_New(faces[0]->library.get(), &handle), "Couldn't create FreeType stroker");
        stroker.reset(handle);
        FT_Stroker_Set(handle, FT_Fixed(style.borderWidth * 64),
                       style.borderStraight ? FT_STROKER_LINECAP_BUTT : FT_STROKER_LINECAP_ROUND,
                       style.borderStraight ? FT_STROKER_LINEJOIN_MITER_FIXED : FT_STROKER_LINEJOIN_ROUND, 0);
        borderColor = style.borderColor;
        borderWeights = weigh(style.borderGamma, 1);
    }

    void makePacker(size_t characters) {
        using enum PixmapPacker::Strategy;
        const double fitting = std::min<double>(std::sqrt(characters) * std::abs(lineHeight), style.pageSize);
        const int side = style.incremental ? style.pageSize : MathUtils::roundUpPowerOfTwo(int(fitting));
        style.packer = std::make_shared<PixmapPacker>(side, side, Format::RGBA8888, PADDING, false,
                                                      style.incremental ? Guillotine : Skyline);
        style.packer->transparentColor = {1, 1, 1, 0};
    }

    void drawTallestFirst(std::u32string_view characters) {
        std::multimap<int, char32_t, std::greater<>> byHeight;
        for (const char32_t character : characters)
            byHeight.emplace(load(character) ? loadedHeight() : 0, character);
        for (const auto& [height, character] : byHeight) getGlyph(character);
    }

    std::optional<Glyph> createGlyph(char32_t character) override try {
        Glyph glyph;
        glyph.id = character;
        const auto loadFrom = [&](const auto& candidate) {
            face = candidate->handle.get();
            return load(character);
        };
        const auto found = makesGlyphs ? std::ranges::find_if(faces, loadFrom) : faces.end();
        if (found == faces.end()) {
            if (character == ' ') return Glyph{.id = ' ', .xadvance = int(spaceXadvance) + style.spaceX};
            // Or a name in a script that no font has would seem empty.
            const Glyph* const sign = isSeenByItself(character) ? getGlyph(0) : nullptr;
            return sign ? std::optional(*sign) : std::nullopt;
        }
        glyph.file = int(found - faces.begin());
        glyph.index = face->glyph->glyph_index;
        glyph.xadvance = roundUp(face->glyph->advance.x) + int(style.borderWidth) + style.spaceX;
        glyph.letter = paint(nullptr, letterWeights);
        if (stroker) glyph.border = paint(stroker.get(), borderWeights);
        return glyph;
    } catch (const EngineRuntimeException& failure) {
        compat::LogManager::obtainLogger().logError(
            fmt::format("Couldn't render char: U+{:04X}, {}", uint32_t(character), failure.what()));
        return {};
    }

    // The loaded character, or its outline widened by a stroker.
    Glyph::Picture paint(FT_Stroker widened, const Weights& weights) {
        FT_Glyph shape = nullptr;
        check(FT_Get_Glyph(face->glyph, &shape), "Couldn't get glyph");
        FT_Error error = widened ? FT_Glyph_StrokeBorder(&shape, widened, false, true) : 0;
        const FT_Render_Mode mode = style.mono ? FT_RENDER_MODE_MONO : FT_RENDER_MODE_NORMAL;
        if (!error) error = FT_Glyph_To_Bitmap(&shape, mode, nullptr, true);
        const Shape shapeOwner(shape);
        check(error, "Couldn't render glyph");

        const auto* rendered = reinterpret_cast<FT_BitmapGlyph>(shape);
        if (!rendered->bitmap.width || !rendered->bitmap.rows) return {};
        const auto [page, x, y, width, height] = style.packer->pack(toPixmap(rendered->bitmap, weights));
        const float across = float(style.packer->pageWidth), down = float(style.packer->pageHeight);
        return {.page = page,
                .x = rendered->left,
                .y = rendered->top - height,
                .width = width,
                .height = height,
                .u = x / across,
                .v = (y + height) / down,
                .u2 = (x + width) / across,
                .v2 = y / down};
    }

    const Faces faces;
    FT_Face face; // the one of `faces` that the current character comes from
    FreeTypeFontParameter style;
    Stroker stroker;
    Weights letterWeights, borderWeights;
    bool makesGlyphs = true;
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
    const auto isThere = [&](char32_t character) { return FT_Get_Char_Index(handle, character) != 0; };
    if (!FT_IS_SCALABLE(handle) || std::ranges::none_of(BitmapFontData::capChars, isThere))
        throw EngineRuntimeException("No cap character found in font");
    face = opened;
}

BitmapFont FreeTypeFontGenerator::generateFont(const FreeTypeFontParameter& parameter,
                                               const std::vector<FreeTypeFontGenerator>& substitutes) const {
    Data::Faces faces{face};
    for (const FreeTypeFontGenerator& substitute : substitutes) faces.push_back(substitute.face);
    return {std::make_unique<Data>(std::move(faces), parameter), true};
}

int FreeTypeFontGenerator::scaleForPixelHeight(int height) const {
    setPixelSize(face->handle.get(), height);
    const FT_Size_Metrics& metrics = face->handle->size->metrics;
    const int extent = roundUp(metrics.ascender) - roundUp(metrics.descender);
    return extent == 0 ? 0 : int(int64_t{height} * height / extent);
}

} // namespace engine
