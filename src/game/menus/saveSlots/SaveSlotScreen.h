#pragma once
// The three profiles. Here one is chosen to play, renamed or deleted.
#include <array>

#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/TextPopup.h"
#include "game/menus/saveSlots/SaveSlot.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class RenamePopup final : public TextPopup {
public:
    explicit RenamePopup(std::function<void(const std::string&)> whenNamed);
    void open(const std::string& name); // of the profile, if it has one

private:
    std::string filtered(std::string_view typed) const override;
    bool acceptsNothing() const override { return false; }
};

class DeleteSaveConfirmPopup final : public ConfirmPopup {
public:
    explicit DeleteSaveConfirmPopup(std::function<void()> whenYes);
    void ask(const std::string& name);
    bool update() override;
    void render(SpriteBatch& batch) override;

    std::vector<Ref<AbstractGameEffect>> warningEffects;

private:
    double readyAt = 0; // the second from which yes can be pressed
};

class SaveSlotScreen final : public MenuScreen {
public:
    SaveSlotScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    std::array<SaveSlot, 3> slots{SaveSlot(0), SaveSlot(1), SaveSlot(2)};
    RenamePopup renamePopup;
    DeleteSaveConfirmPopup deletePopup;

private:
    void grant(SaveSlot::Wish wish, const SaveSlot& slot);
    void confirm(int index);
    void nameSlot(const std::string& name);
    void deleteSlot();
    const SaveSlot* slotToReturnTo() const; // null while all are empty

    int focus = NO_FOCUS;
    float alpha = 0;
    int asked = 0;              // the slot that a popup is about
    bool reloadPending = false; // the profile that is loaded was deleted
};

} // namespace quillmarn
