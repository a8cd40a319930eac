#include "game/menus/credits/ZereNarrationScreen.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cutscenes/Cutscene.h"

namespace quillmarn {

namespace {

constexpr float PASSAGE = 7; // seconds, unless a tap ends it

const Texts& passages() { return LocalizedStrings::getUIStrings("ZereNarrationScreen").TEXT; }
float bubbleX() { return onScreenX(0.5f) - scaled(300); }
float bubbleY() { return onScreenY(0.5f) + scaled(160); }

} // namespace

ZereNarrationScreen::ZereNarrationScreen() { loadPicture(); }

void ZereNarrationScreen::loadPicture() { picture = Images::loadImage("images/ending/zere.jpg"); }

void ZereNarrationScreen::open() {
    loadPicture();
    GameCursor::hidden = true;
    said = 0;
    alpha = 0;
    sayNext();
}

void ZereNarrationScreen::sayNext() {
    words = make<SpeechTextEffect>(bubbleX(), bubbleY() + scaled(8), PASSAGE, passages()[said++],
                                   SpeechTextEffect::SHOUTS);
}

void ZereNarrationScreen::update() {
    alpha = std::min(alpha + 2 * frameTime(), 1.f);
    words->update();
    const bool isSkipped = std::exchange(InputHelper::pressedEscape, false) || takePress(Pad::cancel);
    const bool isTapped = std::exchange(InputHelper::justClickedLeft, false) || takePress(Pad::select);
    if (!isSkipped && !isTapped && !words->done) return;
    if (!isSkipped && said < passages().size()) return sayNext();
    picture = nullptr;
    GameCursor::hidden = false;
    whenLeft();
}

void ZereNarrationScreen::render(SpriteBatch& batch) {
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawCovering(batch, picture);
    drawStretched(batch, Images::DIALOG_SPEECH_BUBBLE_2, bubbleX(), bubbleY(), -scaled(1.3f), scaled(1.3f));
    words->render(batch);
}

} // namespace quillmarn
