#pragma once
// The OpenGL ES 2.0 calls the engine draws with. The platform implements them; tests record them.
#include <cstddef>
#include <cstdint>
#include <string>

namespace engine {

class GL20 {
public:
    virtual ~GL20() = default;

    virtual void glBindTexture(int target, int texture) = 0;
    virtual void glActiveTexture(int unit) = 0;
    virtual void glBlendFunc(int source, int destination) = 0;
    virtual void glClear(int mask) = 0;
    virtual void glClearColor(float r, float g, float b, float a) = 0;
    virtual void glCompressedTexImage2D(int target, int level, int internalFormat, int width, int height,
                                        int border, int size, const void* data) = 0;
    virtual void glDeleteTexture(int texture) = 0;
    virtual void glDepthMask(bool flag) = 0;
    virtual void glDisable(int capability) = 0;
    virtual void glDrawArrays(int mode, int first, int count) = 0;
    virtual void glDrawElements(int mode, int count, int type, const void* indices) = 0;
    virtual void glEnable(int capability) = 0;
    virtual int glGenTexture() = 0;
    virtual void glGenerateMipmap(int target) = 0;
    virtual void glPixelStorei(int name, int value) = 0;
    virtual void glTexImage2D(int target, int level, int internalFormat, int width, int height, int border,
                              int format, int type, const void* pixels) = 0;
    virtual void glTexParameterf(int target, int name, float value) = 0;
    virtual void glTexSubImage2D(int target, int level, int x, int y, int width, int height, int format,
                                 int type, const void* pixels) = 0;
    virtual void glViewport(int x, int y, int width, int height) = 0;
    virtual void glReadPixels(int x, int y, int width, int height, int format, int type, void* pixels) = 0;

    virtual int glGenBuffer() = 0;
    virtual void glBindBuffer(int target, int buffer) = 0;
    virtual void glBufferData(int target, int size, const void* data, int usage) = 0;
    virtual void glBufferSubData(int target, int offset, int size, const void* data) = 0;
    virtual void glDeleteBuffer(int buffer) = 0;
    // Reads from the bound buffer, `offset` bytes into it.
    virtual void glDrawElementsOffset(int mode, int count, int type, int offset) = 0;
    virtual void glVertexAttribPointerOffset(int index, int size, int type, bool normalized, int stride,
                                             int offset) = 0;

    virtual void glAttachShader(int program, int shader) = 0;
    virtual void glCompileShader(int shader) = 0;
    virtual int glCreateProgram() = 0;
    virtual int glCreateShader(int type) = 0;
    virtual void glDeleteProgram(int program) = 0;
    virtual void glDeleteShader(int shader) = 0;
    virtual void glDisableVertexAttribArray(int index) = 0;
    virtual void glEnableVertexAttribArray(int index) = 0;
    virtual std::string glGetActiveAttrib(int program, int index, int& size, int& type) = 0;
    virtual std::string glGetActiveUniform(int program, int index, int& size, int& type) = 0;
    virtual int glGetAttribLocation(int program, const std::string& name) = 0;
    virtual int glGetUniformLocation(int program, const std::string& name) = 0;
    virtual int glGetProgramiv(int program, int name) = 0;
    virtual std::string glGetProgramInfoLog(int program) = 0;
    virtual int glGetShaderiv(int shader, int name) = 0;
    virtual std::string glGetShaderInfoLog(int shader) = 0;
    virtual void glLinkProgram(int program) = 0;
    virtual void glShaderSource(int shader, const std::string& source) = 0;
    virtual void glUniform1i(int location, int value) = 0;
    virtual void glUniform1f(int location, float value) = 0;
    virtual void glUniform2f(int location, float x, float y) = 0;
    virtual void glUniform3f(int location, float x, float y, float z) = 0;
    virtual void glUniformMatrix4fv(int location, int count, bool transpose, const float* values) = 0;
    virtual void glUseProgram(int program) = 0;
    virtual void glVertexAttribPointer(int index, int size, int type, bool normalized, int stride,
                                       const void* data) = 0;
};

// The values the engine passes, named as OpenGL ES names them without GL_.
namespace gl {
inline constexpr int DEPTH_BUFFER_BIT = 0x0100, STENCIL_BUFFER_BIT = 0x0400, COLOR_BUFFER_BIT = 0x4000;
inline constexpr int LINES = 1, LINE_STRIP = 3, TRIANGLES = 4, TRIANGLE_STRIP = 5;
inline constexpr int ARRAY_BUFFER = 0x8892, ELEMENT_ARRAY_BUFFER = 0x8893, STATIC_DRAW = 0x88E4,
                     DYNAMIC_DRAW = 0x88E8;
inline constexpr int ZERO = 0, ONE = 1, SRC_COLOR = 0x0300, ONE_MINUS_SRC_COLOR = 0x0301, SRC_ALPHA = 0x0302,
                     ONE_MINUS_SRC_ALPHA = 0x0303, DST_ALPHA = 0x0304, ONE_MINUS_DST_ALPHA = 0x0305,
                     DST_COLOR = 0x0306, ONE_MINUS_DST_COLOR = 0x0307;
inline constexpr int BLEND = 0x0BE2, DEPTH_TEST = 0x0B71, SCISSOR_TEST = 0x0C11, CULL_FACE = 0x0B44;
inline constexpr int TEXTURE_2D = 0x0DE1, TEXTURE0 = 0x84C0;
inline constexpr int TEXTURE_MAG_FILTER = 0x2800, TEXTURE_MIN_FILTER = 0x2801, TEXTURE_WRAP_S = 0x2802,
                     TEXTURE_WRAP_T = 0x2803;
inline constexpr int NEAREST = 0x2600, LINEAR = 0x2601, CLAMP_TO_EDGE = 0x812F, REPEAT = 0x2901,
                     MIRRORED_REPEAT = 0x8370;
inline constexpr int UNPACK_ALIGNMENT = 0x0CF5, PACK_ALIGNMENT = 0x0D05;
inline constexpr int RGB = 0x1907, RGBA = 0x1908;
inline constexpr int UNSIGNED_BYTE = 0x1401, UNSIGNED_SHORT = 0x1403, FLOAT = 0x1406;
inline constexpr int FRAGMENT_SHADER = 0x8B30, VERTEX_SHADER = 0x8B31, COMPILE_STATUS = 0x8B81,
                     LINK_STATUS = 0x8B82, ACTIVE_UNIFORMS = 0x8B86, ACTIVE_ATTRIBUTES = 0x8B89;
} // namespace gl

} // namespace engine
