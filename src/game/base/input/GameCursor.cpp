#include "game/base/input/GameCursor.h"

#include "game/base/input/InputHelper.h"
#include "platform/host/Pointer.h"

namespace quillmarn {

void GameCursor::update() { rotation = InputHelper::isMouseDown ? 6 : 0; }

void GameCursor::render() {
    using enum platform::Pointer::Shape;
    platform::Pointer::shape = hidden ? NONE : type == CursorType::INSPECT ? HAND : ARROW;
    type = CursorType::NORMAL;
}

} // namespace quillmarn
