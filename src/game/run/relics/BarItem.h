#pragma once
// What relics and blights have in common: a picture with tips that floats where it is offered, flies into its
// row below the top panel once it is taken, and lights up there when it acts.
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/drawing/FloatyEffect.h"
#include "game/base/input/Hitbox.h"
#include "game/base/widgets/PowerTip.h"

namespace quillmarn {

class BarItem : public Shared {
public:
    void startLongGlow() { flashTimer = 2; } // what it shows when it acts

    std::string name, description;
    int counter = -1;      // shown on the picture, unless below 0
    bool arrived = false;  // sits in its row
    bool floating = false; // waits to be taken
    bool obtained = false; // is the player's; until it has arrived, it flies
    bool seen = false;
    std::vector<PowerTip> tips; // its own, then the keywords of its description

    TextureRef image, outlineImage;
    Hitbox hitbox;
    float currentX = 0, currentY = 0, targetX = 0, targetY = 0, scale, rotation = 0;

    static float barSpacing(); // also the side of every hitbox

protected:
    explicit BarItem(std::string name);
    void describe(std::string newDescription); // also makes new tips
    void addKeywordTips();

    virtual void take() = 0; // the player has chosen it
    virtual void land() = 0; // it has reached its row

    void floatAt(float x, float y);
    void flyTo(float x, float y);
    void placeAt(float x, float y); // at once
    void updateAwayFromBar();
    void updateFlash();
    void updateInBar(bool isOnPage);

    static constexpr Color PASSIVE_OUTLINE{0, 0, 0, 0.33f};
    bool isOnOffer() const;
    void drawPicture(SpriteBatch& batch, const TextureRef& picture, float shiftX, float shiftY,
                     float pictureScale) const;
    void drawOutline(SpriteBatch& batch, const Color& color, float shiftX = 0) const;
    void drawTintedOutline(SpriteBatch& batch, const Color& color) const;  // large where it is being unlocked
    void beginLibraryForm(SpriteBatch& batch, const Color& outline) const; // unseen items are dark
    static float unlockWobble();                                           // from -1 to 1
    void drawFlash(SpriteBatch& batch, float shiftX = 0) const;
    void drawCounter(SpriteBatch& batch, float shiftX = 0) const;
    void drawWhereItIs(SpriteBatch& batch); // picture, counter and, in its row, the flash

    float flashTimer = 0;
    bool pulsing = false; // the flash starts anew whenever it ends
    float sparkleTimer = 0;
    FloatyEffect floatOffset{10, 0.2f};

private:
    void fly();
    void updateChoice();
};

} // namespace quillmarn
