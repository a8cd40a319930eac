#include "game/menus/compendium/ColorTabBar.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/screens/views/CardSortHeader.h"

#include <algorithm>

namespace quillmarn {

namespace {

constexpr int TAB_COUNT = 6, LABELS[TAB_COUNT] = {1, 2, 3, 8, 4, 5};
constexpr float TAB_SPACING = 206, TAB_HEIGHT = 64;

const std::string& text(int index) { return LocalizedStrings::getUIStrings("CardLibraryScreen").TEXT[index]; }

} // namespace

ColorTabBar::ColorTabBar()
    : viewUpgrade(
          {.width = 300, .height = 52, .key = &Pad::proceed, .isShown = true, .sounds = HEADER_SOUNDS},
          text(7)),
      tabs(TAB_COUNT, Hitbox(scaled(TAB_SPACING), scaled(TAB_HEIGHT))) {}

bool ColorTabBar::update(float barY) {
    const int before = int(curTab);
    int chosen = (before + takePress(Pad::pageRight) - takePress(Pad::pageLeft) + TAB_COUNT) % TAB_COUNT;
    for (int i = 0; i < TAB_COUNT; ++i) {
        Hitbox& tab = tabs[size_t(i)];
        tab.moveCenter(onScreenX(0.5f) + scaled((float(i) - 2.5f) * TAB_SPACING), barY + scaled(TAB_HEIGHT));
        tab.update();
        if (tab.justHovered) Services::sound->playWithPitchOffset("UI_HOVER", -0.4f);
        if (tab.hovered && InputHelper::justClickedLeft) chosen = i;
    }
    curTab = CardColor(chosen);

    viewUpgrade.moveTo(onScreenX(0.5f) + scaled(480), barY);
    if (viewUpgrade.update() || (viewUpgrade.hitbox.hovered && takePress(Pad::select)))
        AbstractCard::showUpgrades = !AbstractCard::showUpgrades;
    return chosen != before;
}

void ColorTabBar::render(SpriteBatch& batch) const {
    for (int i = TAB_COUNT - 1; i >= 0; --i)
        if (i != int(curTab)) renderTab(batch, i);
    renderTab(batch, int(curTab));
    drawHeaderBar(batch, viewUpgrade.hitbox.cY, curTab);
    viewUpgrade.render(batch, AbstractCard::showUpgrades);
    if (!CInputHelper::isPlayedWithKeys()) // keys only lead to the next tab, and round from the last
        drawButtonKey(batch, Pad::pageLeft, tabs.front().x - scaled(40), tabs.front().cY);
    drawButtonKey(batch, Pad::pageRight, tabs.back().x + scaled(TAB_SPACING + 40), tabs.back().cY);
}

void ColorTabBar::renderTab(SpriteBatch& batch, int tab) const {
    const TextureRef pictures[] = {Images::CARDLIBRARY_RED_TAB,       Images::CARDLIBRARY_GREEN_TAB,
                                   Images::CARDLIBRARY_BLUE_TAB,      Images::CARDLIBRARY_PURPLE_TAB,
                                   Images::CARDLIBRARY_COLORLESS_TAB, Images::CARDLIBRARY_CURSE_TAB};
    const Hitbox& box = tabs[size_t(tab)];
    const bool isChosen = tab == int(curTab);
    const float y = box.cY + scaled(isChosen ? 4 : -2);
    batch.setTint(isChosen || box.hovered ? Color::WHITE : Color::GRAY);
    drawStretched(batch, pictures[tab], box.cX, y, scaled(0.8f), Settings::scale);
    BitmapFont& font = FontHelper::topPanelInfoFont;
    const std::string& label = text(LABELS[tab]);
    const float fit = std::min(0.88f, scaled(TAB_SPACING - 46) / FontHelper::measureTextWidth(font, label));
    FontHelper::drawTextCenteredAtScale(batch, font, label, box.cX, y,
                                        isChosen ? Settings::GOLD_COLOR : Color::LIGHT_GRAY, fit);
    box.render(batch);
}

} // namespace quillmarn
