#pragma once
// The view down the stair behind the menu: the lantern swings, the walls drift, the name hangs over it all.
#include <vector>

#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class TitleBackground {
public:
    static constexpr float LOGO_HEIGHT = 0.77f; // the logo's middle, as a share of the screen's height

    TitleBackground();
    // SplashScreen holds the layers, so that they are loaded when the title appears.
    static std::shared_ptr<engine::TextureAtlas> loadLayers();
    void activate() { activated = true; }
    void update();
    void render(SpriteBatch& batch);

    bool activated = false, showsLogo = true;
    float slide = 1; // to 0 as the menu comes in
    std::vector<Ref<AbstractGameEffect>> dust, flames;

private:
    void drawLayer(SpriteBatch& batch, const char* name, float nearness, float swing = 0);
    void emit();
    float logoY() const;

    const std::shared_ptr<engine::TextureAtlas> atlas;
    TextureRef logo;
    float time = 0, emitTimer = 0, logoAway = 0;
};

} // namespace quillmarn
