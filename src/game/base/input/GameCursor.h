#pragma once
// The pointer, as screens want it. The system draws it: an arrow, a hand or nothing.
#include "engine/graphics/Color.h"

namespace quillmarn {

enum class CursorType { NORMAL, INSPECT };

class GameCursor {
public:
    void update();
    // Holds for this frame. INSPECT is for what opens a popup.
    void changeType(CursorType newType) { type = newType; }
    void render();

    static inline bool hidden = false; // in scenes and while the player aims; a click shows the pointer again
    CursorType type = CursorType::NORMAL;
    float rotation = 0;
    engine::Color color{1, 1, 1, 0}; // its alpha is 0 until a press has placed the pointer
};

} // namespace quillmarn
