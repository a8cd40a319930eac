#include "game/run/scenes/AbstractScene.h"

#include <algorithm>
#include <initializer_list>
#include <optional>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

// The pictures are wider and higher than a screen of 1920 x 1080; their floor lies that far above their edge.
constexpr float WIDTH = 2208, FLOOR = 81 + 340;

} // namespace

class AbstractScene::Layers {
public:
    explicit Layers(std::string folder) : folder(std::move(folder)) {}

    void render(SpriteBatch& batch, std::initializer_list<const char*> names) {
        if (!atlas) atlas.emplace(folder + "/scene.atlas");
        batch.setTint(Color::WHITE);
        const float unit = std::max(Settings::xScale, Settings::yScale);
        const float left = float(Settings::screenWidth) / 2 - WIDTH / 2 * unit,
                    bottom = AbstractDungeon::floorY() - FLOOR * unit;
        for (const char* name : names)
            if (const engine::AtlasRegion* layer = atlas->findRegion(name))
                batch.drawRegion(layer, left + layer->offsetX * unit, bottom + layer->offsetY * unit,
                                 float(layer->packedWidth) * unit, float(layer->packedHeight) * unit);
    }

private:
    const std::string folder;
    std::optional<engine::TextureAtlas> atlas;
};

AbstractScene::AbstractScene(std::string folder, std::string ambience)
    : act(std::make_unique<Layers>(std::move(folder))), restSite(std::make_unique<Layers>("restScene")),
      ambience(std::move(ambience)) {}

AbstractScene::~AbstractScene() = default;

void AbstractScene::fadeAmbienceIn() {
    if (ambienceId == 0 && Settings::ambienceOn && !ambience.empty())
        ambienceId = Services::sound->loopSound(ambience);
}

void AbstractScene::fadeAmbienceOut() {
    if (ambienceId != 0) Services::sound->fadeOutInstance(ambience, std::exchange(ambienceId, 0));
}

void AbstractScene::renderCombatRoomBg(SpriteBatch& batch) { act->render(batch, {"far", "middle", "floor"}); }
void AbstractScene::renderCombatRoomFg(SpriteBatch& batch) { act->render(batch, {"front"}); }
void AbstractScene::renderEventRoom(SpriteBatch& batch) { renderCombatRoomBg(batch); }

void AbstractScene::renderCampfireRoom(SpriteBatch& batch) {
    restSite->render(batch, {"far", "middle", "floor", "front"});
}

} // namespace quillmarn
