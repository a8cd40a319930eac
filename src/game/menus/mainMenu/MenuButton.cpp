#include "game/menus/mainMenu/MenuButton.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"

namespace quillmarn {

namespace {

constexpr size_t LABELS[] = {1, 4, 10, 14, 6, 12, 9, 8}; // of each ClickResult
constexpr float ROW = 76;

void openPanels(MainMenuScreen& menu, PanelScreen panels) {
    menu.get<MenuPanelScreen>(CurScreen::PANEL_MENU).initializePanels(panels);
    menu.open(CurScreen::PANEL_MENU);
}

} // namespace

MenuButton::MenuButton(ClickResult result, int index)
    : result(result), label(LocalizedStrings::getUIStrings("MenuButton").TEXT[LABELS[size_t(result)]]),
      highlightImg(Images::loadImage("images/ui/mainMenu/menu_option_highlight.png")), index(index) {
    const float width = FontHelper::measureTextWidth(FontHelper::charTitleFont, label) + scaled(100);
    hitbox = {scaled(75), scaled(120 + ROW * (float(index) - 0.5f)), width, scaled(ROW)};
}

bool MenuButton::update() { return updateFocusedButton(hitbox, {.hoverVolume = 0.75f, .clickPitch = -0.1f}); }

void MenuButton::move(bool isShown) {
    if (!isShown) hitbox.unhover();
    const float wanted = !isShown ? 30 * float(index) - 1000 : hitbox.hovered ? 25 : 0;
    x = MathHelper::easePosition(x, scaled(wanted));
    highlight = hitbox.hovered ? 0.9f : MathHelper::easeFade(highlight, 0);
}

void MenuButton::buttonEffect(MainMenuScreen& menu) const {
    using enum ClickResult;
    switch (result) {
    case PLAY: return openPanels(menu, PanelScreen::PLAY);
    case RESUME_GAME: return menu.resumeGame();
    case ABANDON_RUN: return menu.abandonPopup.show();
    case INFO: return openPanels(menu, PanelScreen::COMPENDIUM);
    case STAT: return openPanels(menu, PanelScreen::STATS);
    case SETTINGS: return openPanels(menu, PanelScreen::SETTINGS);
    case PATCH_NOTES: return menu.open(CurScreen::PATCH_NOTES);
    case QUIT: return engine::Engine::app->requestExit();
    }
}

void MenuButton::render(SpriteBatch& batch, float slide) const {
    const float left = x + scaled(120 - Interpolation::circleIn.ease(slide) * (1000 + 250 * float(index)));
    batch.setTint({1, 1, 1, highlight});
    drawGlowing(batch, [&] {
        batch.drawTextureRect(highlightImg, left - scaled(60), hitbox.cY - scaled(32),
                              hitbox.width + scaled(140), scaled(64));
    });
    const bool leadsToRun = result == ClickResult::PLAY || result == ClickResult::RESUME_GAME;
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charTitleFont, label, left, hitbox.cY,
                                   hitbox.hovered ? Color::WHITE
                                   : leadsToRun   ? Settings::GOLD_COLOR
                                                  : Settings::CREAM_COLOR);
    hitbox.render(batch);
}

} // namespace quillmarn
