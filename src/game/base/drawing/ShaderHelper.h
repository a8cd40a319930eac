#pragma once
// Draws pictures in grey or as white silhouettes: set the shader, draw, set DEFAULT.
#include "game/base/core/Types.h"

namespace quillmarn {

struct ShaderHelper {
    enum class Shader { DEFAULT, GRAYSCALE, WHITE_SILHOUETTE, BLUR, RED_SILHOUETTE, OUTLINE, WATER };

    static void initializeShaders();
    static void setShader(SpriteBatch& batch, Shader shader); // fails for the last four: they have no program
};

} // namespace quillmarn
