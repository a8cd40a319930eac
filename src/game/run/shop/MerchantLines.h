#pragma once
// What the merchant, Mister Pulley, says in his room and over his stall.
#include <string>

namespace quillmarn {

struct MerchantLines {
    enum Occasion { GREETING, IDLE, WELCOME, CHAT, PURCHASE, REFUSAL, BELT_FULL, NO_CARD };

    static std::string utter(Occasion occasion); // plays his voice; returns the words for a bubble
    static float pause();                        // seconds until he speaks unasked again
};

} // namespace quillmarn
