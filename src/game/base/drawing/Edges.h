#pragma once

namespace quillmarn {

// The edges of a place on the screen.
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;

    bool isEmpty() const { return left >= right || bottom >= top; }
};

} // namespace quillmarn
