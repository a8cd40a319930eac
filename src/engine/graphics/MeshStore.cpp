#include "engine/graphics/MeshStore.h"

#include "engine/Engine.h"
#include "engine/GL20.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>

namespace engine {

template <class T>
constexpr int TARGET = std::is_same_v<T, float> ? gl::ARRAY_BUFFER : gl::ELEMENT_ARRAY_BUFFER;

template <class T>
MeshStore<T>::MeshStore(VertexDataType type, bool isStatic, size_t capacity)
    : type(type), values(capacity), usage(isStatic ? gl::STATIC_DRAW : gl::DYNAMIC_DRAW) {
    if (isBufferObject()) bufferHandle = Engine::gl->glGenBuffer();
    if (type != VertexDataType::VertexBufferObjectSubData) return;
    bind();
    Engine::gl->glBufferData(TARGET<T>, int(capacity * sizeof(T)), nullptr, usage);
    unbind();
}

template <class T> MeshStore<T>::~MeshStore() {
    if (isBufferObject() && Engine::gl) Engine::gl->glDeleteBuffer(bufferHandle);
}

template <class T> void MeshStore<T>::requireRoom(size_t wanted) const {
    if (wanted > values.size())
        throw EngineRuntimeException("The mesh has room for " + std::to_string(values.size()) +
                                     " values, not for " + std::to_string(wanted));
}

template <class T> void MeshStore<T>::set(std::span<const T> newValues) {
    requireRoom(newValues.size());
    std::ranges::copy(newValues, values.begin());
    setCount(newValues.size());
}

template <class T> void MeshStore<T>::setCount(size_t newCount) {
    requireRoom(newCount);
    count = newCount;
    isDirty = isBufferObject();
    if (isBound) upload();
}

template <class T> void MeshStore<T>::setUsage(int glUsage) {
    if (isBound) throw EngineRuntimeException("Cannot change usage while VBO is bound");
    usage = glUsage;
}

template <class T> void MeshStore<T>::setBuffer(std::vector<T> room) {
    if (isBound) throw EngineRuntimeException("Cannot change attributes while VBO is bound");
    if (type != VertexDataType::VertexBufferObject) throw EngineRuntimeException("This store keeps its room");
    values = std::move(room);
    setCount(values.size());
}

template <class T> void MeshStore<T>::bind() {
    if (isBufferObject()) Engine::gl->glBindBuffer(TARGET<T>, bufferHandle);
    isBound = true;
    upload();
}

template <class T> void MeshStore<T>::unbind() {
    if (isBufferObject()) Engine::gl->glBindBuffer(TARGET<T>, 0);
    isBound = false;
}

template <class T> void MeshStore<T>::upload() {
    if (!isDirty) return;
    const int bytes = int(count * sizeof(T));
    if (type == VertexDataType::VertexBufferObject)
        Engine::gl->glBufferData(TARGET<T>, bytes, values.data(), usage);
    else
        Engine::gl->glBufferSubData(TARGET<T>, 0, bytes, values.data());
    isDirty = false;
}

template class MeshStore<float>;
template class MeshStore<uint16_t>;

} // namespace engine
