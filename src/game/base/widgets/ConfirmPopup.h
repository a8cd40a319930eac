#pragma once
// A question over a veil, with yes and no. Its owner updates it first and draws it last, shown or not:
//
//     ConfirmPopup quit{TEXT[0], TEXT[1], [] { Engine::app->requestExit(); }};
//     if (quitButton.update()) quit.show();
//     if (quit.update()) return; // it had the input
//
// Enter takes the answer in focus. That is yes at first, and no where the deed is FOR_GOOD.
#include <functional>

#include "game/base/widgets/Button.h"
#include "game/base/widgets/stepFocus.h"

namespace quillmarn {

class ConfirmPopup {
public:
    enum Weight : int8_t { LIGHT, FOR_GOOD };
    ConfirmPopup(std::string title, std::string body, std::function<void()> whenYes, Weight weight = LIGHT);
    virtual ~ConfirmPopup() = default;

    virtual bool update();
    virtual void render(SpriteBatch& batch);
    void show();
    void confirm();
    void cancel() { close(); } // harmless while it is hidden

    bool shown = false;
    Button yes, no;

protected:
    virtual void close();

    std::string title;
    float alpha = 0;

private:
    void updateFocus();
    const Button& answerInFocus() const; // what Enter takes, also while nothing has the focus

    const std::string body;
    const std::function<void()> whenYes;
    const int firstFocus;
    int focus = NO_FOCUS; // 0 is yes, 1 is no
};

} // namespace quillmarn
