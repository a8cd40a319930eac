#pragma once
// The page that sets which key and which button of a controller does what.
#include <vector>

#include "game/base/widgets/Checkbox.h"
#include "game/base/widgets/ConfirmPopup.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/options/OptionsPage.h"

namespace quillmarn {

class InputAction;

// One cell of the list: a key's, a button's, or an empty one.
struct RemapInputElement {
    InputAction* key = nullptr;
    CInputAction* button = nullptr;
    Hitbox hitbox{0, 0};

    bool isEmpty() const { return !key && !button; }
};

class InputSettingsPanel final : public OptionsPage {
public:
    InputSettingsPanel();
    ~InputSettingsPanel() override;

    void update() override;
    void render(SpriteBatch& batch) override;
    bool isAsking() const override { return listening || resetQuestion.shown; }

    Checkbox controllerBox, touchBox;
    Button resetButton;
    ConfirmPopup resetQuestion;
    std::vector<RemapInputElement> cells; // two for each line

private:
    void updateFocus();
    void updateButtons();
    void listen(RemapInputElement& cell);
    bool isJustChosen() const;
    void stopListening();
    void renderCell(SpriteBatch& batch, const RemapInputElement& cell, float alpha) const;

    Scroller scroller;
    RemapInputElement* listening = nullptr;
    double chosenAt = 0;  // the second in which `listening` was chosen
    int focus = NO_FOCUS; // counts the two boxes, the cells, the reset button
};

} // namespace quillmarn
