#include "game/run/vfx/combat/StackedText.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

constexpr float LINE = 50, ABOVE_HEAD = 80, BELOW_BANNER = 290, BESIDE_INTENT = 72;

bool coversIntent(float x, float y, float width) {
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    return group && std::ranges::any_of(group->monsters, [&](const auto& monster) {
               const Hitbox& intent = monster->intentBox;
               return !monster->isGoneFromFight() && std::abs(intent.cY - y) < scaled(90) &&
                      std::abs(intent.cX - x) < width / 2 + scaled(56);
           });
}

bool StackedText::staysBelow(const StackedText& other) const {
    return y + climb + scaled(LINE - 1) <= std::max(other.y, other.lineY());
}

bool StackedText::overlaps(const StackedText& other) const {
    return &other != this && other.width > 0 && !other.done && !staysBelow(other) &&
           !other.staysBelow(*this) && std::abs(other.x - x) < (other.width + width) / 2;
}

void StackedText::takePlace(float textWidth) {
    if (width > 0) return;
    width = textWidth + scaled(16);
    const auto isInTheWay = [this](const Ref<AbstractGameEffect>& effect) {
        const auto* other = dynamic_cast<const StackedText*>(effect.get());
        return other && overlaps(*other);
    };
    const auto takes = [&](float atX, float atY) {
        x = std::clamp(atX, width / 2, std::max(onScreenX(1) - width / 2, width / 2));
        y = atY;
        return std::ranges::none_of(AbstractDungeon::effectList, isInTheWay) && !coversIntent(x, y, width) &&
               !coversIntent(x, y + climb, width);
    };
    const float headX = x, top = onScreenY(1) - scaled(BELOW_BANNER) - climb, line = scaled(LINE);
    for (float atY = headY + scaled(ABOVE_HEAD); atY < top; atY += line)
        if (takes(headX, atY)) return;
    // Over a tall creature little room is left: the line stands beside the intent, as high as it can.
    const float aside = width / 2 + scaled(BESIDE_INTENT);
    for (float atY = std::min(top, headY + 3 * line);; atY -= line)
        if (takes(headX + aside, atY) || takes(headX - aside, atY)) return;
}

float StackedText::lift() const {
    return -scaled(16) * Interpolation::exp10In.ease(std::max(duration, 0.f) / startDuration);
}

} // namespace quillmarn
