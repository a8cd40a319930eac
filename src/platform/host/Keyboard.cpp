#include "platform/host/Keyboard.h"

#include "engine/Input_Keys.h"
#include "platform/host/TextBox.h"

namespace platform {

using engine::Input_Keys;

void Keyboard::press(int key, bool isRepeat) {
    if (TextBox::isEditing()) {
        if (key == Input_Keys::BACKSPACE) TextBox::backspace();
        if (key == Input_Keys::ENTER) TextBox::finish(TextBox::End::ENTERED);
        if (key == Input_Keys::ESCAPE) TextBox::finish(TextBox::End::GIVEN_UP);
    } else if (!isRepeat && key != 0) {
        down.set(key);
        justDown.set(key);
    }
}

void Keyboard::reset() {
    down.reset();
    justDown.reset();
    lastDown.reset();
}

} // namespace platform
