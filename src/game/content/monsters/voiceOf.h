#pragma once
#include <string>
#include <string_view>

#include "engine/math/MathUtils.h"

namespace quillmarn {

// One of the lines that somebody has for an occasion: voiceOf("LOOTER", '1', 3) is VO_LOOTER_1A, 1B or 1C.
inline std::string voiceOf(std::string_view who, char occasion, int lines) {
    return "VO_" + std::string(who) + '_' + occasion +
           char('A' + engine::MathUtils::randomIntUpTo(lines - 1));
}

} // namespace quillmarn
