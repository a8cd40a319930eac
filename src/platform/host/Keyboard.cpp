#include "platform/host/Keyboard.h"

#include "engine/Input_Keys.h"
#include "platform/host/TextBox.h"

namespace platform {

using engine::Input_Keys;

void Keyboard::press(int key, bool isRepeat) {
    if (TextBox::isEditing()) {
        if (key == Input_Keys::BACKSPACE) TextBox::backspace();
        if (key == Input_Keys::ENTER || key == Input_Keys::ESCAPE) TextBox::finish();
    } else if (!isRepeat) {
        down.set(key);
        justDown.set(key);
    }
}

void Keyboard::reset() {
    down.reset();
    justDown.reset();
}

} // namespace platform
