#include "engine/graphics/Mesh.h"

#include "engine/Engine.h"
#include "engine/GL20.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/math/BoundingBox.h"
#include "engine/utils/EngineRuntimeException.h"

#include <fmt/format.h>

namespace engine {

Mesh::Mesh(VertexDataType type, bool isStatic, int maxVertices, int maxIndices, VertexAttributes format)
    : vertices(type, isStatic, maxVertices * (format.getVertexSize() / sizeof(float))),
      indices(type, isStatic, maxIndices), attributes(std::move(format)) {}

int Mesh::locationOf(int attribute, const ShaderProgram& shader, std::span<const int> locations) const {
    if (locations.empty()) return shader.getAttributeLocation(attributes.get(attribute).alias);
    if (std::ssize(locations) < attributes.size()) throw std::out_of_range("An attribute has no location.");
    return locations[attribute];
}

void Mesh::bind(const ShaderProgram& shader, std::span<const int> locations) {
    vertices.bind();
    indices.bind();
    const int stride = attributes.getVertexSize();
    for (int i = 0; i < attributes.size(); ++i) {
        const int location = locationOf(i, shader, locations);
        if (location < 0) continue;
        const VertexAttribute& a = attributes.get(i);
        shader.enableVertexAttribute(location);
        if (vertices.isBufferObject())
            shader.setVertexAttribute(location, a.numComponents, a.type, a.normalized, stride, a.offset);
        else
            shader.setVertexAttribute(location, a.numComponents, a.type, a.normalized, stride,
                                      vertices.get().data() + a.offset / sizeof(float));
    }
}

void Mesh::unbind(const ShaderProgram& shader, std::span<const int> locations) {
    for (int i = 0; i < attributes.size(); ++i)
        shader.disableVertexAttribute(locationOf(i, shader, locations));
    vertices.unbind();
    indices.unbind();
}

void Mesh::requirePart(int offset, int count) const {
    const int max = getNumIndices() > 0 ? getNumIndices() : getNumVertices();
    if (offset < 0 || count < 1 || count > max - offset)
        throw EngineRuntimeException(
            fmt::format("Invalid part specified ( offset={}, count={}, max={} )", offset, count, max));
}

void Mesh::render(const ShaderProgram& shader, int primitiveType, int offset, int count, bool autoBind) {
    if (count == 0) return;
    requirePart(offset, count); // else GL would read past the mesh's end
    if (autoBind) bind(shader);
    if (getNumIndices() == 0)
        Engine::gl->glDrawArrays(primitiveType, offset, count);
    else if (indices.isBufferObject())
        Engine::gl->glDrawElementsOffset(primitiveType, count, gl::UNSIGNED_SHORT, offset * 2);
    else
        Engine::gl->glDrawElements(primitiveType, count, gl::UNSIGNED_SHORT, &indices.get()[offset]);
    if (autoBind) unbind(shader);
}

BoundingBox& Mesh::calculateBoundingBox(BoundingBox& box, int offset, int count) const {
    return extendBoundingBox(box.inf(), offset, count);
}

BoundingBox& Mesh::extendBoundingBox(BoundingBox& box, int offset, int count,
                                     const Matrix4* transform) const {
    requirePart(offset, count);
    const VertexAttribute* position = getVertexAttribute(VertexAttribute::Position);
    const int axes = position ? position->numComponents : 0;
    if (axes < 1 || axes > 3) return box;
    for (int i = offset; i < offset + count; ++i) {
        const int vertex = getNumIndices() > 0 ? indices.get()[i] : i;
        if (vertex >= getNumVertices()) throw std::out_of_range("An index names no vertex.");
        const float* at =
            &vertices.get()[(vertex * attributes.getVertexSize() + position->offset) / sizeof(float)];
        Vector3 point{at[0], axes > 1 ? at[1] : 0, axes > 2 ? at[2] : 0};
        box.ext(transform ? point.mul(*transform) : point);
    }
    return box;
}

} // namespace engine
