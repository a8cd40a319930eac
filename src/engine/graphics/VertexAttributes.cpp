#include "engine/graphics/VertexAttributes.h"

#include "compat/Text.h"
#include "engine/GL20.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <stdexcept>
#include <tuple>

namespace engine {

VertexAttribute::VertexAttribute(int usage, int numComponents, std::string alias, int unit)
    : usage(usage), numComponents(numComponents), normalized(usage == ColorPacked),
      type(normalized ? gl::UNSIGNED_BYTE : gl::FLOAT), alias(std::move(alias)), unit(unit) {}

bool VertexAttribute::operator==(const VertexAttribute& other) const {
    return usage == other.usage && numComponents == other.numComponents && alias == other.alias &&
           unit == other.unit;
}

int32_t VertexAttribute::hashCode() const {
    const uint32_t key = std::countr_zero(uint32_t(usage)) << 8 | (unit & 0xFF);
    return int32_t(541 * (541 * key + numComponents) + compat::textHash(alias));
}

VertexAttributes::VertexAttributes(std::vector<VertexAttribute> list) : attributes(std::move(list)) {
    if (attributes.empty()) throw std::invalid_argument("attributes must be >= 1");
    for (VertexAttribute& attribute : attributes) {
        attribute.offset = vertexSize;
        vertexSize += attribute.usage == VertexAttribute::ColorPacked ? 4 : 4 * attribute.numComponents;
    }
}

const VertexAttribute* VertexAttributes::findByUsage(int usage) const {
    const auto found = std::ranges::find(attributes, usage, &VertexAttribute::usage);
    return found == end() ? nullptr : &*found;
}

int64_t VertexAttributes::getMask() const {
    int64_t mask = 0;
    for (const VertexAttribute& attribute : attributes) mask |= attribute.usage;
    return mask;
}

int VertexAttributes::compareTo(const VertexAttributes& other) const {
    if (size() != other.size()) return size() - other.size();
    if (getMask() != other.getMask()) return getMask() < other.getMask() ? -1 : 1;
    const auto rank = [](const VertexAttribute& a) {
        return std::tie(a.usage, a.unit, a.numComponents, a.normalized, a.type);
    };
    for (int i = size() - 1; i >= 0; --i)
        if (rank(get(i)) != rank(other.get(i))) return rank(get(i)) < rank(other.get(i)) ? -1 : 1;
    return 0;
}

int32_t VertexAttributes::hashCode() const {
    uint64_t hash = 61 * attributes.size();
    for (const VertexAttribute& attribute : attributes) hash = 61 * hash + attribute.hashCode();
    return int32_t(hash ^ hash >> 32);
}

std::string VertexAttributes::toString() const {
    std::string text = "[";
    for (const VertexAttribute& a : attributes)
        text += fmt::format("({}, {}, {}, {})\n", a.alias, a.usage, a.numComponents, a.offset);
    return text + "]";
}

} // namespace engine
