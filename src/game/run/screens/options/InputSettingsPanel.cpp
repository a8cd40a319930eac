#include "game/run/screens/options/InputSettingsPanel.h"

#include <algorithm>

#include "compat/escapeMarkup.h"
#include "engine/Input_Keys.h"
#include "game/base/core/Options.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/screens/options/OptionLines.h"

namespace quillmarn {

namespace {

using Keys = InputActionSet;

// In the order of the page's EXTRA_TEXT. On the page, the keys of the cards follow.
const std::pair<InputAction*, CInputAction*> BINDINGS[] = {{&Keys::confirm, &Pad::select},
                                                           {&Keys::cancel, &Pad::cancel},
                                                           {&Keys::endTurn, &Pad::proceed},
                                                           {&Keys::peek, &Pad::peek},
                                                           {&Keys::map, &Pad::map},
                                                           {&Keys::masterDeck, &Pad::pageLeft},
                                                           {&Keys::drawPile, &Pad::drawPile},
                                                           {&Keys::discardPile, &Pad::discardPile},
                                                           {&Keys::exhaustPile, &Pad::pageRight},
                                                           {nullptr, &Pad::view},
                                                           {nullptr, &Pad::settings},
                                                           {&Keys::up, &Pad::lsYPositive},
                                                           {&Keys::down, &Pad::lsYNegative},
                                                           {&Keys::left, &Pad::lsXNegative},
                                                           {&Keys::right, &Pad::lsXPositive},
                                                           {nullptr, &Pad::rsYPositive},
                                                           {nullptr, &Pad::rsYNegative}};

enum Text { TITLE, USE_CONTROLLER, RESET, KEYS, CONTROLLER, PRESS_KEY, PRESS_BUTTON, CARD, USE_TOUCH, ASK };
const UIStrings& texts() { return LocalizedStrings::getUIStrings("InputSettingsScreen"); }

std::string nameOfLine(size_t line) {
    return line < std::size(BINDINGS)
               ? texts().EXTRA_TEXT[line]
               : fillIn(texts().TEXT[CARD], {{"n", int(line - std::size(BINDINGS)) + 1}});
}

// Places on the sheet, from its middle.
constexpr float HEAD_Y = 250, LIST_TOP = 150, LIST_BOTTOM = -340, LINE = 61.25f;
constexpr float NAME_X = -560, COLUMN_X[] = {20, 350}, CELL_WIDTH = 310;
constexpr int HEAD_PLACES = 2;

constexpr double DOUBLE_PRESS = 0.5; // seconds

float sheetX(float x) { return onScreenX(0.5f) + scaled(x); }
float sheetY(float y) { return Settings::popupCenterY + scaled(y); }

void resetAll() {
    Keys::resetToDefaults();
    Keys::saveBindings();
    Pad::resetToDefaults();
    Pad::saveBindings();
}

// A line fades as it leaves the list's window.
float visibilityOf(const Hitbox& cell) {
    const float inside = std::min(sheetY(LIST_TOP) - cell.cY, cell.cY - sheetY(LIST_BOTTOM));
    return std::clamp(inside / scaled(LINE / 2), 0.f, 1.f);
}

} // namespace

InputSettingsPanel::InputSettingsPanel()
    : controllerBox({.width = 400, .height = 64, .isShown = true}, texts().TEXT[USE_CONTROLLER]),
      touchBox({.width = 640, .height = 64, .isShown = true}, texts().TEXT[USE_TOUCH]),
      resetButton({.width = 320, .picture = &Images::OPTION_QUIT_BUTTON, .isShown = true},
                  texts().TEXT[RESET]),
      resetQuestion(texts().TEXT[RESET], texts().TEXT[ASK], resetAll, ConfirmPopup::FOR_GOOD),
      scroller(
          {.from = sheetY(LIST_TOP), .to = sheetY(LIST_BOTTOM)},
          ScrollBar(sheetX(565), sheetY((LIST_TOP + LIST_BOTTOM) / 2), scaled(LIST_TOP - LIST_BOTTOM - 80))) {
    controllerBox.moveTo(sheetX(NAME_X + 150), sheetY(HEAD_Y));
    touchBox.moveTo(sheetX((COLUMN_X[0] + COLUMN_X[1]) / 2), sheetY(HEAD_Y));
    resetButton.moveTo(sheetX(0), sheetY(-430));
    const Hitbox box(scaled(CELL_WIDTH), scaled(LINE - 8), Hitbox::Guard::NONE);
    const auto addLine = [&](InputAction* key, CInputAction* button) {
        cells.push_back({.key = key, .hitbox = box});
        cells.push_back({.button = button, .hitbox = box});
    };
    for (const auto& [key, button] : BINDINGS) addLine(key, button);
    for (InputAction& key : Keys::cardHotkeys) addLine(&key, nullptr);
}

InputSettingsPanel::~InputSettingsPanel() {
    if (listening) stopListening();
}

// ---- a frame

void InputSettingsPanel::update() {
    // A click beside the cell ends the wait, and may choose another one.
    if (listening && InputHelper::justClickedLeft) {
        const bool isOnIt = listening->hitbox.isPointedAt();
        if (isOnIt) InputHelper::justClickedLeft = false;
        if (!isOnIt || !isJustChosen()) stopListening();
    }
    if (listening) return;
    if (resetQuestion.update()) return;
    updateButtons();
    scroller.update(scaled(LINE) * float(cells.size() / 2));
    for (size_t i = 0; i < cells.size(); ++i)
        cells[i].hitbox.moveCenter(sheetX(COLUMN_X[i % 2]),
                                   scroller.onScreen(scaled(LINE) * (float(i / 2) + 0.5f)));
    updateFocus();
    for (int place = HEAD_PLACES; RemapInputElement & cell : cells) {
        const bool hasFocus = focus == place++;
        if (cell.isEmpty() || visibilityOf(cell.hitbox) < 0.5f) {
            cell.hitbox.unhover();
            continue;
        }
        const bool isPressed =
            (updateButton(cell.hitbox) && !scroller.isDrag()) || (hasFocus && takePress(Pad::select));
        if (isPressed) listen(cell);
    }
}

void InputSettingsPanel::updateButtons() {
    const auto isPressed = [](Button& button) {
        return button.update() || (button.hitbox.hovered && takePress(Pad::select));
    };
    // A controller does not switch itself off: its player might be left with nothing.
    const bool isByController = Settings::isControllerMode && !CInputHelper::isPlayedWithKeys();
    if (isPressed(controllerBox) && !isByController)
        Settings::flip(*Settings::gamePrefs, Settings::CONTROLLER);
    if (isPressed(touchBox)) {
        Settings::flip(*Settings::gamePrefs, Settings::TOUCHSCREEN);
        Settings::isTouchScreen = Settings::touchscreenEnabled && !Settings::isControllerMode;
    }
    if (isPressed(resetButton)) resetQuestion.show();
}

void InputSettingsPanel::updateFocus() {
    const int last = HEAD_PLACES + int(cells.size());
    // Both columns lead to the reset button, over the empty cells.
    do focus = stepFocus(focus, {.count = last + 2, .columns = 2});
    while (focus >= HEAD_PLACES && focus < last && cells[size_t(focus - HEAD_PLACES)].isEmpty());
    if (focus == NO_FOCUS) return;
    if (focus >= last) return pointAt(resetButton.hitbox);
    if (focus < HEAD_PLACES) return pointAt(focus == 0 ? controllerBox.hitbox : touchBox.hitbox);
    const Hitbox& cell = cells[size_t(focus - HEAD_PLACES)].hitbox;
    const float top = scaled(LINE) * float((focus - HEAD_PLACES) / 2);
    scroller.reveal(top, top + scaled(LINE));
    if (visibilityOf(cell) > 0) pointAt(cell);
}

// Any press ends the wait, also one on the other device. Escape can only be bound to going back.
void InputSettingsPanel::listen(RemapInputElement& cell) {
    listening = &cell;
    chosenAt = InputHelper::seconds;
    InputHelper::remapListener = [this, &cell](int code) {
        if (code == Keys::confirm.keycode() && Settings::isControllerMode && isJustChosen())
            return listen(cell);
        stopListening();
        if (!cell.key || (code == engine::Input_Keys::ESCAPE && cell.key != &Keys::cancel)) return;
        Keys::assign(*cell.key, code);
        Keys::saveBindings();
    };
    CInputHelper::remapListener = [this, &cell](int code) {
        if (code == Pad::select.code() && Settings::isControllerMode && isJustChosen()) return listen(cell);
        stopListening();
        if (!cell.button) return;
        Pad::assign(*cell.button, code);
        Pad::saveBindings();
    };
}

// The second press or click of a double one is still meant to choose the cell.
bool InputSettingsPanel::isJustChosen() const { return InputHelper::seconds < chosenAt + DOUBLE_PRESS; }

void InputSettingsPanel::stopListening() {
    listening = nullptr;
    InputHelper::remapListener = CInputHelper::remapListener = nullptr;
}

// ---- drawing

void InputSettingsPanel::render(SpriteBatch& batch) {
    renderSheet(batch, texts().TEXT[TITLE]);
    controllerBox.render(batch, Settings::controllerEnabled);
    touchBox.render(batch, Settings::touchscreenEnabled);
    resetButton.render(batch);
    for (const Button* button : std::initializer_list<const Button*>{&controllerBox, &touchBox, &resetButton})
        drawFocusCorners(batch, button->hitbox);
    for (size_t column = 0; column < 2; ++column)
        drawOptionText(batch, texts().TEXT[KEYS + column], sheetX(COLUMN_X[column]), sheetY(LIST_TOP + 30),
                       scaled(CELL_WIDTH), 0.5f, Settings::GOLD_COLOR);
    for (size_t i = 0; i < cells.size(); ++i) {
        const float alpha = visibilityOf(cells[i].hitbox);
        if (alpha == 0) continue;
        renderCell(batch, cells[i], alpha);
        if (i % 2 == 0)
            drawOptionText(batch, nameOfLine(i / 2), sheetX(NAME_X), cells[i].hitbox.cY, scaled(410), 0,
                           withAlpha(Settings::CREAM_COLOR, alpha));
    }
    scroller.render(batch);
    resetQuestion.render(batch);
}

void InputSettingsPanel::renderCell(SpriteBatch& batch, const RemapInputElement& cell, float alpha) const {
    if (cell.isEmpty()) return;
    const Hitbox& box = cell.hitbox;
    batch.setTint({1, 1, 1, alpha});
    batch.drawTextureRect(Images::OPTION_INPUT_CELL_2, box.x, box.y, box.width, box.height);
    const bool isListening = &cell == listening;
    const std::string caption = isListening ? texts().TEXT[cell.key ? PRESS_KEY : PRESS_BUTTON]
                                : cell.key  ? cell.key->displayName()
                                            : cell.button->displayName();
    drawOptionText(batch, compat::escapeMarkup(caption), box.cX, box.cY, box.width - scaled(24), 0.5f,
                   withAlpha(isListening ? Settings::GOLD_COLOR : Settings::BLUE_TEXT_COLOR, alpha));
    drawLineGlow(batch, box, alpha);
    drawFocusCorners(batch, box, alpha);
    box.render(batch);
}

} // namespace quillmarn
