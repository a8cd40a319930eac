#pragma once
// The tool-tip of a frame. Whoever wants one asks while it updates or draws; the first one gets it.
#include "game/base/core/Types.h"
#include "game/base/widgets/PowerTip.h"

#include <string>
#include <string_view>
#include <vector>

namespace quillmarn {

struct CardTipSpot {
    float x, y;         // of the left edge, and of the top of the first box
    float previewX = 0; // of the middle of what the card makes; 0: next to the card
};

struct TipHelper {
    static void renderGenericTip(float x, float y, std::string_view header, std::string_view body);
    // Where further columns go when the boxes are too tall for
    // one. By default that is towards the middle of the screen.
    enum Columns : int8_t { RIGHTWARDS, LEFTWARDS, ONE_COLUMN };
    static void queuePowerTips(float x, float y, const std::vector<PowerTip>& tips);
    static void queuePowerTips(float x, float y, const std::vector<PowerTip>& tips, Columns columns);
    // Shows a box for each keyword, beside the card whose centre is (cardX, cardY), or where `spot` says.
    static void renderTipForCard(float cardX, float cardY, const std::vector<std::string>& keywords);
    static void renderTipForCard(const CardTipSpot& spot, const std::vector<std::string>& keywords);
    static float boxWidth();
    static float columnHeight(const std::vector<std::string>& keywords);
    static std::vector<PowerTip> tipsOfKeywords(const std::vector<std::string>& keywords);
    static PowerTip tipOfKeyword(const char* id); // "CURSE", however the language spells it

    // Drawn last of all, once a frame. While the player carries a card or aims, call `discard` instead.
    static void render(SpriteBatch& sb);
    static void discard();
    static void renderBox(SpriteBatch& sb, float x, float y, const PowerTip& tip); // at once, not queued

    // What to add to y so that a column of tips beside a creature stands level with it.
    static float powerTipsOffsetY(const std::vector<PowerTip>& tips, float y);
    // How far a column of tips whose top is at y would reach below the screen.
    static float overflowOffset(const std::vector<PowerTip>& tips, float y);

    static std::string capitalize(std::string_view text); // "Vulnerable" from "VULNERABLE"
};

} // namespace quillmarn
