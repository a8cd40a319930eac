#pragma once
// What a boss's chest holds, each on a plaque: the player takes one, or closes the chest again.
#include <vector>

#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

class BarItem;
class BossChest;

class BossRelicSelectScreen final : public RunScreen {
public:
    BossRelicSelectScreen();
    ~BossRelicSelectScreen() override;

    void open(BossChest& chest);
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void cancel() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    void take(int index);                           // index of one of the chest's relics or blights
    static void recordSkip(const BossChest& chest); // the player went on without any of them

    struct Offer {
        Ref<BarItem> item;
        TextureRef picture;
        Hitbox hitbox;
        float lift = 0; // 1 while it is pointed at or selected
    };
    std::vector<Offer> offers;
    ConfirmButton confirmButton;

private:
    void addOffer(Ref<BarItem> item, TextureRef picture);
    void shine();
    void renderOffer(SpriteBatch& batch, const Offer& offer, bool isSelected) const;

    Ref<BossChest> chest;
    int focus = NO_FOCUS, selected = NO_FOCUS; // selected: by touch, then the button takes it
    float shineTimer = 0, time = 0;
    std::vector<Ref<AbstractGameEffect>> sparkles; // behind the plaques, which are there to be read
};

} // namespace quillmarn
