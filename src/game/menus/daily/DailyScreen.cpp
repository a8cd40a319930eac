#include "game/menus/daily/DailyScreen.h"

#include <fmt/format.h>

#include <chrono>

#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/buttonParts.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/menus/daily/TimeHelper.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

enum Text { TITLE, TIME_LEFT, RULES, PLAYED, FIRST_COUNTS };
const Texts& texts() { return LocalizedStrings::getUIStrings("DailyScreen").TEXT; }

constexpr float BOARD_X = 175; // the leaderboard's middle, from that of the screen

// Places on a page of 1920 x 1080 in the middle of the screen, counted from the page's upper left corner.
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

DailyScreen::DailyScreen()
    : table(BOARD_X), confirmButton(LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT[1]) {}

void DailyScreen::open() {
    MenuScreen::open();
    focus = NO_FOCUS;
    confirmButton.slideIn();
    TimeHelper::setServerTime(Services::publisherIntegration->syncDailyClock().seconds);
    showDay();
}

void DailyScreen::showDay() {
    today.emplace(TimeHelper::dayNumber());
    icons.clear();
    for (const std::string& id : today->modIds) icons.push_back(ModHelper::modById(id)->loadImage());
    table.show([day = today->day](int first, int last, bool aroundPlayer, auto reply) {
        Services::publisherIntegration->getDailyLeaderboardEntries(day, first, last, aroundPlayer, reply);
    });
}

void DailyScreen::update() {
    if (updateCancelButton()) return FontHelper::regenerateLeaderboardFonts();
    if (TimeHelper::dayNumber() != today->day) return showDay();
    std::vector<const Hitbox*> boxes{&confirmButton.hitbox};
    table.addBoxesTo(boxes);
    focus = stepFocusAmong(focus, boxes);
    table.update();
    if (!confirmButton.update() && !(confirmButton.hitbox.hovered && takePress(Pad::select))) return;
    today->prepare();
    QuillmarnGame::mainMenuScreen->embark();
}

void DailyScreen::render(SpriteBatch& batch) {
    renderRun(batch);
    table.render(batch);
    cancelButton.render(batch);
    confirmButton.render(batch);
}

void DailyScreen::renderRun(SpriteBatch& batch) const {
    write(batch, FontHelper::charTitleFont, texts()[TITLE], 70, 90, Settings::GOLD_COLOR);
    write(batch, FontHelper::smallDialogOptionFont,
          fillIn(texts()[TIME_LEFT],
                 {{"date", dateOf(today->day)}, {"time", CharStat::formatTime(TimeHelper::secondsLeft())}}),
          70, 150, Settings::BLUE_TEXT_COLOR);

    const AbstractPlayer& climber = *CurrentRun::characterManager->getCharacter(today->character);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, *climber.character.leaderboardImage, pageX(128), pageY(255));
    write(batch, FontHelper::menuBannerFont, climber.displayName(), 215, 232, Settings::CREAM_COLOR);
    write(batch, FontHelper::smallDialogOptionFont, climber.title, 215, 284, Color::LIGHT_GRAY);

    write(batch, FontHelper::panelNameFont, texts()[RULES], 70, 370, Settings::GOLD_COLOR);
    float y = 430;
    for (size_t i = 0; i < icons.size(); ++i) {
        const RunModStrings& rule = LocalizedStrings::getRunModStrings(today->modIds[i]);
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, icons[i], pageX(104), pageY(y + 16), 1.2f);
        write(batch, FontHelper::topPanelInfoFont, rule.NAME, 160, y, Settings::BLUE_TEXT_COLOR);
        FontHelper::drawRichText(batch, FontHelper::tipBodyFont, rule.DESCRIPTION, pageX(160), pageY(y + 26),
                                 scaled(535), scaled(30), Settings::CREAM_COLOR);
        y += 78 -
             FontHelper::measureRichTextHeight(FontHelper::tipBodyFont, rule.DESCRIPTION, scaled(535), 30);
    }
    const bool isPlayed = Settings::dailyPrefs->readLongOr("LAST_DAILY", -1) == today->day;
    FontHelper::drawTextCentered(batch, FontHelper::tipBodyFont, texts()[isPlayed ? PLAYED : FIRST_COUNTS],
                                 pageX(960 + BOARD_X), pageY(1040), Settings::LIGHT_YELLOW_COLOR);
}

} // namespace quillmarn
