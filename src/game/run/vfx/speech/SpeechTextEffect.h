#pragma once
// Spoken words. They come one after another and glide into centred lines; the block stays centred on its
// point. The text is marked as MarkedWord says.
#include <string_view>
#include <vector>

#include "game/base/widgets/DialogWord.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class SpeechTextEffect final : public AbstractGameEffect {
public:
    enum Voice { SPEAKS, SHOUTS };
    SpeechTextEffect(float x, float y, float seconds, std::string_view text, Voice voice = SPEAKS,
                     AppearEffect appear = AppearEffect::BUMP_IN);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    struct Style {
        engine::BitmapFont& font;
        float lineWidth, lineSpacing; // `lineSpacing` is half the distance between two lines
    };

    void say(const MarkedWord& word);
    void place(const MarkedWord& piece);
    void startLine();

    const Style style;
    const AppearEffect appear;
    const float x, y;
    const std::vector<MarkedWord> text;
    size_t said = 0;
    float pause = 0; // before the next word
    int line = 0;
    float usedWidth = 0; // of the last line
    std::vector<SpeechWord> words;
};

} // namespace quillmarn
