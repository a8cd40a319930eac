/*
 * Implements what powers have in common: the amount, the text made from it, and the icon with its
 * number. A power is built from a constant row and the localized texts of the same id. Changes to
 * the amount pass through stackAmount(), which also refreshes the text and enlarges the number.
 * Flashing only sets a timer, which updateVisuals() runs down and drawIcon() reads.
 */
#include "game/powers/AbstractPower.h"

#include <algorithm>
#include <cstdlib>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/MathUtils.h"
#include "game/actions/GameActionManager.h"
#include "game/actions/common/PowerActions.h"
#include "game/audio/SoundMaster.h"
#include "game/core/AbstractCreature.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/helpers/FontHelper.h"
#include "game/helpers/MathHelper.h"

namespace quillmarn {

// One atlas for all powers. Until loadPowerAtlas() has run it is null, the icon lookups return
// null and drawIcon() draws nothing.
std::unique_ptr<engine::TextureAtlas> AbstractPower::atlas;

void AbstractPower::loadPowerAtlas() {
    atlas = std::make_unique<engine::TextureAtlas>("powers/powers.atlas");
}

// Only the upper end is capped here, so 1500 becomes 999 while the special value -1 passes
// unchanged.
AbstractPower::AbstractPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : row(row), owner(owner), id(row.id), name(LocalizedStrings::getPowerStrings(row.id).NAME),
      amount(std::min(amount, 999)), priority(row.priority), type(row.type), isTurnBased(row.isTurnBased),
      canGoNegative(row.canGoNegative), texts(LocalizedStrings::getPowerStrings(row.id)) {}

AbstractPower::~AbstractPower() = default;

void AbstractPower::init() { refreshDescription(); }

void AbstractPower::refreshDescription() {
    // The second text serves negative amounts if the power can have them, and otherwise the amount
    // 1. A power with a single text uses that one throughout.
    const bool special = canGoNegative ? amount < 0 : amount == 1;
    description = texts.DESCRIPTIONS[special && texts.DESCRIPTIONS.size() > 1 ? 1 : 0];
    // The sign is dropped, since the choice of text already tells it: -3 is written as 3.
    const std::string number = std::to_string(std::abs(amount));
    // Moving on by the length of the inserted number continues the search behind it, so several
    // marks in one text are all filled.
    for (size_t at = 0; (at = description.find("{n}", at)) != std::string::npos; at += number.size())
        description.replace(at, 3, number);
}

void AbstractPower::stackAmount(int added) {
    // -1 marks a power without an amount, which must not start counting. Where negative amounts
    // are allowed, -1 is an ordinary number and stacks.
    if (amount == -1 && !canGoNegative) return;
    // Clamping the addition first keeps the sum from overflowing; then 990 + 50 ends at 999.
    amount = std::clamp(amount + std::clamp(added, -999, 999), -999, 999);
    fontScale = 8;
    refreshDescription();
}

// Goes through the virtual stackAmount(), so subclass overrides run here too and must cope with a
// negative addition.
void AbstractPower::reduceAmount(int removed) { stackAmount(-removed); }

bool AbstractPower::isMonster() const { return !owner->isPlayer; }
// Queued, unlike reduceAmount(): the amount stays the same until the action runs.
void AbstractPower::reduce(int by) { queueLast<ReducePowerAction>(owner, owner, this, by); }
void AbstractPower::remove() { queueLast<RemoveSpecificPowerAction>(owner, owner, this); }

int AbstractPower::adjustAnyBlockGain(float block) { return engine::MathUtils::floorFast(block); }

// ---- what it shows and sounds like

void AbstractPower::playAppliedSound() {
    if (!QuillmarnGame::sound) return;
    const char* kind = type == PowerType::BUFF ? "BUFF_" : "DEBUFF_";
    // A sound named in the row wins; otherwise a numbered one is picked at random, such as BUFF_2.
    QuillmarnGame::sound->play(row.sound ? row.sound
                                         : kind + std::to_string(engine::MathUtils::randomIntBetween(1, 3)));
}

void AbstractPower::flashIcon() {
    playAppliedSound();
    flashIconQuietly();
}

void AbstractPower::flashIconQuietly() { flashTime = 1; }

void AbstractPower::updateVisuals() {
    fontScale = MathHelper::easeScale(fontScale, 1);
    flashTime = std::max(0.f, flashTime - engine::Engine::graphics->frameDelta());
}

const engine::AtlasRegion* AbstractPower::smallIcon() const {
    return atlas ? atlas->findRegion(std::string("48/") + row.icon) : nullptr;
}

const engine::AtlasRegion* AbstractPower::largeIcon() const {
    return atlas ? atlas->findRegion(std::string("128/") + row.icon) : nullptr;
}

void AbstractPower::drawIcon(SpriteBatch& batch, float x, float y, const Color& color) {
    const auto stamp = [&](const engine::AtlasRegion* region, float size, float alpha) {
        if (!region) return;
        size *= Settings::scale;
        batch.setTint(Color(color.r, color.g, color.b, alpha));
        batch.drawRegion(region, x - size / 2, y - size / 2, size, size);
    };
    stamp(smallIcon(), 48, color.a);
    // A flash is the large icon that grows and fades over the small one.
    if (flashTime > 0) stamp(largeIcon(), 48 + 80 * (1 - flashTime), color.a * flashTime);
}

void AbstractPower::drawAmount(SpriteBatch& batch, float x, float y, const Color& color) {
    // Zero and the -1 of a power without an amount show no number.
    if (amount == 0 || (amount < 0 && !canGoNegative)) return;
    Color shown = amount < 0 ? Settings::RED_TEXT_COLOR : isTurnBased ? color : Settings::GREEN_TEXT_COLOR;
    // Settings colours bring their own alpha; the caller's replaces it so that number and icon
    // fade together.
    shown.a = color.a;
    FontHelper::drawScaledTextCentered(batch, FontHelper::powerAmountFont, std::to_string(amount), x, y,
                                       shown, fontScale);
}

} // namespace quillmarn
