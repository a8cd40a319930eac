#include "game/menus/saveSlots/SaveSlotScreen.h"

#include <fmt/format.h>

#include "compat/LogManager.h"
#include "compat/escapeMarkup.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/vfx/Particle.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

namespace {

constexpr float MAX_NAME_WIDTH = 240;
constexpr double SECONDS_TO_NOTICE = 1;

const compat::Logger logger = compat::LogManager::obtainLogger();

const Texts& texts(const char* id) { return LocalizedStrings::getUIStrings(id).TEXT; }

struct WarningSignEffect final : Particle {
    WarningSignEffect(float x, float y)
        : Particle({.image = Images::VFX_UI_WARNING,
                    .life = 1,
                    .x = x,
                    .y = y,
                    .size = 2,
                    .color = Color::SCARLET,
                    .alpha = flashes,
                    .glows = true}) {}
};

} // namespace

// ---- the popups

RenamePopup::RenamePopup(std::function<void(const std::string&)> whenNamed)
    : TextPopup(texts("RenamePanel")[1], std::move(whenNamed)) {}

// Spelling with a controller is slow, and a finger cannot spell: their players are offered a name.
void RenamePopup::open(const std::string& name) {
    const bool hasKeys =
        Settings::isControllerMode ? CInputHelper::isPlayedWithKeys() : !platform::TouchScreen::isFinger;
    offer = hasKeys ? "" : name.empty() ? texts("RenamePanel")[0] : name;
    showWith(offer);
}

std::string RenamePopup::filtered(std::string_view typed) const {
    return longestStart(
        typed, [](const std::string& name, int) { return widthOfTyped(name) < scaled(MAX_NAME_WIDTH); });
}

DeleteSaveConfirmPopup::DeleteSaveConfirmPopup(std::function<void()> whenYes)
    : ConfirmPopup("", texts("DeletePopup")[3], std::move(whenYes), FOR_GOOD) {}

void DeleteSaveConfirmPopup::ask(const std::string& name) {
    title = fillIn(texts("DeletePopup")[0], {{"name", compat::escapeMarkup(name)}});
    readyAt = InputHelper::seconds + SECONDS_TO_NOTICE;
    show();
}

// Yes has the key that renames a profile. Whoever meant to rename one, but hit Delete, presses it next. Each
// such press makes yes wait for another second.
bool DeleteSaveConfirmPopup::update() {
    yes.isDisabled = InputHelper::seconds < readyAt;
    if (yes.isDisabled && Pad::proceed.wasJustPressed()) readyAt = InputHelper::seconds + SECONDS_TO_NOTICE;
    if (shown && warningEffects.empty())
        warningEffects.push_back(
            make<WarningSignEffect>(onScreenX(0.5f), Settings::popupCenterY + scaled(275)));
    updateEffects(warningEffects);
    return ConfirmPopup::update();
}

void DeleteSaveConfirmPopup::render(SpriteBatch& batch) {
    ConfirmPopup::render(batch);
    renderEffects(batch, warningEffects, false);
}

// ---- the screen

SaveSlotScreen::SaveSlotScreen()
    : renamePopup([this](const std::string& name) { nameSlot(name); }),
      deletePopup([this] { deleteSlot(); }) {
    if (const SaveSlot& current = slots[Services::saveSlot]; current.getName() != Services::playerName) {
        logger.logInfo("Migrating from legacy save.");
        current.setName(Services::playerName);
        QuillmarnGame::storeSlotSummary();
    }
}

void SaveSlotScreen::open() {
    if (!slots[Services::saveSlot].isEmpty()) QuillmarnGame::storeSlotSummary();
    if (slotToReturnTo()) MenuScreen::open();
    whenLeft = [this] { confirm(slotToReturnTo()->index); };
    focus = NO_FOCUS;
    alpha = 0;
}

const SaveSlot* SaveSlotScreen::slotToReturnTo() const {
    for (const int index : {Services::saveSlot, 2, 1, 0})
        if (!slots[index].isEmpty()) return &slots[index];
    return nullptr;
}

void SaveSlotScreen::update() {
    alpha = MathHelper::easeFade(alpha, 1);
    if (deletePopup.update() || renamePopup.update() || updateCancelButton()) return;
    focus = stepFocus(focus, {.count = int(slots.size())});
    if (focus != NO_FOCUS) pointAt(slots[focus].slotHb);
    for (SaveSlot& slot : slots)
        if (const SaveSlot::Wish wish = slot.update(); wish != SaveSlot::Wish::NONE) return grant(wish, slot);
}

void SaveSlotScreen::grant(SaveSlot::Wish wish, const SaveSlot& slot) {
    asked = slot.index;
    if (wish == SaveSlot::Wish::DELETE)
        deletePopup.ask(slot.getName());
    else if (wish == SaveSlot::Wish::RENAME || slot.isEmpty())
        renamePopup.open(slot.getName());
    else
        confirm(slot.index);
}

void SaveSlotScreen::confirm(int index) {
    cancelButton.hideAtOnce();
    if (index == Services::saveSlotPrefs->readIntOr("DEFAULT_SLOT", -1) && !reloadPending)
        return QuillmarnGame::mainMenuScreen->goBack();
    logger.logInfo(fmt::format("Default slot updated: {}", index));
    Services::saveSlotPrefs->writeInt("DEFAULT_SLOT", index);
    Services::saveSlotPrefs->save();
    QuillmarnGame::mainMenuScreen->changeProfile();
}

void SaveSlotScreen::nameSlot(const std::string& name) {
    const bool isNew = slots[asked].isEmpty();
    if (name == slots[asked].getName()) return;
    if (isNew) logger.logInfo(fmt::format("UPDATING DEFAULT SLOT: {}", asked));
    logger.logInfo(fmt::format("{} {}: {}", isNew ? "NAME CHANGE IN SLOT" : "RENAMING", asked, name));
    slots[asked].setName(name);
    if (isNew) {
        reloadPending = true;
        confirm(asked);
        Services::playerPrefs->writeString("name", name);
        Services::playerPrefs->save();
        AsyncSaver::flush();
    }
    if (asked != Services::saveSlot) return;
    Services::playerName = name;
    CurrentRun::characterManager->saveSlotChanged();
    QuillmarnGame::signIn();
}

void SaveSlotScreen::deleteSlot() {
    SaveSlots::deleteSaveSlot(asked, *Services::saveSlotPrefs);
    AsyncSaver::flush();
    if (asked == Services::saveSlot) {
        reloadPending = true;
        Services::playerName.clear();
    }
    if (!slotToReturnTo()) cancelButton.hideButton();
}

void SaveSlotScreen::render(SpriteBatch& batch) {
    size_t hint = slotToReturnTo() ? 0 : 3;
    for (const SaveSlot& slot : slots) {
        slot.render(batch, alpha);
        if (slot.renameButton.hitbox.hovered) hint = 1;
        if (slot.deleteButton.hitbox.hovered) hint = 2;
    }
    const Color colors[] = {Settings::CREAM_COLOR, Settings::BLUE_TEXT_COLOR, Settings::RED_TEXT_COLOR,
                            Settings::CREAM_COLOR};
    FontHelper::drawTextCentered(batch, FontHelper::charDescFont, texts("SaveSlotScreen")[hint],
                                 onScreenX(0.5f), onScreenY(0.5f) - scaled(410),
                                 withAlpha(colors[hint], alpha));
    cancelButton.render(batch);
    deletePopup.render(batch);
    renamePopup.render(batch);
}

} // namespace quillmarn
