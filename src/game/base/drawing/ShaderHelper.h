#pragma once
// Draws pictures in grey or as white silhouettes: set the shader, draw, set DEFAULT.
#include "game/base/core/Types.h"

namespace quillmarn {

struct ShaderHelper {
    enum class Shader { DEFAULT, GRAYSCALE, WHITE_SILHOUETTE };

    static void initializeShaders();
    static void setShader(SpriteBatch& batch, Shader shader);
};

} // namespace quillmarn
