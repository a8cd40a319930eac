#pragma once
// The cards of a fight's pile, to look at only.
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/CardGrid.h"

namespace quillmarn {

class PileViewScreen : public RunScreen {
public:
    void open();
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override { grid.clear(); }
    void update() override;
    void render(SpriteBatch& batch) override;

    CardGrid grid;

protected:
    PileViewScreen(CurrentScreen id, const char* textsId, int cancelText)
        : id(id), textsId(textsId), cancelText(cancelText) {}
    const std::string& text(int index) const;

private:
    virtual CardGroup cardsToShow() const = 0;
    virtual std::string note() const { return {}; } // below the caption

    const CurrentScreen id;
    const char* const textsId;
    const int cancelText;
};

class DrawPileViewScreen final : public PileViewScreen {
public:
    DrawPileViewScreen() : PileViewScreen(CurrentScreen::GAME_DECK_VIEW, "DrawPileViewScreen", 2) {}
    void render(SpriteBatch& batch) override;

private:
    CardGroup cardsToShow() const override;
    std::string note() const override;
};

class DiscardPileViewScreen final : public PileViewScreen {
public:
    DiscardPileViewScreen() : PileViewScreen(CurrentScreen::DISCARD_VIEW, "DiscardPileViewScreen", 1) {}
    void render(SpriteBatch& batch) override;

private:
    CardGroup cardsToShow() const override;
};

class ExhaustPileViewScreen final : public PileViewScreen {
public:
    ExhaustPileViewScreen() : PileViewScreen(CurrentScreen::EXHAUST_VIEW, "ExhaustViewScreen", 1) {}

private:
    CardGroup cardsToShow() const override;
};

} // namespace quillmarn
