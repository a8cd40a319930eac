#pragma once
// One word of a text that appears word by word. It fades in, glides to where its owner wants it, and may wave
// or shake.
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

enum class AppearEffect : int8_t { NONE, FADE_IN, GROW_IN, BUMP_IN };
enum class WordEffect : int8_t { NONE, WAVY, SLOW_WAVY, SHAKY, PULSE }; // PULSE leaves the word still
enum class WordColor : int8_t { DEFAULT, RED, GREEN, BLUE, GOLD, PURPLE, WHITE };

// "NL" ends a line, "#rword" is red (g, b, y, p: green, blue, golden, purple), "@word@" shakes, "~word~"
// waves.
struct MarkedWord {
    std::string text;
    WordColor color = WordColor::DEFAULT;
    WordEffect effect = WordEffect::NONE;
    bool endsLine = false;

    static std::vector<MarkedWord> allOf(std::string_view text, bool knowsPurple = true);
    std::vector<MarkedWord> letters() const;
    // What stays together on a line: the whole word, or each letter in a language without blanks.
    std::vector<MarkedWord> pieces() const;
    static float gap(); // the space between two pieces of a line
};

class DialogWord {
public:
    DialogWord(engine::BitmapFont& font, const MarkedWord& word, AppearEffect appear, int line, float x,
               float y);

    void update();
    void render(SpriteBatch& batch) const { drawAt(batch, word.text, x + offsetX, y + offsetY); }

    void fadeOut() { targetColor = Color::CLEAR; }
    void fadeOutAndDrop();
    void shiftTargetY(float distance) { targetY += distance; }
    void setTargetX(float newX) { targetX = newX; }

    MarkedWord word;
    int line;
    float x, y;

protected:
    void paint(const Color& newColor);
    void drawAt(SpriteBatch& batch, std::string_view text, float left, float top) const;

    engine::BitmapFont* font;

private:
    void applyEffect();

    float targetX, targetY, offsetX = 0, offsetY = 0;
    float effectTimer = 0; // how far the word has waved, or how long until it shakes again
    float scale = 1;
    Color color, targetColor;
};

// A word in a speech bubble: dark on light, and its letters move one by one.
class SpeechWord final : public DialogWord {
public:
    SpeechWord(engine::BitmapFont& font, const MarkedWord& word, AppearEffect appear, int line, float x,
               float y);
    void render(SpriteBatch& batch) const;
    float width() const;
};

} // namespace quillmarn
