#pragma once
// Spoken words. They come one after another and glide into centred lines; the block stays centred on its
// point. "NL" ends a line, "#rword" is red (b, g and y are blue, green and golden), "@word@" shakes, "~word~"
// waves.
#include <string>
#include <vector>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class SpeechTextEffect final : public AbstractGameEffect {
public:
    enum Voice { SPEAKS, SHOUTS };
    SpeechTextEffect(float x, float y, float seconds, std::string text, Voice voice = SPEAKS);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    enum class Motion : int8_t { NONE, SHAKES, WAVES };
    struct Word {
        std::string text;
        Motion motion;
        Color target, color;
        int line;
        float width;
        float targetX, targetY, x, y;
    };
    struct Style {
        engine::BitmapFont& font;
        float lineWidth, lineSpacing; // half of it: lines move apart on both sides
    };

    void takeNextWord();
    void place(std::string_view word, Motion motion, const Color& color, float gap);
    void startLine();
    void drawByLetter(SpriteBatch& batch, const Word& word) const;

    const Style style;
    const float x, y;
    const std::string text;
    size_t taken = 0; // letters of the text
    float pause = 0;  // before the next word
    int line = 0;
    float usedWidth = 0; // of the last line
    std::vector<Word> words;
};

} // namespace quillmarn
