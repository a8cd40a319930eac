#pragma once
// One past run: how it ended, its way floor by floor, its relics and its deck.
#include <vector>

#include "game/base/input/Hitbox.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/menus/runHistory/RunData.h"

namespace quillmarn {

class RunPage {
public:
    explicit RunPage(const RunData& run); // `run` must outlive the page
    ~RunPage();
    void update();
    void render(SpriteBatch& batch);

    struct TinyCard {
        Ref<AbstractCard> card;
        int count;
        Hitbox hitbox;
    };
    const RunData& run;
    std::vector<Hitbox> floors;
    std::vector<Ref<AbstractRelic>> relics;
    std::vector<TinyCard> deck;

private:
    void gatherRelics();
    void gatherDeck();
    float layOut(); // returns the page's length
    void renderPath(SpriteBatch& batch) const;

    const std::string facts;
    Scroller scroller;
    std::vector<const Hitbox*> boxes; // floors, relics, deck
    float headerY[3] = {};
    int focus = NO_FOCUS;
};

} // namespace quillmarn
