#pragma once
// The tool-tip of a frame. Whoever wants one asks while it updates or draws; the first one gets it.
#include "game/core/Types.h"
#include "game/helpers/PowerTip.h"

#include <string>
#include <string_view>
#include <vector>

namespace quillmarn {

struct TipHelper {
    static void renderGenericTip(float x, float y, std::string_view header, std::string_view body);
    static void queuePowerTips(float x, float y, const std::vector<PowerTip>& tips);
    // A box for each keyword, beside the card.
    static void renderTipForCard(const AbstractCard& card, const std::vector<std::string>& keywords);

    static void render(SpriteBatch& sb); // last of all, once a frame

    // What to add to y so that a column of tips beside a creature stays on the screen.
    static float powerTipsOffsetY(const std::vector<PowerTip>& tips, float y);
    static float overflowOffset(const std::vector<PowerTip>& tips,
                                float y); // how far it would leave at the bottom

    static std::string capitalize(std::string_view text); // "Vulnerable" from "VULNERABLE"
};

} // namespace quillmarn
