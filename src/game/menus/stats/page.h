/*
 * Places a column 1160 units wide in the middle of the screen and draws the headers, icons and row
 * backgrounds of pages built on it. Pages get their horizontal positions from x() and can skip
 * what isInSight() rejects. Scaling is divided: drawIcon() scales its size itself, while
 * drawBand() expects a width and height that are scaled already.
 */
#pragma once
// What pages such as statistics, leaderboards and past runs share: one column in the middle of the screen.
// To be included in sources only.
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/Scroller.h"
#include "game/run/characters/Characters.h"

namespace quillmarn::page {

inline constexpr float WIDTH = 1160;
inline constexpr Color FAINT{0xB3A68CFF};

// 0 is the left edge of the column, 580 the middle of the screen and 1160 the right edge. The
// result is a screen position and must not be scaled again.
inline float x(float fromLeft) { return onScreenX(0.5f) + scaled(fromLeft - WIDTH / 2); }
// The margin of 100 is for things centred just outside the screen that still reach into it.
inline bool isInSight(float y) { return y > -scaled(100) && y < onScreenY(1) + scaled(100); }

inline Scroller scroller(bool followsPad = false) {
    return Scroller({.from = onScreenY(1) - scaled(50), .to = scaled(70), .followsPad = followsPad},
                    ScrollBar());
}

inline const std::string& nameOfClimber(PlayerClass climber) {
    return CharacterRow::of(climber).localizedName().NAMES[0];
}
inline const TextureRef& faceOf(PlayerClass climber) { return *CharacterRow::of(climber).leaderboardImage; }

inline void drawIcon(SpriteBatch& batch, const TextureRef& icon, float iconX, float y, float size = 1,
                     const Color& tint = Color::WHITE) {
    batch.setTint(tint);
    drawCentered(batch, icon, iconX, y, scaled(size));
}

inline void drawHeader(SpriteBatch& batch, std::string_view text, float y) {
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charTitleFont, text, x(0), y, Settings::GOLD_COLOR);
}

// The background of a row.
inline void drawBand(SpriteBatch& batch, float left, float y, float width, float height, bool isLit = false) {
    batch.setTint(isLit ? withAlpha(Settings::GOLD_COLOR, 0.22f) : withAlpha(Settings::CREAM_COLOR, 0.07f));
    // y is the middle of the band, but the rectangle is placed by its edge, so half the height is
    // taken off.
    batch.drawTextureRect(Images::WHITE_SQUARE_32, left, y - height / 2, width, height);
}

} // namespace quillmarn::page
