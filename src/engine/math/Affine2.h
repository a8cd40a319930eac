#pragma once
#include <string>

namespace engine {

// The upper two rows of a 2D transform; the third is always 0, 0, 1.
struct Affine2 {
    float m00 = 1, m01 = 0, m02 = 0;
    float m10 = 0, m11 = 1, m12 = 0;

    std::string toString() const;
};

} // namespace engine
