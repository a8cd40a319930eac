#pragma once
// The wide button of an event's option.
#include <vector>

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
    struct Lettering {
        engine::BitmapFont& font;
        float scale;
    };
    // The largest lettering in which every text fits its button.
    static Lettering letteringFor(const std::vector<LargeDialogOptionButton>& options);
    void render(SpriteBatch& batch, const Lettering& lettering) const;
    void renderPreviews(SpriteBatch& batch) const;
    bool isReady() const { return animTimer < 0.1f; } // it has appeared

    std::string text;
    bool isDisabled;
    Hitbox hitbox;

private:
    float animTimer = 0.5f;
    Ref<AbstractCard> cardToPreview;
    std::vector<PowerTip> previewTips; // of the relic and the card that the option shows
    std::vector<PowerTip> tips;        // of the keywords that the option explains
};

} // namespace quillmarn
