#pragma once
// A question over a veil, with yes and no. Its owner updates it first and draws it last, shown or not:
//
//     ConfirmPopup quit{TEXT[0], TEXT[1], [] { Engine::app->requestExit(); }};
//     if (quitButton.update()) quit.show();
//     if (quit.update()) return; // it had the input
#include <functional>

#include "game/base/widgets/Button.h"

namespace quillmarn {

class ConfirmPopup {
public:
    ConfirmPopup(std::string title, std::string body, std::function<void()> whenYes);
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

    float alpha = 0;

private:
    const std::string title, body;
    const std::function<void()> whenYes;
};

} // namespace quillmarn
