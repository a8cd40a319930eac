#include "game/helpers/ShaderHelper.h"

#include "engine/FileHandle.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/EngineRuntimeException.h"
#include "platform/compat/LogManager.h"
#include "platform/console/ConsoleApplication.h"

#include <algorithm>

namespace quillmarn {

using engine::ShaderProgram;

namespace {

std::unique_ptr<ShaderProgram> grayscale, whiteSilhouette;

// None, which is the batch's own shader, when something is wrong with it.
std::unique_ptr<ShaderProgram> load(const std::string& folder) {
    std::string reason;
    try {
        auto program =
            std::make_unique<ShaderProgram>(engine::Engine::files->internalFile(folder + "/vertexShader.vs"),
                                            engine::Engine::files->internalFile(folder + "/fragShader.fs"));
        if (program->isCompiled()) return program;
        reason = program->getLog();
    } catch (const engine::EngineRuntimeException& error) {
        reason = error.what();
    }
    std::replace(reason.begin(), reason.end(), '\n', ' ');
    compat::LogManager::obtainLogger().logError("Shader not usable: " + folder + " (" + reason + ")");
    return nullptr;
}

} // namespace

void ShaderHelper::initializeShaders() {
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
    }
}

} // namespace quillmarn
