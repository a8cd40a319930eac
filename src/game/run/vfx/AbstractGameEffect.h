#pragma once
// Something that shows for a while: a hit, a number, a banner. The dungeon keeps four lists of them; powers,
// monsters and panels keep their own. Nothing in a fight's outcome may hang on an effect being drawn.
#include <vector>

#include "game/base/core/Palette.h"
#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractGameEffect : public Shared {
public:
    virtual void update(); // counts down and fades; most effects have their own
    virtual void render(SpriteBatch& batch) = 0;
    virtual void renderAt(SpriteBatch&, float /*x*/, float /*y*/) {}
    // Makes at once the change that the effect would make at its end (a card obtained, say).
    // Called when effects are cut short: before lists are emptied and before a run is saved.
    virtual void settle() {}

    float duration = 0, startDuration = 0;
    Color color{1, 1, 1, 1};
    bool done = false;
    float scale, rotation = 0;
    bool drawBehind = false; // before the room or the intent instead of after it
    bool drawLast = false;   // a text of the room, which neither a spark nor a card may hide

protected:
    AbstractGameEffect();
};

// Updates each effect, appended ones included, then drops the finished ones.
void updateEffects(std::vector<Ref<AbstractGameEffect>>& list);
// Draws the effects whose `drawBehind` is `behind`, without the texts that are drawn last.
void renderEffects(SpriteBatch& batch, const std::vector<Ref<AbstractGameEffect>>& list, bool behind);

// Puts an effect on one of the dungeon's lists: show... at once, queue... for the next update.
void showEffect(Ref<AbstractGameEffect> effect);
void queueEffect(Ref<AbstractGameEffect> effect);
void showTopEffect(Ref<AbstractGameEffect> effect);
void queueTopEffect(Ref<AbstractGameEffect> effect);
template <class Effect, class... Args> void show(Args&&... args) {
    showEffect(make<Effect>(std::forward<Args>(args)...));
}

} // namespace quillmarn
