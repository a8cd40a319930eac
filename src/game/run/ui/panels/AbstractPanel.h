#pragma once
// A panel that slides in from the edge of the screen when a fight starts, and out when it ends.
#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractPanel {
public:
    virtual ~AbstractPanel() = default;
    void showPanel();
    void hidePanel();
    virtual void update();
    virtual void render(SpriteBatch& batch) = 0;

    struct Position {
        float x, y;
    };
    const Position shown, hidden;
    bool isHidden;
    float currentX, currentY;
    bool doneAnimating = true;

protected:
    AbstractPanel(Position shown, Position hidden, bool startHidden = true);

private:
    Position target;
};

// An invisible strip at the lower edge of the screen, as high as its Mode says.
class BottomBgPanel {
public:
    enum class Mode { NORMAL, OVERLAY, HIDDEN };
    void changeMode(Mode mode);
    void update();

    float currentY = heightOf(Mode::NORMAL), targetY = currentY;
    bool doneAnimating = true;

private:
    static float heightOf(Mode mode);
};

} // namespace quillmarn
