#include "game/run/events/EventDialog.h"

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

void drawWidened(SpriteBatch& batch, const TextureRef& picture, float x, float y, float size) {
    if (!picture) return;
    const float width = float(picture->getWidth()) * Settings::xScale * size;
    const float height = scaled(float(picture->getHeight())) * size;
    batch.drawTextureRect(picture, x - width / 2, y - height / 2, width, height);
}

// ---- what both kinds of dialog share

void EventDialog::clear() {
    setBodyText("");
    clearAllOptions();
    isShown = false;
}

void EventDialog::setBodyText(std::string_view newText, AppearEffect effect) {
    text = MarkedWord::allOf(newText);
    appearEffect = effect;
    words.clear();
    revealed = 0;
    lineWidth = 0;
    line = 0;
}

void EventDialog::addOption(const EventOption& option) {
    options.emplace_back(option);
    optionsChanged();
}

void EventDialog::replaceOption(size_t index, const EventOption& option) {
    if (index >= options.size()) return addOption(option);
    options[index] = LargeDialogOptionButton(option);
    optionsChanged();
}

void EventDialog::removeOption(size_t index) {
    if (index < options.size()) options.erase(options.begin() + std::ptrdiff_t(index));
    optionsChanged();
}

void EventDialog::clearAllButFirstOption() {
    while (options.size() > 1) removeOption(options.size() - 1);
}

void EventDialog::clearAllOptions() {
    options.clear();
    optionsChanged();
}

void EventDialog::optionsChanged() {
    clickedOption.reset(); // it was an index into the old options
    focus = NO_FOCUS;
    for (LargeDialogOptionButton& option : options)
        option.hitbox.guard = options.size() > 1 ? Hitbox::Guard::OFFER : Hitbox::Guard::NONE;
}

void EventDialog::update() {
    if (isShown) {
        showDelay = std::max(showDelay - frameTime(), 0.f);
        if (showDelay == 0) updateOptions();
        revealNextWord();
    }
    for (DialogWord& word : words) word.update();
}

void EventDialog::updateOptions() {
    const int count = int(options.size());
    for (int slot = 0; slot < count; ++slot) {
        const float y = layout.lastOptionY + scaled(82) * float(count - 1 - slot);
        if (options[slot].update(layout.optionX, y) && !clickedOption) clickedOption = slot;
    }
}

void EventDialog::navigateOptions() {
    if (!isShown || showDelay > 0) return;
    focus = stepFocus(focus, {.count = int(options.size())});
    if (focus != NO_FOCUS) pointAt(options[focus].hitbox);
}

void EventDialog::revealNextWord() {
    revealTimer -= frameTime();
    if (revealTimer > 0 || revealed == text.size()) return;
    revealTimer = Settings::fastMode ? 0.005f : 0.02f;
    const MarkedWord& word = text[revealed++];
    if (word.endsLine) {
        ++line;
        lineWidth = 0;
    } else {
        for (const MarkedWord& piece : word.pieces()) place(piece);
    }
}

void EventDialog::place(const MarkedWord& piece) {
    const float width = FontHelper::measureTextWidth(FontHelper::charDescFont, piece.text);
    if (lineWidth + width > layout.textWidth) {
        ++line;
        lineWidth = 0;
    }
    lineWidth += MarkedWord::gap();
    words.emplace_back(FontHelper::charDescFont, piece, appearEffect, line, layout.textX + lineWidth,
                       layout.textY - layout.lineSpacing * float(line));
    lineWidth += width;
}

void EventDialog::render(SpriteBatch& batch) {
    for (const DialogWord& word : words) word.render(batch);
    if (!isShown) return;
    const auto lettering = LargeDialogOptionButton::letteringFor(options);
    for (const auto& option : options) option.render(batch, lettering);
    for (const auto& option : options) option.renderPreviews(batch);
}

// ---- in the room

// On a wide screen the climber is taller, and the text stands higher.
float RoomEventDialog::textTop() {
    return onScreenY(1) - scaled(275) + 105 * (Settings::xScale - Settings::scale);
}

RoomEventDialog::RoomEventDialog()
    : EventDialog({.textX = onScreenX(0.1f),
                   .textY = textTop(),
                   .textWidth = onScreenX(0.8f),
                   .lineSpacing = scaled(38),
                   .optionX = 620 * Settings::xScale,
                   .lastOptionY = Settings::popupCenterY - scaled(418)}) {}

void RoomEventDialog::hide() {
    EventDialog::hide();
    for (DialogWord& word : words) word.fadeOutAndDrop();
}

// ---- on a panel

constexpr float PANEL_X = 948, PANEL_Y = 64; // the middle of the panel

GenericEventDialog::GenericEventDialog(std::string title, std::string_view picture)
    : EventDialog({.textX = 816 * Settings::xScale,
                   .textY = Settings::eventDialogY + scaled(Settings::isMobile ? 330 : 300),
                   .textWidth = scaled(900),
                   .lineSpacing = scaled(Settings::biggerText ? 40 : 38),
                   .optionX = 1260 * Settings::xScale,
                   .lastOptionY = Settings::eventDialogY - scaled(246)}),
      title(std::move(title)) {
    setImage(picture);
}

void GenericEventDialog::setImage(std::string_view name) {
    picture = ImageMaster::loadImage("images/events/" + std::string(name));
}

void GenericEventDialog::show() {
    EventDialog::show();
    showDelay = Settings::fastMode ? 0.125f : 0.5f;
}

void GenericEventDialog::update() {
    if (isShown) {
        panelAlpha = MathHelper::easeFadeSlow(panelAlpha, 1);
        if (panelAlpha > 0.8f) frameAlpha = MathHelper::easeFadeSlow(frameAlpha, 1);
        if (frameAlpha > 0.8f) pictureAlpha = MathHelper::easeFadeSlow(pictureAlpha, 1);
    }
    EventDialog::update();
}

// The panel without its torn edge, and without the margin by which the room behind it may be shaken.
Edges GenericEventDialog::hiddenPlace() const {
    if (!isShown || panelAlpha < 1 || AbstractDungeon::player->dead) return {};
    const float x = PANEL_X * Settings::xScale, y = Settings::eventDialogY + scaled(PANEL_Y),
                aside = 760 * Settings::xScale, up = scaled(300);
    return {x - aside, y - up, x + aside, y + up};
}

void GenericEventDialog::render(SpriteBatch& batch) {
    if (!isShown) return;
    const auto draw = [&](const TextureRef& image, float alpha, float x, float y) {
        batch.setTint({1, 1, 1, alpha});
        drawWidened(batch, image, x * Settings::xScale, Settings::eventDialogY + scaled(y));
    };
    draw(AbstractDungeon::eventBackgroundImg, panelAlpha, PANEL_X, PANEL_Y);
    draw(picture, pictureAlpha, 460, 16);
    draw(Images::EVENT_IMG_FRAME, frameAlpha, 460, 16);
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::charTitleFont, title, 460 * Settings::xScale,
                                        Settings::eventDialogY + scaled(376),
                                        withAlpha(Settings::GOLD_COLOR, frameAlpha), 0.88f);
    EventDialog::render(batch);
}

} // namespace quillmarn
