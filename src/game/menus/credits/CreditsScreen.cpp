#include "game/menus/credits/CreditsScreen.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputHelper.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"

namespace quillmarn {

static constexpr float LONGEST_REST = 2;

CreditsScreen::CreditsScreen() {
    float below = 0;
    for (const char* id : {"GAME", "CAST", "ICONS", "FONTS", "THANKS"}) {
        const CreditStrings& section = LocalizedStrings::getCreditStrings(id);
        lines.push_back({section.HEADER, below, true});
        below += scaled(24);
        for (const std::string& name : section.NAMES) lines.push_back({name, below += scaled(46), false});
        below += scaled(130);
    }
}

static CurScreen next() { return CurrentRun::showDoor ? CurScreen::DOOR_UNLOCK : CurScreen::ZERE_SCREEN; }

void CreditsScreen::open() {
    MenuScreen::open();
    if (!QuillmarnGame::mainMenuScreen->isOverPanels()) QuillmarnGame::mainMenuScreen->prepare(next());
    castLeft = Images::loadImage("images/ending/castLeft.png");
    castRight = Images::loadImage("images/ending/castRight.png");
    firstLineY = onScreenY(0.4f);
    GameCursor::hidden = true;
    pointer = {InputHelper::mX, InputHelper::mY};
    restSeconds = LONGEST_REST;
    if (std::exchange(CurrentRun::creditsWithMusic, false) && !QuillmarnGame::mainMenuScreen->isOverPanels())
        Services::music->startTemporaryTrackLooping("CREDITS", true);
}

void CreditsScreen::update() {
    // The back button covers part of the cast, so it is hidden while the pointer rests elsewhere.
    const std::pair now(InputHelper::mX, InputHelper::mY);
    restSeconds = std::exchange(pointer, now) == now ? restSeconds + frameTime() : 0;
    GameCursor::hidden = restSeconds > LONGEST_REST && !cancelButton.hitbox.hovered;
    firstLineY += scaled(InputHelper::isMouseDown ? 400 : 50) * frameTime();
    if (cancelButton.update() || firstLineY - lines.back().below > onScreenY(1)) close();
}

void CreditsScreen::close() {
    castLeft = castRight = nullptr;
    cancelButton.hideAtOnce();
    GameCursor::hidden = false;
    Services::music->returnToMainTrack();
    MainMenuScreen& menu = *QuillmarnGame::mainMenuScreen;
    if (menu.isOverPanels()) return menu.goBack();
    const CurScreen last = next();
    CurrentRun::showDoor = false;
    menu.open(last);
}

void CreditsScreen::render(SpriteBatch& batch) {
    const float castY = firstLineY - lines.back().below / 2 + scaled(120);
    batch.setTint(Color::WHITE);
    drawCentered(batch, castLeft, onScreenX(0.5f) - scaled(750), castY, scaled(1));
    drawCentered(batch, castRight, onScreenX(0.5f) + scaled(750), castY, scaled(1));
    for (const auto& [text, below, isHeader] : lines) {
        const float y = firstLineY - below;
        const float alpha = std::min(std::min(y, onScreenY(1) - y) / scaled(140), 1.f);
        if (alpha > 0)
            FontHelper::drawTextCentered(
                batch, isHeader ? FontHelper::charTitleFont : FontHelper::charDescFont, text, onScreenX(0.5f),
                y, withAlpha(isHeader ? Settings::GOLD_COLOR : Settings::CREAM_COLOR, alpha));
    }
    if (!GameCursor::hidden) cancelButton.render(batch);
}

} // namespace quillmarn
