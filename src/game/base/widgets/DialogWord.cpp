#include "game/base/widgets/DialogWord.h"

#include "compat/Text.h"
#include "compat/Utf8.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/utils/TimeUtils.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

namespace {

WordColor colorFromPrefix(std::string_view token, bool knowsPurple) {
    if (token.size() < 2 || token[0] != '#') return WordColor::DEFAULT;
    const size_t place = std::string_view(knowsPurple ? "rgbyp" : "rgby").find(token[1]);
    return place == std::string_view::npos ? WordColor::DEFAULT : WordColor(place + 1);
}

bool waves(WordEffect effect) { return effect == WordEffect::WAVY || effect == WordEffect::SLOW_WAVY; }

WordEffect effectFromMarkers(std::string_view token) {
    if (token.size() <= 2 || token.front() != token.back()) return WordEffect::NONE;
    return token.front() == '@'   ? WordEffect::SHAKY
           : token.front() == '~' ? WordEffect::WAVY
                                  : WordEffect::NONE;
}

const Color& colorFor(WordColor color) {
    switch (color) {
    case WordColor::RED: return Settings::RED_TEXT_COLOR;
    case WordColor::GREEN: return Settings::GREEN_TEXT_COLOR;
    case WordColor::BLUE: return Settings::BLUE_TEXT_COLOR;
    case WordColor::GOLD: return Settings::GOLD_COLOR;
    case WordColor::PURPLE: return Settings::PURPLE_COLOR;
    default: return Settings::CREAM_COLOR;
    }
}

Color spokenColorFor(WordColor color) {
    switch (color) {
    case WordColor::RED: return Palette::BLOOD;
    case WordColor::GREEN: return Palette::MOSS;
    case WordColor::DEFAULT:
    case WordColor::PURPLE: return Color::DARK_GRAY;
    default: return colorFor(color);
    }
}

} // namespace

// ---- markup

std::vector<MarkedWord> MarkedWord::allOf(std::string_view text, bool knowsPurple) {
    std::vector<MarkedWord> words;
    for (std::string_view token : compat::split(text)) {
        MarkedWord& word = words.emplace_back();
        if ((word.endsLine = token == "NL")) continue;
        word.color = colorFromPrefix(token, knowsPurple);
        if (word.color != WordColor::DEFAULT) token.remove_prefix(2);
        word.effect = effectFromMarkers(token);
        word.text = word.effect == WordEffect::NONE ? token : token.substr(1, token.size() - 2);
    }
    return words;
}

std::vector<MarkedWord> MarkedWord::letters() const {
    std::vector<MarkedWord> all;
    for (std::string_view rest = text; !rest.empty();) {
        const char* const first = rest.data();
        compat::takeCharacter(rest);
        all.push_back({{first, rest.data()}, color, effect});
    }
    return all;
}

std::vector<MarkedWord> MarkedWord::pieces() const {
    return Settings::lineBreakViaCharacter ? letters() : std::vector{*this};
}

float MarkedWord::gap() { return Settings::lineBreakViaCharacter ? 0 : scaled(8); }

// ---- in a dialog

DialogWord::DialogWord(BitmapFont& font, const MarkedWord& word, AppearEffect appear, int line, float x,
                       float y)
    : word(word), line(line), x(x), y(y), font(&font), targetX(x), targetY(y) {
    paint(colorFor(word.color));
    if (waves(word.effect)) effectTimer = MathUtils::randomFloatBelow(MathUtils::HALF_PI);
    if (appear == AppearEffect::BUMP_IN || appear == AppearEffect::GROW_IN) this->y -= scaled(20);
    if (appear == AppearEffect::GROW_IN) scale = 0;
}

void DialogWord::paint(const Color& newColor) {
    targetColor = newColor;
    color = withAlpha(newColor, 0);
}

void DialogWord::fadeOutAndDrop() {
    fadeOut();
    targetY -= scaled(50);
}

void DialogWord::update() {
    const float glide = std::min(frameTime() * 12, 1.f);
    x = MathUtils::lerpFloat(x, targetX, glide);
    y = MathUtils::lerpFloat(y, targetY, glide);
    color.lerp(targetColor, std::min(frameTime() * 8, 1.f));
    scale = MathHelper::easeHoverScale(scale, 1);
    applyEffect();
}

void DialogWord::applyEffect() {
    if (word.effect == WordEffect::SHAKY) {
        if ((effectTimer -= frameTime()) > 0) return;
        effectTimer = 0.02f;
        offsetX = scaled(around(2));
        offsetY = scaled(around(2));
    } else if (waves(word.effect)) {
        const float strength = word.effect == WordEffect::WAVY ? 3 : 1.5f;
        effectTimer += frameTime() * 2 * strength;
        offsetY = scaled(std::cos(effectTimer) * strength);
    }
}

void DialogWord::drawAt(SpriteBatch& batch, std::string_view text, float left, float top) const {
    if (scale <= 0) return;
    const engine::ScaledFont grown(*font, scale);
    FontHelper::drawText(batch, *font, text, left, top, color);
}

// ---- in a bubble

SpeechWord::SpeechWord(BitmapFont& font, const MarkedWord& word, AppearEffect appear, int line, float x,
                       float y)
    : DialogWord(font, word, appear, line, x, y) {
    paint(spokenColorFor(word.color));
}

float SpeechWord::width() const { return FontHelper::measureTextWidth(*font, word.text); }

void SpeechWord::render(SpriteBatch& batch) const {
    if (!waves(word.effect) && word.effect != WordEffect::SHAKY) return DialogWord::render(batch);
    const float height = word.effect == WordEffect::WAVY ? 3 : 1.5f;
    int64_t time = engine::TimeUtils::nanoTime() / 1'000'000;
    float left = x;
    for (const MarkedWord& letter : word.letters()) {
        if (word.effect == WordEffect::SHAKY)
            drawAt(batch, letter.text, left + scaled(around(2)), y + scaled(around(2)));
        else
            drawAt(batch, letter.text, left,
                   y + scaled(height * MathUtils::cosDegLookup(float(time / 4 % 360))));
        left += FontHelper::measureTextWidth(*font, letter.text);
        time += 70;
    }
}

} // namespace quillmarn
