#pragma once
namespace engine {

struct Align {
    static constexpr int center = 1, top = 2, bottom = 4, left = 8, right = 16;
    static constexpr int topLeft = top | left, topRight = top | right;
    static constexpr int bottomLeft = bottom | left, bottomRight = bottom | right;
};

} // namespace engine
