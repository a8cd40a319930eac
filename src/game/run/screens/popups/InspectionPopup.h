#pragma once
// One thing shown large over whatever is on the screen, with arrows to its neighbours. While it is open
// nobody else gets the pointer or a key.
#include <algorithm>
#include <vector>

#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/Screen.h"

namespace quillmarn {

class InspectionPopup : public Screen {
public:
    void update() final;
    void render(SpriteBatch& batch) final;
    void close();

    bool isOpen = false;

protected:
    enum class Closes { ON_PRESS, ON_RELEASE }; // on a press, or its release, outside the body

    InspectionPopup(float width, float height, Closes closes);
    void openAt(int firstPage, int pageCount);
    // The page of `thing`. A thing that is not in the group becomes the whole group.
    template <class Thing>
    static int findOrStandAlone(std::vector<Ref<Thing>>& group, const Ref<Thing>& thing) {
        const auto found = std::ranges::find(group, thing);
        if (found != group.end()) return int(found - group.begin());
        group = {thing};
        return 0;
    }

    virtual void showPage(int page) = 0;
    virtual void release() = 0;    // drops what the popup holds, large pictures above all
    virtual void updateBody() = 0; // reads the keys and buttons that only this popup has
    virtual void renderBody(SpriteBatch& batch) = 0;

private:
    struct Arrow : Button {
        Arrow(int step, CInputAction& key);
        void render(SpriteBatch& batch) const;
        const int step;
    };

    void turnTo(int newPage);
    bool isDismissed();

    MenuCancelButton backButton;
    Hitbox body;
    const Closes closes;
    Arrow previous{-1, Pad::pageLeft}, next{1, Pad::pageRight};
    int page = 0, pages = 0;
    float fadeLeft = 0;
    bool wasPressedOutside = false;
};

} // namespace quillmarn
