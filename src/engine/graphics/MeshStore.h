#pragma once
// Where a mesh keeps its vertices or its indices. GL gets only what has changed, and only when it needs it.
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

enum class VertexDataType {
    VertexArray,              // in our own memory, where GL reads them as it draws
    VertexBufferObject,       // in a buffer of GL's, which a change replaces
    VertexBufferObjectSubData // in a buffer of GL's, which a change writes over
};

template <class T> class MeshStore {
public:
    MeshStore(VertexDataType type, bool isStatic, size_t capacity);
    MeshStore(const MeshStore&) = delete;
    MeshStore& operator=(const MeshStore&) = delete;
    ~MeshStore();

    std::span<const T> get() const { return {values.data(), count}; }
    void set(std::span<const T> newValues);
    // For filling the store without a copy: write into this room, then call setCount.
    std::span<T> getBuffer() { return values; }
    void setCount(size_t newCount);
    // setUsage and setBuffer fail while the store is bound. setBuffer needs a VertexBufferObject, and takes
    // the new room as filled to its end.
    void setUsage(int glUsage);
    void setBuffer(std::vector<T> room);

    bool isBufferObject() const { return type != VertexDataType::VertexArray; }
    void bind();
    void unbind();

private:
    void requireRoom(size_t wanted) const;
    void upload();

    const VertexDataType type;
    std::vector<T> values; // GL keeps their address while they are bound
    size_t count = 0;
    int bufferHandle = 0, usage;
    bool isDirty = false, isBound = false;
};

using VertexData = MeshStore<float>;
using IndexData = MeshStore<uint16_t>;

} // namespace engine
