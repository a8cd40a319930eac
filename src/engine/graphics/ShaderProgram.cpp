#include "engine/graphics/ShaderProgram.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/math/Matrix4.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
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
    const int vertexShader = compile(gl::VERTEX_SHADER, vertexSource);
    const int fragmentShader = compile(gl::FRAGMENT_SHADER, fragmentSource);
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

void ShaderProgram::setUniformi(const std::string& name, int value) const {
    Engine::gl->glUniform1i(Engine::gl->glGetUniformLocation(program, name), value);
}

void ShaderProgram::setUniformMatrix(const std::string& name, const Matrix4& matrix) const {
    Engine::gl->glUniformMatrix4fv(Engine::gl->glGetUniformLocation(program, name), 1, false, matrix.val);
}

int ShaderProgram::getAttributeLocation(const std::string& name) const {
    return Engine::gl->glGetAttribLocation(program, name);
}

void ShaderProgram::dispose() {
    if (program != 0 && Engine::gl) Engine::gl->glDeleteProgram(std::exchange(program, 0));
}

} // namespace engine
