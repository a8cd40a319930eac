#include "game/run/cutscenes/Cutscene.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/Button.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/screens/end/EndScreens.h"

namespace quillmarn {

namespace {

constexpr float STAY = 5, FADE = 0.6f; // seconds
constexpr const char* BLOWS[] = {"images/ending/oddaBlow.jpg", "images/ending/fennBlow.jpg",
                                 "images/ending/isaBlow.jpg", "images/ending/combBlow.jpg"};
constexpr const char* SUMMITS[] = {"images/ending/oddaSummit.jpg", "images/ending/fennSummit.jpg",
                                   "images/ending/isaSummit.jpg", "images/ending/combSummit.jpg"};

} // namespace

void drawCovering(SpriteBatch& batch, const TextureRef& picture, float zoom) {
    drawCentered(batch, picture, onScreenX(0.5f), onScreenY(0.5f),
                 zoom * std::max(onScreenX(1) / 1920, onScreenY(1) / 1080));
}

void Cutscene::load() {
    pictures = {Images::loadImage(BLOWS[int(climber)]), Images::loadImage("images/ending/quiet.jpg"),
                Images::loadImage(SUMMITS[int(climber)])};
    victory = Images::loadImage(VictoryScreen::PICTURE);
}

void Cutscene::update() {
    if (shown == PICTURES) return;
    if (!std::exchange(isLoaded, true)) load();
    if (age == 0) end = STAY + 2 * FADE;
    age += frameTime();
    const bool isTapped = std::exchange(InputHelper::justClickedLeft, false) || takePress(Pad::select);
    if (isTapped && age > FADE) end = std::min(end, age + FADE);
    if (age < end) return;
    age = 0;
    if (++shown < PICTURES) return;
    pictures = {};
    VictoryScreen::open();
}

void Cutscene::renderTop(SpriteBatch& batch) const {
    if (shown == PICTURES) return;
    const float alpha = std::clamp(std::min(age, end - age) / FADE, 0.f, 1.f);
    coverScreen(batch, Color::BLACK);
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawCovering(batch, pictures[shown], 1 + age * 0.008f);
    batch.setTint({0.08f, 0.07f, 0.11f, 0.8f * alpha});
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, 0, onScreenX(1), scaled(150));
    FontHelper::drawWrappedTextCenteredMiddle(
        batch, FontHelper::panelNameFont,
        LocalizedStrings::getUIStrings("Cutscene").TEXT[int(climber) * PICTURES + shown],
        onScreenX(0.5f) - scaled(750), scaled(75), scaled(1500), withAlpha(Settings::CREAM_COLOR, alpha));
}

} // namespace quillmarn
