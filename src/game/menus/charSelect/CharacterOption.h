#pragma once
// A climber's button, and what is told of the climber while it is selected.
#include <string>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class CharacterOption {
public:
    explicit CharacterOption(AbstractPlayer& character);
    bool update(); // true when it is clicked
    void render(SpriteBatch& batch) const;
    TextureRef loadPortrait() const;

    AbstractPlayer& character;
    const bool locked;
    bool selected = false;
    Hitbox hitbox;

private:
    void renderInfo(SpriteBatch& batch) const;
    void renderRelic(SpriteBatch& batch, float y) const;

    float infoX, glowTime = 0;
};

} // namespace quillmarn
