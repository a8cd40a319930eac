#pragma once
// A screen of the title menu with a button that leads back. MainMenuScreen.h tells how to add one.
#include <functional>

#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/Screen.h"

namespace quillmarn {

class MenuScreen : public Screen {
public:
    virtual void open() { cancelButton.show(backLabel); }

    std::function<void()> whenLeft;

protected:
    MenuScreen() : MenuScreen(LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT[5]) {}
    explicit MenuScreen(std::string backLabel) : backLabel(std::move(backLabel)) {}
    bool updateCancelButton() { // true when the screen has been left
        if (!cancelButton.update()) return false;
        cancelButton.hideAtOnce();
        if (whenLeft) whenLeft();
        return true;
    }

    MenuCancelButton cancelButton;

private:
    const std::string backLabel;
};

} // namespace quillmarn
