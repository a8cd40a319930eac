#pragma once
// A climber's button, and what is told of the climber while it is selected.
#include <string>

#include "game/base/input/Hitbox.h"
#include "game/menus/charSelect/CharSelectInfo.h"

namespace quillmarn {

class CharacterOption {
public:
    explicit CharacterOption(AbstractPlayer& character);
    bool update(); // true when it is clicked
    void render(SpriteBatch& batch) const;
    void hideInfoAtOnce();

    AbstractPlayer& character;
    CharSelectInfo charInfo;
    const bool locked;
    const TextureRef portrait; // covers the screen while the climber is selected
    bool selected = false;
    Hitbox hitbox;

private:
    void renderInfo(SpriteBatch& batch) const;
    void renderOnlyRelic(SpriteBatch& batch) const;
    void renderRelicRow(SpriteBatch& batch) const;
    Hitbox placeInRow(size_t relic) const;
    void offerRelicTips() const;

    float infoX, glowTime = 0;
};

} // namespace quillmarn
