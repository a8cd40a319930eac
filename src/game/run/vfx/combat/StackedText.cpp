#include "game/run/vfx/combat/StackedText.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

constexpr float LINE = 50, ABOVE_HEAD = 80, BELOW_BAR = 130;

static bool coversIntent(float x, float y, float width) {
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    return group && std::ranges::any_of(group->monsters, [&](const auto& monster) {
               const Hitbox& intent = monster->intentBox;
               return !monster->isGoneFromFight() && std::abs(intent.cY - y) < scaled(80) &&
                      std::abs(intent.cX - x) < width / 2 + scaled(48);
           });
}

bool StackedText::overlaps(const StackedText& other) const {
    return &other != this && other.width > 0 && !other.done && std::abs(other.y - y) < scaled(LINE - 1) &&
           std::abs(other.x - x) < (other.width + width) / 2;
}

void StackedText::takePlace(float textWidth) {
    if (width > 0) return;
    width = textWidth + scaled(16);
    const auto isInTheWay = [this](const Ref<AbstractGameEffect>& effect) {
        const auto* other = dynamic_cast<const StackedText*>(effect.get());
        return other && overlaps(*other);
    };
    const auto isTaken = [&] {
        return std::ranges::any_of(AbstractDungeon::effectList, isInTheWay) || coversIntent(x, y, width);
    };
    for (y = headY + scaled(ABOVE_HEAD); y < onScreenY(1) - scaled(BELOW_BAR); y += scaled(LINE))
        if (!isTaken()) return;
    // No room is left up there: down over the creature then.
    for (y = headY - scaled(LINE); isTaken();) y -= scaled(LINE);
}

float StackedText::lineY() const {
    return y - scaled(16) * Interpolation::exp10In.ease(std::max(duration, 0.f) / startDuration);
}

} // namespace quillmarn
