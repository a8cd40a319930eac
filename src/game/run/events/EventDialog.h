#pragma once
// Where an event speaks: a text that appears word by word, and a column of options.
#include <optional>
#include <string>
#include <vector>

#include "game/base/drawing/Edges.h"
#include "game/base/widgets/DialogWord.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/events/LargeDialogOptionButton.h"

namespace quillmarn {

class EventDialog {
public:
    virtual ~EventDialog() = default;

    virtual void update();
    virtual void render(SpriteBatch& batch);
    virtual void show() { isShown = true; }
    virtual void hide() { isShown = false; }
    virtual Edges hiddenPlace() const { return {}; } // the part of the room that the dialog covers
    void clear();

    void setBodyText(std::string_view newText, AppearEffect effect = AppearEffect::BUMP_IN);
    void addOption(const EventOption& option);
    void replaceOption(size_t index, const EventOption& option); // past the end it is added
    void removeOption(size_t index);
    void clearAllButFirstOption();
    void clearAllOptions();
    std::optional<int> takeSelectedOption() { return std::exchange(clickedOption, std::nullopt); }
    void navigateOptions(); // a controller moves the pointer from one to the next

    bool isShown = false;
    std::vector<LargeDialogOptionButton> options;
    std::vector<DialogWord> words; // that have appeared

protected:
    struct Layout {
        float textX, textY, textWidth, lineSpacing;
        float optionX, lastOptionY;
    };
    explicit EventDialog(const Layout& layout) : layout(layout) {}

    float showDelay = 0; // before the options come

private:
    void updateOptions();
    void optionsChanged();
    void revealNextWord();
    void place(const MarkedWord& piece);

    const Layout layout;
    std::optional<int> clickedOption;
    int focus = NO_FOCUS;
    std::vector<MarkedWord> text;
    size_t revealed = 0;
    float revealTimer = 0, lineWidth = 0;
    int line = 0;
    AppearEffect appearEffect = AppearEffect::NONE;
};

// A dialog across the room, on a dark band.
class RoomEventDialog final : public EventDialog {
public:
    RoomEventDialog();
    static float textTop();
    void hide() override; // the words sink away
};

// A dialog on a panel, beside a picture and under a title.
class GenericEventDialog final : public EventDialog {
public:
    GenericEventDialog(std::string title, std::string_view picture);
    void setImage(std::string_view name); // of a file in images/events
    void update() override;
    void render(SpriteBatch& batch) override;
    void show() override;
    Edges hiddenPlace() const override;

private:
    const std::string title;
    TextureRef picture;
    float panelAlpha = 0, frameAlpha = 0, pictureAlpha = 0; // they appear in turn
};

// Like drawCentered, but stretched sideways on a wide screen, as every part of a dialog is.
void drawWidened(SpriteBatch& batch, const TextureRef& picture, float x, float y, float size = 1);

} // namespace quillmarn
