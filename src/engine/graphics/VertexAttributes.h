#pragma once
// The format of a vertex: what it is made of, and under which names a shader reads that.
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

struct VertexAttribute {
    enum Usage { Position = 1, ColorPacked = 4, TextureCoordinates = 16 };

    // The components are floats, but for a packed colour: its four bytes reach the shader as 0 to 1.
    VertexAttribute(int usage, int numComponents, std::string alias, int unit = 0);

    bool operator==(const VertexAttribute& other) const; // however its components are stored
    int32_t hashCode() const;

    int usage, numComponents;
    bool normalized;
    int type;
    int offset = 0; // bytes into the vertex
    std::string alias;
    int unit; // its number among the attributes of the same usage
};

class VertexAttributes {
public:
    VertexAttributes(std::vector<VertexAttribute> attributes);

    int size() const { return int(attributes.size()); }
    const VertexAttribute& get(int index) const { return attributes.at(index); }
    const VertexAttribute* findByUsage(int usage) const; // the first one, or none
    auto begin() const { return attributes.begin(); }
    auto end() const { return attributes.end(); }
    int getVertexSize() const { return vertexSize; } // bytes
    int64_t getMask() const;                         // a bit for each usage

    bool operator==(const VertexAttributes&) const = default;
    int compareTo(const VertexAttributes& other) const; // below, at or above 0
    int32_t hashCode() const;
    std::string toString() const;

private:
    std::vector<VertexAttribute> attributes;
    int vertexSize = 0;
};

} // namespace engine
