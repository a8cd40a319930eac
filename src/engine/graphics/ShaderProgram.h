#pragma once
// A vertex and a fragment shader, compiled and linked.
#include <memory>
#include <string>

namespace engine {

class Matrix4;

class ShaderProgram {
public:
    // Sources that do not compile raise no error: ask isCompiled.
    ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource);
    // From files of the bundle; none, with one logged line, when they are missing or do not compile.
    static std::unique_ptr<ShaderProgram> fromFiles(const std::string& vertexPath,
                                                    const std::string& fragmentPath);
    ShaderProgram(const ShaderProgram&) = delete;
    ShaderProgram& operator=(const ShaderProgram&) = delete;
    ~ShaderProgram() { dispose(); }

    bool isCompiled() const { return program != 0; }
    const std::string& getLog() const { return log; }

    void begin() const;
    void end() const;
    // Between begin and end. Names that the program does not have are ignored.
    void setUniformi(const std::string& name, int value) const;
    void setUniformMatrix(const std::string& name, const Matrix4& matrix) const;
    int getAttributeLocation(const std::string& name) const; // -1 for a name the program does not use
    void dispose();

private:
    int compile(int type, const std::string& source);

    std::string log;
    int program = 0;
};

} // namespace engine
