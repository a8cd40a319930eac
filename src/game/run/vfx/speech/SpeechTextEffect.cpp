#include "game/run/vfx/speech/SpeechTextEffect.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

constexpr float PAUSE = 0.03f, FADE_OUT = 0.3f; // seconds

SpeechTextEffect::SpeechTextEffect(float x, float y, float seconds, std::string_view text, Voice voice,
                                   AppearEffect appear)
    : style(voice == SPEAKS ? Style{FontHelper::turnNumFont, scaled(280), scaled(18)}
                            : Style{FontHelper::panelNameFont, scaled(320), scaled(33)}),
      appear(appear), x(x), y(y + FontHelper::measureLineHeight(style.font) / 2),
      text(MarkedWord::allOf(text, false)) {
    duration = seconds;
}

void SpeechTextEffect::update() {
    pause -= frameTime();
    if (pause < 0 && said < text.size()) say(text[said++]);
    duration -= frameTime();
    done = duration <= 0;
    for (SpeechWord& word : words) {
        if (duration < FADE_OUT) word.fadeOut();
        word.update();
    }
}

void SpeechTextEffect::say(const MarkedWord& word) {
    pause = PAUSE;
    if (word.endsLine) return startLine();
    for (const MarkedWord& piece : word.pieces()) place(piece);
}

void SpeechTextEffect::startLine() {
    ++line;
    usedWidth = 0;
    for (SpeechWord& word : words) word.shiftTargetY(style.lineSpacing);
}

// Puts the piece at the end of the last line, whose words move over for it.
void SpeechTextEffect::place(const MarkedWord& piece) {
    const float width = FontHelper::measureTextWidth(style.font, piece.text);
    const bool wraps = usedWidth + width > style.lineWidth;
    if (wraps) startLine();
    float left = x - ((wraps ? MarkedWord::gap() : usedWidth) + width) / 2;
    for (SpeechWord& word : words) {
        if (word.line != line) continue;
        word.setTargetX(left);
        left += word.width() + MarkedWord::gap();
    }
    const bool isFirst = words.empty() || words.back().line != line;
    const float beside = isFirst ? left : words.back().x + words.back().width() + MarkedWord::gap();
    words.emplace_back(style.font, piece, appear, line, beside, y - style.lineSpacing * float(line));
    words.back().setTargetX(left); // the new word moves over with the others
    usedWidth += width + MarkedWord::gap();
}

void SpeechTextEffect::render(SpriteBatch& batch) {
    for (const SpeechWord& word : words) word.render(batch);
}

} // namespace quillmarn
