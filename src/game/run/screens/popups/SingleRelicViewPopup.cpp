#include "game/run/screens/popups/SingleRelicViewPopup.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

std::unique_ptr<SingleRelicViewPopup> LargeViews::relicPopup;

namespace {

enum Text { LOCKED_NAME = 8, UNSEEN_NAME, TIER_LINE, LOCKED_DESCRIPTION, UNSEEN_DESCRIPTION };

const std::string& text(int index) {
    return LocalizedStrings::getUIStrings("SingleViewRelicPopup").TEXT[index];
}

struct TierLook {
    int label;
    const char* frame;
    const Color& color;
};

TierLook lookOf(RelicTier tier) {
    constexpr const char *COMMON = "images/ui/relicFrameCommon.png", *RARE = "images/ui/relicFrameRare.png";
    switch (tier) {
    case RelicTier::BOSS: return {0, "images/ui/relicFrameBoss.png", Settings::RED_TEXT_COLOR};
    case RelicTier::COMMON: return {1, COMMON, Settings::CREAM_COLOR};
    case RelicTier::RARE: return {3, RARE, Settings::GOLD_COLOR};
    case RelicTier::SHOP: return {4, RARE, Settings::GOLD_COLOR};
    case RelicTier::SPECIAL: return {5, RARE, Settings::GOLD_COLOR};
    case RelicTier::STARTER: return {6, COMMON, Settings::CREAM_COLOR};
    case RelicTier::UNCOMMON: return {7, "images/ui/relicFrameUncommon.png", Settings::BLUE_TEXT_COLOR};
    default: return {2, COMMON, Settings::CREAM_COLOR};
    }
}

// These relics can be played like an instrument, on the number keys.
constexpr std::pair<std::string_view, const char*> SOUNDS[] = {{"Tingsha", "TINGSHA"},
                                                               {"Damaru", "DAMARU"},
                                                               {"Singing Bowl", "SINGING_BOWL"},
                                                               {"Calling Bell", "BELL"},
                                                               {"Chemical X", "POTION_3"},
                                                               {"Cauldron", "POTION_1"},
                                                               {"Membership Card", "SHOP_PURCHASE"},
                                                               {"Charon's Ashes", "CARD_BURN"}};

float fromMiddle(float y) { return onScreenY(0.5f) + scaled(y); }

} // namespace

SingleRelicViewPopup::SingleRelicViewPopup() : InspectionPopup(550, 680, Closes::ON_RELEASE) {}

SingleRelicViewPopup::~SingleRelicViewPopup() = default;

void SingleRelicViewPopup::openSingle(Ref<AbstractRelic> inspected) { openInGroup(inspected, {}); }

void SingleRelicViewPopup::openInGroup(Ref<AbstractRelic> inspected, std::vector<Ref<AbstractRelic>> relics) {
    group = std::move(relics);
    const int page = findOrStandAlone(group, inspected);
    openAt(page, int(group.size()));
}

void SingleRelicViewPopup::openInCompendium(Ref<AbstractRelic> inspected,
                                            const std::vector<Ref<AbstractRelic>>& shelf) {
    openInGroup(inspected, shelf);
    hidesLocked = true;
}

void SingleRelicViewPopup::showPage(int page) {
    relic = group[size_t(page)];
    relic->playDropSound();
    relic->seen = UnlockTracker::relicWasSeen(relic->relicId);
    frameImage = Images::loadImage(lookOf(relic->seen ? relic->tier : RelicTier::COMMON).frame);
    largeImage = Images::loadImage(std::string("images/largeRelics/") + relic->row.image);
}

void SingleRelicViewPopup::release() {
    group.clear();
    relic = nullptr;
    hidesLocked = false;
    frameImage = largeImage = nullptr;
    FontHelper::regenerateRelicPopupFonts();
}

