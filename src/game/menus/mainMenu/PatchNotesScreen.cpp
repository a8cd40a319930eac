#include "game/menus/mainMenu/PatchNotesScreen.h"

#include "compat/escapeMarkup.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

namespace {

constexpr float TITLE_HEIGHT = 90;

const Texts& texts() { return LocalizedStrings::getUIStrings("PatchNotesScreen").TEXT; }

std::string loadNotes() {
    const char* const path = Settings::isBeta ? "changelog/notes.txt" : "changelog/notes_main.txt";
    return compat::escapeMarkup(
        engine::Engine::files->readBytes(path, engine::FileType::Internal).value_or(texts()[2]));
}

} // namespace

PatchNotesScreen::PatchNotesScreen()
    : MenuScreen(texts()[0]), notesText(loadNotes()),
      scroller({.from = onScreenY(1) - scaled(150), .to = scaled(100), .followsPad = true, .hasPages = true},
               ScrollBar()) {}

void PatchNotesScreen::open() {
    MenuScreen::open();
    scroller.jumpTo(-scaled(100)); // from there the notes spring into place
}

void PatchNotesScreen::update() {
    if (updateCancelButton()) return;
    scroller.update(scaled(TITLE_HEIGHT) +
                    FontHelper::measureTextHeight(FontHelper::charDescFont, notesText));
}

void PatchNotesScreen::render(SpriteBatch& batch) {
    const float left = onScreenX(0.5f) - scaled(520);
    FontHelper::drawText(batch, FontHelper::charTitleFont, texts()[1], left, scroller.onScreen(0),
                         Settings::GOLD_COLOR);
    FontHelper::drawText(batch, FontHelper::charDescFont, notesText, left,
                         scroller.onScreen(scaled(TITLE_HEIGHT)), Settings::CREAM_COLOR);
    cancelButton.render(batch);
    scroller.render(batch);
}

} // namespace quillmarn
