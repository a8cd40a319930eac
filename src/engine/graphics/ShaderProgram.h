#pragma once
// A vertex and a fragment shader, compiled and linked. The driver is asked for each name only once.
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Matrix4;

class ShaderProgram {
public:
    static constexpr const char *POSITION_ATTRIBUTE = "a_position", *NORMAL_ATTRIBUTE = "a_normal",
                                *COLOR_ATTRIBUTE = "a_color", *TEXCOORD_ATTRIBUTE = "a_texCoord",
                                *TANGENT_ATTRIBUTE = "a_tangent", *BINORMAL_ATTRIBUTE = "a_binormal";
    static inline bool pedantic = true; // setting a uniform that the program lacks is an error
    static inline std::string prependVertexCode, prependFragmentCode; // to every source

    struct Variable {
        int location = -1, type = 0, size = 0;
    };
    using Variables = std::map<std::string, Variable, std::less<>>;

    // Sources that do not compile raise no error: ask isCompiled.
    ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource);
    // From files of the bundle; none, with one logged line, when they are missing or do not compile.
    static std::unique_ptr<ShaderProgram> fromFiles(const std::string& vertexPath,
                                                    const std::string& fragmentPath);
    ShaderProgram(const ShaderProgram&) = delete;
    ShaderProgram& operator=(const ShaderProgram&) = delete;
    ~ShaderProgram() { dispose(); }

    bool isCompiled() const { return program != 0; }
    std::string getLog() const;
    // The variables that the linked program uses.
    const Variables& getAttributes() const { return attributes; }
    const Variables& getUniforms() const { return uniforms; }
    // -1 for a name the program does not use.
    int getAttributeLocation(std::string_view name) const;
    int fetchUniformLocation(std::string_view name, bool mustExist) const;

    void begin() const;
    void end() const;
    // Set uniforms only between begin and end.
    void setUniformi(std::string_view name, int value) const {
        setUniformi(fetchUniformLocation(name, pedantic), value);
    }
    void setUniformi(int location, int value) const;
    void setUniformMatrix(std::string_view name, const Matrix4& matrix, bool transpose = false) const {
        setUniformMatrix(fetchUniformLocation(name, pedantic), matrix, transpose);
    }
    void setUniformMatrix(int location, const Matrix4& matrix, bool transpose = false) const;

    void enableVertexAttribute(int location) const;
    void disableVertexAttribute(int location) const; // -1: does nothing
    void disableVertexAttribute(std::string_view name) const {
        disableVertexAttribute(getAttributeLocation(name));
    }
    // Tells GL where an attribute's values lie: in our memory, or `offset` bytes into the bound buffer.
    void setVertexAttribute(int location, int size, int type, bool normalize, int stride,
                            const void* values) const;
    void setVertexAttribute(int location, int size, int type, bool normalize, int stride, int offset) const;
    void dispose();

private:
    int compile(int type, const std::string& source);
    void listVariables();

    std::string log; // GL's messages, if compiling or linking failed
    int program = 0;
    Variables attributes, uniforms;
    mutable std::map<std::string, int, std::less<>> otherUniforms; // elements of arrays, and unknown names
};

} // namespace engine
