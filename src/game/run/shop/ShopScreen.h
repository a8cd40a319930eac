#pragma once
// The merchant's stall: a blanket with the wares on it. His arm comes down to point, and he talks.
#include <memory>

#include "game/base/drawing/FloatyEffect.h"
#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/shop/MerchantLines.h"
#include "game/run/shop/ShopStock.h"
#include "game/run/vfx/speech/ShopSpeechBubble.h"

namespace quillmarn {

class ShopScreen final : public RunScreen {
public:
    ShopScreen();
    ~ShopScreen() override;

    void stockShop();
    void open();
    void reopen() override { open(); }
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    bool hidesRoom() const { return rugOffsetY == 0; }

    void buy(Ware& ware); // the merchant says what he thinks of it

    std::unique_ptr<ShopStock> stock; // none outside a shop
    ConfirmButton buyButton;

private:
    void noteWaresSeen() const;
    void layOutWares();
    bool areWaresInPlace() const;
    bool areWaresInReach() const;
    void handleWares();
    void tap(Ware& ware);
    void pick(Ware* ware);
    void steerHand();
    void sayLine(MerchantLines::Occasion occasion);
    void updateIdleLines();

    Ware *hovered = nullptr, *picked = nullptr; // a finger picks a ware, and buyButton buys it
    int focus = NO_FOCUS;
    TextureRef rugTexture, handTexture;
    float rugOffsetY = 0;

    float handPosX = 0, handPosY = 0, handGoalX = 0, handGoalY = 0; // the tip of the arm's claw
    float handDelay = 0, pointingTime = 0;                          // seconds left
    FloatyEffect handWobble{20, 0.1f};

    Ref<ShopSpeechBubble> lineBubble;
    float nextLineTimer = 0;
    bool welcomeDone = false; // the merchant welcomes the player once, however many runs follow
};

} // namespace quillmarn
