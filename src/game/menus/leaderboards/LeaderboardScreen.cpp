#include "game/menus/leaderboards/LeaderboardScreen.h"

#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/menus/stats/page.h"

namespace quillmarn {

namespace {

constexpr float FILTERS_X = -110;

enum Text { TITLE, HIGH_SCORE, FASTEST_WIN, CONSECUTIVE_WINS };
const std::string& word(Text text) { return LocalizedStrings::getUIStrings("LeaderboardScreen").TEXT[text]; }

} // namespace

LeaderboardScreen::LeaderboardScreen()
    : climber(FilterRow::climbers()), kind({{Images::LEADERBOARDS_SCORE, word(HIGH_SCORE)},
                                            {Images::LEADERBOARDS_TIME, word(FASTEST_WIN)},
                                            {Images::LEADERBOARDS_CHAIN, word(CONSECUTIVE_WINS)}}),
      table(260) {}

void LeaderboardScreen::open() {
    MenuScreen::open();
    focus = NO_FOCUS;
    showBoard();
}

void LeaderboardScreen::showBoard() {
    table.show(
        [this](int first, int last, bool aroundPlayer, auto reply) {
            Services::publisherIntegration->getLeaderboardEntries(
                climber.chosen, /*friendsOnly=*/false, kind.chosen, first, last, aroundPlayer, reply);
        },
        LeaderboardTable::Count(kind.chosen));
}

void LeaderboardScreen::update() {
    if (updateCancelButton()) return FontHelper::regenerateLeaderboardFonts();
    std::vector<const Hitbox*> boxes;
    float y = onScreenY(0.5f) + scaled(310);
    for (FilterRow* filter : {&climber, &kind}) {
        if (filter->update(page::x(FILTERS_X), y)) showBoard();
        filter->addBoxesTo(boxes);
        y -= scaled(180);
    }
    table.update();
    table.addBoxesTo(boxes);
    focus = stepFocusAmong(focus, boxes);
}

void LeaderboardScreen::render(SpriteBatch& batch) {
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charTitleFont, word(TITLE), page::x(FILTERS_X + 8),
                                   onScreenY(0.5f) + scaled(444), Settings::GOLD_COLOR);
    for (const FilterRow* filter : {&climber, &kind}) filter->render(batch);
    table.render(batch);
    cancelButton.render(batch);
}

} // namespace quillmarn
