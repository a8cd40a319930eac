#include "platform/host/Typing.h"

#include "engine/Input_Keys.h"
#include "platform/host/Keyboard.h"
#include "platform/host/Picture.h"
#include "platform/host/TextBox.h"

#include <SDL.h>

#include <string>
#include <string_view>

namespace platform {

namespace {

std::string taken;             // from an input method, which may hand it over all the same
bool tellsComposition = false; // the input method does; others show it in a window of their own
int framesToEnter = 0;         // until an Enter that was pressed takes effect

// Puts what is being composed into the text, and has the input method begin anew.
void takeComposition() {
    const std::string composition = TextBox::takeComposition();
    if (composition.empty()) return;
    taken = composition;
    SDL_StopTextInput();
    SDL_StartTextInput();
}

void enter() {
    framesToEnter = 0;
    takeComposition();
    Keyboard::press(engine::Input_Keys::ENTER);
}

void compose(std::string_view text) {
    TextBox::compose(text);
    if (text.empty()) return;
    taken.clear();
    tellsComposition = true;
}

void type(std::string_view text) {
    if (taken.starts_with(text)) return void(taken.erase(0, text.size())); // a long one comes in pieces
    TextBox::type(text);
    // An input method that tells nothing of its composition also lets through the Enter that ends it.
    if (!tellsComposition) framesToEnter = 0;
}

} // namespace

void Typing::follow(int pictureHeight) {
    if (TextBox::isEditing() == bool(SDL_IsTextInputActive())) return;
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // or what is composed would end after 31 bytes
    TextBox::isEditing() ? SDL_StartTextInput() : SDL_StopTextInput();
    tellsComposition = false;
    framesToEnter = 0;
    const auto& place = TextBox::place();
    if (!place) return;
    // An input method opens its list of words beside the box.
    const int above = pictureHeight / 36;
    const SDL_Rect box{Picture::x + Picture::scaled(int(place->x - place->width / 2)),
                       Picture::y + Picture::scaled(pictureHeight - int(place->y) - above),
                       Picture::scaled(int(place->width)), Picture::scaled(2 * above)};
    SDL_SetTextInputRect(&box);
}

bool Typing::handle(const SDL_Event& event) {
    if (event.type == SDL_TEXTEDITING_EXT) { // the text is ours
        compose(event.editExt.text);
        SDL_free(event.editExt.text);
    }
    if (!TextBox::isEditing()) return false;
    switch (event.type) {
    case SDL_TEXTINPUT: type(event.text.text); return true;
    case SDL_TEXTEDITING: compose(event.edit.text); return true;
    case SDL_KEYDOWN:
        taken.clear();
        if (event.key.keysym.mod & KMOD_GUI) return false;
        if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER) {
            if (!event.key.repeat) framesToEnter = 2; // what was composed may come behind it
            return true;
        }
        if (framesToEnter > 0) enter(); // ahead of the key that follows it
        return false;
    case SDL_MOUSEBUTTONDOWN: framesToEnter > 0 ? enter() : takeComposition(); return false;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) takeComposition();
        return false;
    default: return false;
    }
}

void Typing::endFrame() {
    if (framesToEnter > 0 && --framesToEnter == 0 && TextBox::isEditing()) enter();
}

} // namespace platform
