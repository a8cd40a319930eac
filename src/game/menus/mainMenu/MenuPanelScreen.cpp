#include "game/menus/mainMenu/MenuPanelScreen.h"

#include <algorithm>

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

bool hasDailyScore() { return StatsCounters::allStats().highestDaily > 0; }

using Group = PanelScreen;
constexpr PanelRow PANELS[] = {
    {Group::PLAY, CurScreen::CHAR_SELECT, "images/ui/mainMenu/portrait/standard.jpg", 0, 2},
    {Group::PLAY, CurScreen::DAILY, "images/ui/mainMenu/portrait/daily.jpg", 3, 5,
     StatsCounters::anyBossKillOrLoss, 4},
    {Group::PLAY, CurScreen::CUSTOM, "images/ui/mainMenu/portrait/loop.jpg", 39, 40, hasDailyScore, 37},
    {Group::COMPENDIUM, CurScreen::CARD_LIBRARY, "images/ui/mainMenu/portrait/card.jpg", 9, 11},
    {Group::COMPENDIUM, CurScreen::RELIC_VIEW, "images/ui/mainMenu/portrait/relics.jpg", 12, 14},
    {Group::COMPENDIUM, CurScreen::POTION_VIEW, "images/ui/mainMenu/portrait/potion.jpg", 43, 44},
    {Group::STATS, CurScreen::STATS, "images/ui/mainMenu/portrait/charstat.jpg", 18, 20},
    {Group::STATS, CurScreen::LEADERBOARD, "images/ui/mainMenu/portrait/leaderboards.jpg", 21, 23},
    {Group::STATS, CurScreen::RUN_HISTORY, "images/ui/mainMenu/portrait/history.jpg", 24, 26},
    {Group::SETTINGS, CurScreen::SETTINGS, "images/ui/mainMenu/portrait/gamesettings.jpg", 27, 29},
    {Group::SETTINGS, CurScreen::INPUT_SETTINGS, "images/ui/mainMenu/portrait/input_settings.jpg", 30, 32},
    {Group::SETTINGS, CurScreen::CREDITS, "images/ui/mainMenu/portrait/credits.jpg", 33, 35},
};

} // namespace

MainMenuPanelButton::MainMenuPanelButton(const PanelRow& row, int place, int count)
    : row(row), isLocked(row.isOpen && !row.isOpen()), hitbox(scaled(400), scaled(700), Hitbox::Guard::NONE),
      portraitImg(Images::loadImage(row.portrait)), animTime(between(0.2f, 0.35f)), animTimer(animTime) {
    const TextureRef papers[] = {Images::MAIN_MENU_MENU_PANEL_2, Images::MAIN_MENU_MENU_PANEL,
                                 Images::MAIN_MENU_MENU_PANEL_3};
    panelImg = isLocked ? Images::MAIN_MENU_MENU_PANEL_4 : papers[size_t(place) % std::size(papers)];
    if (isLocked) lockImg = Images::loadImage("images/ui/mainMenu/portrait/lock.png");
    hitbox.moveCenter(onScreenX(0.5f) + scaled(450) * (float(place) - float(count - 1) / 2), onScreenY(0.5f));
}

bool MainMenuPanelButton::update() {
    animTimer = MathHelper::stepTowards(animTimer, 0, frameTime());
    uiScale = hitbox.hovered ? MathHelper::easeFade(uiScale, 1.025f) : MathHelper::easeScale(uiScale, 1);
    return !isLocked && updateFocusedButton(hitbox, {.hoverVolume = 0.5f, .clicks = false});
}

void MainMenuPanelButton::render(SpriteBatch& batch) const {
    const float way = animTimer / animTime, alpha = 1 - way;
    const float x = hitbox.cX, y = hitbox.cY - scaled(100) * Interpolation::swingIn.ease(way);
    batch.setTint({1, 1, 1, alpha});
    drawButtonPicture(batch, panelImg, x, y, uiScale);
    if (hitbox.hovered)
        drawButtonGlow(batch, Images::MAIN_MENU_MENU_PANEL, x, y, {1, 1, 1, (uiScale - 1) * 16}, uiScale);
    batch.setTint(withAlpha(isLocked ? Color::GRAY : Color::WHITE, alpha));
    drawButtonPicture(batch, portraitImg, x, y + scaled(140));
    batch.setTint({1, 1, 1, alpha});
    drawButtonPicture(batch, lockImg, x, y + scaled(140));
    drawButtonPicture(batch, Images::MAIN_MENU_MENU_PANEL_FRAME, x, y);

    const Texts& texts = LocalizedStrings::getUIStrings("MenuPanels").TEXT;
    BitmapFont& font = FontHelper::menuBannerFont;
    const float fit = std::min(1.0f, scaled(310) / FontHelper::measureTextWidth(font, texts[row.header]));
    FontHelper::drawTextCenteredAtScale(batch, font, texts[row.header], x, y + scaled(294),
                                        withAlpha(isLocked ? Color::LIGHT_GRAY : Settings::GOLD_COLOR, alpha),
                                        fit);
    FontHelper::drawWrappedTextCentered(
        batch, FontHelper::charDescFont, texts[isLocked ? row.whileLocked : row.description], x,
        y - scaled(140), scaled(310), 1,
        withAlpha(isLocked ? Color::LIGHT_GRAY : Settings::CREAM_COLOR, alpha));
    drawFocusCorners(batch, hitbox, alpha);
    hitbox.render(batch);
}

void MenuPanelScreen::initializePanels(PanelScreen group) {
    panels.clear();
    const auto count = int(std::ranges::count(PANELS, group, &PanelRow::group));
    for (const PanelRow& row : PANELS)
        if (row.group == group) panels.emplace_back(row, int(panels.size()), count);
    const Hitbox& wayBack = cancelButton.hitbox;
    if (panels.front().hitbox.x < wayBack.x + wayBack.width) // too narrow: the panels stand above the button
        for (MainMenuPanelButton& panel : panels)
            panel.hitbox.moveCenter(panel.hitbox.cX,
                                    wayBack.y + wayBack.height + scaled(30) + panel.hitbox.height / 2);
    focus = NO_FOCUS;
    prepared = 0;
}

void MenuPanelScreen::update() {
    if (updateCancelButton()) return;
    std::vector<const Hitbox*> reachable;
    for (const MainMenuPanelButton& panel : panels)
        if (!panel.isLocked) reachable.push_back(&panel.hitbox);
    const int count = int(reachable.size());
    focus = stepFocus(focus, {.count = count, .columns = count});
    if (focus != NO_FOCUS) pointAt(*reachable[focus]);

    for (MainMenuPanelButton& panel : panels) {
        if (!panel.update()) continue;
        Services::sound->play("DECK_OPEN");
        if (panel.row.target == CurScreen::SETTINGS) Services::sound->play("END_TURN");
        CurrentRun::showDoor = false; // the door follows the credits only after a run
        return QuillmarnGame::mainMenuScreen->open(panel.row.target);
    }
    if (std::ranges::all_of(panels, &MainMenuPanelButton::hasArrived)) prepareNext();
}

// Makes one of the panels' screens: one in each frame, so that the menu does not stutter.
void MenuPanelScreen::prepareNext() {
    while (prepared < panels.size() && panels[prepared].isLocked) ++prepared;
    if (prepared < panels.size()) QuillmarnGame::mainMenuScreen->prepare(panels[prepared++].row.target);
}

void MenuPanelScreen::render(SpriteBatch& batch) {
    for (const MainMenuPanelButton& panel : panels) panel.render(batch);
    cancelButton.render(batch);
}

} // namespace quillmarn
