#include "game/menus/charSelect/CharacterSelectScreen.h"

#include <algorithm>

#include "engine/utils/TimeUtils.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/daily/TrialHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

static const Texts& texts() { return LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT; }

CharacterSelectScreen::CharacterSelectScreen()
    : seedHb(0, scaled(34), scaled(440), scaled(72)), confirmButton(texts()[1]) {
    for (const auto& character : CurrentRun::characterManager->allCharacters())
        options.emplace_back(*character);
    confirmButton.hitbox.guard = Hitbox::Guard::NONE; // a hasty press loses nothing here
}

void CharacterSelectScreen::open() {
    MenuScreen::open();
    SeedHelper::applySeedText("");
    Settings::isEndless = Settings::isTrial = false;
    CurrentRun::trial = nullptr;
    focus = NO_FOCUS;
    select(nullptr);
    for (CharacterOption& option : options) option.hideInfoAtOnce();
}

void CharacterSelectScreen::select(CharacterOption* option) {
    chosen = option;
    for (CharacterOption& each : options) each.selected = &each == option;
    ascension.offerTo(option ? &option->character : nullptr);
    formerImg = option ? bgCharImg : nullptr;
    bgCharImg = option ? option->portrait : nullptr;
    bgCharAlpha = 0;
    if (!option) return confirmButton.hideAtOnce();
    confirmButton.showButton();
    option->character.playSelectionFlourish();
}

void CharacterSelectScreen::update() {
    if (seedPanel.update() || updateCancelButton()) return;
    updateOptions();
    bgCharAlpha = MathHelper::easeFade(bgCharAlpha, 1);
    if (bgCharAlpha == 1) formerImg = nullptr;
    if (takePress(Pad::drawPile) || (chosen && updateButton(seedHb))) return seedPanel.open();
    if (!chosen) return;
    ascension.update();
    if (seedHb.hovered) TipHelper::renderGenericTip(scaled(340), scaled(300), texts()[11], texts()[12]);
    if (confirmButton.update()) embark();
}

void CharacterSelectScreen::updateOptions() {
    for (CharacterOption& option : options)
        if (option.update() && !option.selected) select(&option);

    if (focus == NO_FOCUS && chosen) focus = int(chosen - options.data());
    const int count = int(options.size());
    focus = stepFocus(focus, {.count = count, .columns = count});
    if (focus == NO_FOCUS) return;
    CharacterOption& option = options[focus];
    pointAt(option.hitbox);
    if (!option.selected) select(option.locked ? nullptr : &option);
}

void CharacterSelectScreen::embark() {
    if (!Settings::seed) {
        SeedHelper::generateRandomSeed();
    } else if (TrialHelper::isTrialSeed(SeedHelper::seedDisplayText())) {
        Random generator(engine::TimeUtils::nanoTime() / 100);
        Settings::specialSeed = std::exchange(Settings::seed, SeedHelper::drawCleanSeed(generator));
    }
    Settings::isDailyRun = false;
    ModHelper::clearActiveMods();
    CurrentRun::chosenCharacter = chosen->character.chosenClass;
    AbstractDungeon::ascensionLevel = ascension.chosenLevel();
    QuillmarnGame::mainMenuScreen->embark();
}

void CharacterSelectScreen::render(SpriteBatch& batch) {
    Services::screenShake->drawShaken(batch, *Services::viewport, [&] { renderPortrait(batch); });
    for (const CharacterOption& option : options) option.render(batch);
    if (chosen)
        renderSeedSettings(batch);
    else
        FontHelper::drawTextCentered(batch, FontHelper::largeBannerFont, texts()[0], onScreenX(0.5f),
                                     onScreenY(0.72f), Settings::GOLD_COLOR);
    ascension.render(batch);
    cancelButton.render(batch);
    confirmButton.render(batch);
    seedPanel.render(batch);
}

// The portrait covers the screen. What does not fit is cut off mostly at the bottom, where the buttons stand.
void CharacterSelectScreen::renderPortrait(SpriteBatch& batch) const {
    const float size = std::max(onScreenX(1) / 1920, onScreenY(1) / 1200);
    const float y = onScreenY(0.5f) - 0.3f * (600 * size - onScreenY(0.5f));
    batch.setTint(Color::WHITE);
    drawCentered(batch, formerImg, onScreenX(0.5f), y, size);
    batch.setTint({1, 1, 1, bgCharAlpha});
    drawCentered(batch, bgCharImg, onScreenX(0.5f), y, size);
}

void CharacterSelectScreen::renderSeedSettings(SpriteBatch& batch) const {
    const std::string label =
        Settings::seedSet
            ? fillIn(texts()[10],
                     {{"seed", SeedHelper::seedToText(Settings::specialSeed.value_or(*Settings::seed))}})
            : texts()[13];
    FontHelper::drawTextLeftMiddle(batch, FontHelper::cardTitleFont, label,
                                   scaled(Settings::isControllerMode ? 110 : 50), seedHb.cY,
                                   seedHb.hovered ? Color::WHITE : Settings::GOLD_COLOR);
    drawButtonKey(batch, Pad::drawPile, scaled(60), seedHb.cY);
    seedHb.render(batch);
}

} // namespace quillmarn
