#include "game/run/vfx/speech/SpeechTextEffect.h"

#include "compat/Utf8.h"
#include "engine/utils/TimeUtils.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

namespace {

std::string_view takeLetter(std::string_view& text) {
    const std::string_view before = text;
    compat::takeCharacter(text);
    return before.substr(0, before.size() - text.size());
}

const Color* colourNamed(char letter) {
    static constexpr Color RED{1, 0.2f, 0.3f, 1}, GREEN{0.3f, 1, 0.1f, 1};
    switch (letter) {
    case 'r': return &RED;
    case 'g': return &GREEN;
    case 'b': return &Settings::BLUE_TEXT_COLOR;
    case 'y': return &Settings::GOLD_COLOR;
    default: return nullptr;
    }
}

} // namespace

constexpr float PAUSE = 0.03f, FADE_OUT = 0.3f; // seconds

SpeechTextEffect::SpeechTextEffect(float x, float y, float seconds, std::string text, Voice voice)
    : style(voice == SPEAKS ? Style{FontHelper::turnNumFont, scaled(280), scaled(18)}
                            : Style{FontHelper::panelNameFont, scaled(320), scaled(33)}),
      x(x), y(y + FontHelper::measureLineHeight(style.font) / 2), text(std::move(text)) {
    duration = seconds;
}

void SpeechTextEffect::update() {
    const float delta = frameTime();
    pause -= delta;
    if (pause < 0 && taken < text.size()) takeNextWord();
    duration -= delta;
    done = duration <= 0;
    const float glide = std::min(delta * 12, 1.f), fade = std::min(delta * 8, 1.f);
    for (Word& word : words) {
        word.x = MathUtils::lerpFloat(word.x, word.targetX, glide);
        word.y = MathUtils::lerpFloat(word.y, word.targetY, glide);
        word.color.lerp(duration < FADE_OUT ? Color::CLEAR : word.target, fade);
    }
}

void SpeechTextEffect::takeNextWord() {
    pause = PAUSE;
    const size_t start = text.find_first_not_of(' ', taken);
    taken = start == std::string::npos ? text.size() : std::min(text.find(' ', start), text.size());
    if (start == std::string::npos) return;
    std::string_view word = std::string_view(text).substr(start, taken - start);
    if (word == "NL") return startLine();

    const Color* const color = word.size() > 1 && word[0] == '#' ? colourNamed(word[1]) : nullptr;
    if (color) word.remove_prefix(2);
    Motion motion = Motion::NONE;
    if (word.size() > 2 && word.front() == word.back()) {
        if (word.front() == '@') motion = Motion::SHAKES;
        if (word.front() == '~') motion = Motion::WAVES;
        if (motion != Motion::NONE) word = word.substr(1, word.size() - 2);
    }
    const Color& shown = color ? *color : Color::DARK_GRAY;
    if (!Settings::lineBreakViaCharacter) return place(word, motion, shown, scaled(8));
    while (!word.empty()) place(takeLetter(word), motion, shown, 0); // there are no blanks to break at
}

void SpeechTextEffect::startLine() {
    ++line;
    usedWidth = 0;
    for (Word& word : words) word.targetY += style.lineSpacing;
}

// At the end of the last line, whose words move over for it.
void SpeechTextEffect::place(std::string_view word, Motion motion, const Color& color, float gap) {
    const float width = FontHelper::measureTextWidth(style.font, word);
    if (usedWidth + width > style.lineWidth) startLine();
    const float place = y - style.lineSpacing * float(line);
    words.push_back({std::string(word), motion, color, withAlpha(color, 0), line, width, 0, place, 0,
                     place - scaled(20)});
    float at = x - (usedWidth + width) / 2;
    for (Word& other : words) {
        if (other.line != line) continue;
        other.targetX = at;
        at += other.width + gap;
    }
    words.back().x = words.back().targetX;
    usedWidth += width + gap;
}

void SpeechTextEffect::render(SpriteBatch& batch) {
    for (const Word& word : words) {
        if (word.motion == Motion::NONE)
            FontHelper::drawText(batch, style.font, word.text, word.x, word.y, word.color);
        else
            drawByLetter(batch, word);
    }
}

void SpeechTextEffect::drawByLetter(SpriteBatch& batch, const Word& word) const {
    int64_t time = engine::TimeUtils::nanoTime() / 1'000'000;
    float at = word.x;
    for (std::string_view rest = word.text; !rest.empty(); time += 70) {
        const std::string_view letter = takeLetter(rest);
        const bool shakes = word.motion == Motion::SHAKES;
        const float shiftX = shakes ? scaled(around(2)) : 0;
        const float shiftY = scaled(shakes ? around(2) : 3 * MathUtils::cosDegLookup(float(time / 4 % 360)));
        FontHelper::drawText(batch, style.font, letter, at + shiftX, word.y + shiftY, word.color);
        at += FontHelper::measureTextWidth(style.font, letter);
    }
}

} // namespace quillmarn
