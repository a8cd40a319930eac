#pragma once
// The wares on the merchant's stall, each with its price below it. ShopStock sells them.
#include "game/base/input/Hitbox.h"

namespace quillmarn {

class Ware {
public:
    virtual ~Ware() = default;

    virtual Hitbox& hitbox() = 0;
    virtual void update(float x, float y, bool isPicked) = 0; // called after the hitbox is updated
    virtual void render(SpriteBatch& batch) = 0;
    virtual void inspect() {} // shows the ware large
    bool isAffordable() const;

    int price = 0;
    bool sold = false;

protected:
    void renderPrice(SpriteBatch& batch, float x, float y, bool isReduced = false) const;
};

class StoreCard final : public Ware {
public:
    explicit StoreCard(Ref<AbstractCard> card);
    Hitbox& hitbox() override;
    void update(float x, float y, bool isPicked) override;
    void render(SpriteBatch& batch) override;
    void inspect() override;
    void putOnSale();

    Ref<AbstractCard> card;
    bool isOnSale = false;

private:
    void renderSaleTag(SpriteBatch& batch) const;

    TextureRef discountTag;
};

class StoreRelic final : public Ware {
public:
    explicit StoreRelic(Ref<AbstractRelic> relic);
    Hitbox& hitbox() override;
    void update(float x, float y, bool isPicked) override;
    void render(SpriteBatch& batch) override;
    void inspect() override;

    Ref<AbstractRelic> relic;
};

class StorePotion final : public Ware {
public:
    explicit StorePotion(Ref<AbstractPotion> potion);
    Hitbox& hitbox() override;
    void update(float x, float y, bool isPicked) override;
    void render(SpriteBatch& batch) override;

    Ref<AbstractPotion> potion;
};

// The removal of one card from the deck. It stays on the stall when it is sold, with another picture.
class RemovalService final : public Ware {
public:
    RemovalService();
    Hitbox& hitbox() override { return box; }
    void update(float x, float y, bool isPicked) override;
    void render(SpriteBatch& batch) override;

private:
    const TextureRef removalTexture, soldOutTexture;
    Hitbox box;
    float removalScale = 0.7f;
};

} // namespace quillmarn
