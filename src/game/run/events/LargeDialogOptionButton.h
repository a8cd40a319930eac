#pragma once
// The wide button of an event's option.
#include "game/base/input/Hitbox.h"
#include "game/run/events/EventOption.h"

namespace quillmarn {

class LargeDialogOptionButton {
public:
    explicit LargeDialogOptionButton(const EventOption& option);
    LargeDialogOptionButton(LargeDialogOptionButton&&);
    LargeDialogOptionButton& operator=(LargeDialogOptionButton&&);
    ~LargeDialogOptionButton();

    bool update(float x, float y); // true when it is chosen
    void render(SpriteBatch& batch) const;
    void renderPreviews(SpriteBatch& batch) const;
    bool isReady() const { return animTimer < 0.1f; } // it has appeared

    std::string text;
    bool isDisabled;
    Hitbox hitbox;

private:
    float animTimer = 0.5f;
    Ref<AbstractCard> cardToPreview;
    Ref<AbstractRelic> relicToPreview;
};

} // namespace quillmarn
