#pragma once
// Triangles in client memory. A vertex is x, y, packed colour, u, v.
#include <cstdint>
#include <vector>

namespace engine {

class ShaderProgram;

class Mesh {
public:
    static constexpr int VERTEX_SIZE = 5;

    Mesh(int maxVertices, int maxIndices) : vertices(maxVertices * VERTEX_SIZE), indices(maxIndices) {}

    void bind(const ShaderProgram& shader) const; // points the shader's attributes at the vertices
    void unbind(const ShaderProgram& shader) const;
    void render(int indexCount) const;

    std::vector<float> vertices; // never resized: GL keeps their address while the mesh is bound
    std::vector<uint16_t> indices;
};

} // namespace engine
