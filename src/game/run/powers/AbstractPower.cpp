#include "game/run/powers/AbstractPower.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "compat/LogManager.h"
#include "compat/escapeMarkup.h"
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/localization/fillIn.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/vfx/combat/PowerEffects.h"
#include "platform/console/ConsoleApplication.h"

namespace quillmarn {

using engine::MathUtils;

std::unique_ptr<engine::TextureAtlas> AbstractPower::atlas;

void AbstractPower::loadPowerAtlas() {
    atlas = std::make_unique<engine::TextureAtlas>("powers/powers.atlas");
    RunPages::add(*atlas);
    platform::ConsoleApplication::onShutdown([] { atlas.reset(); });
}

AbstractPower::AbstractPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : row(row), owner(owner), id(row.id), name(LocalizedStrings::getPowerStrings(row.id).NAME),
      amount(amount), priority(row.priority), type(row.type), isTurnBased(row.isTurnBased),
      canGoNegative(row.canGoNegative), texts(LocalizedStrings::getPowerStrings(row.id)), icon(row.icon) {}

AbstractPower::~AbstractPower() = default;

void AbstractPower::init() { refreshDescription(); }

// ---- texts

void AbstractPower::refreshDescription() { describe(amount == 1 && texts.DESCRIPTIONS.size() > 1 ? 1 : 0); }

void AbstractPower::describe(size_t text, int number) {
    description =
        fillIn(texts.DESCRIPTIONS[text],
               {{"n", std::to_string(std::abs(int64_t{amount}))},
                {"n2", number},
                {"percent", number},
                {"owner", owner ? FontHelper::colorizeWords(compat::escapeMarkup(owner->name), 'y') : ""}});
}

// ---- amounts

void AbstractPower::stackAmount(int added) {
    if (amount == -1) {
        compat::LogManager::obtainLogger().logInfo(name + " does not stack");
        return;
    }
    using Limits = std::numeric_limits<int>;
    changeAmount(int(std::clamp<int64_t>(int64_t{amount} + added, Limits::min(), Limits::max())));
}

void AbstractPower::reduceAmount(int removed) { changeAmount(std::max(amount - removed, 0)); }

void AbstractPower::changeAmount(int newAmount) {
    amount = newAmount;
    fontScale = 8;
    refreshDescription();
}

int AbstractPower::adjustAnyBlockGain(float block) { return MathUtils::floorFast(block); }

// ---- what it queues

void AbstractPower::applyLast(Ref<AbstractPower> power) {
    AbstractCreature* const target = power->owner;
    queueLast<ApplyPowerAction>(target, owner, std::move(power));
}

void AbstractPower::applyFirst(Ref<AbstractPower> power) {
    AbstractCreature* const target = power->owner;
    queueFirst<ApplyPowerAction>(target, owner, std::move(power));
}

// Makes an action on this power. The action finds it by its id, since by then another object may stand in its
// place. A creature may hold several separate powers with one id, so such a power is passed as the object.
template <class Action, class... More> Ref<AbstractGameAction> AbstractPower::onItself(More... more) {
    return row.isSeparate ? make<Action>(owner, owner, this, more...)
                          : make<Action>(owner, owner, id, more...);
}

void AbstractPower::reduceLast(int by) { enqueueLast(onItself<ReducePowerAction>(by)); }
void AbstractPower::reduceFirst(int by) { enqueueFirst(onItself<ReducePowerAction>(by)); }
void AbstractPower::removeLast() { enqueueLast(onItself<RemoveSpecificPowerAction>()); }
void AbstractPower::removeFirst() { enqueueFirst(onItself<RemoveSpecificPowerAction>()); }

// ---- what it shows and sounds like

void AbstractPower::playAppliedSound() {
    if (!Services::sound) return;
    const char* const kind = type == PowerType::BUFF ? "BUFF_" : "DEBUFF_";
    if (row.sound)
        Services::sound->playWithPitchVariation(row.sound, 0.05f);
    else
        Services::sound->play(kind + std::to_string(MathUtils::randomIntBetween(1, 3)));
}

template <class Glow> void AbstractPower::flash() {
    effects.push_back(make<Glow>(*this));
    show<FlashPowerEffect>(*this);
}
void AbstractPower::flashIcon() { flash<GainPowerEffect>(); }
void AbstractPower::flashIconQuietly() { flash<SilentGainPowerEffect>(); }

void AbstractPower::updateVisuals() {
    updateEffects(effects);
    if (fontScale == 1) return;
    fontScale = MathUtils::lerpFloat(fontScale, 1, engine::Engine::graphics->frameDelta() * 10);
    if (fontScale - 1 < 0.05f) fontScale = 1;
}

const engine::AtlasRegion* AbstractPower::smallIcon() const {
    return atlas && !iconTexture ? atlas->findRegion(std::string("48/") + icon) : nullptr;
}

const engine::AtlasRegion* AbstractPower::largeIconOf(const char* icon) {
    return atlas ? atlas->findRegion(std::string("128/") + icon) : nullptr;
}

void AbstractPower::drawIcon(SpriteBatch& batch, float x, float y, const Color& color, float share) {
    batch.setTint(color);
    const float size = share * Settings::scale * (Settings::isMobile ? 1.17f : 1);
    if (iconTexture)
        drawCentered(batch, iconTexture, x, y, 1.5f * size);
    else
        drawCentered(batch, smallIcon(), x, y, size);
    for (const auto& effect : effects) effect->renderAt(batch, x, y);
}

std::string AbstractPower::amountText() const {
    if (amount == 0 || (amount < 0 && !canGoNegative)) return "";
    return amount < 0 ? "−" + std::to_string(-int64_t{amount}) : std::to_string(amount);
}

float AbstractPower::amountWidth() const {
    return FontHelper::measureTextWidth(FontHelper::powerAmountFont, amountText());
}

void AbstractPower::drawAmount(SpriteBatch& batch, float x, float y, const Color& color, float share) {
    Color shown = amount < 0 ? Settings::RED_TEXT_COLOR : isTurnBased ? color : Settings::GREEN_TEXT_COLOR;
    shown.a = color.a;
    // In a crowded row the amount shrinks less than the icon, to stay readable.
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::powerAmountFont, amountText(), x, y, shown,
                                        fontScale * std::sqrt(share));
}

} // namespace quillmarn
