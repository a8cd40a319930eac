#include "engine/graphics/g2d/Batch.h"

#include "engine/Engine.h"
#include "engine/GL20.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/Quad.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <utility>

namespace engine {

using namespace quad;

namespace {

constexpr int QUAD_INDICES = 6;

VertexAttributes vertexFormat() {
    return {{{VertexAttribute::Position, 2, ShaderProgram::POSITION_ATTRIBUTE},
             {VertexAttribute::ColorPacked, 4, ShaderProgram::COLOR_ATTRIBUTE},
             {VertexAttribute::TextureCoordinates, 2, ShaderProgram::TEXCOORD_ATTRIBUTE + std::string("0")}}};
}

void writeQuadIndices(uint16_t* index, size_t firstVertex) {
    for (const int corner : {0, 1, 2, 2, 3, 0}) *index++ = uint16_t(firstVertex + corner);
}

Picture part(const Texture& texture, int x, int y, int width, int height, bool flipX, bool flipY) {
    const float invWidth = 1.0f / texture.getWidth(), invHeight = 1.0f / texture.getHeight();
    Picture picture{x * invWidth, y * invHeight, (x + width) * invWidth, (y + height) * invHeight};
    if (flipX) std::swap(picture.left, picture.right);
    if (flipY) std::swap(picture.top, picture.bottom);
    return picture;
}

// Stands in where the bundle's shader cannot be used: without any, nothing at all would be seen.
constexpr const char* PLAIN_VERTICES = R"(
attribute vec4 a_position, a_color;
attribute vec2 a_texCoord0;
uniform mat4 u_projTrans;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    v_color = a_color;
    v_texCoord = a_texCoord0;
    gl_Position = u_projTrans * a_position;
})";
constexpr const char* PLAIN_PIXELS = R"(
precision mediump float;
uniform sampler2D u_texture;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() { gl_FragColor = v_color * texture2D(u_texture, v_texCoord); })";

std::unique_ptr<ShaderProgram> createDefaultShader() {
    auto shader = ShaderProgram::fromFiles("shaders/spritebatch.vs", "shaders/spritebatch.fs");
    return shader ? std::move(shader) : std::make_unique<ShaderProgram>(PLAIN_VERTICES, PLAIN_PIXELS);
}

// The count. Fails above `most`, so that 16-bit indices can reach every vertex of a batch.
int checked(int count, int most, const char* what) {
    if (count > most)
        throw EngineRuntimeException("Can't have more than " + std::to_string(most) + " " + what +
                                     " per batch: " + std::to_string(count));
    return count;
}

} // namespace

SpriteBatch::SpriteBatch(int quads, const ShaderProgram* defaultShader)
    : Batch("SpriteBatch", checked(quads, 8191, "sprites") * 4, quads * QUAD_INDICES, defaultShader) {
    for (int i = 0; i < quads; ++i) writeQuadIndices(&indexRoom[i * QUAD_INDICES], i * 4);
    mesh.indices.setCount(indexRoom.size());
    hasOnlyQuads = true;
}

PolygonSpriteBatch::PolygonSpriteBatch(int maxVertices, int maxTriangles, const ShaderProgram* defaultShader)
    : Batch("PolygonSpriteBatch", checked(maxVertices, 32767, "vertices"), maxTriangles * 3, defaultShader) {}

Batch::Batch(const char* name, int maxVertices, int maxIndices, const ShaderProgram* givenShader)
    : name(name), mesh(VertexDataType::VertexArray, false, maxVertices, maxIndices, vertexFormat()),
      ownShader(givenShader ? nullptr : createDefaultShader()),
      defaultShader(givenShader ? givenShader : ownShader.get()), shader(defaultShader) {
    projectionMatrix.setToOrtho2D(0, 0, float(Engine::graphics->getWidth()),
                                  float(Engine::graphics->getHeight()));
}

Batch::~Batch() = default;

void Batch::fail(const char* what) const { throw EngineRuntimeException(std::string(name) + "." + what); }

void Batch::begin() {
    if (drawing) fail("end must be called before begin.");
    Engine::gl->glDepthMask(false);
    renderCalls = 0;
    drawing = true;
    bindShader();
}

void Batch::end() {
    if (!drawing) fail("begin must be called before end.");
    flush();
    unbindShader();
    lastTexture = nullptr;
    readyFloats = 0;
    drawing = false;
    Engine::gl->glDepthMask(true);
    Engine::gl->glDisable(gl::BLEND);
}

void Batch::flush() {
    if (indexCount > 0 && !lastTexture->isDisposed()) {
        lastTexture->bind();
        Engine::gl->glEnable(gl::BLEND);
        if (blending.source != -1) Engine::gl->glBlendFunc(blending.source, blending.destination);
        mesh.vertices.setCount(floatCount);
        if (!hasOnlyQuads) mesh.indices.setCount(indexCount);
        mesh.render(*shader, gl::TRIANGLES, 0, int(indexCount), false);
        ++renderCalls, ++totalRenderCalls;
        mostIndices = std::max(mostIndices, indexCount);
    }
    floatCount = indexCount = 0;
}

void Batch::bindShader() {
    shader->begin();
    mesh.bind(*shader);
    uploadMatrices();
}

void Batch::unbindShader() {
    mesh.unbind(*shader);
    shader->end();
}

void Batch::uploadMatrices() {
    shader->setUniformMatrix(shader->fetchUniformLocation("u_projTrans", false),
                             projectionMatrix.cpy().mul(transformMatrix));
    shader->setUniformi(shader->fetchUniformLocation("u_texture", false), 0);
}

