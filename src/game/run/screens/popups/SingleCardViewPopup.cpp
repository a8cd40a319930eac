#include "game/run/screens/popups/SingleCardViewPopup.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

std::unique_ptr<SingleCardViewPopup> LargeViews::cardPopup;

namespace {

constexpr float TOGGLE_Y = 62;

Checkbox toggle(int text, CInputAction& key) {
    return Checkbox({.width = 280, .height = 80, .key = &key},
                    LocalizedStrings::getUIStrings("SingleCardViewPopup").TEXT[text]);
}

bool hasUpgrade(const AbstractCard& card) { return card.isUpgradable() && card.isSeen && !card.isLocked; }

bool canToggleBetaArt(const AbstractCard& card) {
    constexpr const char* GEMS[] = {"RUBY_PLUS", "EMERALD_PLUS", "SAPPHIRE_PLUS", "AMETHYST_PLUS"};
    return UnlockTracker::hasAchievement("THE_ENDING") ||
           (card.color <= CardColor::PURPLE && UnlockTracker::hasAchievement(GEMS[int(card.color)]));
}

} // namespace

SingleCardViewPopup::SingleCardViewPopup()
    : InspectionPopup(550, 770, Closes::ON_PRESS), upgradeToggle(toggle(6, Pad::proceed)),
      betaArtToggle(toggle(14, Pad::view)) {}

SingleCardViewPopup::~SingleCardViewPopup() = default;

void SingleCardViewPopup::open(Ref<AbstractCard> inspected) { openAmong(inspected, {}); }

void SingleCardViewPopup::openInGroup(Ref<AbstractCard> inspected, const CardGroup& cards) {
    openAmong(inspected, cards.cards);
}

void SingleCardViewPopup::openAmong(Ref<AbstractCard> inspected, std::vector<Ref<AbstractCard>> cards) {
    isViewingUpgrade = AbstractCard::showUpgrades;
    group = std::move(cards);
    const int page = findOrStandAlone(group, inspected);
    openAt(page, int(group.size()));
}

void SingleCardViewPopup::showPage(int page) {
    original = group[size_t(page)];
    hasUpgrade(*original) ? upgradeToggle.showAtOnce() : upgradeToggle.hideAtOnce();
    canToggleBetaArt(*original) ? betaArtToggle.showAtOnce() : betaArtToggle.hideAtOnce();
    const float apart = upgradeToggle.isHidden || betaArtToggle.isHidden ? 0 : scaled(200);
    upgradeToggle.moveTo(onScreenX(0.5f) - apart, scaled(TOGGLE_Y));
    betaArtToggle.moveTo(onScreenX(0.5f) + apart, scaled(TOGGLE_Y));
    makeCopy();
}

void SingleCardViewPopup::makeCopy() {
    card = original->copyWithStats();
    if (isViewingUpgrade && hasUpgrade(*card)) {
        card->applyUpgrade();
        card->showUpgradedValues();
    }
    card->enlargeAt(onScreenX(0.5f), onScreenY(0.5f));
}

void SingleCardViewPopup::release() {
    group.clear();
    original = card = nullptr;
    FontHelper::regenerateCardPopupFonts();
}

void SingleCardViewPopup::updateBody() {
    if (upgradeToggle.update()) {
        isViewingUpgrade = !isViewingUpgrade;
        makeCopy();
    }
    if (betaArtToggle.update()) {
        UnlockTracker::preferOldArt(card->cardId, !UnlockTracker::prefersOldArt(card->cardId));
        makeCopy();
    }
}

void SingleCardViewPopup::renderBody(SpriteBatch& batch) {
    card->renderPlain(batch);
    upgradeToggle.render(batch, isViewingUpgrade);
    betaArtToggle.render(batch, UnlockTracker::prefersOldArt(card->cardId));

    std::vector<std::string> keywords{card->isLocked ? "locked" : "unseen"};
    if (card->isSeen && !card->isLocked) {
        keywords = card->tipKeywords();
        std::erase_if(keywords,
                      [](const std::string& keyword) { return keyword.starts_with('['); }); // energy icons
        card->renderPreviewFixed(batch);
    }
    TipHelper::queuePowerTips(onScreenX(0.5f) + scaled(340), onScreenY(0.5f) - scaled(120),
                              TipHelper::tipsOfKeywords(keywords), TipHelper::RIGHTWARDS);
}

} // namespace quillmarn