void SingleRelicViewPopup::updateBody() {
    const auto& keys = InputActionSet::cardHotkeys;
    const auto key = std::ranges::find_if(keys, &InputAction::wasJustPressed);
    if (key == keys.end()) return;
    for (const auto& [id, sound] : SOUNDS)
        if (relic->relicId == id)
            Services::sound->playWithPitchOffset(sound, -0.2f + 0.05f * float(key - keys.begin()));
}

void SingleRelicViewPopup::renderBody(SpriteBatch& batch) {
    const bool isLocked = hidesLocked && UnlockTracker::relicIsLocked(relic->relicId);
    batch.setTint(Color::WHITE);
    for (const TextureRef& picture : {Images::RELIC_POPUP, frameImage})
        drawCentered(batch, picture, onScreenX(0.5f), onScreenY(0.5f), Settings::scale);
    renderRelicImage(batch, isLocked);
    renderTexts(batch, isLocked);
    if (relic->seen && relic->tips.size() > 1)
        TipHelper::queuePowerTips(onScreenX(0.5f) + scaled(320), fromMiddle(-100),
                                  {relic->tips.begin() + 1, relic->tips.end()});
}

void SingleRelicViewPopup::renderRelicImage(SpriteBatch& batch, bool isLocked) const {
    const auto draw = [&](const TextureRef& picture, const Color& tint, float scale) {
        batch.setTint(tint);
        drawCentered(batch, picture, onScreenX(0.5f), fromMiddle(76), scaled(1.3f * scale));
    };
    if (isLocked) {
        draw(Images::RELICS_OUTLINE_LOCK, Settings::HALF_BLACK_COLOR, 2);
        draw(Images::RELICS_LOCK, Color::WHITE, 2);
        return;
    }
    draw(relic->outlineImage, relic->seen ? Settings::HALF_BLACK_COLOR : Color(1, 1, 1, 0.75f), 2);
    draw(largeImage ? largeImage : relic->image, relic->seen ? Color::WHITE : Color::BLACK,
         largeImage ? 1 : 2);
}

void SingleRelicViewPopup::renderTexts(SpriteBatch& batch, bool isLocked) const {
    const float x = onScreenX(0.5f), width = scaled(440), spacing = scaled(30);
    const Color& cream = Settings::CREAM_COLOR;
    BitmapFont &large = FontHelper::SCP_cardDescFont, &small = FontHelper::cardDescFont_N;

    const bool isKnown = relic->seen && !isLocked;
    const std::string& name = isKnown ? relic->name : text(isLocked ? LOCKED_NAME : UNSEEN_NAME);
    FontHelper::drawTextCenteredAtScale(
        batch, large, name, x, fromMiddle(relic->seen ? 310 : 290), cream,
        std::min(0.9f, scaled(420) / FontHelper::measureTextWidth(large, name)));
    if (isKnown) {
        const float height = FontHelper::measureRichTextHeight(small, relic->description, width, spacing);
        const float used =
            height == 0 ? FontHelper::measureRichTextWidth(small, relic->description, width) : width;
        FontHelper::drawRichText(batch, small, relic->description, x - used / 2,
                                 fromMiddle(-145) - height / 2, width, spacing, cream);
    } else {
        FontHelper::drawTextCentered(batch, small, text(isLocked ? LOCKED_DESCRIPTION : UNSEEN_DESCRIPTION),
                                     x, fromMiddle(-145), cream);
    }
    if (!relic->seen) return;
    const TierLook look = lookOf(relic->tier);
    FontHelper::drawTextCentered(batch, small, fillIn(text(TIER_LINE), {{"tier", text(look.label)}}), x,
                                 fromMiddle(268), look.color);
    FontHelper::drawWrappedTextCentered(batch, FontHelper::SRV_quoteFont,
                                        relic->flavorText.empty() ? "\"Missing quote...\""
                                                                  : relic->flavorText,
                                        x, fromMiddle(-270), width, 0.85f, cream);
}

} // namespace quillmarn
