#pragma once
// Draws pictures in grey or as white silhouettes: set the shader, draw, set DEFAULT.
#include "game/base/core/Types.h"

namespace quillmarn {

struct ShaderHelper {
    enum class Shader { DEFAULT, GRAYSCALE, WHITE_SILHOUETTE, BLUR, RED_SILHOUETTE, OUTLINE, WATER };

    static void initializeShaders();
    // Fails for the last four shaders: they have no program.
    static void setShader(SpriteBatch& batch, Shader shader);
};

} // namespace quillmarn
