#include "game/run/events/LargeDialogOptionButton.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/events/EventDialog.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

constexpr float ONE_LINE = 1e6f; // a width that no text fills

static std::string stripColorCodes(std::string text) {
    for (const char* code : {"#r", "#g", "#b", "#y"})
        for (size_t at; (at = text.find(code)) != std::string::npos;) text.erase(at, 2);
    return text;
}

LargeDialogOptionButton::LargeDialogOptionButton(const EventOption& option)
    : text(option.isDisabled ? stripColorCodes(option.text) : option.text), isDisabled(option.isDisabled),
      hitbox(892 * Settings::xScale, scaled(80)) {
    if (!option.cardId.empty())
        cardToPreview = CardLibrary::cardFromSave({option.cardId, option.cardUpgrades, 0});
    for (const char* keyword : option.keywords) tips.push_back(TipHelper::tipOfKeyword(keyword));
    if (!option.relicId.empty()) previewTips = RelicLibrary::relicById(option.relicId)->createCopy()->tips;
    if (cardToPreview) // only one set of tips can be shown at a time
        std::ranges::move(TipHelper::tipsOfKeywords(cardToPreview->tipKeywords()),
                          std::back_inserter(previewTips));
}

LargeDialogOptionButton::LargeDialogOptionButton(LargeDialogOptionButton&&) = default;
LargeDialogOptionButton& LargeDialogOptionButton::operator=(LargeDialogOptionButton&&) = default;
LargeDialogOptionButton::~LargeDialogOptionButton() = default;

bool LargeDialogOptionButton::update(float x, float y) {
    hitbox.moveCenter(x, y);
    animTimer = std::max(animTimer - frameTime(), 0.f);
    if (!isReady()) return false;
    hitbox.update();
    if (hitbox.hovered && !isDisabled) {
        if (std::exchange(InputHelper::justClickedLeft, false)) hitbox.clickStarted = true;
        if (CInputActionSet::select.wasJustPressed()) hitbox.clicked = true;
    }
    return std::exchange(hitbox.clicked, false) && !InputHelper::hasRested();
}

static float textRoom() { return 800 * Settings::xScale; }

LargeDialogOptionButton::Lettering
LargeDialogOptionButton::letteringFor(const std::vector<LargeDialogOptionButton>& options) {
    const auto widestIn = [&](BitmapFont& font) {
        float widest = 1;
        for (const auto& option : options)
            widest = std::max(widest, FontHelper::measureRichTextWidth(font, option.text, ONE_LINE));
        return widest;
    };
    BitmapFont &large = FontHelper::largeDialogOptionFont, &small = FontHelper::smallDialogOptionFont;
    if (widestIn(large) <= textRoom()) return {large, 1};
    return {small, std::min(textRoom() / widestIn(small), 1.f)};
}

void LargeDialogOptionButton::render(SpriteBatch& batch, const Lettering& lettering) const {
    const float alpha = Interpolation::exp5In.ease(1 - 2 * animTimer);
    const float size = hitbox.clickStarted ? 0.99f : 1, light = isDisabled       ? 1
                                                                : hitbox.hovered ? 0.8f
                                                                                 : 0.55f;
    const auto drawPlank = [&](const TextureRef& plank, const Color& tint) {
        batch.setTint(tint);
        drawWidened(batch, plank, hitbox.cX, hitbox.cY, size);
    };
    drawPlank(isDisabled ? Images::EVENT_DISABLED_BUTTON : Images::EVENT_ENABLED_BUTTON,
              {light, light, light, alpha});
    if (!isDisabled)
        drawGlowing(batch, [&] { drawPlank(Images::EVENT_ENABLED_BUTTON, {1, 1, 1, 0.15f * alpha}); });

    FontHelper::drawRichTextScaled(
        batch, lettering.font, text, hitbox.cX - textRoom() / 2, hitbox.cY + scaled(10), ONE_LINE, 0,
        withAlpha(isDisabled ? Color::LIGHT_GRAY : Color::WHITE, alpha), lettering.scale);
    drawFocusCorners(batch, hitbox, alpha);
    hitbox.render(batch);
}

void LargeDialogOptionButton::renderPreviews(SpriteBatch& batch) const {
    if (!hitbox.hovered) return;
    if (!previewTips.empty()) { // over the picture, where they hide no text
        const auto y = float(InputHelper::mY);
        TipHelper::queuePowerTips(scaled(470), y + TipHelper::overflowOffset(previewTips, y), previewTips);
    }
    if (cardToPreview) {
        cardToPreview->currentX = hitbox.cX + hitbox.width / 1.75f;
        cardToPreview->currentY = std::max(hitbox.cY, AbstractCard::HITBOX_HEIGHT() / 2 + 5);
        cardToPreview->renderPlain(batch);
    }
    if (!tips.empty()) {
        const float gap = scaled(12), right = hitbox.x + hitbox.width + gap;
        const bool hasRoom = right + TipHelper::boxWidth() < onScreenX(1);
        TipHelper::queuePowerTips(hasRoom ? right : hitbox.x - gap - TipHelper::boxWidth(),
                                  hitbox.cY + scaled(20), tips, TipHelper::ONE_COLUMN);
    }
}

} // namespace quillmarn
