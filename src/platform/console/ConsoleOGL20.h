#pragma once
// The machine's OpenGL ES 2.0; needs a current context. Only what starts the program includes this.
#include "engine/GL20.h"
#include "engine/graphics/Canvas.h"
#include "platform/console/GLChecks.h"
#include "platform/host/Picture.h"

#include <GLES2/gl2.h>

namespace platform {

class ConsoleOGL20 final : public engine::GL20, engine::CanvasPainter {
    using enum GLArgument;

public:
    ConsoleOGL20() { engine::Canvas::painter = this; }
    ~ConsoleOGL20() override { engine::Canvas::painter = nullptr; }

    void glBindTexture(int target, int texture) override {
        ::glBindTexture(checked(TextureTarget, target), texture);
    }
    void glActiveTexture(int unit) override { ::glActiveTexture(unit); }
    void glBlendFunc(int source, int destination) override { ::glBlendFunc(source, destination); }
    void glClear(int mask) override { ::glClear(checked(ClearMask, mask)); }
    void glClearColor(float r, float g, float b, float a) override { ::glClearColor(r, g, b, a); }
    void glCompressedTexImage2D(int target, int level, int internalFormat, int width, int height, int border,
                                int size, const void* data) override {
        ::glCompressedTexImage2D(target, level, internalFormat, width, height, border, size, data);
    }
    void glDeleteTexture(int texture) override {
        const GLuint name = texture;
        ::glDeleteTextures(1, &name);
    }
    void glDepthMask(bool flag) override { ::glDepthMask(flag); }
    void glDisable(int capability) override { ::glDisable(checked(Capability, capability)); }
    void glDrawArrays(int mode, int first, int count) override {
        ::glDrawArrays(checked(Primitive, mode), first, count);
    }
    void glDrawElements(int mode, int count, int type, const void* indices) override {
        ::glDrawElements(checked(Primitive, mode), count, checked(ElementType, type), indices);
    }
    void glEnable(int capability) override { ::glEnable(checked(Capability, capability)); }
    int glGenTexture() override {
        GLuint name = 0;
        ::glGenTextures(1, &name);
        return int(name);
    }
    void glGenerateMipmap(int target) override { ::glGenerateMipmap(checked(TextureTarget, target)); }
    void glPixelStorei(int name, int value) override { ::glPixelStorei(name, value); }
    void glTexImage2D(int target, int level, int internalFormat, int width, int height, int border,
                      int format, int type, const void* pixels) override {
        ::glTexImage2D(checked(TextureTarget, target), level, internalFormat, width, height, border,
                       checked(PixelFormat, format), checked(PixelType, type), pixels);
    }
    void glTexParameterf(int target, int name, float value) override {
        ::glTexParameterf(checked(TextureTarget, target), checked(TextureParameter, name), value);
    }
    void glTexSubImage2D(int target, int level, int x, int y, int width, int height, int format, int type,
                         const void* pixels) override {
        ::glTexSubImage2D(checked(TextureTarget, target), level, x, y, width, height,
                          checked(PixelFormat, format), checked(PixelType, type), pixels);
    }
    void glViewport(int x, int y, int width, int height) override {
        if (isOnCanvas) return ::glViewport(x, y, width, height);
        ::glViewport(Picture::x + Picture::scaled(x), Picture::y + Picture::scaled(y), Picture::scaled(width),
                     Picture::scaled(height));
    }
    void glReadPixels(int x, int y, int width, int height, int format, int type, void* pixels) override {
        ::glReadPixels(x, y, width, height, format, type, pixels);
    }
    int glGenBuffer() override {
        GLuint name = 0;
        ::glGenBuffers(1, &name);
        return int(name);
    }
    void glBindBuffer(int target, int buffer) override { ::glBindBuffer(target, buffer); }
    void glBufferData(int target, int size, const void* data, int usage) override {
        ::glBufferData(target, size, data, usage);
    }
    void glBufferSubData(int target, int offset, int size, const void* data) override {
        ::glBufferSubData(target, offset, size, data);
    }
    void glDeleteBuffer(int buffer) override {
        const GLuint name = buffer;
        ::glDeleteBuffers(1, &name);
    }
    void glDrawElementsOffset(int mode, int count, int type, int offset) override {
        glDrawElements(mode, count, type, asPointer(offset));
    }
    void glVertexAttribPointerOffset(int index, int size, int type, bool normalized, int stride,
                                     int offset) override {
        glVertexAttribPointer(index, size, type, normalized, stride, asPointer(offset));
    }
    void glAttachShader(int program, int shader) override { ::glAttachShader(program, shader); }
    void glCompileShader(int shader) override { ::glCompileShader(shader); }
    int glCreateProgram() override { return ::glCreateProgram(); }
    int glCreateShader(int type) override { return ::glCreateShader(type); }
    void glDeleteProgram(int program) override { ::glDeleteProgram(program); }
    void glDeleteShader(int shader) override { ::glDeleteShader(shader); }
    void glDisableVertexAttribArray(int index) override { ::glDisableVertexAttribArray(index); }
    void glEnableVertexAttribArray(int index) override { ::glEnableVertexAttribArray(index); }
    std::string glGetActiveAttrib(int program, int index, int& size, int& type) override {
        return activeVariable(::glGetActiveAttrib, program, index, size, type);
    }
    std::string glGetActiveUniform(int program, int index, int& size, int& type) override {
        return activeVariable(::glGetActiveUniform, program, index, size, type);
    }
    int glGetAttribLocation(int program, const std::string& name) override {
        return ::glGetAttribLocation(program, name.c_str());
    }
    int glGetUniformLocation(int program, const std::string& name) override {
        return ::glGetUniformLocation(program, name.c_str());
    }
    int glGetProgramiv(int program, int name) override {
        int value = 0;
        ::glGetProgramiv(program, name, &value);
        return value;
    }
    std::string glGetProgramInfoLog(int program) override {
        return infoLog(::glGetProgramInfoLog, program, glGetProgramiv(program, GL_INFO_LOG_LENGTH));
    }
    int glGetShaderiv(int shader, int name) override {
        int value = 0;
        ::glGetShaderiv(shader, name, &value);
        return value;
    }
    std::string glGetShaderInfoLog(int shader) override {
        return infoLog(::glGetShaderInfoLog, shader, glGetShaderiv(shader, GL_INFO_LOG_LENGTH));
    }
    void glLinkProgram(int program) override { ::glLinkProgram(program); }
    void glShaderSource(int shader, const std::string& source) override {
        const char* text = source.c_str();
        ::glShaderSource(shader, 1, &text, nullptr);
    }
    void glUniform1i(int location, int value) override { ::glUniform1i(location, value); }
    void glUniform1f(int location, float value) override { ::glUniform1f(location, value); }
    void glUniform2f(int location, float x, float y) override { ::glUniform2f(location, x, y); }
    void glUniform3f(int location, float x, float y, float z) override { ::glUniform3f(location, x, y, z); }
    void glUniformMatrix4fv(int location, int count, bool transpose, const float* values) override {
        ::glUniformMatrix4fv(location, count, transpose, values);
    }
    void glUseProgram(int program) override { ::glUseProgram(program); }
    void glVertexAttribPointer(int index, int size, int type, bool normalized, int stride,
                               const void* data) override {
        ::glVertexAttribPointer(index, size, checked(AttributeType, type), normalized, stride, data);
    }

private:
    int createCanvas() override {
        GLint texture = 0;
        ::glGetIntegerv(GL_TEXTURE_BINDING_2D, &texture);
        GLuint name = 0;
        ::glGenFramebuffers(1, &name);
        paintOn(int(name));
        ::glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, GLuint(texture), 0);
        const bool isComplete = ::glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
        paintOn(0);
        if (isComplete) return int(name);
        deleteCanvas(int(name));
        return 0;
    }
    void deleteCanvas(int canvas) override {
        const GLuint name = canvas;
        ::glDeleteFramebuffers(1, &name);
    }
    void paintOn(int canvas) override {
        ::glBindFramebuffer(GL_FRAMEBUFFER, canvas);
        isOnCanvas = canvas != 0;
    }
    void blendOnCanvas(int source, int destination) override {
        ::glBlendFuncSeparate(source, destination, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }

    static const void* asPointer(intptr_t offset) { return reinterpret_cast<const void*>(offset); }

    template <class Query>
    static std::string activeVariable(Query query, int program, int index, int& size, int& type) {
        char name[256];
        GLenum kind = 0;
        query(program, index, sizeof name, nullptr, &size, &kind, name);
        type = int(kind);
        return name;
    }

    template <class Query> static std::string infoLog(Query query, int object, int length) {
        std::string log(size_t(length), 0);
        query(object, length, &length, log.data());
        log.resize(size_t(length));
        return log;
    }

    bool isOnCanvas = false;
};

} // namespace platform
