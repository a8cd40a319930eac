#include "game/base/drawing/ShaderHelper.h"

#include <stdexcept>

#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "platform/console/ConsoleApplication.h"

namespace quillmarn {

using engine::ShaderProgram;

namespace {

std::unique_ptr<ShaderProgram> grayscale, whiteSilhouette;

// Null when the program is missing or faulty: the batch then uses its own shader.
std::unique_ptr<ShaderProgram> load(const std::string& folder) {
    return ShaderProgram::fromFiles(folder + "/vertexShader.vs", folder + "/fragShader.fs");
}

} // namespace

void ShaderHelper::initializeShaders() {
    ShaderProgram::pedantic = false;
    grayscale = load("shaders/grayscale");
    whiteSilhouette = load("shaders/whiteSilhouette");
    platform::ConsoleApplication::onShutdown([] {
        grayscale.reset();
        whiteSilhouette.reset();
    });
}

void ShaderHelper::setShader(SpriteBatch& batch, Shader shader) {
    switch (shader) {
    case Shader::DEFAULT: return batch.setShader(nullptr);
    case Shader::GRAYSCALE: return batch.setShader(grayscale.get());
    case Shader::WHITE_SILHOUETTE: return batch.setShader(whiteSilhouette.get());
    default: throw std::logic_error("This shader is not supported");
    }
}

} // namespace quillmarn
