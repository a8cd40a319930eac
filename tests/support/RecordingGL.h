#pragma once
// A GL that draws nothing. It notes every call and answers as a driver does for which all goes well.
#include "engine/GL20.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace support {

class RecordingGL : public engine::GL20 {
public:
    struct Call {
        std::string name;
        std::vector<float> arguments; // only those that are numbers
    };
    // What one glDrawElements would have drawn.
    struct Draw {
        int texture;
        std::vector<uint16_t> indices;
        std::vector<float> vertices; // as they lie in memory, up to the last one an index names
    };
    std::vector<Call> calls;
    std::vector<Draw> draws;

    int count(std::string_view name) const { return int(std::ranges::count(calls, name, &Call::name)); }
    void clear() {
        calls.clear();
        draws.clear();
    }

    void glBindTexture(int target, int texture) override {
        note("glBindTexture", target, texture);
        boundTexture = texture;
    }
    void glActiveTexture(int unit) override { note("glActiveTexture", unit); }
    void glBlendFunc(int source, int destination) override { note("glBlendFunc", source, destination); }
    void glClear(int mask) override { note("glClear", mask); }
    void glClearColor(float r, float g, float b, float a) override { note("glClearColor", r, g, b, a); }
    void glCompressedTexImage2D(int target, int level, int internalFormat, int width, int height, int border,
                                int size, const void* /*data*/) override {
        note("glCompressedTexImage2D", target, level, internalFormat, width, height, border, size);
    }
    void glDeleteTexture(int texture) override { note("glDeleteTexture", texture); }
    void glDepthMask(bool flag) override { note("glDepthMask", flag); }
    void glDisable(int capability) override { note("glDisable", capability); }
    void glDrawArrays(int mode, int first, int count) override { note("glDrawArrays", mode, first, count); }
    void glDrawElements(int mode, int count, int type, const void* indices) override {
        note("glDrawElements", mode, count, type);
        recordDraw(count, static_cast<const uint16_t*>(indices));
    }
    void glEnable(int capability) override { note("glEnable", capability); }
    int glGenTexture() override {
        note("glGenTexture");
        return ++lastName;
    }
    void glGenerateMipmap(int target) override { note("glGenerateMipmap", target); }
    void glPixelStorei(int name, int value) override { note("glPixelStorei", name, value); }
    void glTexImage2D(int target, int level, int internalFormat, int width, int height, int border,
                      int format, int type, const void* /*pixels*/) override {
        note("glTexImage2D", target, level, internalFormat, width, height, border, format, type);
    }
    void glTexParameterf(int target, int name, float value) override {
        note("glTexParameterf", target, name, value);
    }
    void glTexSubImage2D(int target, int level, int x, int y, int width, int height, int format, int type,
                         const void* /*pixels*/) override {
        note("glTexSubImage2D", target, level, x, y, width, height, format, type);
    }
    void glViewport(int x, int y, int width, int height) override { note("glViewport", x, y, width, height); }
    void glReadPixels(int /*x*/, int /*y*/, int width, int height, int /*format*/, int /*type*/,
                      void* pixels) override {
        std::memset(pixels, 0, size_t(width) * height * 4);
    }
    int glGenBuffer() override {
        note("glGenBuffer");
        return ++lastName;
    }
    void glBindBuffer(int target, int buffer) override { note("glBindBuffer", target, buffer); }
    void glBufferData(int target, int size, const void* /*data*/, int usage) override {
        note("glBufferData", target, size, usage);
    }
    void glBufferSubData(int target, int offset, int size, const void* /*data*/) override {
        note("glBufferSubData", target, offset, size);
    }
    void glDeleteBuffer(int buffer) override { note("glDeleteBuffer", buffer); }
    void glDrawElementsOffset(int mode, int count, int type, int offset) override {
        note("glDrawElementsOffset", mode, count, type, offset);
    }
    void glVertexAttribPointerOffset(int index, int size, int type, bool normalized, int stride,
                                     int offset) override {
        note("glVertexAttribPointerOffset", index, size, type, normalized, stride, offset);
    }
    void glAttachShader(int program, int shader) override { note("glAttachShader", program, shader); }
    void glCompileShader(int shader) override { note("glCompileShader", shader); }
    int glCreateProgram() override {
        note("glCreateProgram");
        return ++lastName;
    }
    int glCreateShader(int type) override {
        note("glCreateShader", type);
        return ++lastName;
    }
    void glDeleteProgram(int program) override { note("glDeleteProgram", program); }
    void glDeleteShader(int shader) override { note("glDeleteShader", shader); }
    void glDisableVertexAttribArray(int index) override {
        note("glDisableVertexAttribArray", index);
        attributes.erase(index);
    }
    void glEnableVertexAttribArray(int index) override { note("glEnableVertexAttribArray", index); }
    std::string glGetActiveAttrib(int /*program*/, int index, int& size, int& type) override {
        size = type = 0;
        return ATTRIBUTES[index];
    }
    std::string glGetActiveUniform(int /*program*/, int /*index*/, int& size, int& type) override {
        size = type = 0;
        return {};
    }
    int glGetAttribLocation(int /*program*/, const std::string& name) override { return locationOf(name); }
    int glGetUniformLocation(int /*program*/, const std::string& name) override { return locationOf(name); }
    int glGetProgramiv(int /*program*/, int name) override {
        return name == engine::gl::ACTIVE_ATTRIBUTES ? std::size(ATTRIBUTES)
                                                     : name == engine::gl::LINK_STATUS;
    }
    std::string glGetProgramInfoLog(int /*program*/) override { return {}; }
    int glGetShaderiv(int /*shader*/, int name) override { return name == engine::gl::COMPILE_STATUS; }
    std::string glGetShaderInfoLog(int /*shader*/) override { return {}; }
    void glLinkProgram(int program) override { note("glLinkProgram", program); }
    void glShaderSource(int shader, const std::string& /*source*/) override {
        note("glShaderSource", shader);
    }
    void glUniform1i(int location, int value) override { note("glUniform1i", location, value); }
    void glUniform1f(int location, float value) override { note("glUniform1f", location, value); }
    void glUniform2f(int location, float x, float y) override { note("glUniform2f", location, x, y); }
    void glUniform3f(int location, float x, float y, float z) override {
        note("glUniform3f", location, x, y, z);
    }
    void glUniformMatrix4fv(int location, int count, bool transpose, const float* /*values*/) override {
        note("glUniformMatrix4fv", location, count, transpose);
    }
    void glUseProgram(int program) override { note("glUseProgram", program); }
    void glVertexAttribPointer(int index, int size, int type, bool normalized, int stride,
                               const void* data) override {
        note("glVertexAttribPointer", index, size, type, normalized, stride);
        attributes[index] = {static_cast<const char*>(data), stride};
    }

private:
    // The attributes that every shader program is said to have.
    static constexpr const char* ATTRIBUTES[] = {"a_position", "a_color", "a_texCoord0"};

    struct Attribute {
        const char* data;
        int stride;
    };

    template <class... Numbers> void note(const char* name, Numbers... arguments) {
        calls.push_back({name, {float(arguments)...}});
    }

    int locationOf(const std::string& name) {
        note("location");
        return locations.try_emplace(name, int(locations.size())).first->second;
    }

    void recordDraw(int count, const uint16_t* indices) {
        Draw draw{boundTexture, {indices, indices + count}, {}};
        if (count > 0 && !attributes.empty()) {
            const auto& [data, stride] = std::ranges::min_element(attributes, {}, [](const auto& entry) {
                                             return entry.second.data;
                                         })->second;
            draw.vertices.resize((*std::ranges::max_element(draw.indices) + 1) * size_t(stride) /
                                 sizeof(float));
            std::memcpy(draw.vertices.data(), data, draw.vertices.size() * sizeof(float));
        }
        draws.push_back(std::move(draw));
    }

    // Higher than the names of a real driver, so a texture that outlives its test frees none of those.
    int lastName = 1 << 20;
    int boundTexture = 0;
    std::map<std::string, int> locations;
    std::map<int, Attribute> attributes;
};

} // namespace support
