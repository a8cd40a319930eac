#pragma once
// Every relic and every potion, on a shelf for each tier or rarity.
#include <vector>

#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"

namespace quillmarn {

class ItemViewScreen : public MenuScreen {
public:
    void open() override;
    void update() final;
    void render(SpriteBatch& batch) final;

protected:
    explicit ItemViewScreen(const char* textsId);

    struct Place {
        int shelf, index;
    };
    std::vector<int> shelfSizes; // filled before `open`

private:
    virtual Hitbox& moveItem(Place place, float x, float y) = 0;
    virtual void renderItem(SpriteBatch& batch, Place place) = 0;
    virtual void updateHovered(Place, bool /*isTapped*/) {}

    float topOf(int shelf) const; // from the list's start
    float depthOf(Place place) const;
    void moveFocus();

    const char* const textsId;
    Scroller scroller;
    Place focus{0, NO_FOCUS};
};

class RelicViewScreen final : public ItemViewScreen {
public:
    RelicViewScreen();
    ~RelicViewScreen() override;
    void open() override;

    std::vector<std::vector<Ref<AbstractRelic>>> shelves;

private:
    Hitbox& moveItem(Place place, float x, float y) override;
    void renderItem(SpriteBatch& batch, Place place) override;
    void updateHovered(Place place, bool isTapped) override;
};

class PotionViewScreen final : public ItemViewScreen {
public:
    PotionViewScreen();
    ~PotionViewScreen() override;
    void open() override;

    std::vector<std::vector<Ref<AbstractPotion>>> shelves;

private:
    Hitbox& moveItem(Place place, float x, float y) override;
    void renderItem(SpriteBatch& batch, Place place) override;
};

} // namespace quillmarn