void Batch::setProjectionMatrix(const Matrix4& matrix) {
    if (drawing) flush();
    projectionMatrix = matrix;
    if (drawing) uploadMatrices();
}

void Batch::setTransformMatrix(const Matrix4& matrix) {
    if (drawing) flush();
    transformMatrix = matrix;
    if (drawing) uploadMatrices();
}

void Batch::setShader(const ShaderProgram* program) {
    if (drawing) {
        flush();
        unbindShader();
    }
    shader = program ? program : defaultShader;
    if (drawing) bindShader();
}

Color Batch::getTint() const {
    const auto bits = std::bit_cast<uint32_t>(tint);
    return {(bits & 255) / 255.0f, (bits >> 8 & 255) / 255.0f, (bits >> 16 & 255) / 255.0f,
            (bits >> 24) / 255.0f};
}

bool Batch::makeRoom(const std::shared_ptr<Texture>& texture, size_t floats, size_t indices) {
    if (!drawing) fail("begin must be called before draw.");
    if (!texture) return false;
    const bool fits = floatCount + floats <= vertexRoom.size() && indexCount + indices <= indexRoom.size();
    if (fits && texture == lastTexture && blending == nextBlending) return true;
    flush();
    lastTexture = texture;
    blending = nextBlending;
    return true;
}

bool Batch::makeRoomForQuad(const std::shared_ptr<Texture>& texture) {
    if (!makeRoom(texture, SPRITE_SIZE, QUAD_INDICES)) return false;
    if (hasOnlyQuads)
        readyFloats = vertexRoom.size();
    else
        writeQuadIndices(&indexRoom[indexCount], floatCount / VERTEX_SIZE);
    return true;
}

inline float* Batch::addQuad(const std::shared_ptr<Texture>& texture) {
    if (floatCount >= readyFloats || texture != lastTexture) [[unlikely]]
        if (!makeRoomForQuad(texture)) return nullptr;
    indexCount += QUAD_INDICES;
    return &vertexRoom[std::exchange(floatCount, floatCount + SPRITE_SIZE)];
}

// Whether drawing with this tint would leave no trace.
static bool isClear(float tint, int source) {
    return std::bit_cast<uint32_t>(tint) >> 24 == 0 && source == gl::SRC_ALPHA;
}

void Batch::drawTextureFull(const std::shared_ptr<Texture>& texture, float x, float y, float originX,
                            float originY, float width, float height, float scaleX, float scaleY,
                            float rotation, int srcX, int srcY, int srcWidth, int srcHeight, bool flipX,
                            bool flipY) {
    if (float* quad = isClear(tint, nextBlending.source) ? nullptr : addQuad(texture))
        writeTurned(quad, tint, part(*texture, srcX, srcY, srcWidth, srcHeight, flipX, flipY), x, y, originX,
                    originY, width, height, scaleX, scaleY, rotation);
}

void Batch::drawTextureSourceRect(const std::shared_ptr<Texture>& texture, float x, float y, float width,
                                  float height, int srcX, int srcY, int srcWidth, int srcHeight, bool flipX,
                                  bool flipY) {
    if (float* quad = isClear(tint, nextBlending.source) ? nullptr : addQuad(texture))
        writeUpright(quad, tint, part(*texture, srcX, srcY, srcWidth, srcHeight, flipX, flipY), x, y, width,
                     height);
}

void Batch::drawTextureRect(const std::shared_ptr<Texture>& texture, float x, float y, float width,
                            float height) {
    if (float* quad = isClear(tint, nextBlending.source) ? nullptr : addQuad(texture))
        writeUpright(quad, tint, {0, 0, 1, 1}, x, y, width, height);
}

void Batch::drawRegion(const TextureRegion* region, float x, float y, float width, float height) {
    if (!region) return;
    if (float* quad = isClear(tint, nextBlending.source) ? nullptr : addQuad(region->texture))
        writeUpright(quad, tint, part(*region), x, y, width, height);
}

void Batch::drawRegionTransformed(const TextureRegion* region, float x, float y, float originX, float originY,
                                  float width, float height, float scaleX, float scaleY, float rotation) {
    if (!region) return;
    if (float* quad = isClear(tint, nextBlending.source) ? nullptr : addQuad(region->texture))
        writeTurned(quad, tint, part(*region), x, y, originX, originY, width, height, scaleX, scaleY,
                    rotation);
}

void Batch::drawVertices(const std::shared_ptr<Texture>& texture, std::span<const float> vertices) {
    for (size_t i = 0; i + SPRITE_SIZE <= vertices.size(); i += SPRITE_SIZE)
        if (float* quad = addQuad(texture)) std::copy_n(&vertices[i], SPRITE_SIZE, quad);
}

void PolygonSpriteBatch::drawTriangles(const std::shared_ptr<Texture>& texture,
                                       std::span<const float> vertices, std::span<const uint16_t> indices) {
    if (indices.empty()) return;
    // Without this check GL would read whatever lies behind the vertices.
    if (vertices.size() > vertexRoom.size() || indices.size() > indexRoom.size() ||
        *std::max_element(indices.begin(), indices.end()) >= vertices.size() / VERTEX_SIZE)
        fail("drawTriangles got more than a batch holds.");
    if (!makeRoom(texture, vertices.size(), indices.size())) return;
    const size_t first = floatCount / VERTEX_SIZE;
    for (uint16_t index : indices) indexRoom[indexCount++] = uint16_t(first + index);
    std::copy(vertices.begin(), vertices.end(), &vertexRoom[floatCount]);
    floatCount += vertices.size();
}

} // namespace engine
