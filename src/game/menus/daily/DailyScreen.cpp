#include "game/menus/daily/DailyScreen.h"

#include <fmt/format.h>

#include "game/QuillmarnGame.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/custom/CustomMod.h"
#include "game/menus/daily/TimeHelper.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

using Game = QuillmarnGame;

namespace {

constexpr int BOARD_ROWS = 12;

enum Text { TITLE, TIME_LEFT, RULES, BOARD, WAITING, NOBODY, SIGNED_OUT, PLAYED };
const Texts& texts() { return LocalizedStrings::getUIStrings("DailyScreen").TEXT; }

// On a page 1920 x 1080 in the middle of the screen, from its upper left corner.
float pageX(float x) { return onScreenX(0.5f) + scaled(x - 960); }
float pageY(float y) { return onScreenY(0.5f) + scaled(540 - y); }

void write(SpriteBatch& batch, BitmapFont& font, std::string_view text, float x, float y,
           const Color& color) {
    FontHelper::drawTextLeftMiddle(batch, font, text, pageX(x), pageY(y), color);
}

std::string dateOf(int64_t day) {
    const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
    return fmt::format("{}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
}

} // namespace

DailyScreen::DailyScreen() : confirmButton(LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT[1]) {}

void DailyScreen::open() {
    MenuScreen::open();
    confirmButton.hideAtOnce();
    confirmButton.showButton();
    TimeHelper::setServerTime(Game::publisherIntegration->syncDailyClock().seconds);
    showDay();
}

void DailyScreen::showDay() {
    today.emplace(TimeHelper::dayNumber());
    icons.clear();
    for (const std::string& id : today->modIds) icons.push_back(ModHelper::modById(id)->loadImage());
    board = std::make_shared<Board>();
    if (!Game::publisherIntegration->isSignedIn()) return;
    Game::publisherIntegration->getDailyLeaderboardEntries(
        today->day, 1, BOARD_ROWS, false, [board = board](auto rows) { *board = std::move(rows); });
}

void DailyScreen::update() {
    if (updateCancelButton()) return;
    if (TimeHelper::dayNumber() != today->day) return showDay();
    if (!confirmButton.update() && !takePress(Pad::proceed)) return;
    today->prepare();
    Game::mainMenuScreen->embark();
}

void DailyScreen::render(SpriteBatch& batch) {
    renderRun(batch);
    renderBoard(batch);
    cancelButton.render(batch);
    confirmButton.render(batch);
}

void DailyScreen::renderRun(SpriteBatch& batch) const {
    write(batch, FontHelper::charTitleFont, texts()[TITLE], 350, 110, Settings::GOLD_COLOR);
    write(batch, FontHelper::smallDialogOptionFont,
          fillIn(texts()[TIME_LEFT],
                 {{"date", dateOf(today->day)}, {"time", CharStat::formatTime(TimeHelper::secondsLeft())}}),
          350, 175, Settings::BLUE_TEXT_COLOR);

    const AbstractPlayer& climber = *Game::characterManager->getCharacter(today->character);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, portraitOf(today->character), pageX(410), pageY(295));
    write(batch, FontHelper::menuBannerFont, climber.displayName(), 500, 272, Settings::CREAM_COLOR);
    write(batch, FontHelper::smallDialogOptionFont, climber.title, 500, 324, Color::LIGHT_GRAY);

    write(batch, FontHelper::panelNameFont, texts()[RULES], 350, 425, Settings::GOLD_COLOR);
    float y = 500;
    for (size_t i = 0; i < icons.size(); ++i, y += 150) {
        const RunModStrings& rule = LocalizedStrings::getRunModStrings(today->modIds[i]);
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, icons[i], pageX(390), pageY(y + 16), 1.2f);
        write(batch, FontHelper::topPanelInfoFont, rule.NAME, 450, y, Settings::CREAM_COLOR);
        FontHelper::drawRichText(batch, FontHelper::cardDescFont_N, rule.DESCRIPTION, pageX(450),
                                 pageY(y + 30), scaled(620), scaled(34), Settings::CREAM_COLOR);
    }
    if (Settings::dailyPrefs->readLongOr("LAST_DAILY", -1) == today->day)
        write(batch, FontHelper::tipBodyFont, texts()[PLAYED], 350, 980, Settings::RED_TEXT_COLOR);
}

void DailyScreen::renderBoard(SpriteBatch& batch) const {
    constexpr float LEFT = 1170, RIGHT = 1720, TOP = 250;
    batch.setTint(Settings::HALF_BLACK_COLOR);
    batch.drawTextureRect(Images::WHITE_SQUARE_32, pageX(LEFT - 30), pageY(800), scaled(RIGHT - LEFT + 60),
                          scaled(670));
    write(batch, FontHelper::panelNameFont, texts()[BOARD], LEFT, 180, Settings::GOLD_COLOR);
    if (!*board || (*board)->empty()) {
        const Text why = *board ? NOBODY : Game::publisherIntegration->isSignedIn() ? WAITING : SIGNED_OUT;
        return write(batch, FontHelper::tipBodyFont, texts()[why], LEFT, TOP, Color::LIGHT_GRAY);
    }
    BitmapFont& font = FontHelper::leaderboardFont;
    for (float y = TOP; const auto& row : **board) {
        const Color& color = row.isPlayer ? Settings::GREEN_TEXT_COLOR : Settings::CREAM_COLOR;
        const float width = std::max(FontHelper::measureTextWidth(font, row.name), 1.f);
        const float shown = std::min(width, scaled(350));
        FontHelper::drawTextRightMiddle(batch, font, std::to_string(row.rank), pageX(LEFT + 40), pageY(y),
                                        color);
        FontHelper::drawTextCenteredAtScale(batch, font, row.name, pageX(LEFT + 70) + shown / 2, pageY(y),
                                            color, shown / width);
        FontHelper::drawTextRightMiddle(batch, font, std::to_string(row.score), pageX(RIGHT), pageY(y),
                                        color);
        y += 46;
    }
}

} // namespace quillmarn
