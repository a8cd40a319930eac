#pragma once
// Asks for one line of text. The host's text box is open as long as the popup: Enter says yes, Escape no.
#include "game/base/widgets/ConfirmPopup.h"

namespace quillmarn {

class TextPopup : public ConfirmPopup {
public:
    bool update() override;
    void render(SpriteBatch& batch) override;

    std::string text;

protected:
    TextPopup(std::string title, std::function<void(const std::string&)> whenEntered);
    void showWith(std::string firstText);
    std::string offer; // a first text that makes way for what is typed
    void close() override;

private:
    virtual std::string filtered(std::string_view typed) const = 0;
    virtual bool acceptsNothing() const { return true; }
    virtual bool isForSeed() const { return false; }
    void edit();
    void readBox();

    Hitbox field;
};

// Draws what a player has typed, without markup and in the font that has every script. `x` is its left edge;
// if it is wider than `room`, it is drawn smaller.
void drawTyped(SpriteBatch& batch, std::string_view text, float x, float y, float room, const Color& color);
float widthOfTyped(std::string_view text);
// The first characters of a text, as many as `fits` allows.
std::string longestStart(std::string_view text, const std::function<bool(const std::string&, int)>& fits);

} // namespace quillmarn
