#pragma once
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class SpeechTextEffect;

// The picture behind spoken words. It pops into shape, bobs over its shadow, and fades with the words.
class Balloon : public AbstractGameEffect {
public:
    ~Balloon() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void dismiss(); // fades now, with its text

protected:
    struct Look {
        TextureRef picture;
        float x, y; // its middle
        bool isMirrored = false;
        float startSize = 0.5f, fullSize = 1.15f;
        float bobSpeed = 4; // radians per second
    };
    Balloon(const Look& look, Ref<SpeechTextEffect> words);
    virtual void pop(float toGo); // from 1 to 0: sets the width and the height

    const Look look;
    const Ref<SpeechTextEffect> words;
    float width, height; // 1 is the picture's

private:
    float age = 0, shadow = 0;
};

} // namespace quillmarn
