#pragma once
// Gathers tinted quads and draws them together: one GL call for all that share texture, blending and shader.
//
// World coordinates grow upward, source rectangles count pixels from the texture's left edge and first row. A
// null texture or region is skipped. Textures are held until they are drawn.
#include "engine/GL20.h"
#include "engine/graphics/Color.h"
#include "engine/graphics/Mesh.h"
#include "engine/math/Matrix4.h"

#include <memory>
#include <span>

namespace engine {

class ShaderProgram;
class Texture;
class TextureRegion;

inline constexpr int VERTEX_SIZE = 5, SPRITE_SIZE = 4 * VERTEX_SIZE; // floats of a corner, of a quad

class Batch {
public:
    Batch(const Batch&) = delete;
    Batch& operator=(const Batch&) = delete;

    void begin();
    void end();
    void flush();

    // Multiplied into all that is drawn from now on, but for drawVertices, which brings its own colours.
    void setTint(const Color& color) { tint = color.toFloatBits(); }
    void setTintComponents(float r, float g, float b, float a) { setTint({r, g, b, a}); }
    Color getTint() const;

    // The picture is scaled and turned (degrees, counter-clockwise) about the origin, which counts from x, y.
    void drawTextureFull(const std::shared_ptr<Texture>& texture, float x, float y, float originX,
                         float originY, float width, float height, float scaleX, float scaleY, float rotation,
                         int srcX, int srcY, int srcWidth, int srcHeight, bool flipX, bool flipY);
    void drawTextureSourceRect(const std::shared_ptr<Texture>& texture, float x, float y, float width,
                               float height, int srcX, int srcY, int srcWidth, int srcHeight, bool flipX,
                               bool flipY);
    void drawTextureRect(const std::shared_ptr<Texture>& texture, float x, float y, float width,
                         float height);
    void drawRegion(const TextureRegion* region, float x, float y, float width, float height);
    void drawRegionTransformed(const TextureRegion* region, float x, float y, float originX, float originY,
                               float width, float height, float scaleX, float scaleY, float rotation);
    // Whole quads: four corners clockwise from the bottom left, each as x, y, Color::toFloatBits, u, v.
    void drawVertices(const std::shared_ptr<Texture>& texture, std::span<const float> vertices);

    // Takes gl::SRC_ALPHA, gl::ONE, ... Costs a GL call only once something is drawn with another function
    // than before. With a source of -1 GL keeps the function it has.
    void setBlendFunction(int source, int destination) {
        nextBlending = {source, destination};
        readyFloats = 0;
    }
    void setProjectionMatrix(const Matrix4& matrix);
    void setTransformMatrix(const Matrix4& matrix);
    void setShader(const ShaderProgram* shader); // none: the default one

    int renderCalls = 0, totalRenderCalls = 0; // flushes that drew something: since begin, and ever

protected:
    Batch(const char* name, int maxVertices, int maxIndices, const ShaderProgram* defaultShader);
    ~Batch();

    // Makes room for vertices of that texture, with a flush if need be. False for a null texture.
    bool makeRoom(const std::shared_ptr<Texture>& texture, size_t floats, size_t indices);
    [[noreturn]] void fail(const char* what) const;

    const char* const name; // for messages
    Mesh mesh;
    const std::span<float> vertexRoom = mesh.vertices.getBuffer();
    const std::span<uint16_t> indexRoom = mesh.indices.getBuffer();
    size_t floatCount = 0, indexCount = 0; // gathered since the last flush
    size_t mostIndices = 0;                // the most that one flush drew
    bool hasOnlyQuads = false;             // if so, all indices are written at the start

private:
    [[gnu::noinline]] bool makeRoomForQuad(const std::shared_ptr<Texture>& texture);
    float* addQuad(const std::shared_ptr<Texture>& texture);
    void bindShader();
    void unbindShader();
    void uploadMatrices();

    std::shared_ptr<Texture> lastTexture; // none when not drawing
    size_t readyFloats = 0;               // below this floatCount, quads of lastTexture need no check
    float tint = Color::WHITE.toFloatBits();
    bool drawing = false;
    struct Blending {
        int source = gl::SRC_ALPHA, destination = gl::ONE_MINUS_SRC_ALPHA;
        bool operator==(const Blending&) const = default;
    } blending, nextBlending; // of what has been gathered, of what comes next
    Matrix4 projectionMatrix, transformMatrix;
    std::unique_ptr<ShaderProgram> ownShader;
    const ShaderProgram *defaultShader, *shader;
};

} // namespace engine
