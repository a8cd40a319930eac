#pragma once
// Vertices of one format and, if it has any, the indices that say in which order they are drawn.
#include "engine/graphics/MeshStore.h"
#include "engine/graphics/VertexAttributes.h"

namespace engine {

class BoundingBox;
class Matrix4;
class ShaderProgram;

class Mesh {
public:
    Mesh(VertexDataType type, bool isStatic, int maxVertices, int maxIndices, VertexAttributes format);

    void setVertices(std::span<const float> values) { vertices.set(values); }
    void setIndices(std::span<const uint16_t> values) { indices.set(values); }
    void setBuffer(std::vector<float> values, VertexAttributes format) {
        vertices.setBuffer(std::move(values));
        attributes = std::move(format);
    }
    const VertexAttributes& getAttributes() const { return attributes; }
    int getNumVertices() const { return int(vertices.get().size_bytes()) / attributes.getVertexSize(); }
    int getNumIndices() const { return int(indices.get().size()); }
    const VertexAttribute* getVertexAttribute(int usage) const { return attributes.findByUsage(usage); }

    // Points the shader's attributes at the vertices: by their names, or by a location for each of them.
    void bind(const ShaderProgram& shader, std::span<const int> locations = {});
    void unbind(const ShaderProgram& shader, std::span<const int> locations = {});

    // `offset` and `count` count indices, or vertices where there are no indices.
    void render(const ShaderProgram& shader, int primitiveType, int offset, int count, bool autoBind = true);
    BoundingBox& calculateBoundingBox(BoundingBox& box, int offset, int count) const;
    BoundingBox& extendBoundingBox(BoundingBox& box, int offset, int count,
                                   const Matrix4* transform = nullptr) const;

    VertexData vertices;
    IndexData indices;

private:
    int locationOf(int attribute, const ShaderProgram& shader, std::span<const int> locations) const;
    void requirePart(int offset, int count) const;

    VertexAttributes attributes;
};

} // namespace engine
