#pragma once
// After the credits Zere has the last word, a passage for each tap.
#include "game/menus/MenuScreen.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

class ZereNarrationScreen final : public MenuScreen {
public:
    ZereNarrationScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    void loadPicture();
    void sayNext();

    TextureRef picture;
    Ref<SpeechTextEffect> words;
    size_t said = 0;
    float alpha = 0;
};

} // namespace quillmarn
