#include "engine/graphics/ShaderProgram.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/math/Matrix4.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

std::unique_ptr<ShaderProgram> ShaderProgram::fromFiles(const std::string& vertexPath,
                                                        const std::string& fragmentPath) {
    std::string reason;
    try {
        auto program =
            std::make_unique<ShaderProgram>(Engine::files->internalFile(vertexPath).readString(),
                                            Engine::files->internalFile(fragmentPath).readString());
        if (program->isCompiled()) return program;
        reason = program->getLog();
    } catch (const EngineRuntimeException& error) {
        reason = error.what();
    }
    std::ranges::replace(reason, '\n', ' ');
    compat::LogManager::obtainLogger().logError("Shader not usable: " + vertexPath + ", " + fragmentPath +
                                                " (" + reason + ")");
    return nullptr;
}

ShaderProgram::ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource) {
    GL20& gl = *Engine::gl;
    const int vertexShader = compile(gl::VERTEX_SHADER, prependVertexCode + vertexSource);
    const int fragmentShader = compile(gl::FRAGMENT_SHADER, prependFragmentCode + fragmentSource);
    if (vertexShader != 0 && fragmentShader != 0) {
        program = gl.glCreateProgram();
        gl.glAttachShader(program, vertexShader);
        gl.glAttachShader(program, fragmentShader);
        gl.glLinkProgram(program);
        if (gl.glGetProgramiv(program, gl::LINK_STATUS) == 0) {
            log = gl.glGetProgramInfoLog(program);
            dispose();
        }
    }
    gl.glDeleteShader(vertexShader); // a program keeps what it was linked from
    gl.glDeleteShader(fragmentShader);
    if (isCompiled()) listVariables();
}

void ShaderProgram::listVariables() {
    GL20& gl = *Engine::gl;
    const auto list = [&](int kind, auto describe, auto locate) {
        Variables variables;
        for (int i = 0, count = gl.glGetProgramiv(program, kind); i < count; ++i) {
            Variable variable;
            const std::string name = (gl.*describe)(program, i, variable.size, variable.type);
            variable.location = (gl.*locate)(program, name);
            variables[name] = variable;
        }
        return variables;
    };
    attributes = list(gl::ACTIVE_ATTRIBUTES, &GL20::glGetActiveAttrib, &GL20::glGetAttribLocation);
    uniforms = list(gl::ACTIVE_UNIFORMS, &GL20::glGetActiveUniform, &GL20::glGetUniformLocation);
}

std::string ShaderProgram::getLog() const {
    return isCompiled() ? Engine::gl->glGetProgramInfoLog(program) : log;
}

int ShaderProgram::compile(int type, const std::string& source) {
    GL20& gl = *Engine::gl;
    const int shader = gl.glCreateShader(type);
    gl.glShaderSource(shader, source);
    gl.glCompileShader(shader);
    if (gl.glGetShaderiv(shader, gl::COMPILE_STATUS) != 0) return shader;
    log += gl.glGetShaderInfoLog(shader);
    gl.glDeleteShader(shader);
    return 0;
}

void ShaderProgram::begin() const { Engine::gl->glUseProgram(program); }
void ShaderProgram::end() const { Engine::gl->glUseProgram(0); }

int ShaderProgram::getAttributeLocation(std::string_view name) const {
    const auto found = attributes.find(name);
    return found == attributes.end() ? -1 : found->second.location;
}

int ShaderProgram::fetchUniformLocation(std::string_view name, bool mustExist) const {
    if (const auto active = uniforms.find(name); active != uniforms.end()) return active->second.location;
    auto known = otherUniforms.find(name);
    if (known == otherUniforms.end())
        known =
            otherUniforms.emplace(name, Engine::gl->glGetUniformLocation(program, std::string(name))).first;
    if (known->second == -1 && mustExist)
        throw std::invalid_argument("no uniform with name '" + known->first + "' in shader");
    return known->second;
}

void ShaderProgram::setUniformi(int location, int value) const { Engine::gl->glUniform1i(location, value); }

void ShaderProgram::setUniformMatrix(int location, const Matrix4& matrix, bool transpose) const {
    float values[16]; // OpenGL ES 2 refuses to transpose
    for (int i = 0; i < 16; ++i) values[i] = matrix.val[transpose ? i % 4 * 4 + i / 4 : i];
    Engine::gl->glUniformMatrix4fv(location, 1, false, values);
}

void ShaderProgram::enableVertexAttribute(int location) const {
    Engine::gl->glEnableVertexAttribArray(location);
}

void ShaderProgram::disableVertexAttribute(int location) const {
    if (location >= 0) Engine::gl->glDisableVertexAttribArray(location);
}

void ShaderProgram::setVertexAttribute(int location, int size, int type, bool normalize, int stride,
                                       const void* values) const {
    Engine::gl->glVertexAttribPointer(location, size, type, normalize, stride, values);
}

void ShaderProgram::setVertexAttribute(int location, int size, int type, bool normalize, int stride,
                                       int offset) const {
    Engine::gl->glVertexAttribPointerOffset(location, size, type, normalize, stride, offset);
}

void ShaderProgram::dispose() {
    if (program != 0 && Engine::gl) Engine::gl->glDeleteProgram(std::exchange(program, 0));
}

} // namespace engine
