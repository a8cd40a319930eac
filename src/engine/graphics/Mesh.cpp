#include "engine/graphics/Mesh.h"

#include "engine/Engine.h"
#include "engine/GL20.h"
#include "engine/graphics/ShaderProgram.h"

namespace engine {

namespace {

struct Attribute {
    const char* name;
    int components, type, offset; // in floats
};
constexpr Attribute ATTRIBUTES[] = {
    {"a_position", 2, gl::FLOAT, 0}, {"a_color", 4, gl::UNSIGNED_BYTE, 2}, {"a_texCoord0", 2, gl::FLOAT, 3}};

} // namespace

void Mesh::bind(const ShaderProgram& shader) const {
    for (const Attribute& attribute : ATTRIBUTES) {
        const int location = shader.getAttributeLocation(attribute.name);
        if (location < 0) continue;
        Engine::gl->glEnableVertexAttribArray(location);
        Engine::gl->glVertexAttribPointer(location, attribute.components, attribute.type,
                                          attribute.type == gl::UNSIGNED_BYTE, VERTEX_SIZE * sizeof(float),
                                          vertices.data() + attribute.offset);
    }
}

void Mesh::unbind(const ShaderProgram& shader) const {
    for (const Attribute& attribute : ATTRIBUTES) {
        const int location = shader.getAttributeLocation(attribute.name);
        if (location >= 0) Engine::gl->glDisableVertexAttribArray(location);
    }
}

void Mesh::render(int indexCount) const {
    Engine::gl->glDrawElements(gl::TRIANGLES, indexCount, gl::UNSIGNED_SHORT, indices.data());
}

} // namespace engine
