#pragma once
// An image on the graphics card. Regions, fonts and batches share it by std::shared_ptr.
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class FileHandle;
class Pixmap;
enum class Format;

enum class TextureFilter {
    Nearest,
    Linear,
    MipMap,
    MipMapNearestNearest,
    MipMapLinearNearest,
    MipMapNearestLinear,
    MipMapLinearLinear
};
inline bool isMipMap(TextureFilter filter) { return filter > TextureFilter::Linear; }
TextureFilter filterFromName(std::string_view name); // fails for an unknown name

enum class TextureWrap { MirroredRepeat = 0x8370, ClampToEdge = 0x812F, Repeat = 0x2901 };

class Texture : public std::enable_shared_from_this<Texture> {
public:
    // A texture that knows its size at once, but reads its pixels when it is first drawn. Where all such
    // textures together would exceed the budget, those that were not drawn for longest give up their pixels
    // until they are drawn again.
    static std::shared_ptr<Texture> onDemand(const FileHandle& file, std::optional<Format> format = {},
                                             bool useMipMaps = false);
    static size_t budget; // in bytes; what the last two frames drew stays in any case
    static void releaseAllOnDemand();
    // Has other threads read the pixels ahead, so that the frame which first draws them need not wait. Each
    // frame uploads some of what they have read.
    void expect();
    static void takeOverExpected();

    // An image of the bundle. One that is missing or damaged is logged and becomes a single clear pixel.
    explicit Texture(const std::string& path);
    explicit Texture(const FileHandle& file, bool useMipMaps = false);
    Texture(const FileHandle& file, std::optional<Format> format, bool useMipMaps);
    explicit Texture(const Pixmap& image, bool useMipMaps = false);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture(); // may run where GL must not be called: the next frame frees the GL name

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    void setFilter(TextureFilter min, TextureFilter mag); // without mipmaps, a mipmap filter counts as Linear
    void setWrap(TextureWrap u, TextureWrap v);

    void load(const Pixmap& image);                     // replaces the picture; filters and wraps stay
    void drawPixmap(const Pixmap& image, int x, int y); // replaces a part of the picture
    void bind();                                        // loads the pixels of a texture on demand
    void dispose(); // frees the GL name at once; the texture draws nothing from then on
    bool isDisposed() const { return glHandle == 0; }

private:
    struct Source;
    struct Reading;
    explicit Texture(std::unique_ptr<Source> source, bool useMipMaps);
    void upload(const Pixmap& image);
    void sendParameters() const;
    void fetch();
    void release();
    static void makeRoom(size_t bytes);

    std::unique_ptr<Source> source; // where a texture on demand gets its pixels
    int glHandle;
    bool useMipMaps, hasMipMaps = false; // GL makes no mipmaps of a compressed image
    int width = 0, height = 0;
    TextureFilter minFilter = TextureFilter::Nearest, magFilter = TextureFilter::Nearest;
    TextureWrap uWrap = TextureWrap::ClampToEdge, vWrap = TextureWrap::ClampToEdge;
};

} // namespace engine
